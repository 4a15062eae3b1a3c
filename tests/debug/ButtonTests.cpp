// The buttons of the console: each does something, and the common ones what their labels say.
#include <set>

#include "ads/RewardAdUnit.h"
#include "debug/cheats/Cheats.h"
#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/services/Haptics.h"
#include "engine/services/Services.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/challenges/EnergyChallengeManager.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/jungle/JungleActivityModel.h"
#include "events/masters/MergeMastersModel.h"
#include "events/parrot/ParrotActivityModel.h"
#include "events/rockparty/RockPartyModel.h"
#include "events/streak/StreakContestModel.h"
#include "events/teamrank/WC26RankModel.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/packs/singlewave/SingleWavePackModel.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/debug/ConsoleTest.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/harness/Visitor.h"
#include "ui/GameUIComponent.h"

namespace {
// AllButtons leaves it out, since a wiped save would take away what the later buttons work on;
// WipeTheSave presses it last.
constexpr const char* Wipe = "Clear all Saved Data";

struct Button {
    std::string path;
    std::size_t place;  // on its page; labels change
    std::string label;
};

// Counts what a button may do without a trace in the save: lines of the log, and vibrations.
struct Witness : HapticClient, Living {
    int count = 0;

    // A line counts whatever its level, so a button that only logs is seen as doing something.
    Witness() {
        EngineLog::Heard().Add(On(this, [this](LogLevel, const std::string&) { ++count; }));
    }
    // A caller that asks before it vibrates must get a yes, or its vibration would not be counted.
    bool IsSupported() const override { return true; }
    void SetEnabled(bool) override {}
    void Play(HapticPreset) override { ++count; }
    void PlayConstant(float, float, float) override { ++count; }
};

class ConsoleButtons : public Console {
protected:
    static std::vector<Button> AllButtons() {
        std::vector<Button> all;
        for (const char* path :
             {"Console", "Information/System", "Information/Environment", "Other/Operations",
              "Other/ABTest", "Other/CheatCode", "Other/WC26"}) {
            std::size_t place = 0;
            for (const std::string& label : RecordingPage::Of(Window(path)).buttons)
                all.push_back({path, place++, label});
        }
        // Removed only after the places are given: dropped earlier, it would shift each later
        // button of its page by one, and the presses would hit the wrong ones.
        std::erase_if(all, [](const Button& button) { return button.label == Wipe; });
        return all;
    }

    // Everything that a press may change. Asking alone changes nothing.
    std::string Trace(const std::string& path) {
        // Set at each trace, so that a start or restart in between can't leave another client in
        // its place.
        Services::Get().haptics = witness;
        const RecordingPage page = RecordingPage::Of(Window(path));
        // State is compared as one text. The page's labels belong to it, so a button that only
        // changes its own label counts as working.
        std::string trace = SaveDataUtil::SaveToString() + GameManager::UI->PrintGlobalMaskState();
        for (const auto& texts : {page.buttons, page.labels})
            for (const std::string& text : texts) trace += text + '\n';
        // The number shows what leaves neither save nor page changed, openings of the ad debugger
        // among it.
        return trace + std::to_string(witness->count + game->GetServices().ads->debuggerOpenings);
    }

    // Any error that is logged meanwhile fails the test. Returns those that changed nothing.
    std::vector<Button> PressAll(const std::vector<Button>& buttons) {
        std::vector<Button> idle;
        for (const Button& button : buttons) {
            SCOPED_TRACE(button.label);
            // The second trace must equal the first: a page or save that changes by itself would
            // make an idle button look as if it worked. EXPECT_TRUE keeps the whole save out of
            // the message.
            const std::string before = Trace(button.path);
            EXPECT_TRUE(Trace(button.path) == before) << "it changes without a press";
            RecordingPage::Press(Window(button.path), button.place);
            // Quitting is an effect in itself, so no trace is taken then. The trace comes before
            // the frames below: what a button does only in a later frame isn't credited to it, and
            // goes into the next button's starting trace instead.
            if (!App::IsQuitting() && Trace(button.path) == before) idle.push_back(button);
            for (int frame = 0; frame < 3; ++frame) game->Frame();
            // A forced update would stop the next start.
            if (button.label == "强制更新版本设为2.8.0")
                PlayerBehaviorModel::Instance().Debug_SetVersionInfo("0.0.1|0.0.1");
            EXPECT_EQ(App::IsQuitting(), button.label == "Import");
            if (App::IsQuitting()) game->Restart();
        }
        return idle;
    }

    // Needs a save that got 1000 diamonds or more, as the presses of all buttons leave it. The
    // first restart proves that they were saved; only then does a number under 1000 after the
    // second show that the wipe reached the save as well.
    void WipeTheSave() {
        game->Restart();
        EXPECT_GE(Player().GetDiamondNum(), 1000);
        Press(Wipe);
        game->Restart();
        EXPECT_LT(Player().GetDiamondNum(), 1000);
    }

    const std::shared_ptr<Witness> witness = std::make_shared<Witness>();
};

TEST_F(ConsoleButtons, EachWorksOnANewSave) {
    Start("", Features::Choice::Everything());
    // Idle buttons are allowed on a new save, apart from the check below; the point is that none
    // logs an error or quits unasked.
    const std::vector<Button> idle = PressAll(AllButtons());
    EXPECT_TRUE(std::ranges::any_of(idle, [](const Button& button) {
        return button.label.find("发送存档至邮箱") != std::string::npos;
    })) << "the save is mailed without a mailbox in the settings";
    WipeTheSave();
}

// A button fails the test only if it is idle in both rounds and its label isn't in the list. The
// list is a permission, not a demand: a label in it may work all the same.
TEST_F(ConsoleButtons, EachDoesSomethingOnTheBoardOfAPlayedSave) {
    // These find nothing to do here. Other tests give it to all but the last three, which want a
    // cloud account, a permission and counted requests.
    const std::set<std::string> waiting = {"1倍速",
                                           "None",
                                           "无尽宝箱 开启下一层",
                                           "Hide the marks of generators",
                                           "添加活动道具 1",
                                           "添加活动道具 10",
                                           "挖矿收集所有物品",
                                           "快速提供所有小棋盘通行证任务需要的物品",
                                           "Battle board: hit 10",
                                           "Battle board: drop coins",
                                           "Battle board: drop props",
                                           "鹦鹉活动：重置一切活动数据",
                                           "增加丛林活动得分 10",
                                           "增加丛林活动得分 100",
                                           "摇滚之夜：重置",
                                           "Streak: lose",
                                           "Layer cake: forget",
                                           "Apple ladder: forget",
                                           "Weekly pass: forget the last energy",
                                           "Bingo: tokens + 100",
                                           "(如果已绑定账户) 同步存档至云",
                                           "Send Test Notification in 1min",
                                           "清空LoadingCount"};
    // With a mailbox set, the mail button has to work here; it isn't in the list above.
    Start("console.mailbox = bugs@example.org\n");
    Visitor visitor(*game);
    visitor.BecomePlayer(30, 20);
    game->WakeAtNextStart(Features::Choice::Everything());
    game->Restart();
    visitor.GoToBoard();
    visitor.MergeTwo();
    // Stops the test before any button is pressed if the visit didn't leave a prop selected.
    ASSERT_TRUE(Cheats::SelectedProp());
    // Some did nothing only because of what was pressed before them.
    for (const Button& button : PressAll(PressAll(AllButtons())))
        EXPECT_TRUE(waiting.contains(button.label)) << button.label << " does nothing";
    WipeTheSave();
}

void EnterTheExcavation() {
    ExcavationActivityModel::Instance().StartActivity();
    GameManager::Merge->RecentType = MergeComponentType::ExcavationBoard_4;
}

// Puts events into states that their buttons can still change; a press that writes what is there
// already leaves no trace. CurrentSchedule() is dereferenced, so the game must run on a day with a
// treasure, which the test sets before it calls this.
void BeginEventsOfMay30() {
    GateboardActivityManager::Instance().PrepareRecentActivityInfo();
    SmallBoardPassModel::Instance().StartActivity();
    EndlessTreasureModel& treasure = EndlessTreasureModel::Instance();
    treasure.StartActivity(treasure.CurrentSchedule()->scheduleID);
    StreakContestModel::Instance().Data.contestState = StreakContestState::InProgress;
    StackedPackModel::Instance().Data.currentLayer = 2;
    ClimbingPackModel::Instance().Data.ifStart = 0;
    WeeklyPassModel::Instance().UpdateAfterEnergyRestore(true);
}

TEST_F(ConsoleButtons, ThoseOfAnEventWorkWhileItRuns) {
    const struct {
        DateTime date;
        void (*begin)();
        std::vector<const char*> buttons;
    } days[] = {{DateTime::Of(2026, 5, 2, 12),
                 [] { JungleActivityModel::Instance().StartNewSchedule(); },
                 {"增加丛林活动得分 100", "增加丛林活动得分 10"}},
                {DateTime::Of(2026, 5, 16, 12), EnterTheExcavation, {"挖矿收集所有物品"}},
                {DateTime::Of(2026, 5, 30, 12),
                 BeginEventsOfMay30,
                 {"添加活动道具 1", "添加活动道具 10", "快速提供所有小棋盘", "无尽宝箱 开启下一层",
                  "Streak: lose", "Layer cake: forget", "Apple ladder: forget",
                  "Weekly pass: forget the last energy"}}};
    for (const auto& [date, begin, buttons] : days) {
        Start("", Features::Choice::Everything(), date);
        Player().SetAnimLevel(30);
        begin();
        // A part of a label is enough for Press: 快速提供所有小棋盘 stands for the longer label in the
        // waiting list.
        for (const char* button : buttons) {
            const std::string before = Trace("Other/Operations");
            Press(button);
            EXPECT_FALSE(Trace("Other/Operations") == before) << button << " does nothing";
        }
    }
}

struct Effect {
    const char* button;
    // Readers return int exactly, or a lambda wouldn't convert to this pointer; the + before
    // readyToDraw promotes it to int.
    int (*read)();
    int change;  // or, for some buttons, the new value
    const char* path = "Other/Operations";
};

PlayerDataComponent& Profile() {
    return *GameManager::PlayerData;
}
int Coins() {
    return Profile().GetCoinNum();
}
int Diamonds() {
    return Profile().GetDiamondNum();
}
int Energy() {
    return Profile().GetEnergy();
}
int Exp() {
    return Profile().GetExp();
}
int ClockOffset() {
    return TimeUtil::LocalTimeOffsetInSenconds();
}
int GameSpeed() {
    return static_cast<int>(Clock::Scale());
}
int Pickaxes() {
    return ExcavationActivityModel::Instance().Data.pickaxeNum;
}
int EnergyStreak() {
    return EnergyChallengeModel::Instance().Data.continuousBuyTime;
}
int WaveTier() {
    return SingleWavePackModel::Instance().Data.offerTier;
}

TEST_F(ConsoleButtons, AddWhatTheySay) {
    const Effect effects[] = {
        {"添加金币 1000", Coins, 1000},
        {"添加钻石 1000", Diamonds, 1000},
        {"添加Murmel代币 100", [] { return Profile().GetMurmelCoin(); }, 100},
        {"体力+10", Energy, 10},
        {"加100经验", Exp, 100},
        {"加1000经验", Exp, 1000},
        {"+1 d", ClockOffset, 86'400},
        {"+1 h", ClockOffset, 3600},
        {"+1 m", ClockOffset, 60},
        {"-1 d", ClockOffset, -86'400},
        {"-1 h", ClockOffset, -3600},
        {"-1 m", ClockOffset, -60},
        {"档位 +1", WaveTier, 1},
        {"档位 -1", WaveTier, -1},
        {"挖矿加10个镐子", Pickaxes, 10},
        {"挖矿加1个镐子", Pickaxes, 1},
        {"巅峰赛加100分", [] { return MergeMastersModel::Instance().Data.score; }, 100},
        {"鹦鹉活动：增加得分 10", [] { return ParrotActivityModel::Instance().GetScore(); }, 10},
        {"合成计数 10", [] { return ParrotActivityModel::Instance().Data.mergeCountRecord; }, 10},
        {"Bingo: tokens + 100", [] { return WC26ActivityModel::Instance().TokenCount(); }, 100,
         "Other/WC26"},
        {">>", EnergyStreak, 1},
        {"<<", EnergyStreak, -1},
        {"得分 + 100", [] { return WC26RankModel::Instance().Data.score; }, 100, "Other/WC26"}};
    Start("", Features::Choice::Everything());
    // Starting at 3, the tier goes up to 4 and back to 3, so neither press depends on a tier below
    // that.
    SingleWavePackModel::Instance().Data.offerTier = 3;
    for (const auto& [button, read, change, path] : effects) {
        // Read anew for every row, since the rows build on each other: after 100 and 1000 the
        // experience has grown by 1100, yet each press is measured alone. In the list >> comes
        // before <<, so the streak has a step to take back.
        const int before = read();
        Press(button, path);
        EXPECT_EQ(read() - before, change) << button;
    }
}

// Here change holds the value after the press. A value that is right beforehand would prove
// nothing, so each must start elsewhere: 4倍速 and 2倍速 come before 1倍速, so that speed 1 is reached
// from 2.
TEST_F(ConsoleButtons, SetWhatTheySay) {
    const Effect effects[] = {
        {"4倍速", GameSpeed, 4},
        {"2倍速", GameSpeed, 2},
        {"1倍速", GameSpeed, 1},
        {"归零", ClockOffset, 0},
        {"清空体力", Energy, 0},
        {"一键12级", Exp, 5917},
        {"挖矿下次消耗体力",
         [] { return ExcavationActivityModel::Instance().Data.nextPickaxeCost; }, 1},
        {"鹦鹉活动：重置", [] { return ParrotActivityModel::Instance().Data.scheduleID; }, 0},
        {"获得抽奖机会", [] { return +RockPartyModel::Instance().Data.readyToDraw; }, 1},
        {"摇滚之夜：重置", [] { return RockPartyModel::Instance().Data.recentSchedule; }, 0}};
    Start("", Features::Choice::Everything());
    TimeUtil::SetLocalTimeOffset(90);
    // This is far above the 5917 that 一键12级 leaves, so the button must set the experience and
    // can't get there by adding.
    Profile().SetExp(1'000'000);
    ParrotActivityModel::Instance().Data.scheduleID = 5;
    RockPartyModel::Instance().Data.recentSchedule = 5;
    for (const auto& [button, read, value, path] : effects) {
        EXPECT_NE(read(), value) << button;
        Press(button, path);
        EXPECT_EQ(read(), value) << button;
    }
}

TEST_F(ConsoleButtons, ForcedAdPricesClimbTheirLadderAndThenEnd) {
    using Kind = RewardAdUnit::Kind;
    const struct {
        const char* label;
        Kind kind;
        std::vector<float> prices;
    } ladders[] = {
        {"NativeRV 下次", Kind::NativeReward, {0.001f, 0.021f, 0.026f, 0.031f, 0.041f, 0.051f, -1}},
        {"RV 下次", Kind::Reward, {0.001f, 0.03f, 0.04f, 0.06f, 0.071f, 0.091f, 0.11f, -1}}};
    Start();
    // The array is static and keeps what an earlier test forced, so the ladders are put back to
    // their start, -1.
    for (float& forced : RewardAdUnit::debug_ForceNextPrice) forced = -1;
    for (const auto& [label, kind, prices] : ladders) {
        const std::vector<Button> buttons = AllButtons();
        // starts_with tells the two apart: RV 下次 also occurs inside NativeRV 下次. The rest of the
        // label is left open, and the presses go by place.
        const auto button = std::ranges::find_if(
            buttons, [start = label](const Button& each) { return each.label.starts_with(start); });
        ASSERT_NE(button, buttons.end());
        // Each press takes one step, so RV needs eight: 0.001, then 0.03 up to 0.11, then -1, the
        // value from before the first press. The floats are compared exactly, without a tolerance.
        for (const float price : prices) {
            RecordingPage::Press(Window(button->path), button->place);
            EXPECT_EQ(RewardAdUnit::debug_ForceNextPrice[static_cast<int>(kind)], price);
        }
    }
}
}  // namespace
