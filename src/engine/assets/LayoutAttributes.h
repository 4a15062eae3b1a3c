// What the attributes of a layout element do to a node. Only the layout sources use it.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"

class Component;
class SceneObject;

// The short attributes, in the order in which they are applied.
struct NodeAttribute {
    const char* name;
    bool (*set)(SceneObject& node, std::string_view value);  // false: no such value
};
std::span<const NodeAttribute> NodeAttributes();

// Splits at blanks.
std::vector<std::string_view> Words(std::string_view text);

// A member's value as a layout writes it: numbers, texts, flags, names of enumerations, "12 40" for
// pairs, "#rrggbb" and "#rrggbbaa" for colours.
bool ReadMember(const ValueType& type, void* value, std::string_view text);

// Binds the node to a member of the nearest component above that lists it, beside the node's own
// name.
bool BindNode(SceneObject& node, std::string_view member);

// The record that a component's FIELDS describe, and null for a class without any.
const RecordType* FieldsOf(const Component& component);
void* RecordOf(Component& component);
