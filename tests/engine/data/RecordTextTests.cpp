/*
 * Checks the JSON form of records, the copying and comparing of records, and the Json type
 * underneath. Members are found by name, so missing ones keep their defaults and unknown ones are
 * skipped, unlike in the binary form. Write and Read are tested against fixed texts and against
 * each other, with RecordTools::Same as the judge. Errors are compared by their message, which
 * names the record and member or the place in the text.
 */
#include "engine/data/RecordText.h"

#include <gtest/gtest.h>

#include <bit>

#include "engine/data/Vector3Int.h"
#include "tests/engine/data/RecordSamples.h"

namespace {
template <class Record>
std::string ErrorOf(std::string_view text) {
    try {
        RecordText::Read<Record>(text);
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return "no error";
}
}  // namespace

TEST(RecordText, WritesEveryKind) {
    // Numbers carry their type's precision: the float 0.1f is written as 0.1, and whole floats
    // keep a ".0". Enums appear as numbers, byte lists as Base64 and map keys as texts. The line
    // with "text" is no raw string because it needs hex escapes for the emoji.
    EXPECT_EQ(
        RecordText::Write(FilledRecord()),
        R"({"flag":true,"small":200,"number":-5,"large":-9007199254740993,"real":0.1,)"
        R"("precise":1e-300,"mood":7,"date":"2025-03-01T16:00:00Z","cell":{"x":-1,"y":2},)"
        R"("flat":{"x":0.5,"y":-2.0},"solid":{"x":1.0,"y":2.0,"z":3.0},)"
        "\"text\":\"Käse \xF0\x9F\xA7\x80 \\\"quoted\\\"\\n\","
        R"("numbers":[1,-2,3],"bytes":"AP8QBw==","rows":[["a",""],[],["b"]],)"
        R"("leaves":[{"id":3,"words":["from","the","constructor"]},{"id":3,"words":[]}],)"
        R"("sums":{"7":9,"-1":1099511627776},"marks":{"done":true,"open":false},)"
        R"("leafById":{"4":{"id":4,"words":["from","the","constructor"]}},)"
        R"("leaf":{"id":3,"words":["own"]},"Maybe":{"id":99,"words":["from","the","constructor"]}})");
}

TEST(RecordText, ReadsWhatItWrote) {
    const WholeRecord filled = FilledRecord();
    EXPECT_TRUE(
        RecordTools::Same(*RecordText::Read<WholeRecord>(RecordText::Write(filled)), filled));
    // The second argument asks for the indented form, whose extra white space must not change what
    // is read.
    EXPECT_TRUE(
        RecordTools::Same(*RecordText::Read<WholeRecord>(RecordText::Write(filled, true)), filled));
}

TEST(RecordText, AWholePointInSpaceIsAnObjectLikeTheOtherVectors) {
    const std::string text = RecordText::Write(Vector3Int{1, -2, 3});
    EXPECT_EQ(text, R"({"x":1,"y":-2,"z":3})");
    EXPECT_EQ(*RecordText::Read<Vector3Int>(text), (Vector3Int{1, -2, 3}));
}

TEST(RecordText, MissingMembersKeepTheirDefaultAndUnknownOnesAreIgnored) {
    const auto read =
        RecordText::Read<SettingsRecord>(R"({"frame":9,"novelty":[1,{"a":2}],"music":4})");
    EXPECT_EQ(read->frame, 9);
    EXPECT_EQ(read->music, 4);
    EXPECT_TRUE(read->red1 && read->isNew);
}

TEST(RecordText, NullTextGivesNoRecord) {
    EXPECT_EQ(RecordText::Read<LeafRecord>(""), nullptr);
    EXPECT_EQ(RecordText::Read<LeafRecord>("null"), nullptr);
    // Null means something different by type: a pointer becomes null, but a record held by value
    // stays a default one, with id 3.
    const auto read =
        RecordText::Read<WholeRecord>(R"({"text":null,"numbers":null,"leaf":null,"Maybe":null})");
    EXPECT_EQ(read->maybe, nullptr);
    EXPECT_EQ(read->leaf.id, 3);
    EXPECT_EQ(RecordText::Write(SettingsRecord()).find(R"("language":null,"name":null)") !=
                  std::string::npos,
              true);
}

TEST(RecordText, AListReplacesWhatTheConstructorMade) {
    EXPECT_EQ(RecordText::Read<LeafRecord>(R"({"words":["new"]})")->words,
              std::vector<std::string>{"new"});
}

TEST(RecordText, MarksKeepMembersOut) {
    EXPECT_EQ(RecordText::Write(VersionRecord()),
              R"({"operations":"","version":-1,"count":5,"onlyText":2})");
    // The mark works in both directions: the 8 in the text is ignored and the default 1 remains.
    EXPECT_EQ(RecordText::Read<VersionRecord>(R"({"onlyBinary":8})")->onlyBinary, 1);
}

TEST(RecordText, EveryFloatReadsBackEqual) {
    std::uint32_t bits = 1;
    for (int i = 0; i < 20'000; ++i) {
        // Unsigned arithmetic wraps at 32 bits, so this runs through the same varied bit patterns
        // on each run. The bits are printed on failure to make the value reproducible.
        bits = bits * 1664525 + 1013904223;
        WholeRecord record;
        record.real = std::bit_cast<float>(bits);
        const auto back = Json::Parse(Json(record.real).Write());
        const auto read = static_cast<float>(back.AsNumber().value());
        // NaN is not equal to itself, so two NaNs have to be accepted separately.
        ASSERT_TRUE(read == record.real || (std::isnan(read) && std::isnan(record.real))) << bits;
    }
}

TEST(RecordText, RefusesWhatDoesNotFit) {
    EXPECT_EQ(ErrorOf<SettingsRecord>(R"({"music":"loud"})"),
              "SettingsRecord.music: no whole number");
    // The largest 32-bit int is 2,147,483,647, so this number is refused rather than wrapped.
    EXPECT_EQ(ErrorOf<SettingsRecord>(R"({"music":3000000000})"),
              "SettingsRecord.music: 3000000000 is beyond 32 bits");
    EXPECT_EQ(ErrorOf<SettingsRecord>(R"({"music":2.5})"), "SettingsRecord.music: no whole number");
    EXPECT_EQ(ErrorOf<WholeRecord>(R"({"sums":{"x":1}})"),
              "WholeRecord.sums: \"x\" is no key of this map");
    // The message names the innermost record, LeafRecord, and not the WholeRecord around it.
    EXPECT_EQ(ErrorOf<WholeRecord>(R"({"leaf":{"words":[1]}})"), "LeafRecord.words: no text");
    // The text is eight characters long, so column 9 is the place just past its end, where the
    // value should begin.
    EXPECT_NE(ErrorOf<WholeRecord>(R"({"text":)").find("line 1, column 9"), std::string::npos);
    EXPECT_NE(ErrorOf<WholeRecord>(R"([1])"), "no error");
    // A million open brackets have to end in an error instead of exhausting the stack.
    EXPECT_NE(ErrorOf<WholeRecord>(std::string(1'000'000, '[')), "no error");
}

struct LooseRecord {
    int number = -1;
    FIELDS(LooseRecord, number | LooseText)
};
TEST(RecordText, LooseNumbersOfSheets) {
    // Bare numbers round halves to the even neighbour, so 2.5 gives 2 and 3.5 gives 4, while texts
    // are cut: "3.7" gives 3. Parentheses mean a negative number, and commas, spaces and a
    // currency sign are passed over. What cannot be read as a number gives 0, not the default -1.
    const std::pair<const char*, int> cases[] = {
        {"null", 0},     {"\"\"", 0},      {"\"  \"", 0},      {"\"12\"", 12},  {"\"1,234\"", 1234},
        {"\"3.7\"", 3},  {"2.5", 2},       {"3.5", 4},         {"\"abc\"", 0},  {"true", 0},
        {"\"(5)\"", -5}, {"\" -7 \"", -7}, {"\"1.5e2\"", 150}, {"\"$20\"", 20}, {"[1]", 0}};
    for (auto& [json, number] : cases) {
        const auto read = RecordText::Read<LooseRecord>(std::string("{\"number\":") + json + "}");
        EXPECT_EQ(read->number, number) << json;
    }
    EXPECT_EQ(RecordText::Write(LooseRecord()), R"({"number":-1})");
}

TEST(RecordTools, ACopyIsEqualAndItsOwn) {
    const WholeRecord filled = FilledRecord();
    WholeRecord copy;
    // An entry that filled lacks; Copy has to replace the map, as merging would leave the key 5
    // behind.
    copy.sums[5] = 5;
    RecordTools::Copy(filled, copy);
    EXPECT_TRUE(RecordTools::Same(copy, filled));
    // Changing the copy's leaf must not reach the original, so Copy has to duplicate what the
    // pointer holds and not share it.
    copy.maybe->words.clear();
    EXPECT_FALSE(RecordTools::Same(copy, filled));
    EXPECT_EQ(filled.maybe->words.size(), 3u);
}

TEST(Json, KeepsOrderAndIndents) {
    // "b" stands before "a" so that sorting the keys would show, and the empty object stays on one
    // line even when indented.
    const std::string text = "{\n  \"b\": 1,\n  \"a\": [\n    true,\n    {}\n  ]\n}";
    EXPECT_EQ(Json::Parse(text).Write(true), text);
    EXPECT_EQ(Json::Parse(text).Write(), R"({"b":1,"a":[true,{}]})");
}

TEST(Json, DamagedTextStaysReadable) {
    const std::string written = Json("a\xFF\xC3").Write();
    // FF is not valid in UTF-8, and C3 lacks its second byte. Each comes back as its own U+FFFD,
    // so the text can still be parsed.
    EXPECT_EQ(*Json::Parse(written).AsText(), "a\xEF\xBF\xBD\xEF\xBF\xBD");
}
