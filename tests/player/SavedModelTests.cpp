/*
 * Checks how models are stored in the preferences, read back, and exported or imported as one
 * whole save. Changed models are written at the end of a frame, on pause, on quitting or by an
 * immediate save, and listeners of BeforeSaving may still add changes first. Calling Start again
 * begins a run on the same store, which shows what was really written. Damaged entries must not
 * stop a start, and a damaged save must leave the present state as it was.
 */
#include "debug/tools/TimerTestModel.h"
#include "engine/data/Base64.h"
#include "engine/frame/App.h"
#include "framework/core/Log.h"
#include "player/items/ItemModel.h"
#include "player/profile/CommonModel.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/player/PlayerTest.h"

namespace {
struct NoteModelData : BaseModelData {
    // The default marks a fresh model: a test that finds 3 knows that nothing was read.
    int count = 3;
    FIELDS(NoteModelData, count)
};
// Belongs to no whole save, and can be made to fail.
class NoteModel : public BaseModel<NoteModel, NoteModelData> {
public:
    std::string Serialize(SaveVersion version) const override {
        if (fails) throw std::runtime_error("out of ink");
        return BaseModel::Serialize(version);
    }
    // Static, so it stays set beyond the test; whoever sets it has to reset it.
    static inline bool fails = false;
};

struct SavedModels : PlayerTest {
    SavedModels() { Player().Init(); }
    static std::string Entry(const char* name) { return Preferences::GetText(name); }
};

TEST_F(SavedModels, AreWrittenOnceAFrameAndOnlyWhenChanged) {
    // Writes what Init changed, so that an entry found after the deletion comes from the test's
    // own change.
    Frame();
    const char* key = "MP.CommonModelData";
    Preferences::Delete(key);
    // Setting the value already held is no change, so the next frame must not write the entry.
    CommonModel::Instance().SetMusicIndex(CommonModel::Instance().Data.Music);
    Frame();
    EXPECT_FALSE(Preferences::Has(key));
    CommonModel::Instance().SetMusicIndex(7);
    EXPECT_FALSE(Preferences::Has(key));
    Frame();
    EXPECT_TRUE(Preferences::Has(key));
    Start();
    EXPECT_EQ(CommonModel::Instance().Data.Music, 7);
}

TEST_F(SavedModels, KeepTheirStoredForm) {
    CommonModel::Instance().ClearData();
    // Pins the stored bytes of a cleared model. A change in the order, width or default of its
    // fields shows here before it makes existing stores unreadable. The length is passed because
    // the text contains zero bytes, at which a plain C string would end.
    EXPECT_EQ(CommonModel::Instance().Serialize(SaveVersion::Binary),
              Base64::Write(std::string("\x12\x01\0\0\0\0\0\0\x01\0\0\0\0\0\0\0\0\0\0\0"
                                        "\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\0\x01\x01\x01\x01\0",
                                        34)));
}

TEST_F(SavedModels, ModelThatFailsToSaveIsSavedLaterAndBlocksNoOther) {
    NoteModel::fails = true;
    NoteModel::Instance().Data.count = 8;
    NoteModel::Instance().SaveToLocal();
    CommonModel::Instance().SetMusicIndex(7);  // made earlier, and a later one:
    Player().AddCoin(5);
    Frame();
    EXPECT_FALSE(Preferences::Has("MP.NoteModelData"));
    // One error for the failing model, while the other two are still written in the same frame.
    EXPECT_EQ(errors.size(), 1u);
    NoteModel::fails = false;
    // No new call asks for the save: the failed model is still noted as changed and is tried
    // again.
    Frame();
    Start();
    EXPECT_EQ(NoteModel::Instance().Data.count, 8);
    EXPECT_EQ(CommonModel::Instance().Data.Music, 7);
    EXPECT_EQ(Player().GetCoinNum(), 5);
}

TEST_F(SavedModels, ArePausedAndQuitWithWhatChangedLast) {
    Player().AddCoin(5);
    App::SetPaused(true);
    // Pausing writes at once, without a frame in between.
    EXPECT_TRUE(Preferences::Has("MP.ItemModelData"));
    App::SetPaused(false);
    Player().AddCoin(5);
    // The second 5 coins have seen no frame, so the total of 10 proves that quitting saved them.
    App::TellQuitting();
    Start();
    EXPECT_EQ(Player().GetCoinNum(), 10);
}

TEST_F(SavedModels, AnImmediateSaveTakesAllChangesAlong) {
    int boards = 0;
    Living board;
    SaveDataUtil::BeforeSaving().Add(On(&board, [&] {
        ++boards;
        NoteModel::Instance().Data.count = 9;
        NoteModel::Instance().SaveToLocal(true);  // does not begin all over
    }));
    Player().AddCoin(5);
    // Asked of one model, but it writes the coins of another and the note that the listener
    // changed as well.
    CommonModel::Instance().SaveToLocal(true);
    // The save nested in the listener must not call the listeners again, or this would never end.
    EXPECT_EQ(boards, 1);
    EXPECT_TRUE(Preferences::Has("MP.NoteModelData"));
    EXPECT_TRUE(Preferences::Has("MP.ItemModelData"));
}

struct Damage {
    const char* name;
    std::string binary, text;
    int count;  // what the model then holds
};
struct DamagedEntry : SavedModels, testing::WithParamInterface<Damage> {};
// The MP entry is read first and the Player entry serves when it is damaged. With both unreadable
// the model keeps its defaults. The damaged binary text is kept under another key.
TEST_P(DamagedEntry, IsKeptAsideAndNeverStopsTheStart) {
    // Both entries are in place before the test first touches the model.
    Preferences::SetText("MP.NoteModelData", GetParam().binary);
    Preferences::SetText("Player.NoteModelData", GetParam().text);
    EXPECT_EQ(NoteModel::Instance().Data.count, GetParam().count);
    EXPECT_EQ(Entry("Damaged.MP.NoteModelData"), GetParam().binary);
}
// The first binary text is not Base64, so the count 5 comes from the text entry. In the second
// case both forms break off, which leaves the default 3.
INSTANTIATE_TEST_SUITE_P(Entries, DamagedEntry,
                         testing::Values(Damage{"noBase64", "?!", R"({"count":5})", 5},
                                         Damage{"cutShort", Base64::Write("\x01\x01"), "{", 3}),
                         [](auto& info) { return info.param.name; });

TEST_F(SavedModels, ANewerVersionsRecordIsReadAsFarAsItsMembersAreKnown) {
    // Carries more than the one member known here. The rest is passed over and does not count as
    // damage. The length 9 is needed because of the zero bytes.
    Preferences::SetText("MP.NoteModelData", Base64::Write(std::string("\x02\5\0\0\0\1\0\0\0", 9)));
    EXPECT_EQ(NoteModel::Instance().Data.count, 5);
    EXPECT_FALSE(NoteModel::Instance().WasEverDamaged());
}

TEST_F(SavedModels, AWholeSaveBringsEverythingBack) {
    TimerTestModel::Instance().Activate();
    Player().AddCoin(70);
    Player().AddAdditionalDiamond(7);
    // Quotes and letters beyond ASCII must survive the escaping in both forms of the save.
    Player().SetPlayerName("Ada \"the Baker\" Ürgüp");
    Player().AddUnlockedPortraitID(100005);
    Player().SetExp(44);
    for (const SaveVersion version : {SaveVersion::Text, SaveVersion::Binary}) {
        const std::string save = SaveDataUtil::SaveToString(version);
        Preferences::DeleteAll();
        Start();
        Player().Init();
        // The save does not contain this model, so the import has to reset it and not leave the
        // present player's value.
        NoteModel::Instance().Data.count = 8;
        EXPECT_EQ(Player().GetCoinNum(), 0);
        ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                                 SaveDataUtil::StoreRest::Delete));
        EXPECT_EQ(NoteModel::Instance().Data.count, 3) << "another player's";
        // A fresh run shows that the import reached the store and not just the models in memory.
        Start();
        Player().Init();
        EXPECT_EQ(Player().GetCoinNum(), 70);
        // The 100 of a new player and the 7 added on the side.
        EXPECT_EQ(Player().GetDiamondNum(), 107);
        EXPECT_EQ(Player().GetPlayerName(), "Ada \"the Baker\" Ürgüp");
        EXPECT_TRUE(Player().PortraitRedPointIDContains(100005));
        EXPECT_EQ(Player().GetExp(), 44);
        EXPECT_TRUE(TimerTestModel::Instance().Active());
        // Exporting again gives the same text, time included, as the clock stands still in this
        // loop. The second form therefore starts from the same state.
        EXPECT_EQ(SaveDataUtil::SaveToString(version), save);
    }
}

TEST_F(SavedModels, AnExportHoldsWhatTheBoardDidInTheSameFrame) {
    Living board;
    SaveDataUtil::BeforeSaving().Add(On(&board, [] { CommonModel::Instance().SetMusicIndex(7); }));
    const std::string save = SaveDataUtil::SaveToString();
    // Without its listener, nothing but the save itself can bring back the 7.
    board.Retire();
    ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep));
    EXPECT_EQ(Player().GetMusic(), 7);
}

TEST_F(SavedModels, AnOldBoardIsNotPutIntoTheNewState) {
    const std::string save = SaveDataUtil::SaveToString();
    bool isPending = true;
    Living board;
    SaveDataUtil::BeforeSaving().Add(On(&board, [&] {
        // Acts at the first saving only. If the import asked the listeners after loading, the 999
        // coins would land in the new state.
        if (std::exchange(isPending, false)) Player().AddCoin(999);
    }));
    ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep));
    Frame();
    EXPECT_EQ(Player().GetCoinNum(), 0);
}

TEST_F(SavedModels, AnImportMayBringItsOwnTime) {
    const std::string save = SaveDataUtil::SaveToString();
    time->Advance(86'400);
    Frame();
    const DateTime tomorrow = Clock::UtcNow();
    ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::AsSaved));
    // The save is a day older than the present, so the offset becomes minus one day, while UtcNow
    // itself stays unchanged.
    EXPECT_NEAR(Preferences::GetInt("LocalTimeOffset"), -86'400, 2);
    EXPECT_EQ(Clock::UtcNow(), tomorrow);
}

// Each way to damage a good save.
struct DamagedSave : SavedModels,
                     testing::WithParamInterface<std::pair<const char*, const char*>> {};
TEST_P(DamagedSave, ChangesNothing) {
    Player().AddCoin(70);
    Frame();
    std::string save = SaveDataUtil::SaveToString();
    // Makes the present state differ from the save, 40 coins against 70, so a partly loaded save
    // would show.
    Player().UseCoin(30);
    Frame();
    const std::string before = SaveDataUtil::SaveToString();

    const auto [part, damage] = GetParam();
    const auto at = save.find(part);
    ASSERT_NE(at, std::string::npos);
    // Cuts the save at the named part and puts the damage in place of the rest. The closing brace
    // keeps the outer text complete, so that the fault lies in the replaced entry.
    save = save.substr(0, at) + damage;
    if (std::string(damage) != "") save += "}";
    EXPECT_FALSE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::AsSaved,
                                              SaveDataUtil::StoreRest::Delete));
    EXPECT_EQ(SaveDataUtil::SaveToString(), before);
    // Although the rest of the store was to be deleted, a new run must still find the 40 coins.
    Start();
    EXPECT_EQ(Player().GetCoinNum(), 40);
}
// The first two cases cut the text short, the first down to nothing. The others replace an entry:
// a model that breaks off inside its own text, a wrong type for a member or a whole model, a time
// that is no number, and a version that is refused.
INSTANTIATE_TEST_SUITE_P(
    Saves, DamagedSave,
    testing::Values(
        std::pair("{", ""), std::pair("\"RecentTime", ""),
        std::pair("\"Player.ItemModelData\"", R"("Player.ItemModelData": "{\"coin\":")"),
        std::pair("\"Player.ItemModelData\"", R"("Player.ItemModelData": "{\"coin\":\"many\"}")"),
        std::pair("\"Player.ItemModelData\"", R"("Player.ItemModelData": 5)"),
        std::pair("\"RecentTime", R"("RecentTimeStampInSeconds": "soon")"),
        std::pair("\"SVersion\"", R"("SVersion": "0")")));

TEST_F(SavedModels, ADamagedSaveIsNotQuotedInTheLog) {
    // The text breaks off inside a model's entry, where the player's own data stands. The error
    // has to be logged without repeating it.
    EXPECT_FALSE(SaveDataUtil::LoadFromString(R"({"Player.CommonModelData": "Ada Baker)",
                                              SaveDataUtil::GameTime::Keep));
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_EQ(errors[0].find("Ada"), std::string::npos) << errors[0];
}

TEST_F(SavedModels, ASaveWithoutAModelStartsThatModelAnew) {
    Player().AddCoin(70);
    Player().SetMusic(7);
    // The save names one model alone. Music becomes its 5 and not the 7 set before, while coins
    // and diamonds go back to the 0 and 100 of a new player.
    ASSERT_TRUE(SaveDataUtil::LoadFromString(R"({"Player.CommonModelData": "{\"Music\": 5}"})",
                                             SaveDataUtil::GameTime::Keep));
    EXPECT_EQ(Player().GetMusic(), 5);
    EXPECT_EQ(Player().GetCoinNum(), 0);
    EXPECT_EQ(Player().GetDiamondNum(), 100);
}
}  // namespace
