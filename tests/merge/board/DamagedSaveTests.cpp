// The real game with a save that was cut or garbled: its board opens, and can be played.
#include "engine/base/Chance.h"
#include "engine/data/Base64.h"
#include "engine/services/Preferences.h"
#include "merge/board/model/MergeModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/PlayTest.h"

namespace {
// Plays a board, leaves it so that it is saved, damages the save and opens it again. The damage
// goes into the board's text, the stored props, the bytes of the binary record or single fields of
// the model. After random damage ExpectPlayable merges two Wheat into a Flatbread, which shows
// that the board still takes props and drags. The fixed cases check the repaired values instead.
constexpr int Basket = 101554, Oven = 101654, Wheat = 101580, Flatbread = 101581;

struct DamagedSave : PlayTest {
    // The first board, with a generator, an oven that bakes, a bubble, a chest and stored props.
    DamagedSave() {
        missing.Allow("Not Found In DT");  // garbled ids have no rows
        Put(Basket, 3, 2);
        Put(Oven, 3, 3)->Load(PropSavedData("CML|101580_SCTS|1777895990"));
        Put(100750, 3, 4);
        Put(101954, 0, 2);
        Board().GenerateBubbleProp({.propId = 101584, .square = &At(4, 2)}, false, 0);
        for (const char* stored : {"ID|101582", "ID|101654_CML|101581;100061_CMLB|3;4_SCTS|0"})
            Player().AddPropToStorage(PropSavedData(stored));
        TapSquare(3, 2);
        TapSquare(3, 2);
        Leave();
    }
    static MergeModel& Model() { return MergeModel::Instance(); }

    void Leave() {
        game.TapOn("quitButton");
        // The board counts as left only when its props are gone; damage done earlier could be
        // overwritten by the board still closing.
        ASSERT_TRUE(game.Until([] { return Board().GetAllProps().empty(); }));
        Settle();
    }
    static std::size_t Anywhere(const std::string& text) {
        return static_cast<std::size_t>(Chance::Range(0, static_cast<int>(text.size())));
    }
    static std::string Garbled(std::string text) {
        const std::size_t at = Anywhere(text);
        // The nine pieces are picked by the length of the nine-digit string below, so a new piece
        // needs a longer string. The last number does not fit into an int.
        const char* const rubbish[] = {"", "-", "#", "|", "_", ";", "\xff", "99999", "9999999999"};
        // Up to two characters are replaced: with none it is an insertion, with the empty piece a
        // deletion.
        return text.replace(at, Anywhere("123"), rubbish[Anywhere("123456789")]);
    }
    void ExpectPlayable() {
        Put(Wheat, 4, 3);
        Put(Wheat, 4, 4);
        DragSquare(4, 3, 4, 4);
        // Asserted first, since the next line reaches through the reference.
        ASSERT_TRUE(PropAt(4, 4));
        EXPECT_EQ(PropAt(4, 4)->propId, Flatbread);
    }
};

TEST_F(DamagedSave, AGarbledOrCutBoardKeepsEveryPropThatWasNotHit) {
    AllowErrors("");  // each kind of damage has its own
    const std::string good = Model().GetSavedPropDistributedMap();
    // Both originals are copied before the rounds, because each round overwrites the model's own.
    const std::vector<std::string> stored = Model().Data.storageSaveDataList;
    // Entries are parted by '$', so this leaves out the last one, which a cut may have left
    // incomplete.
    const auto entriesOf = [](const std::string& text) { return std::ranges::count(text, '$'); };
    for (int round = 0; round < 16; ++round) {
        // Rounds 0, 4, 8 and 12 cut the text; the others hit it five times.
        const bool isCut = round % 4 == 0;
        std::string text = isCut ? good.substr(0, Anywhere(good)) : good;
        const int hits = isCut ? 0 : 5;
        for (int i = 0; i < hits; ++i) text = Garbled(text);
        SCOPED_TRACE(text);
        Model().SetSavedPropDistributedMap(text);
        // The first stored prop stays whole, so its id can be checked below.
        Model().Data.storageSaveDataList = {stored[0], Garbled(stored[1]), Garbled(stored[0])};
        // The cache must go before the board opens, or the model could answer from the undamaged
        // text.
        Model().ClearCache();
        OpenBoard();
        // Each hit may cost one prop: eight separators after five hits still promise at least
        // three.
        EXPECT_GE(std::ssize(Board().GetAllProps()), entriesOf(text) - hits);
        EXPECT_EQ(Model().GetStorageIDList()[0], 101582);
        ExpectPlayable();
        Leave();
    }
}

TEST_F(DamagedSave, NoBytesOfTheRecordKeepTheBoardShut) {
    AllowErrors("");  // each kind of damage has its own
    const std::string key = Model().GetPrefName(SaveVersion::Binary);
    const std::string good = *Base64::Read(Preferences::GetText(key));
    // The board's text is most of the record; around it stand the lists and their lengths.
    constexpr std::size_t Rim = 400;
    for (int round = 0; round < 12; ++round) {
        std::string bytes = good;
        const std::size_t near = Anywhere(good.substr(0, Rim));
        // Odd rounds strike near the start, even ones equally near the end: with 5000 bytes and a
        // distance of 10, at byte 10 or 4989.
        const std::size_t at = round % 2 ? near : good.size() - 1 - near;
        // Every third round cuts instead of changing a byte. Rounds 0 and 6 lose only a tail,
        // rounds 3 and 9 keep only a short head.
        if (round % 3) {
            // The mask begins at 1, since xor with 0 would change nothing.
            bytes[at] ^= static_cast<char>(1 + Anywhere(std::string(255, ' ')));
        } else {
            bytes.resize(at);
        }
        SCOPED_TRACE(Format("round {0}, byte {1}", round, at));
        Preferences::SetText(key, Base64::Write(bytes));
        Restart();
        ExpectPlayable();
        Leave();
    }
}

TEST_F(DamagedSave, AGeneratorPassesOverWhatIsNoPropAnyMore) {
    // 999 has no row, and the smallest int has no positive counterpart. The negative Flatbread is
    // still given as the prop itself.
    Model().Data.generatorSequenceDic[Basket] = {999, std::numeric_limits<int>::min(), -Flatbread};
    EXPECT_EQ(Model().GetNextPropToGenerator(Basket, false), Flatbread);
}

TEST_F(DamagedSave, CountsStayWithinReasonAndOnlyRealPropsWait) {
    ExpectError("The waiting prop");
    MergeModelData& data = Model().Data;
    data.useNewWaitingPropList = true;
    data.newWaitingPropIDList = {999, Wheat};
    // Written out one by one, this count would make a list of over two billion ids, hence the
    // upper bound checked below.
    data.newWaitingPropNumList = {2, std::numeric_limits<int>::max()};
    data.generatorStorageDataList = {{.seriesID = 1149, .lv1Num = -3}};
    // The values must pass through the save and the next start, where they are put right: 999
    // goes, and -3 becomes 0.
    Model().SaveToLocal(true);
    Restart();
    EXPECT_EQ(Model().Data.newWaitingPropIDList, std::vector{Wheat});
    EXPECT_LE(Model().GetAllAdditionalPropIds().size(), 100'000u);
    EXPECT_EQ(Model().Data.generatorStorageDataList[0].lv1Num, 0);
}
}  // namespace
