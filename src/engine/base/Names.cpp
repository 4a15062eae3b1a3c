/*
 * Supplies type names from run-time type information and converts enumeration members to and from
 * text. NamesOf demangles a type once and keeps both forms, which the two type name functions
 * return by reference.
 */
#include "engine/base/Names.h"

#include <cxxabi.h>

namespace {
struct TypeNames {
    std::string full;
    std::string shortName;
};

const TypeNames& NamesOf(const std::type_info& type) {
    // References to the entries stay valid as the map grows, since an unordered_map never moves
    // its elements.
    static std::unordered_map<const std::type_info*, TypeNames> known;
    auto [entry, isNew] = known.try_emplace(&type);
    if (!isNew) return entry->second;
    int status = 0;
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string full = status == 0 ? readable : type.name();
    std::free(readable);
    // The last "::" before any template arguments parts the name from its namespaces.
    const auto end = full.find('<');
    // Searching backwards from the "<" skips any "::" inside template arguments: "A::Box<B::C>"
    // gives "Box<B::C>". Without a "<" the search starts at the end.
    const auto colon = full.rfind("::", end);
    entry->second.shortName = colon == std::string::npos ? full : full.substr(colon + 2);
    entry->second.full = std::move(full);
    return entry->second;
}
}  // namespace

const std::string& FullTypeName(const std::type_info& type) {
    return NamesOf(type).full;
}
const std::string& ShortTypeName(const std::type_info& type) {
    return NamesOf(type).shortName;
}

std::string EnumName(std::span<const EnumEntry> entries, std::int32_t value) {
    for (auto& entry : entries)
        if (entry.value == value) return entry.name;
    return std::to_string(value);
}

std::optional<std::int32_t> EnumValue(std::span<const EnumEntry> entries, std::string_view name) {
    for (auto& entry : entries)
        if (entry.name == name) return entry.value;
    return std::nullopt;
}
