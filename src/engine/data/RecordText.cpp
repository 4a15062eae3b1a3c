/*
 * Turns records into a Json tree and back by walking their RecordType. On the way out ToJson and
 * ValueJson call each other for nested records, and lists and maps go through helpers of their
 * own. On the way in TextReader goes by the members of the JSON object, looks each up by name and
 * throws RecordError with the record and member at fault. The marks of a field steer both ways:
 * NotInText leaves it out, NullWhenEmpty writes null, and LooseText widens what is accepted as a
 * number.
 */
#include "engine/data/RecordText.h"

#include <charconv>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/data/Base64.h"

namespace {
// Holds for TextReader, which counts records, maps and lists alike, except lists of bytes, since
// those are a single text.
constexpr int DeepestNesting = 64;
// The position of a name is the position of its float in memory, so the order matters here and in
// ColourNames.
constexpr const char* AxisNames[] = {"x", "y", "z", "w"};
constexpr const char* ColourNames[] = {"r", "g", "b", "a"};

// Nothing is checked here: the caller must have matched T to the kind of the value.
template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// How many floats a vector or colour has.
int AxesOf(ValueKind kind) {
    switch (kind) {
        case ValueKind::Vector2:
            return 2;
        case ValueKind::Vector3:
            return 3;
        case ValueKind::Vector4:
        case ValueKind::Colour:
            return 4;
        default:
            return 0;
    }
}
const char* const* AxesNames(ValueKind kind) {
    return kind == ValueKind::Colour ? ColourNames : AxisNames;
}

// Declared ahead because lists and maps call it for their elements while it calls them. Elements
// are given no marks, so an empty text inside a list stays "" and does not become null.
Json ValueJson(const ValueType& type, const void* value, std::uint8_t marks = 0);

Json ListJson(const ValueType& type, const void* list) {
    void* open = const_cast<void*>(list);
    const std::size_t count = type.list->count(list);
    if (type.element().kind == ValueKind::Byte) {
        // An empty list has no element 0 to point at.
        const char* bytes = count ? static_cast<const char*>(type.list->at(open, 0)) : nullptr;
        return Base64::Write({bytes, count});
    }
    Json::List elements;
    elements.reserve(count);
    for (std::size_t i = 0; i < count; ++i)
        elements.push_back(ValueJson(type.element(), type.list->at(open, i)));
    return elements;
}

// JSON names are text, so each key goes through ValueText; TextReader::Map turns it back with
// ParseValue. The visitor has no captures and gets its state through the context pointer.
Json MapJson(const ValueType& type, const void* map) {
    struct Members {
        const ValueType& type;
        Json::Object members;
    } all{type, {}};
    type.map->visit(map, &all, [](void* context, const void* key, const void* value) {
        auto& [type, members] = *static_cast<Members*>(context);
        members.push_back(
            {RecordTools::ValueText(type.key(), key), ValueJson(type.element(), value)});
    });
    return std::move(all.members);
}

// Kinds other than these three are never empty, so NullWhenEmpty has no effect on a number or a
// record.
bool IsEmpty(const ValueType& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Text:
            return As<std::string>(value).empty();
        case ValueKind::List:
            return type.list->count(value) == 0;
        case ValueKind::Map:
            return type.map->count(value) == 0;
        default:
            return false;
    }
}

Json ValueJson(const ValueType& type, const void* value, std::uint8_t marks) {
    // TextReader::Value reads this null back as a renewed value.
    if (marks & NullWhenEmpty && IsEmpty(type, value)) return nullptr;
    // Vectors and colours are read as a row of floats that starts at the value itself, so their
    // parts must lie side by side in the order of the names.
    if (const int axes = AxesOf(type.kind)) {
        Json::Object members;
        for (int i = 0; i < axes; ++i)
            members.push_back({AxesNames(type.kind)[i], static_cast<const float*>(value)[i]});
        return members;
    }
    switch (type.kind) {
        case ValueKind::Bool:
            return As<bool>(value);
        case ValueKind::Byte:
            return int{As<std::uint8_t>(value)};
        case ValueKind::Int32:
        case ValueKind::Enum:
            // An enum is written as its number, although TextReader also accepts the name of a
            // member.
            return RecordTools::GetNumber(value);
        case ValueKind::Int64:
            return As<std::int64_t>(value);
        case ValueKind::Float:
            // Stays a float so that the Json constructor for floats is chosen; as a double, 0.1f
            // would need many more digits.
            return As<float>(value);
        case ValueKind::Double:
            return As<double>(value);
        case ValueKind::DateTime:
            return As<DateTime>(value).ToIso();
        case ValueKind::Vector2Int: {
            auto& point = As<Vector2Int>(value);
            return Json::Object{{"x", point.x}, {"y", point.y}};
        }
        case ValueKind::Text:
            return As<std::string>(value);
        case ValueKind::List:
            return ListJson(type, value);
        case ValueKind::Map:
            return MapJson(type, value);
        case ValueKind::Record:
            return RecordText::ToJson(type.record(), value);
        case ValueKind::OptionalRecord: {
            const void* record = type.optional->get(const_cast<void*>(value));
            // An absent record becomes null, which tells it apart from a record without members,
            // {}.
            return record ? RecordText::ToJson(type.record(), record) : Json();
        }
        default:
            throw RecordError("a reference to an object cannot be stored");
    }
}

// A number of a sheet as its writer meant it: "1,234", " 3.7 ", "(5)", "$2". Anything else is 0.
std::int32_t LooseNumber(const Json& json) {
    // AsNumber also answers for the texts "NaN" and "Infinity". Those are sent on to the text
    // path, where their letters make them 0.
    if (auto number = json.AsNumber(); number && !json.AsText()) {
        // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
        const double rounded = RoundHalfEven(*number);
        if (std::abs(rounded) > 2147483648.0) throw RecordError("a number beyond 32 bits");
        return ToInt(rounded);
    }
    auto* text = json.AsText();
    // Null, flags, lists and objects count as 0 and do not fail.
    if (!text) return 0;
    std::string digits;
    bool negative = false;
    // Keeps what can belong to a number and drops separators, blanks and the dollar sign: "1,234"
    // leaves 1234, and "(5)" leaves 5 with the negative flag set. Any other character makes the
    // whole text 0.
    for (const char sign : *text) {
        if (sign == '(' || sign == '-') negative = true;
        if ((sign >= '0' && sign <= '9') || sign == '.' || sign == 'e' || sign == 'E') {
            digits += sign;
        } else if (std::string_view(" \t\r\n,()+-$").find(sign) == std::string_view::npos) {
            return 0;
        }
    }
    double number = 0;
    const char* end = digits.data() + digits.size();
    // The number has to use up all that was kept, so "1.2.3" gives 0. With nothing kept, as for
    // "$", the end is reached at once and number is still 0.
    if (std::from_chars(digits.data(), end, number).ptr != end) return 0;
    return ToInt(negative ? -number : number);
}

// Fills existing objects from a Json tree and remembers the current record and member for its
// messages. It does not restore place and depth after an exception, so each conversion uses a new
// one.
class TextReader {
public:
    // The members of the JSON object lead, not the fields, so a field without a member is never
    // touched. A name that comes twice is read twice, the later value on top of the earlier.
    void Record(const RecordType& type, void* record, const Json& json) {
        // Starts without a field, so that a failure before the first member reads "(members)". The
        // outer place is put back at the end for the messages of the enclosing record.
        const Place outer = std::exchange(place, {&type, nullptr});
        auto* members = json.AsObject();
        if (!members) Fail("no object");
        Deeper();
        for (auto& [name, value] : *members) {
            // Null for an unknown name, which is then passed over just like a field marked
            // NotInText.
            place.field = type.Find(name);
            if (place.field && !(place.field->marks & NotInText))
                Value(*place.field->type, place.field->In(record), value, place.field->marks);
        }
        --depth;
        place = outer;
    }

private:
    struct Place {
        const RecordType* record = nullptr;
        const Field* field = nullptr;
    };

    [[noreturn]] void Fail(std::string_view what) const {
        throw RecordError(Format("{0}.{1}: {2}", place.record->name,
                                 place.field ? place.field->name : "(members)", what));
    }
    void Deeper() {
        if (++depth > DeepestNesting) Fail("nested too deeply");
    }
    // Unwraps what a Json accessor or parser returned; an empty result becomes a failure that
    // names what was expected.
    template <class T>
    T Need(std::optional<T> value, const char* what) const {
        if (!value) Fail(Format("no {0}", what));
        return *value;
    }
    const std::string& NeedText(const Json& json) const {
        if (!json.AsText()) Fail("no text");
        return *json.AsText();
    }
    std::int32_t Int32(const Json& json) const {
        const std::int64_t number = Need(json.AsWhole(), "whole number");
        // A number that saturating changes does not fit: 3000000000 fails here instead of being
        // cut off.
        if (number != Saturated(number)) Fail(Format("{0} is beyond 32 bits", number));
        return static_cast<std::int32_t>(number);
    }

    // Works in three steps: loose numbers and vectors first, then the kinds for which null is an
    // error, and last those that null makes new. A kind added to the wrong step would treat null
    // differently.
    void Value(const ValueType& type, void* value, const Json& json, std::uint8_t marks = 0) {
        // Has to come before the switch, whose Int32 case would refuse a text such as "1,234".
        if (marks & LooseText && type.kind == ValueKind::Int32) {
            RecordTools::SetNumber(value, LooseNumber(json));
            return;
        }
        if (const int axes = AxesOf(type.kind)) {
            for (int i = 0; i < axes; ++i)
                static_cast<float*>(value)[i] = static_cast<float>(
                    Need(Axis(json, AxesNames(type.kind)[i]).AsNumber(), "number"));
            return;
        }
        switch (type.kind) {
            case ValueKind::Bool:
                *static_cast<bool*>(value) = Need(json.AsFlag(), "flag");
                return;
            case ValueKind::Byte: {
                const std::int32_t number = Int32(json);
                if (number < 0 || number > 255) Fail(Format("{0} is no byte", number));
                *static_cast<std::uint8_t*>(value) = static_cast<std::uint8_t>(number);
                return;
            }
            case ValueKind::Int32:
                return RecordTools::SetNumber(value, Int32(json));
            case ValueKind::Enum:
                // A text is looked up as the name of a member; anything else must be a whole
                // number.
                if (!json.AsText()) return RecordTools::SetNumber(value, Int32(json));
                if (!RecordTools::ParseValue(type, value, *json.AsText())) Fail("no such member");
                return;
            case ValueKind::Int64:
                *static_cast<std::int64_t*>(value) = Need(json.AsWhole(), "whole number");
                return;
            case ValueKind::Float:
                *static_cast<float*>(value) = static_cast<float>(Need(json.AsNumber(), "number"));
                return;
            case ValueKind::Double:
                *static_cast<double*>(value) = Need(json.AsNumber(), "number");
                return;
            case ValueKind::DateTime:
                *static_cast<DateTime*>(value) = Need(DateTime::FromIso(NeedText(json)), "date");
                return;
            case ValueKind::Vector2Int:
                *static_cast<Vector2Int*>(value) = {Int32(Axis(json, "x")), Int32(Axis(json, "y"))};
                return;
            default:
                break;
        }
        // Only texts, lists, maps, records and references get this far. A null for a number or a
        // date has already failed above.
        if (json.IsNull()) return type.renew(value);
        switch (type.kind) {
            case ValueKind::Text:
                *static_cast<std::string*>(value) = NeedText(json);
                return;
            case ValueKind::List:
                return List(type, value, json);
            case ValueKind::Map:
                return Map(type, value, json);
            case ValueKind::Record:
                return Record(type.record(), value, json);
            case ValueKind::OptionalRecord:
                // Creates the object before its members are read; a null has been dealt with by
                // renew and does not come here.
                return Record(type.record(), type.optional->create(value), json);
            default:
                Fail("a reference to an object cannot be stored");
        }
    }

    // Every axis is required, unlike the members of a record, which may be missing.
    const Json& Axis(const Json& vector, const char* name) const {
        const Json* axis = vector.Find(name);
        if (!axis) Fail(Format("no \"{0}\"", name));
        return *axis;
    }

    void List(const ValueType& type, void* list, const Json& json) {
        // Drops what the constructor put in, so that the elements made by the later resize are new
        // and keep none of the old content.
        type.list->resize(list, 0);
        if (type.element().kind == ValueKind::Byte) {
            // Undoes ListJson, which writes a list of bytes as one Base64 text and not as an
            // array.
            const std::string bytes = Need(Base64::Read(NeedText(json)), "Base64 text");
            type.list->resize(list, bytes.size());
            if (!bytes.empty())
                std::copy(bytes.begin(), bytes.end(), static_cast<char*>(type.list->at(list, 0)));
            return;
        }
        auto* elements = json.AsList();
        if (!elements) Fail("no list");
        Deeper();
        // All elements are made before the first is read, so each is filled in place, and a record
        // among them keeps its defaults for members that the text lacks.
        type.list->resize(list, elements->size());
        for (std::size_t i = 0; i < elements->size(); ++i)
            Value(type.element(), type.list->at(list, i), (*elements)[i]);
        --depth;
    }

    void Map(const ValueType& type, void* map, const Json& json) {
        auto* members = json.AsObject();
        if (!members) Fail("no object");
        Deeper();
        type.map->clear(map);
        for (auto& [name, content] : *members) {
            MapKey key(type.key());
            // The name is parsed as the kind of the key, so a map with whole numbers as keys
            // refuses a name such as "abc".
            if (!RecordTools::ParseValue(type.key(), key.Value(), name))
                Fail(Format("\"{0}\" is no key of this map", name));
            void* value = type.map->insert(map, key.Value());
            // If insert hands back an entry that is already there, as two names may parse to the
            // same key, its old content does not mix with the new.
            type.element().renew(value);
            Value(type.element(), value, content);
        }
        --depth;
    }

    Place place;
    int depth = 0;
};
}  // namespace

// Members come out in the order of the fields. Nested records return here through ValueJson, so
// the marks of their own fields apply at each level.
Json RecordText::ToJson(const RecordType& type, const void* record) {
    Json::Object members;
    members.reserve(type.fields.size());
    for (auto& field : type.fields)
        if (!(field.marks & NotInText))
            members.push_back(
                {std::string(field.name), ValueJson(*field.type, field.In(record), field.marks)});
    return members;
}

// When this throws, the members read before the failure keep their new values, so the record is
// then partly filled.
void RecordText::FromJson(const RecordType& type, void* record, const Json& json) {
    TextReader().Record(type, record, json);
}
