/*
 * Turns records into bytes and back by walking the field list of their RecordType. The bytes carry
 * no names or kinds, so Writer and Reader have to agree on each size, count and gap; PlainOf,
 * PairOf and IsStored are shared by both for that reason, and a change to one of them changes the
 * format. Writer appends to a single string, while Reader takes from the front of a view and
 * throws RecordError at the first thing that does not fit. Salvage builds on this by asking the
 * Reader which outermost member it was at when it threw.
 */
#include "engine/data/RecordBinary.h"

#include <bit>
#include <cstring>

#include "engine/base/Format.h"

static_assert(std::endian::native == std::endian::little,
              "plain values are copied as they lie in memory");

namespace {
// The member count takes one byte, in which 255 already means NoRecord, so this limit has to stay
// below that.
constexpr std::size_t MostMembers = 249;
constexpr unsigned char NoRecord = 255;
// Records, lists and maps count alike towards this depth, so the 65th level fails and bytes cannot
// drive the recursion of the Reader any further.
constexpr int DeepestNesting = 64;

// The bytes of a plain value and where it may begin within a map entry. 0: no plain value.
struct Plain {
    // The alignment matters only to PairOf. In records and lists the values follow each other
    // without gaps.
    std::size_t size, align;
};
Plain PlainOf(ValueKind kind) {
    switch (kind) {
        case ValueKind::Bool:
        case ValueKind::Byte:
            return {1, 1};
        case ValueKind::Int32:
        case ValueKind::Enum:
        case ValueKind::Float:
            return {4, 4};
        case ValueKind::Int64:
        case ValueKind::Double:
        case ValueKind::DateTime:
            return {8, 8};
        case ValueKind::Vector2Int:
        case ValueKind::Vector2:
            return {8, 4};
        case ValueKind::Vector3:
            return {12, 4};
        case ValueKind::Vector4:
        case ValueKind::Colour:
            return {16, 4};
        default:
            return {0, 0};
    }
}
// Plain values that lie in memory as in the bytes, so that a whole list is one copy.
bool IsMemory(ValueKind kind) {
    // A Bool is left out because the Reader turns its byte into true or false, and a DateTime
    // because its ticks and kind are packed into one number.
    return PlainOf(kind).size > 0 && kind != ValueKind::Bool && kind != ValueKind::DateTime;
}

// An entry of two plain values lies as such a pair would in memory.
struct PairLayout {
    // A size of 0 means that the entry has no fixed layout: key and value then follow each other
    // without padding.
    std::size_t valueAt = 0, size = 0;
};
PairLayout PairOf(const ValueType& map) {
    const Plain key = PlainOf(map.key().kind), value = PlainOf(map.element().kind);
    if (key.size == 0 || value.size == 0) return {};
    // Rounds up to the next multiple of the alignment: 1 with an alignment of 8 gives (1 + 7) / 8
    // * 8 = 8.
    const auto upTo = [](std::size_t at, std::size_t align) {
        return (at + align - 1) / align * align;
    };
    // A Byte key with an Int64 value puts the value at 8 and makes the entry 16 bytes long. An
    // Int64 key with an Int32 value also has it at 8, and the 12 bytes are filled up to 16, so
    // that a following key would be aligned again.
    const std::size_t valueAt = upTo(key.size, value.align);
    return {valueAt, upTo(valueAt + value.size, std::max(key.align, value.align))};
}

// The count in the header and the loops over the fields must use this same test, or the count
// would not match the members that follow.
bool IsStored(const Field& field) {
    return !(field.marks & NotInBinary);
}

class Writer {
public:
    std::string out;

    // Writes the number of stored members in one byte, then their values in field order. Nested
    // records come back here through Value, and a null record is the NoRecord byte alone.
    void Record(const RecordType& type, const void* record) {
        if (!record) {
            out += static_cast<char>(NoRecord);
            return;
        }
        // Counted ahead of the values because the header comes first. It tells a Reader whose type
        // has more fields where to stop.
        const auto members = static_cast<std::size_t>(
            std::count_if(type.fields.begin(), type.fields.end(), IsStored));
        if (members > MostMembers)
            throw RecordError(
                Format("{0} has {1} members, {2} can be stored", type.name, members, MostMembers));
        out += static_cast<char>(members);
        for (auto& field : type.fields)
            if (IsStored(field)) Value(*field.type, field.In(record), field.marks);
    }

private:
    void Number(std::int32_t number) {
        out.append(reinterpret_cast<const char*>(&number), sizeof number);
    }

    // Only members of a record hand on their marks. Elements of lists and maps come with 0, so an
    // empty text among them is written as a count of 0, not -1.
    void Value(const ValueType& type, const void* value, std::uint8_t marks = 0) {
        switch (type.kind) {
            case ValueKind::Text:
                return Text(*static_cast<const std::string*>(value), marks);
            case ValueKind::List:
                return List(type, value, marks);
            case ValueKind::Map:
                return Map(type, value, marks);
            case ValueKind::Record:
                return Record(type.record(), value);
            case ValueKind::OptionalRecord:
                // When get returns null, Record writes the single NoRecord byte.
                return Record(type.record(), type.optional->get(const_cast<void*>(value)));
            case ValueKind::Reference:
                throw RecordError("a reference to an object cannot be stored");
            case ValueKind::DateTime: {
                auto& date = *static_cast<const DateTime*>(value);
                // The ticks take the lower 62 bits and the kind the upper two, so a kind of 1 sets
                // bit 62. Reader::Date takes them apart with the same split.
                const std::uint64_t bits = static_cast<std::uint64_t>(date.Ticks()) |
                                           static_cast<std::uint64_t>(date.Kind()) << 62;
                out.append(reinterpret_cast<const char*>(&bits), sizeof bits);
                return;
            }
            default:
                out.append(static_cast<const char*>(value), PlainOf(type.kind).size);
        }
    }

    // Writes the whole value when there is nothing in it, and tells the caller to stop. Under
    // NullWhenEmpty the count is -1 instead of 0; the Reader makes both empty.
    bool Empty(std::size_t count, std::uint8_t marks) {
        if (count == 0) Number(marks & NullWhenEmpty ? -1 : 0);
        return count == 0;
    }

    void Text(const std::string& text, std::uint8_t marks) {
        if (Empty(text.size(), marks)) return;
        // A negative length announces UTF-8: 5 bytes are written as -6. An empty text would give
        // ~0, which is -1 and already stands for null, so Empty has to deal with it first.
        Number(~static_cast<std::int32_t>(text.size()));
        // A sign of four bytes takes two units of UTF-16, every other one.
        std::int32_t units = 0;
        for (const char byte : text) {
            const auto lead = static_cast<unsigned char>(byte);
            // Bytes that continue a sign add nothing. The two bytes C3 A9 count 1 + 0 = 1 unit,
            // and a sign that begins with F0 counts 2.
            units += ((lead & 0xC0) != 0x80) + (lead >= 0xF0);
        }
        Number(units);
        out += text;
    }

    void List(const ValueType& type, const void* list, std::uint8_t marks) {
        const std::size_t count = type.list->count(list);
        if (Empty(count, marks)) return;
        Number(static_cast<std::int32_t>(count));
        void* open = const_cast<void*>(list);
        const ValueType& element = type.element();
        if (IsMemory(element.kind)) {
            // Copies the elements as one block, which needs them to lie side by side, element.size
            // bytes apart. There is a first element to point at, since Empty has returned for a
            // count of 0.
            out.append(static_cast<const char*>(type.list->at(open, 0)), count * element.size);
        } else {
            for (std::size_t i = 0; i < count; ++i) Value(element, type.list->at(open, i));
        }
    }

    void Map(const ValueType& type, const void* map, std::uint8_t marks) {
        const std::size_t count = type.map->count(map);
        if (Empty(count, marks)) return;
        Number(static_cast<std::int32_t>(count));
        // The visitor is a lambda without captures, so what it needs travels through the context
        // pointer.
        struct Entries {
            Writer& writer;
            const ValueType& type;
            PairLayout pair;
        } entries{*this, type, PairOf(type)};
        type.map->visit(map, &entries, [](void* context, const void* key, const void* value) {
            auto& [writer, type, pair] = *static_cast<Entries*>(context);
            // Offsets count from the start of the entry, not of the output, so the padding is the
            // same wherever the map lies. The resize calls fill the gaps with zero bytes: an Int32
            // key with a Double value is 4 bytes of key, 4 zeros and 8 bytes of value.
            const std::size_t start = writer.out.size();
            writer.Value(type.key(), key);
            if (pair.size) writer.out.resize(start + pair.valueAt);
            writer.Value(type.element(), value);
            if (pair.size) writer.out.resize(start + pair.size);
        });
    }
};

// Encodes one code point as UTF-8. 0x20AC needs two following bytes: the lead is 0xE0 | 2 = E2,
// then six bits each give 82 and AC.
void AppendSign(std::string& out, std::uint32_t sign) {
    if (sign < 0x80) {
        out += static_cast<char>(sign);
        return;
    }
    const int following = sign < 0x800 ? 1 : sign < 0x10000 ? 2 : 3;
    constexpr int leads[] = {0, 0xC0, 0xE0, 0xF0};
    out += static_cast<char>(leads[following] | sign >> (6 * following));
    for (int i = following - 1; i >= 0; --i)
        out += static_cast<char>(0x80 | (sign >> (6 * i) & 63));
}

// Needs an even number of bytes, which Reader::Text ensures by taking twice the number of units.
std::string FromUtf16(std::string_view bytes) {
    const auto unit = [&](std::size_t at) -> std::uint32_t {
        return static_cast<unsigned char>(bytes[at]) | static_cast<unsigned char>(bytes[at + 1])
                                                           << 8;
    };
    std::string out;
    out.reserve(bytes.size() / 2);
    for (std::size_t at = 0; at < bytes.size(); at += 2) {
        std::uint32_t sign = unit(at);
        const bool isHigh = sign >= 0xD800 && sign < 0xDC00;
        // Stays 0 when no unit follows, which fails the range test below, so a high half at the
        // very end is not read past.
        const std::uint32_t low = isHigh && at + 2 < bytes.size() ? unit(at + 2) : 0;
        if (low >= 0xDC00 && low < 0xE000) {
            // D83D DE00 gives 0x10000 + (0x3D << 10) + 0x200 = 0x1F600. The extra step of 2 passes
            // over the low half, which has been used.
            sign = 0x10000 + ((sign - 0xD800) << 10) + (low - 0xDC00);
            at += 2;
        } else if (sign >= 0xD800 && sign < 0xE000) {
            // The position moves on by one unit only, so whatever follows a lone half is still
            // read for itself.
            sign = 0xFFFD;  // half a pair
        }
        AppendSign(out, sign);
    }
    return out;
}

// Reads one outermost record from the front of the bytes. It keeps a view, so the bytes must
// outlive it, and after an exception only outerField is still of use.
class Reader {
public:
    Reader(std::string_view bytes, RecordBinary::NewerMembers newer) : rest(bytes), newer(newer) {}

    // Returns false for NoRecord and leaves the record untouched; the caller decides what none
    // means there. Otherwise the header says how many stored members to read.
    bool Record(const RecordType& type, void* record) {
        // The place of the enclosing record is kept and put back on both ways out, so that a later
        // failure there names the right member.
        const Place outer = std::exchange(place, {&type, nullptr});
        const auto header = static_cast<unsigned char>(Take(1)[0]);
        if (header == NoRecord) {
            place = outer;
            return false;
        }
        const auto members = std::count_if(type.fields.begin(), type.fields.end(), IsStored);
        // Inside another record, a list or a map the surplus bytes would be taken for whatever
        // comes next, so they are refused there in either mode. Deeper has not been called yet, so
        // depth is still 0 for the outermost record.
        if (header > members && (depth > 0 || newer == RecordBinary::NewerMembers::Refuse))
            throw RecordError(
                Format("{0} has {1} members, the bytes hold {2}", type.name, members, header));
        Deeper();
        int read = 0;
        for (auto& field : type.fields) {
            if (!IsStored(field)) continue;
            place.field = &field;
            // With five stored fields and a header of 3, the first three are read and the last two
            // renewed, except those marked KeepsDefault.
            if (read++ < header) {
                // Set before the value is read, so that it names the damaged member when Value
                // throws. Deeper has run by now, so depth 1 is the outermost record.
                if (depth == 1) outerField = &field;
                Value(*field.type, field.In(record));
            } else if (!(field.marks & KeepsDefault)) {
                field.type->renew(field.In(record));
            }
        }
        --depth;
        place = outer;
        return true;
    }

    const Field* outerField = nullptr;  // the member of the outermost record that was begun last

private:
    struct Place {
        const RecordType* record = nullptr;
        const Field* field = nullptr;
    };

    // Needs place.record, which Record sets before it takes its first byte.
    [[noreturn]] void Fail(std::string_view what) const {
        throw RecordError(Format("{0}.{1}: {2}", place.record->name,
                                 place.field ? place.field->name : "(members)", what));
    }
    void Deeper() {
        if (++depth > DeepestNesting) Fail("nested too deeply");
    }
    // The result points into the caller's bytes and is not a copy. Nothing is removed when too few
    // are left.
    std::string_view Take(std::size_t size) {
        Need(1, size);
        const auto taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    }
    // Divides instead of multiplying: a hostile count cannot overflow.
    void Need(std::size_t count, std::size_t each) const {
        // With 39 bytes left, 10 values of 4 bytes fail, since 39 / 4 = 9.
        if (each > 0 && count > rest.size() / each)
            Fail(Format("{0} x {1} bytes needed, {2} left", count, each, rest.size()));
    }
    std::int32_t Number() {
        std::int32_t number;
        // Copied, not read through a pointer, because the bytes may begin at any address.
        std::memcpy(&number, Take(sizeof number).data(), sizeof number);
        return number;
    }
    // -1 stands for a list or map of none, which reads as an empty one.
    std::size_t Count() {
        const std::int32_t count = Number();
        if (count < -1) Fail(Format("a count of {0}", count));
        return count < 0 ? 0 : static_cast<std::size_t>(count);
    }

    // Mirrors Writer::Value: each kind must take exactly the bytes that were written for it. The
    // target is an object that already exists.
    void Value(const ValueType& type, void* value) {
        switch (type.kind) {
            // Compared with 0 instead of copied, so that any other byte gives a proper true.
            case ValueKind::Bool:
                *static_cast<bool*>(value) = Take(1)[0] != 0;
                return;
            case ValueKind::DateTime:
                return Date(*static_cast<DateTime*>(value));
            case ValueKind::Text:
                return Text(*static_cast<std::string*>(value));
            case ValueKind::List:
                return List(type, value);
            case ValueKind::Map:
                return Map(type, value);
            case ValueKind::Record:
                // A record held by value cannot be absent, so NoRecord makes it new.
                if (!Record(type.record(), value)) type.renew(value);
                return;
            case ValueKind::OptionalRecord:
                // Record needs somewhere to read into, so the object is created first and cleared
                // again when the bytes hold none.
                if (!Record(type.record(), type.optional->create(value)))
                    type.optional->clear(value);
                return;
            case ValueKind::Reference:
                Fail("a reference to an object cannot be stored");
            default: {
                const std::size_t size = PlainOf(type.kind).size;
                std::memcpy(value, Take(size).data(), size);
            }
        }
    }

    void Date(DateTime& date) {
        std::uint64_t bits;
        std::memcpy(&bits, Take(sizeof bits).data(), sizeof bits);
        // Without the two bits of the kind the number cannot be negative, so only the upper end
        // has to be checked.
        const auto ticks = static_cast<std::int64_t>(bits & ~(std::uint64_t{3} << 62));
        if (ticks >= 3'652'059 * DateTime::TicksPerDay) Fail("a date beyond the year 9999");
        // 3 marks the second coming of a local hour.
        date = DateTime(ticks, static_cast<DateKind>(std::min<std::uint64_t>(bits >> 62, 2)));
    }

    // The sign of the length selects the form: positive counts units of UTF-16, negative is the
    // complement of a number of UTF-8 bytes, and both 0 and -1 are empty.
    void Text(std::string& text) {
        const std::int32_t length = Number();
        if (length == 0 || length == -1) {
            text.clear();
        } else if (length > 0) {
            // Checked in units of two bytes before the length is doubled.
            Need(static_cast<std::size_t>(length), 2);
            text = FromUtf16(Take(static_cast<std::size_t>(length) * 2));
        } else {
            // Has to be taken although it is unused, since the text begins behind it.
            Number();  // the length in UTF-16, of use to other readers
            text = Take(static_cast<std::size_t>(~length));
        }
    }

    // The fewest bytes a value can take: a record has at least its header byte, a text, list or
    // map its count of four bytes.
    static std::size_t LeastBytes(ValueKind kind) {
        if (const std::size_t plain = PlainOf(kind).size) return plain;
        return kind == ValueKind::Record || kind == ValueKind::OptionalRecord ? 1 : 4;
    }

    void List(const ValueType& type, void* list) {
        const std::size_t count = Count();
        const ValueType& element = type.element();
        // Comes before the list is resized, so that a count cannot claim more memory than the
        // bytes left can account for: a million texts need at least four million bytes.
        Need(count, LeastBytes(element.kind));
        Deeper();
        type.list->resize(list, 0);  // nothing of what the constructor put in stays
        type.list->resize(list, count);
        if (IsMemory(element.kind) && count > 0) {
            std::memcpy(type.list->at(list, 0), Take(count * element.size).data(),
                        count * element.size);
        } else {
            for (std::size_t i = 0; i < count; ++i) Value(element, type.list->at(list, i));
        }
        --depth;
    }

    void Map(const ValueType& type, void* map) {
        const std::size_t count = Count();
        const PairLayout pair = PairOf(type);
        Need(count,
             pair.size ? pair.size : LeastBytes(type.key().kind) + LeastBytes(type.element().kind));
        Deeper();
        type.map->clear(map);
        for (std::size_t i = 0; i < count; ++i) {
            const std::size_t left = rest.size();
            MapKey key(type.key());
            Value(type.key(), key.Value());
            // Skips the gap behind the key: a Byte key has used 1 byte, so with the value at 8
            // another 7 are passed over. The same sum after the value skips the end of the entry.
            if (pair.size) Take(pair.valueAt - (left - rest.size()));
            void* value = type.map->insert(map, key.Value());
            // Members marked KeepsDefault may be left alone by Record, so the value has to start
            // out new, whatever insert hands back.
            type.element().renew(value);
            Value(type.element(), value);
            if (pair.size) Take(pair.size - (left - rest.size()));
        }
        --depth;
    }

    std::string_view rest;
    const RecordBinary::NewerMembers newer;
    Place place;
    // 0 before the outermost record and 1 among its members; Record relies on both.
    int depth = 0;
};
}  // namespace

std::string RecordBinary::Write(const RecordType& type, const void* record) {
    Writer writer;
    writer.Record(type, record);
    // The string is a member of a local object, so without the move it would be copied.
    return std::move(writer.out);
}

bool RecordBinary::Read(const RecordType& type, void* record, std::string_view bytes,
                        NewerMembers newer) {
    return Reader(bytes, newer).Record(type, record);
}

// Members before the damage keep what was read, the damaged one is made new if it may be half
// read, and those after it stay as the constructor left them. Damage deep inside a nested value
// costs the whole outermost member that holds it.
void RecordBinary::Salvage(const RecordType& type, void* record, std::string_view bytes) {
    Reader reader(bytes, NewerMembers::LeaveOut);
    try {
        reader.Record(type, record);
    } catch (const RecordError&) {
        // Null when the reading failed before the first member, as with no bytes at all. The
        // comparison below depends on the order of ValueKind: kinds that are read in several steps
        // must not come before Text.
        const Field* damaged = reader.outerField;
        // A list or text may be half read. A number is either read or still the constructor's.
        if (damaged && damaged->type->kind >= ValueKind::Text)
            damaged->type->renew(damaged->In(record));
    }
}
