/*
 * Pins down the binary form of records byte by byte and checks that damaged input ends in a
 * RecordError. A record starts with one byte for its member count, or FF for none, and its members
 * follow in the order of their field list, without names. Small wrapper records isolate the bytes
 * of one value, and ExpectBytes checks writing and reading against the same hex text. Later tests
 * use the shared sample records for older data, cut or altered bytes and excessive nesting.
 */
#include "engine/data/RecordBinary.h"

#include <gtest/gtest.h>

#include "tests/engine/data/RecordSamples.h"

namespace {
std::string Hex(std::string_view bytes) {
    std::string text;
    // The byte must be unsigned: a negative char would be widened to int, and FE would print as
    // FFFFFFFE.
    for (const unsigned char byte : bytes) {
        char buffer[8];
        std::snprintf(buffer, sizeof buffer, text.empty() ? "%02X" : " %02X", byte);
        text += buffer;
    }
    return text;
}
std::string Bytes(std::string_view hex) {
    std::string bytes;
    // Each step covers two digits and a space. The condition asks for a whole pair, so an empty
    // text gives no bytes and the last pair needs no space after it.
    for (std::size_t at = 0; at + 1 < hex.size(); at += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(at, 2)), nullptr, 16));
    return bytes;
}

// A record with a single member, to see that member's bytes alone.
template <class T>
struct One {
    T value{};
    FIELDS(One, value)
};
template <class T>
struct Nullable {
    // The same single member, but an empty value is written as none (-1) rather than as a length
    // of zero.
    T value{};
    FIELDS(Nullable, value | NullWhenEmpty)
};

template <class Record>
std::string Written(const Record& record) {
    return Hex(RecordBinary::Write(record));
}
template <class Record>
Record ReadBack(std::string_view hex) {
    Record record;
    EXPECT_TRUE(RecordBinary::Read(Record::Fields(), &record, Bytes(hex)));
    return record;
}
template <class T, template <class> class Shell = One>
void ExpectBytes(const T& value, const std::string& hex) {
    // The leading 01 is the wrapper's member count. Building the wrapper from the value in braces
    // needs it to remain an aggregate.
    EXPECT_EQ(Written(Shell<T>{value}), "01 " + hex);
    EXPECT_EQ(ReadBack<Shell<T>>("01 " + hex).value, value) << hex;
}
std::string ErrorOf(const RecordType& type, void* record, std::string_view bytes) {
    try {
        RecordBinary::Read(type, record, bytes);
    } catch (const RecordError& error) {
        return error.what();
    }
    return "no error";
}
}  // namespace

TEST(RecordBinary, PlainValuesTextsAndLists) {
    ExpectBytes(true, "01");
    ExpectBytes(-2, "FE FF FF FF");
    ExpectBytes(SampleMood::Merry, "07 00 00 00");
    ExpectBytes(1.0f, "00 00 80 3F");
    ExpectBytes(Vector2Int{1, -1}, "01 00 00 00 FF FF FF FF");
    ExpectBytes(Vector3{1, 0, 1}, "00 00 80 3F 00 00 00 00 00 00 80 3F");
    // UTF-8 text starts with the complement of its length in UTF-16 units, then the number of
    // bytes: ~3 is -4, or FC FF FF FF. The four-byte character below is two units long, so it
    // starts with ~2 ... no, see the expected bytes.
    ExpectBytes(std::string("abc"), "FC FF FF FF 03 00 00 00 61 62 63");
    ExpectBytes(std::string("\xF0\x9F\xA7\x80"), "FB FF FF FF 02 00 00 00 F0 9F A7 80");
    ExpectBytes(std::string(), "00 00 00 00");
    ExpectBytes<std::string, Nullable>({}, "FF FF FF FF");
    ExpectBytes(std::vector<int>{5}, "01 00 00 00 05 00 00 00");
    ExpectBytes(std::vector<int>{}, "00 00 00 00");
    ExpectBytes<std::vector<int>, Nullable>({}, "FF FF FF FF");
}

TEST(RecordBinary, DatesCarryTheirKind) {
    static_assert(630822816000000000 == 0x08C1220247E44000);
    ExpectBytes(DateTime::Of(2000, 1, 1), "00 40 E4 47 02 22 C1 08");
    // The kind lies above the ticks, which stay below 2^62 even in the year 9999. UTC sets bit 62,
    // turning the top byte from 08 into 48.
    ExpectBytes(DateTime::Of(2000, 1, 1, 0, 0, 0, DateKind::Utc), "00 40 E4 47 02 22 C1 48");
    EXPECT_EQ(ReadBack<One<DateTime>>("01 00 40 E4 47 02 22 C1 48").value.Kind(), DateKind::Utc);
}

TEST(RecordBinary, MapEntriesLieAsPairsInMemory) {
    // The value needs an address divisible by eight, so four zero bytes follow the key. Padding
    // after a smaller value counts too: a bool takes four bytes beside an int key. A text value
    // has no fixed layout, so the last case has no padding.
    ExpectBytes(SlotMap<int, std::int64_t>{{7, 9}},
                "01 00 00 00 07 00 00 00 00 00 00 00 09 00 00 00 00 00 00 00");
    ExpectBytes(SlotMap<int, bool>{{7, true}}, "01 00 00 00 07 00 00 00 01 00 00 00");
    ExpectBytes(SlotMap<std::int64_t, int>{{7, 9}},
                "01 00 00 00 07 00 00 00 00 00 00 00 09 00 00 00 00 00 00 00");
    ExpectBytes(SlotMap<int, Vector2Int>{{7, {1, 2}}},
                "01 00 00 00 07 00 00 00 01 00 00 00 02 00 00 00");
    ExpectBytes(SlotMap<int, std::string>{{7, ""}}, "01 00 00 00 07 00 00 00 00 00 00 00");
}

TEST(RecordBinary, TakesTextsOfTwoByteUnits) {
    // A positive length counts two-byte units, lowest byte first: 61 00 is "a" and E4 00 is "ä".
    EXPECT_EQ(ReadBack<One<std::string>>("01 02 00 00 00 61 00 E4 00").value, "aä");
    EXPECT_EQ(ReadBack<One<std::string>>("01 02 00 00 00 3E D8 C0 DD").value, "\xF0\x9F\xA7\x80");
    // D83E is the first half of a surrogate pair, but an ordinary "a" follows, so the half becomes
    // the replacement character U+FFFD. The expected literal is split because "\xBDa" would be
    // read as one longer hex escape.
    EXPECT_EQ(ReadBack<One<std::string>>("01 02 00 00 00 3E D8 61 00").value,
              "\xEF\xBF\xBD"
              "a");
}

TEST(RecordBinary, WholeRecords) {
    // Hex 12 is 18 members: seven flags, three numbers of four bytes, two absent texts as -1, and
    // six flags.
    const std::string settings =
        "12 01 00 00 00 00 00 00 01 00 00 00 00 00 00 00 00 00 00 00 FF FF FF FF FF FF FF FF 00 01 "
        "01 01 01 00";
    EXPECT_EQ(Written(SettingsRecord()), settings);
    EXPECT_TRUE(RecordTools::Same(ReadBack<SettingsRecord>(settings), SettingsRecord()));
    EXPECT_EQ(Written(EmptyRecord()), "00");
    EXPECT_EQ(Hex(RecordBinary::Write(EmptyRecord::Fields(), nullptr)), "FF");
    EXPECT_EQ(RecordBinary::Read<SettingsRecord>("\xFF"), nullptr);

    const WholeRecord filled = FilledRecord();
    const auto back = RecordBinary::Read<WholeRecord>(RecordBinary::Write(filled));
    EXPECT_TRUE(RecordTools::Same(*back, filled));
}

TEST(RecordBinary, AnOlderRecordLeavesTheRestAtZero) {
    // Ten members end after frame. The red flags come out false although their initialisers say
    // true, so members missing from binary data do not keep their defaults unless marked
    // KeepsDefault.
    const auto old =
        ReadBack<SettingsRecord>("0A 01 00 00 00 00 00 00 01 00 00 00 02 00 00 00 03 00 00 00");
    EXPECT_TRUE(old.isNew);
    EXPECT_EQ(old.frame, 3);
    EXPECT_FALSE(old.red1 || old.red2 || old.red3 || old.red4);

    const auto version = ReadBack<VersionRecord>("01 00 00 00 00");
    EXPECT_EQ(version.version, -1) << "this one keeps its default";
    EXPECT_EQ(version.count, 0);
    EXPECT_EQ(version.onlyText, 2) << "never part of the binary form";
}

TEST(RecordBinary, NoneInPlaceOfARecordGivesANewOne) {
    const auto read = ReadBack<One<LeafRecord>>("01 FF").value;
    EXPECT_TRUE(RecordTools::Same(read, LeafRecord()));
    // Two entries: FF leaves the pointer null, while 00 makes a record with no members stored,
    // whose id is therefore 0 and not the default 3.
    const auto list =
        ReadBack<One<std::vector<std::unique_ptr<LeafRecord>>>>("01 02 00 00 00 FF 00");
    EXPECT_EQ(list.value[0], nullptr);
    EXPECT_EQ(list.value[1]->id, 0);
}

TEST(RecordBinary, DamageNamesRecordAndMember) {
    SettingsRecord settings;
    EXPECT_EQ(ErrorOf(SettingsRecord::Fields(), &settings, "\x13"),
              "SettingsRecord has 18 members, the bytes hold 19");
    // The bytes give id 0 and then a list of 2,147,483,647 texts. Each text takes at least the
    // four bytes of its length, so the count can be refused from the bytes left. The product does
    // not fit into 32 bits.
    LeafRecord leaf;
    EXPECT_EQ(ErrorOf(LeafRecord::Fields(), &leaf, Bytes("02 00 00 00 00 FF FF FF 7F 00")),
              "LeafRecord.words: 2147483647 x 4 bytes needed, 1 left");
    One<std::string> text;
    // The length is the lowest 32-bit number, whose complement is 2,147,483,647; the next line
    // claims as many two-byte units.
    EXPECT_NE(ErrorOf(text.Fields(), &text, Bytes("01 00 00 00 80 00 00 00 00")), "no error");
    EXPECT_NE(ErrorOf(text.Fields(), &text, Bytes("01 FF FF FF 7F 00 00")), "no error");
    One<std::vector<int>> list;
    EXPECT_NE(ErrorOf(list.Fields(), &list, Bytes("01 FE FF FF FF")), "no error")
        << "a negative count";
}

TEST(RecordBinary, BytesCutOrChangedAnywhereNeverHurt) {
    const std::string sound = RecordBinary::Write(FilledRecord());
    // The first byte promises all members, so every shorter piece, even the empty one, has to be
    // refused.
    for (std::size_t length = 0; length < sound.size(); ++length) {
        WholeRecord record;
        EXPECT_NE(
            ErrorOf(WholeRecord::Fields(), &record, std::string_view(sound).substr(0, length)),
            "no error");
    }
    for (std::size_t at = 0; at < sound.size(); ++at) {
        for (const int change : {0x01, 0x7F, 0x80, 0xFF}) {
            std::string damaged = sound;
            damaged[at] = static_cast<char>(damaged[at] ^ change);
            WholeRecord record;
            // The result is ignored because a changed byte may still be valid data, such as
            // another digit in a number.
            ErrorOf(WholeRecord::Fields(), &record,
                    damaged);  // either reads or fails with RecordError
        }
    }
}

struct Chain {
    std::vector<Chain> next;
    FIELDS(Chain, next)
};
TEST(RecordBinary, DepthIsBounded) {
    // One link is a record with one member, a list holding one further Chain. Repeated 100,000
    // times, it would take the reader that many levels down the stack if depth had no limit.
    const std::string link = Bytes("01 01 00 00 00");
    std::string bytes;
    for (int i = 0; i < 100'000; ++i) bytes += link;
    Chain chain;
    EXPECT_EQ(ErrorOf(Chain::Fields(), &chain, bytes), "Chain.(members): nested too deeply");
}
