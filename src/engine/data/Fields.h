// FIELDS lists a class's members once, in order. Everything that walks members reads that list at
// run time: the binary and the text form of records, content sheets, remote patches, the save
// viewer, and the binding of a screen's widgets to the nodes of its layout.
//
//   struct CoinModelData : BaseModelData {
//       int coins = 0;
//       std::vector<int> spent;
//       int version = -1;
//       FIELDS(CoinModelData, coins, spent, version | KeepsDefault)
//   };
//
// FIELDS_AFTER(Class, Base, ...) puts the members of Base first.
//
// The list may also stand in the class's source: HAS_FIELDS in the class, FIELDS_OF(Class, a, b) or
// FIELDS_OF_AFTER(Class, Base, a, b) in the .cpp. 50 records of 12 members cost each source that
// includes their header 0.2 s with FIELDS and nothing with HAS_FIELDS. So take FIELDS as a rule,
// and HAS_FIELDS where a header with dozens of records is included widely, or where it only
// forward-declares what its members hold.
#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/SlotMap.h"

struct RecordType;
struct ValueType;

// clang-format off
enum class ValueKind : std::uint8_t {
    Bool, Byte, Int32, Int64, Float, Double, Enum, DateTime, Vector2Int, Vector2, Vector3, Vector4,
    Colour, Text, List, Map, Record, OptionalRecord, Reference
};
// clang-format on

// How a list, map, optional record or reference is handled without knowing its type.
struct ListAccess {
    std::size_t (*count)(const void* list);
    void (*resize)(void* list, std::size_t count);
    void* (*at)(void* list, std::size_t index);
};
struct MapAccess {
    std::size_t (*count)(const void* map);
    void (*clear)(void* map);
    void* (*insert)(void* map, const void* key);            // returns the new or existing value
    const void* (*find)(const void* map, const void* key);  // null when absent
    void (*visit)(const void* map, void* context,
                  void (*each)(void* context, const void* key, const void* value));
};
struct OptionalAccess {
    void* (*get)(void* holder);     // null when absent
    void* (*create)(void* holder);  // a new record, replacing any
    void (*clear)(void* holder);
};
// A weak reference to a scene object or component: bound by name, remapped when a tree is copied.
struct ReferenceAccess {
    const std::type_info* target;
    Living* (*get)(const void* reference);
    bool (*set)(void* reference, Living* target);  // false when the target is of another type
};

struct ValueType {
    ValueKind kind;
    std::uint32_t size;
    void (*renew)(void* value) = nullptr;     // resets it to 0, empty or null
    const RecordType& (*record)() = nullptr;  // Record, OptionalRecord
    const ValueType& (*element)() = nullptr;  // List; Map: the value
    const ValueType& (*key)() = nullptr;      // Map
    const ListAccess* list = nullptr;
    const MapAccess* map = nullptr;
    const OptionalAccess* optional = nullptr;
    const ReferenceAccess* reference = nullptr;
    std::span<const EnumEntry> names = {};  // Enum
};

enum FieldMark : std::uint8_t {
    NotInBinary = 1,    // left out of the binary form
    NotInText = 2,      // left out of the text form
    KeepsDefault = 4,   // absent from a short record it keeps its constructor's value
    NullWhenEmpty = 8,  // an empty text, list or map is written as null
    LooseText = 16,     // in the text form a number may be an empty or decorated text: "", "1,234"
    MayBeMissing = 32   // a reference that stays empty when the screen's layout lacks it
};

// The name of a member in files, where it cannot be its name in the code: kind | Named("Kind").
struct Named {
    constexpr explicit Named(const char* stored) : stored(stored) {}
    const char* stored;
};

struct Field {
    std::string_view name;
    std::size_t offset;
    const ValueType* type;
    std::uint8_t marks;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct RecordType {
    std::string name;
    std::vector<Field> fields;

    const Field* Find(std::string_view field) const {
        for (auto& each : fields)
            if (each.name == field) return &each;
        return nullptr;
    }
};

template <class T>
const ValueType& TypeOf();

namespace fields {
template <class T>
inline constexpr bool IsVector = false;
template <class T>
inline constexpr bool IsVector<std::vector<T>> = true;
template <class T>
inline constexpr bool IsMap = false;
template <class K, class V>
inline constexpr bool IsMap<SlotMap<K, V>> = true;
template <class T>
inline constexpr bool IsOptional = false;
template <class T>
inline constexpr bool IsOptional<std::unique_ptr<T>> = true;
template <class T>
inline constexpr bool IsOptional<std::shared_ptr<T>> = true;
template <class T>
inline constexpr bool IsRef = false;
template <class T>
inline constexpr bool IsRef<Ref<T>> = true;

template <class T>
inline constexpr bool IsSigned = std::is_integral_v<T>&& std::is_signed_v<T>;

// clang-format off
template <class T>
constexpr ValueKind PlainKind() {
    if constexpr (std::is_same_v<T, bool>) return ValueKind::Bool;
    else if constexpr (std::is_enum_v<T>) return ValueKind::Enum;
    else if constexpr (std::is_same_v<T, std::uint8_t>) return ValueKind::Byte;
    else if constexpr (IsSigned<T> && sizeof(T) == 4) return ValueKind::Int32;
    else if constexpr (IsSigned<T> && sizeof(T) == 8) return ValueKind::Int64;
    else if constexpr (std::is_same_v<T, float>) return ValueKind::Float;
    else if constexpr (std::is_same_v<T, double>) return ValueKind::Double;
    else if constexpr (std::is_same_v<T, DateTime>) return ValueKind::DateTime;
    else if constexpr (std::is_same_v<T, Vector2Int>) return ValueKind::Vector2Int;
    else if constexpr (std::is_same_v<T, Vector2>) return ValueKind::Vector2;
    else if constexpr (std::is_same_v<T, Vector3>) return ValueKind::Vector3;
    else if constexpr (std::is_same_v<T, Vector4>) return ValueKind::Vector4;
    else if constexpr (std::is_same_v<T, Colour>) return ValueKind::Colour;
    else if constexpr (std::is_same_v<T, std::string>) return ValueKind::Text;
    else return ValueKind::Record;
}
// clang-format on

template <class T>
ValueType Describe() {
    ValueType type{PlainKind<T>(), sizeof(T), [](void* value) { *static_cast<T*>(value) = T(); }};
    if constexpr (IsVector<T>) {
        using E = typename T::value_type;
        static_assert(!std::is_same_v<E, bool>, "a list of flags: use std::vector<std::uint8_t>");
        static const ListAccess access{
            [](const void* list) { return static_cast<const T*>(list)->size(); },
            [](void* list, std::size_t count) { static_cast<T*>(list)->resize(count); },
            [](void* list, std::size_t i) -> void* { return &(*static_cast<T*>(list))[i]; }};
        type.kind = ValueKind::List;
        type.element = &TypeOf<E>;
        type.list = &access;
    } else if constexpr (IsMap<T>) {
        using K = std::remove_const_t<typename T::Entry::first_type>;
        static const MapAccess access{
            [](const void* map) { return static_cast<const T*>(map)->size(); },
            [](void* map) { static_cast<T*>(map)->clear(); },
            [](void* map, const void* key) -> void* {
                return &(*static_cast<T*>(map))[*static_cast<const K*>(key)];
            },
            [](const void* map, const void* key) -> const void* {
                return static_cast<const T*>(map)->Find(*static_cast<const K*>(key));
            },
            [](const void* map, void* context, void (*each)(void*, const void*, const void*)) {
                for (auto& [key, value] : *static_cast<const T*>(map)) each(context, &key, &value);
            }};
        type.kind = ValueKind::Map;
        type.key = &TypeOf<K>;
        type.element = &TypeOf<typename T::Entry::second_type>;
        type.map = &access;
    } else if constexpr (IsOptional<T>) {
        using R = typename T::element_type;
        static const OptionalAccess access{
            [](void* holder) -> void* { return static_cast<T*>(holder)->get(); },
            [](void* holder) -> void* {
                *static_cast<T*>(holder) = T(new R());
                return static_cast<T*>(holder)->get();
            },
            [](void* holder) { static_cast<T*>(holder)->reset(); }};
        type.kind = ValueKind::OptionalRecord;
        type.record = &R::Fields;
        type.optional = &access;
    } else if constexpr (IsRef<T>) {
        using R = std::remove_reference_t<decltype(*std::declval<T&>())>;
        static const ReferenceAccess access{
            &typeid(R),
            [](const void* reference) {
                return dynamic_cast<Living*>(static_cast<const T*>(reference)->Get());
            },
            [](void* reference, Living* target) {
                auto* fitting = dynamic_cast<R*>(target);
                if (fitting || !target) *static_cast<T*>(reference) = T(fitting);
                return fitting || !target;
            }};
        type.kind = ValueKind::Reference;
        type.reference = &access;
    } else if constexpr (std::is_enum_v<T>) {
        static_assert(sizeof(T) == 4, "an enumeration in a record has 32 bits");
        if constexpr (requires { EntriesOf(T{}); }) type.names = EntriesOf(T{});
    } else if constexpr (PlainKind<T>() == ValueKind::Record) {
        static_assert(std::is_class_v<T>,
                      "a record's numbers are int, std::int64_t or std::uint8_t");
        type.record = &T::Fields;
    }
    return type;
}

// A member with marks, or with the name it has in files where that differs from its own.
template <class M, class C>
struct Marked {
    M C::*member;
    std::uint8_t marks = 0;
    const char* stored = nullptr;
};

template <class Class, class M, class C>
[[gnu::always_inline]] inline Field Entry(std::string_view written, M C::*from,
                                          std::uint8_t marks = 0) {
    M Class::*member = from;
    std::size_t offset;
    static_assert(sizeof member == sizeof offset);
    std::memcpy(&offset, &member, sizeof offset);
    return {written, offset, &TypeOf<M>(), marks};
}
template <class Class, class M, class C>
Field Entry(std::string_view written, const Marked<M, C>& from) {
    // "name | Marks": the name ends at the first blank.
    const auto name = from.stored ? from.stored : written.substr(0, written.find_first_of(" |"));
    return Entry<Class>(name, from.member, from.marks);
}

RecordType Join(const char* name, const RecordType* base, std::initializer_list<Field> own);
}  // namespace fields

template <class M, class C>
fields::Marked<M, C> operator|(M C::*member, FieldMark mark) {
    return {member, mark};
}
template <class M, class C>
fields::Marked<M, C> operator|(M C::*member, Named name) {
    return {member, 0, name.stored};
}
template <class M, class C>
fields::Marked<M, C> operator|(fields::Marked<M, C> member, Named name) {
    member.stored = name.stored;
    return member;
}
template <class M, class C>
fields::Marked<M, C> operator|(fields::Marked<M, C> member, FieldMark mark) {
    member.marks |= mark;
    return member;
}

template <class T>
const ValueType& TypeOf() {
    static const ValueType type = fields::Describe<T>();
    return type;
}

// Names each member for FIELDS. The preprocessor has no loop: ten names a step, then the step is
// deferred and run again by one of the rescans, up to 310 names. Few rescans keep includers fast.
#define FIELDS_ALL_(...) \
    FIELDS_SCAN2_(FIELDS_SCAN2_(FIELDS_SCAN2_(FIELDS_SCAN2_(FIELDS_SCAN2_(__VA_ARGS__)))))
#define FIELDS_SCAN2_(...) \
    FIELDS_SCAN_(FIELDS_SCAN_(FIELDS_SCAN_(FIELDS_SCAN_(FIELDS_SCAN_(__VA_ARGS__)))))
#define FIELDS_SCAN_(...) __VA_ARGS__
#define FIELDS_PARENS_ ()
#define FIELDS_AGAIN_() FIELDS_1_
#define FIELDS_ONE_(C, name) ::fields::Entry<C>(#name, &C::name)
#define FIELDS_1_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_2_(C, __VA_ARGS__))
#define FIELDS_2_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_3_(C, __VA_ARGS__))
#define FIELDS_3_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_4_(C, __VA_ARGS__))
#define FIELDS_4_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_5_(C, __VA_ARGS__))
#define FIELDS_5_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_6_(C, __VA_ARGS__))
#define FIELDS_6_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_7_(C, __VA_ARGS__))
#define FIELDS_7_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_8_(C, __VA_ARGS__))
#define FIELDS_8_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_9_(C, __VA_ARGS__))
#define FIELDS_9_(C, name, ...) FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_10_(C, __VA_ARGS__))
#define FIELDS_10_(C, name, ...) \
    FIELDS_ONE_(C, name) __VA_OPT__(, FIELDS_AGAIN_ FIELDS_PARENS_(C, __VA_ARGS__))

#define FIELDS_BODY_(Class, base, ...)                                               \
    {                                                                                \
        static const RecordType type = ::fields::Join(                               \
            #Class, base, {__VA_OPT__(FIELDS_ALL_(FIELDS_1_(Class, __VA_ARGS__)))}); \
        return type;                                                                 \
    }
#define FIELDS(Class, ...) \
    static const RecordType& Fields() FIELDS_BODY_(Class, nullptr __VA_OPT__(, ) __VA_ARGS__)
#define FIELDS_AFTER(Class, Base, ...) \
    static const RecordType& Fields()  \
        FIELDS_BODY_(Class, &Base::Fields() __VA_OPT__(, ) __VA_ARGS__)

#define HAS_FIELDS static const RecordType& Fields();
#define FIELDS_OF(Class, ...) \
    const RecordType& Class::Fields() FIELDS_BODY_(Class, nullptr __VA_OPT__(, ) __VA_ARGS__)
#define FIELDS_OF_AFTER(Class, Base, ...) \
    const RecordType& Class::Fields()     \
        FIELDS_BODY_(Class, &Base::Fields() __VA_OPT__(, ) __VA_ARGS__)
