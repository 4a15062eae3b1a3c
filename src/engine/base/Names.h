// Names are data here: class names are asset names and queue keys, member names of enumerations
// are saved text. Both come from the code itself, so that they cannot drift apart.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>

// "Merge::MergeMainBoard" and "MergeMainBoard".
const std::string& FullTypeName(const std::type_info& type);
const std::string& ShortTypeName(const std::type_info& type);

template <class T>
const std::string& FullTypeName() {
    return FullTypeName(typeid(T));
}
template <class T>
const std::string& ShortTypeName() {
    return ShortTypeName(typeid(T));
}

struct EnumEntry {
    const char* name;
    std::int32_t value;
};

#define ENUM_MEMBER_(name, value) name = value,
#define ENUM_ENTRY_(name, value) {#name, value},

// One list gives an enumeration and the names of its members:
//   #define UI_FORM_TYPES(X) X(BgUI, 0) X(TopUI, 1)
//   NAMED_ENUM(UIFormType, UI_FORM_TYPES)
#define NAMED_ENUM(Type, LIST)                                        \
    enum class Type : std::int32_t { LIST(ENUM_MEMBER_) };            \
    inline constexpr EnumEntry Type##Entries[] = {LIST(ENUM_ENTRY_)}; \
    constexpr std::span<const EnumEntry> EntriesOf(Type) {            \
        return Type##Entries;                                         \
    }

// The member's name, or the number as text when no member has it.
std::string EnumName(std::span<const EnumEntry> entries, std::int32_t value);
std::optional<std::int32_t> EnumValue(std::span<const EnumEntry> entries, std::string_view name);

template <class E>
requires std::is_enum_v<E> std::string EnumName(E value) {
    return EnumName(EntriesOf(value), static_cast<std::int32_t>(value));
}
template <class E>
std::optional<E> EnumFromName(std::string_view name) {
    auto found = EnumValue(EntriesOf(E{}), name);
    if (!found) return std::nullopt;
    return static_cast<E>(*found);
}
