// A layout or style file as it was read, with its line numbers. Only the layout sources use it.
#pragma once

#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Layout.h"

class LayoutSource {
public:
    // What stands before a damaged place is kept.
    LayoutSource(std::string_view text, std::string file, std::vector<LayoutProblem>& problems);
    LayoutSource(const LayoutSource&) = delete;
    LayoutSource& operator=(const LayoutSource&) = delete;

    pugi::xml_node GetRoot() const { return document.document_element(); }
    LayoutProblem Problem(pugi::xml_node at, std::string text) const;
    const std::optional<LayoutProblem>& GetDamage() const { return damage; }

private:
    int LineAt(std::ptrdiff_t offset) const;
    std::string file, text;
    pugi::xml_document document;
    std::optional<LayoutProblem> damage;
};

// An element and the file that it stands in.
struct LayoutPlace {
    const LayoutSource* source = nullptr;
    pugi::xml_node node;
    explicit operator bool() const { return !!node; }
};

namespace LayoutStyles {
// An element of the styles file, or none.
LayoutPlace Find(std::string_view name);
// The root of the layout file that a widget class has of its own, or none.
LayoutPlace FindLayout(std::string_view name);
bool AreLoaded();
}  // namespace LayoutStyles
