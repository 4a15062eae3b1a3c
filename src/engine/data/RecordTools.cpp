/*
 * Compares, copies, parses and prints values whose type is known only at run time, steered by a
 * ValueType and its kind. Same and Copy walk a record's fields and hand each to SameValue or
 * CopyValue, which call back into them, or into the list and map helpers, for whatever is nested.
 * ParseValue and ValueText deal with flags, numbers, enumerations, dates and texts alone. The code
 * holds no state. The void pointers must fit the type given with them, since nothing here checks
 * that.
 */
#include "engine/data/RecordTools.h"

#include <charconv>
#include <cstring>

#include "engine/base/Format.h"

namespace {
bool SameValue(const ValueType& type, const void* a, const void* b);
void CopyValue(const ValueType& type, const void* from, void* to);

template <class T>
const T& As(const void* value) {
    // The cast is unchecked: T must be the type that belongs to the value's kind, so look at the
    // kind before coming here.
    return *static_cast<const T*>(value);
}
template <class T>
bool Equal(const void* a, const void* b) {
    return As<T>(a) == As<T>(b);
}

// The access functions take what they may change, though reading changes nothing.
void* Open(const void* value) {
    return const_cast<void*>(value);
}

bool SameList(const ValueType& type, const void* a, const void* b) {
    const std::size_t count = type.list->count(a);
    if (count != type.list->count(b)) return false;
    for (std::size_t i = 0; i < count; ++i)
        if (!SameValue(type.element(), type.list->at(Open(a), i), type.list->at(Open(b), i)))
            return false;
    return true;
}

// With equal counts one direction is enough: when both hold three keys and each of the three in a
// is found in b, b has no room for another.
bool SameMap(const ValueType& type, const void* a, const void* b) {
    if (type.map->count(a) != type.map->count(b)) return false;
    struct Search {
        const ValueType& type;
        const void* other;
        bool same = true;
    } search{type, b};
    type.map->visit(a, &search, [](void* context, const void* key, const void* value) {
        auto& search = *static_cast<Search*>(context);
        const void* found = search.type.map->find(search.other, key);
        // `found` must be tested before SameValue reads it. After the first difference the
        // elements are no longer compared, though the callback cannot end the visit.
        search.same = search.same && found && SameValue(search.type.element(), value, found);
    });
    return search.same;
}

bool SameOptional(const ValueType& type, const void* a, const void* b) {
    const void* first = type.optional->get(Open(a));
    const void* second = type.optional->get(Open(b));
    // Two empty ones are equal, as null equals null; an empty and a filled one are not. Past this
    // line both can be read.
    if (!first || !second) return first == second;
    return RecordTools::Same(type.record(), first, second);
}

bool SameValue(const ValueType& type, const void* a, const void* b) {
    switch (type.kind) {
        case ValueKind::Bool:
            return Equal<bool>(a, b);
        case ValueKind::Byte:
            return Equal<std::uint8_t>(a, b);
        case ValueKind::Int32:
        case ValueKind::Enum:
            return RecordTools::GetNumber(a) == RecordTools::GetNumber(b);
        case ValueKind::Int64:
            return Equal<std::int64_t>(a, b);
        case ValueKind::Float:
            // Plain floating point comparison: 0 equals -0, but NaN differs even from itself, so a
            // record that holds a NaN is not the Same as its own copy.
            return Equal<float>(a, b);
        case ValueKind::Double:
            return Equal<double>(a, b);
        case ValueKind::DateTime:
            // Dates that compare equal still count as different when their kinds differ.
            return Equal<DateTime>(a, b) && As<DateTime>(a).Kind() == As<DateTime>(b).Kind();
        case ValueKind::Vector2Int:
            return Equal<Vector2Int>(a, b);
        case ValueKind::Vector2:
            return Equal<Vector2>(a, b);
        case ValueKind::Vector3:
            return Equal<Vector3>(a, b);
        case ValueKind::Vector4:
            return Equal<Vector4>(a, b);
        case ValueKind::Colour:
            return Equal<Colour>(a, b);
        case ValueKind::Text:
            return Equal<std::string>(a, b);
        case ValueKind::List:
            return SameList(type, a, b);
        case ValueKind::Map:
            return SameMap(type, a, b);
        case ValueKind::Record:
            return RecordTools::Same(type.record(), a, b);
        case ValueKind::OptionalRecord:
            return SameOptional(type, a, b);
        case ValueKind::Reference:
            return type.reference->get(a) == type.reference->get(b);
    }
    return false;
}

void CopyList(const ValueType& type, const void* from, void* to) {
    const std::size_t count = type.list->count(from);
    // Comes before the loop, so that at(to, i) finds an element to write to; it also drops what
    // the target had beyond the count.
    type.list->resize(to, count);
    for (std::size_t i = 0; i < count; ++i)
        CopyValue(type.element(), type.list->at(Open(from), i), type.list->at(to, i));
}

void CopyMap(const ValueType& type, const void* from, void* to) {
    struct Target {
        const ValueType& type;
        void* map;
    } target{type, to};
    // Without this, keys that only the target had would outlive the copy.
    type.map->clear(to);
    type.map->visit(from, &target, [](void* context, const void* key, const void* value) {
        auto& target = *static_cast<Target*>(context);
        CopyValue(target.type.element(), value, target.type.map->insert(target.map, key));
    });
}

void CopyValue(const ValueType& type, const void* from, void* to) {
    switch (type.kind) {
        case ValueKind::Text:
            *static_cast<std::string*>(to) = As<std::string>(from);
            break;
        case ValueKind::List:
            CopyList(type, from, to);
            break;
        case ValueKind::Map:
            CopyMap(type, from, to);
            break;
        case ValueKind::Record:
            RecordTools::Copy(type.record(), from, to);
            break;
        case ValueKind::OptionalRecord:
            if (const void* record = type.optional->get(Open(from))) {
                RecordTools::Copy(type.record(), record, type.optional->create(to));
            } else {
                type.optional->clear(to);
            }
            break;
        case ValueKind::Reference:
            type.reference->set(to, type.reference->get(from));
            break;
        default:
            // The remaining kinds are copied as bare bytes. A new kind that owns memory needs a
            // case of its own, or both sides would end up with the same pointer.
            std::memcpy(to, from, type.size);
            break;
    }
}

template <class Number>
bool ParseNumber(void* value, std::string_view text) {
    Number number;
    // from_chars takes no leading plus, so one is dropped: "+12" is read as 12. "+-5" keeps its
    // plus and fails, where dropping it would let -5 through.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    const char* end = text.data() + text.size();
    const auto [after, error] = std::from_chars(text.data(), end, number);
    // The whole text must be used up: "12a" stops at the a and fails. So do an empty text and, for
    // a byte, "256", which is out of range. Nothing has been written to `value` yet, so it keeps
    // what it had.
    if (error != std::errc() || after != end) return false;
    std::memcpy(value, &number, sizeof number);
    return true;
}

bool ParseFlag(void* value, std::string_view text) {
    const bool on = text == "true" || text == "True" || text == "TRUE" || text == "1";
    const bool off = text == "false" || text == "False" || text == "FALSE" || text == "0";
    if (on || off) *static_cast<bool*>(value) = on;
    return on || off;
}
}  // namespace

namespace RecordTools {
bool Same(const RecordType& type, const void* a, const void* b) {
    return std::all_of(type.fields.begin(), type.fields.end(), [&](const Field& field) {
        return SameValue(*field.type, field.In(a), field.In(b));
    });
}

// `from` and `to` must be different records, since a map is cleared in the target before the
// source is read. The typed Copy tests for this; here it is up to the caller.
void Copy(const RecordType& type, const void* from, void* to) {
    for (auto& field : type.fields) CopyValue(*field.type, field.In(from), field.In(to));
}

std::int32_t GetNumber(const void* value) {
    std::int32_t number;
    // Copying the bytes, rather than reading through an int32 pointer, lets this serve
    // enumerations without breaking the aliasing rules. The value must be four bytes wide.
    std::memcpy(&number, value, sizeof number);
    return number;
}

void SetNumber(void* value, std::int32_t number) {
    std::memcpy(value, &number, sizeof number);
}

bool ParseValue(const ValueType& type, void* value, std::string_view text) {
    switch (type.kind) {
        case ValueKind::Bool:
            return ParseFlag(value, text);
        case ValueKind::Byte:
            return ParseNumber<std::uint8_t>(value, text);
        case ValueKind::Int32:
            return ParseNumber<std::int32_t>(value, text);
        case ValueKind::Int64:
            return ParseNumber<std::int64_t>(value, text);
        case ValueKind::Float:
            return ParseNumber<float>(value, text);
        case ValueKind::Double:
            return ParseNumber<double>(value, text);
        case ValueKind::Text:
            *static_cast<std::string*>(value) = text;
            return true;
        case ValueKind::Enum:
            // Names go first. A text that is no name is tried as a number, which is taken even if
            // no name belongs to it.
            if (auto named = EnumValue(type.names, text)) {
                SetNumber(value, *named);
                return true;
            }
            return ParseNumber<std::int32_t>(value, text);
        case ValueKind::DateTime:
            if (auto date = DateTime::FromIso(text)) {
                *static_cast<DateTime*>(value) = *date;
                return true;
            }
            return false;
        default:
            return false;
    }
}

std::string ValueText(const ValueType& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Bool:
            return As<bool>(value) ? "true" : "false";
        case ValueKind::Byte:
            // to_string widens the byte to an int, so 65 gives "65" and not a letter.
            return std::to_string(As<std::uint8_t>(value));
        case ValueKind::Int32:
            return std::to_string(As<std::int32_t>(value));
        case ValueKind::Int64:
            return std::to_string(As<std::int64_t>(value));
        case ValueKind::Float:
            return Format("{0}", As<float>(value));
        case ValueKind::Double:
            return Format("{0}", As<double>(value));
        case ValueKind::Text:
            return As<std::string>(value);
        case ValueKind::Enum:
            return EnumName(type.names, GetNumber(value));
        case ValueKind::DateTime:
            return As<DateTime>(value).ToIso();
        default:
            return {};
    }
}
}  // namespace RecordTools
