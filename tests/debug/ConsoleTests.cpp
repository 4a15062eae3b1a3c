// The console in the running game; ButtonTests.cpp presses its cheats.
#include "cards/CardCollectionManager.h"
#include "debug/cheats/Cheats.h"
#include "debug/tools/MergeMastersTaskRuntimeDebugger.h"
#include "debug/tools/TestSaves.h"
#include "engine/base/EngineLog.h"
#include "engine/frame/Engine.h"
#include "engine/services/JavaRuntime.h"
#include "engine/services/Services.h"
#include "events/masters/DTMergeMasters.h"
#include "framework/util/AES.h"
#include "map/MapDecorationBGPanel.h"
#include "map/decoration/DecorationModel.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestModel.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tests/debug/ConsoleTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MainBoard.h"
#include "ui/GameUIComponent.h"

namespace {
struct HiddenTrigger : Console {
    // Taps add up over several calls, since the menu is opened just once: nine taps and then one
    // more make the tenth.
    void TapVersion(int times) {
        if (!GameManager::UI->GetUIForm("MapSettingMenuPanel")) {
            GameManager::UI->ShowUIForm("MapSettingMenuPanel");
            game->Pass(1.5);
        }
        for (int i = 0; i < times; ++i) game->TapOn("Version_Text");
    }
};

TEST_F(Console, AnExportedSaveComesBackByImport) {
    Start();
    Press("添加金币 1000");
    const int coins = Player().GetCoinNum();
    Press("Export");
    // These coins come after the export, so they have to be gone again. Had the import done
    // nothing, the count at the end would be higher than the one noted above.
    Press("添加金币 1000");
    Press("Import");
    EXPECT_TRUE(App::IsQuitting());
    // The import ends the app, and the imported save is what the next start reads.
    game->Restart();
    EXPECT_EQ(Player().GetCoinNum(), coins);
}

TEST_F(Console, ABadSaveFileChangesNothing) {
    Start();
    Press("添加金币 1000");
    const int coins = Player().GetCoinNum();
    const std::string save = SaveDataUtil::SaveToString(), password = GameConfig::EncryptPW();
    ExpectError("This save cannot be read");
    // Four ways to be unreadable: an empty file, text that was never encrypted, a whole save under
    // another password, and half a save under the right one. The last shows that a correct
    // password alone is not enough.
    for (const std::string& text :
         {std::string(), std::string("no cipher"), AES::Encrypt(save, "other"),
          AES::Encrypt(save.substr(0, save.size() / 2), password)}) {
        std::ofstream(folder / "exported.save") << text;
        Press("Import");
        EXPECT_FALSE(App::IsQuitting());
        // Comparing the whole save as text catches a partial import as well, which the number of
        // coins alone could miss.
        EXPECT_EQ(SaveDataUtil::SaveToString(), save);
    }
    game->Restart();
    EXPECT_EQ(Player().GetCoinNum(), coins);
}

TEST_F(HiddenTrigger, TenthTapOpensTheConsoleForTheDeveloperAndClosesItForOthers) {
    Start("console.developerName = ada\n");
    // The name differs from the one in the settings by its capital, so the comparison has to
    // ignore case.
    Player().SetPlayerName("Ada");
    TapVersion(9);
    EXPECT_FALSE(Debugger().ActiveWindow());
    TapVersion(1);
    EXPECT_TRUE(Debugger().ActiveWindow());
    Player().SetPlayerName("Bea");
    // The count does not start over after the tenth tap: the eleventh already asks for the name
    // again and closes the console for another player.
    TapVersion(1);
    EXPECT_FALSE(Debugger().ActiveWindow());
}

TEST_F(HiddenTrigger, WithoutNamesInTheSettingsEvenAnEmptyNameOpensNothing) {
    Start();
    // The prepared save exists, so a wrong match of the empty name with the absent setting would
    // have something to load, and the app would quit.
    TestSaves::Export("lv15_1_fake");
    Player().SetPlayerName("");
    TapVersion(12);
    EXPECT_FALSE(Debugger().ActiveWindow());
    EXPECT_FALSE(App::IsQuitting());
}

TEST_F(HiddenTrigger, ThePreparedSaveNameLoadsThatSave) {
    Start("console.preparedSaveName = tester\n");
    Player().SetPlayerName("Prepared");
    TestSaves::Export("lv15_1_fake");
    // The save was exported under the name "Prepared", and the player is renamed after that. The
    // old name coming back after the restart therefore proves that the prepared save was loaded
    // and not the player's own.
    Player().SetPlayerName("Tester");
    TapVersion(10);
    EXPECT_TRUE(App::IsQuitting());
    game->Restart();
    EXPECT_EQ(Player().GetPlayerName(), "Prepared");
}

TEST_F(Console, TheMastersListHasARowForEachOrderOfItsGroup) {
    Start("", {.names = {"Console", "MergeMasters"}});
    GameManager::UI->ShowUIForm<MergeMastersTaskRuntimeDebugger>();
    game->Pass(1);
    auto& list = *GameManager::UI->GetUIForm<MergeMastersTaskRuntimeDebugger>();
    const auto shownRows = [&] {
        // Counts the active rows and not the size of the list, because rows that are not needed
        // can stay in it hidden.
        return std::ranges::count_if(list.mergeTaskInfoRows,
                                     [](auto& row) { return row->IsActive(); });
    };
    const auto& tasks = TableOf<DTMergeMasters>()->mergeMastersTaskData;
    const int group = tasks.front().group;
    list.SetGroupID(group);
    EXPECT_EQ(shownRows(), std::ranges::count(tasks, group, &MergeMastersTaskData::group));
    // No order belongs to group -1, so rows that were shown for the earlier group have to
    // disappear.
    list.SetGroupID(-1);
    EXPECT_EQ(shownRows(), 0);
}

TEST_F(Console, TheIconOpensTheFullWindowAndCloseReturnsToIt) {
    Start("console.open = true\n");
    const auto tap = [&](Vector2 point) {
        game->Press(point);
        // The frame between press and release lets the game see the finger down. Without it both
        // would fall into the same frame.
        game->Frame();
        game->Release();
        game->Pass(0.1);
    };
    // Both points are fixed places on the screen, the icon here and the close button below, so
    // they have to follow if either is moved.
    tap({240, 305});
    ASSERT_TRUE(Debugger().ShowsFullWindow());
    // Here the windows draw on the real page and not on a recording one, so each gets a moment on
    // the screen.
    for (const char* path :
         {"Information/System", "Other/Operations", "Other/CheatCode", "Model"}) {
        ASSERT_TRUE(Debugger().SelectDebuggerWindow(path));
        game->Pass(0.05);
    }
    tap({960, 305});
    EXPECT_FALSE(Debugger().ShowsFullWindow());
}

TEST_F(Console, TheViewerShowsEveryModel) {
    Start();
    Player().SetPlayerName("Ada Baker");
    std::string all;
    // The first draw gives the names of the models, and each name is then pressed in a draw of its
    // own, whose labels hold that model's text. Both loops walk a member of a temporary page. The
    // range reference binds directly to that member, which keeps the whole page alive until the
    // loop ends.
    for (const std::string& name : RecordingPage::Of(Window("Model")).entries)
        for (const std::string& text : RecordingPage::Press(Window("Model"), name).labels)
            all += text;
    EXPECT_NE(all.find("\"Ada Baker\""), std::string::npos);
    EXPECT_NE(all.find("\"lv7Timestamp\""), std::string::npos)
        << "of a model outside the whole save";
    // The words say that reading failed, so this one check covers every model the viewer lists.
    EXPECT_EQ(all.find("读取失败"), std::string::npos);
}

TEST_F(Console, CheatCodesGrantOnlyWhatIsWellFormed) {
    Start();
    // One space parts the command from its argument, and whatever follows a second space is
    // ignored. Case matters, and two spaces in a row leave the argument empty, so that code grants
    // nothing.
    const std::pair<const char*, int> energyByCode[] = {{"additem 1|1004|10", 10},
                                                        {"additem 1|1004|10 ignored", 10},
                                                        {"AddItem 1|1004|10", 0},
                                                        {"additem", 0},
                                                        {"additem  1|1004|10", 0},
                                                        {"addcard x|1", 0},
                                                        {"", 0}};
    // Some of the codes may log such an error and others not, so it is allowed and not expected.
    AllowErrors("MergeItemData");
    for (const auto& [code, energy] : energyByCode) {
        const int before = Player().GetEnergy();
        Cheats::ParseCheatCode(code);
        EXPECT_EQ(Player().GetEnergy() - before, energy) << code;
    }
    Cheats::ParseCheatCode("getreward 1|1004|10");
    // A reward arrives by way of its panel and not at once, so the test lets the game run until
    // the panel is up.
    EXPECT_TRUE(game->Until([] { return RewardManager::Instance().IsPanelShown(); }));
}

// A phone that has no vectors, and on which only unchangeable lists tell their size.
struct FaultyJava : JavaRuntime {
    // An object is just a string with the name of its class, which is how Call can later tell one
    // list from another.
    Object Create(const std::string& className, const Values&) override {
        if (className == "java.util.Vector") throw JavaError("NoSuchClass", "Vector");
        return std::make_shared<std::string>(className);
    }
    // What get returns is an empty string object, which toString then reads as 42. Other methods,
    // among them size on the unchangeable list, answer 1. The cast holds because every object made
    // by this class is a string.
    Value Call(const Object& object, const std::string& method, const Values&) override {
        if (method == "toString") return "42";
        if (method == "get") return std::make_shared<std::string>();
        if (method == "size" && *std::static_pointer_cast<std::string>(object) != "list")
            throw JavaError("NoSuchMethod", "size");
        return 1;
    }
    Value CallStatic(const std::string&, const std::string&, const Values&) override {
        return std::make_shared<std::string>("list");
    }
};

TEST_F(Console, TheJavaProbeTellsOfEachListWhichStageFailed) {
    Start();
    // Set after Start, so the game has begun with its own Java runtime and just the probe meets
    // this one.
    Services::Get().java = std::make_shared<FaultyJava>();
    AllowErrors("[Repro]");
    Living hearer;
    std::string told;
    EngineLog::Heard().Add(On(&hearer, [&](LogLevel, const std::string& line) {
        if (line.starts_with("[Repro]")) told += line + "\n";
    }));
    Press("TryProbe", "Other/BugRepro");
    // A list whose size fails is still asked for its first element, so the two stages are told
    // apart. Vector cannot even be made and therefore has a single line.
    EXPECT_EQ(told,
              "[Repro] CRASH java.util.ArrayList.size(): NoSuchMethod | size\n"
              "[Repro] OK    java.util.ArrayList.get(0)=42\n"
              "[Repro] CRASH java.util.LinkedList.size(): NoSuchMethod | size\n"
              "[Repro] OK    java.util.LinkedList.get(0)=42\n"
              "[Repro] SETUP-FAIL java.util.Vector: NoSuchClass | Vector\n"
              "[Repro] OK    ImmutableList.size()=1\n"
              "[Repro] OK    ImmutableList.get(0)=42\n");
}

TEST_F(Console, TheReadyCodeForACardGivesOneThatTheAlbumHas) {
    Start("", {.names = {"Console", "Cards"}});
    MainBoard::SetLevel(*game, 22);
    game->Restart();
    Press("添加卡牌", "Other/CheatCode");
    // Read after the first button, which just fills in the ready code. The card comes with the
    // second button, which runs it, and counts as owned only if the album knows it and did not
    // have it yet.
    const int before = CardCollectionManager::Instance().GetTotalCardCollectProgress().owned;
    Press("执行", "Other/CheatCode");
    EXPECT_EQ(CardCollectionManager::Instance().GetTotalCardCollectProgress().owned, before + 1);
}

TEST_F(Console, AnExperimentWalksItsCycleFromAnUndrawnArm) {
    Start();
    // A reference into the model's data, so the loop sees each change that the button makes.
    int& arm = ABTestModel::Instance().Data.activityScheduleABTest_20260520;
    arm = -1;
    // The arms are 0 to 3. An undrawn arm, -1, moves to 1 just as arm 0 does, and 3 leads back to
    // 0.
    for (const int next : {1, 2, 3, 0, 1}) {
        Press("活动排期AB_20260520", "Other/ABTest");
        EXPECT_EQ(arm, next);
    }
}

TEST_F(Console, TheDecorationJumpFinishesTheAreasBeforeItsTarget) {
    Start();
    // First forward to 4 and then back to 2, so decorations finished for the farther area must not
    // remain in area 2.
    for (const int target : {4, 2}) {
        Cheats::SetDecorationAreaToTargetID(target);
        game->Pass(1);
        const DecorationModel& village = DecorationModel::Instance();
        EXPECT_EQ(village.DecorationAreaID(), target);
        EXPECT_TRUE(village.CheckTargetAreaIsComplete(target - 1));
        EXPECT_EQ(village.GetTargetAreaFinishedDecorationCount(target), 0);
    }
    // Kept for comparison and not read through again after the next jump. That jump has the same
    // target as the last one, and the panel must still make its area anew.
    const DecorationArea* decorated = MapDecorationBGPanel::Find()->GetArea();
    Cheats::SetDecorationAreaToTargetID(2);
    game->Pass(1);
    EXPECT_NE(MapDecorationBGPanel::Find()->GetArea(), decorated) << "it still shows old steps";
}

TEST_F(Console, PrintsTheActivityLevelsRecordWithALineForEachMember) {
    Start();
    Living hearer;
    std::string heard;
    // Messages are joined with nothing between them, so the line breaks looked for below have to
    // come from the printed text itself.
    EngineLog::Heard().Add(On(&hearer, [&](LogLevel, const std::string& line) { heard += line; }));
    PlayerActivityLevelModel::Instance().Data.taskRecord = {3, 0, 12, 1};
    Press("打印活跃度相关数据");
    EXPECT_THAT(heard, testing::HasSubstr("\nData.taskRecord : 3;0;12;1\n"));
}
}  // namespace
