// Records that the codec tests share.
#pragma once

#include "engine/data/Fields.h"

// The gap between 0 and 7 shows whether a codec stores the value or the position in the list.
#define SAMPLE_MOODS(X) X(Calm, 0) X(Merry, 7)
NAMED_ENUM(SampleMood, SAMPLE_MOODS)

struct EmptyRecord {
    FIELDS(EmptyRecord)
};

// The shape of a saved settings record: seven flags, three numbers, two texts, six flags.
struct SettingsRecord {
    bool isNew = true, b = false, c = false, d = false, e = false, f = false, g = false;
    int music = 1, portrait = 0, frame = 0;
    std::string language, name;
    // The red flags start as true so that tests can tell a kept default from a member set to zero.
    bool m = false, red1 = true, red2 = true, red3 = true, red4 = true, r = false;
    // This order is the binary format, as no names are stored there; moving a member would change
    // the meaning of existing bytes.
    FIELDS(SettingsRecord, isNew, b, c, d, e, f, g, music, portrait, frame,
           language | NullWhenEmpty, name | NullWhenEmpty, m, red1, red2, red3, red4, r)
};

struct VersionRecord {
    std::string operations;
    int version = -1;
    int count = 5;
    int onlyBinary = 1;
    int onlyText = 2;
    // Each mark has one member, and the defaults all differ from zero except the empty text, so a
    // skipped member can be told from a cleared one.
    FIELDS(VersionRecord, operations, version | KeepsDefault, count, onlyText | NotInBinary,
           onlyBinary | NotInText)
};

struct LeafRecord {
    // Both defaults are visible values, so a test can see whether the constructor's contents
    // survived reading.
    int id = 3;
    std::vector<std::string> words = {"from", "the", "constructor"};
    HAS_FIELDS
};
// The field list stands outside the struct here, which covers the second way of declaring one.
inline FIELDS_OF(LeafRecord, id, words)

    // One member of every kind.
    struct WholeRecord {
    bool flag = false;
    std::uint8_t small = 0;
    int number = 0;
    std::int64_t large = 0;
    float real = 0;
    double precise = 0;
    SampleMood mood = SampleMood::Calm;
    DateTime date;
    Vector2Int cell;
    Vector2 flat;
    Vector3 solid;
    std::string text;
    std::vector<int> numbers;
    std::vector<std::uint8_t> bytes;
    std::vector<std::vector<std::string>> rows;
    std::vector<LeafRecord> leaves;
    SlotMap<int, std::int64_t> sums;
    SlotMap<std::string, bool> marks;
    SlotMap<int, LeafRecord> leafById;
    LeafRecord leaf;
    std::unique_ptr<LeafRecord> maybe;
    FIELDS(WholeRecord, flag, small, number, large, real, precise, mood, date, cell, flat, solid,
           text, numbers, bytes, rows, leaves, sums, marks, leafById, leaf, maybe | Named("Maybe"))
};

inline WholeRecord FilledRecord() {
    WholeRecord record;
    record.flag = true;
    record.small = 200;
    record.number = -5;
    // This is -(2^53 + 1), which a double cannot hold; passing through one would change the last
    // digit.
    record.large = -9'007'199'254'740'993;
    record.real = 0.1f;
    record.precise = 1e-300;
    record.mood = SampleMood::Merry;
    record.date = DateTime::Of(2025, 3, 1, 16, 0, 0, DateKind::Utc);
    record.cell = {-1, 2};
    record.flat = {0.5f, -2};
    record.solid = {1, 2, 3};
    record.text = "Käse \xF0\x9F\xA7\x80 \"quoted\"\n";
    record.numbers = {1, -2, 3};
    record.bytes = {0, 255, 16, 7};
    record.rows = {{"a", ""}, {}, {"b"}};
    record.leaves.resize(2);
    // Empties the default words, so a reader that adds to the constructor's list instead of
    // replacing it is noticed.
    record.leaves[1].words = {};
    record.sums[7] = 9;
    // 2^40 needs more than 32 bits, and the negative key checks signed keys.
    record.sums[-1] = 1LL << 40;
    record.marks["done"] = true;
    record.marks["open"] = false;
    record.leafById[4].id = 4;
    record.leaf.words = {"own"};
    record.maybe = std::make_unique<LeafRecord>();
    record.maybe->id = 99;
    return record;
}
