// Whole records by their member lists: comparing, copying, and plain values as text.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/Fields.h"

// Bytes or a text that are no such record; the message names the record and the member.
class RecordError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

namespace RecordTools {
// Whether all members are equal. Maps are equal when they hold the same, in any order.
bool Same(const RecordType& type, const void* a, const void* b);
// Copies all members, lists, maps and optional records with all that they hold.
void Copy(const RecordType& type, const void* from, void* to);

template <class T>
bool Same(const T& a, const T& b) {
    return Same(T::Fields(), &a, &b);
}
template <class T>
void Copy(const T& from, T& to) {
    if (&from != &to) Copy(T::Fields(), &from, &to);
}

// A flag, number, enumeration, date or text as one writes it in a cell: "12", "true", "Diamond",
// "2025-03-01T16:00:00Z". False when it is no such value; the value is then as it was.
bool ParseValue(const ValueType& type, void* value, std::string_view text);
// The text that ParseValue reads; empty for other kinds.
std::string ValueText(const ValueType& type, const void* value);

// The value of a 32-bit number or an enumeration.
std::int32_t GetNumber(const void* value);
void SetNumber(void* value, std::int32_t number);
}  // namespace RecordTools

// Room for one key of a map whose type is known at run time only.
class MapKey {
public:
    explicit MapKey(const ValueType& type) : isText(type.kind == ValueKind::Text) {}
    void* Value() { return isText ? static_cast<void*>(&text) : plain; }

private:
    bool isText;
    std::string text;
    alignas(8) std::byte plain[16] = {};  // a number, an enumeration, a date or a pair of numbers
};
