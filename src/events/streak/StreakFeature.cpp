/*
 * Plugs the streak contest into the game: its table, saved model, screens, entrance, popups, token
 * sources and tutorial. Merges and orders yield tokens while a round runs, and the credit handler
 * turns those tokens into the player's points in the race. The popups ask the manager through
 * filters whether a screen is due, so the contest's state decides what appears. The tutorial steps
 * point at parts of the main menu and write their completion into the contest's model.
 */
#include "engine/base/Numbers.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenMergeHook.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/streak/StreakContestManager.h"
#include "events/streak/screens/StreakContestMainMenu.h"
#include "events/streak/screens/StreakContestOpenMenu.h"
#include "events/streak/screens/StreakContestRewardMenu.h"
#include "events/streak/screens/StreakContestSingleTrack.h"
#include "events/streak/screens/StreakMultiplierBoard.h"
#include "events/streak/screens/StreakScoreGain.h"
#include "events/streak/screens/StreakScreens.h"
#include "guide/GuideStep.h"
#include "merge/orders/MergeTaskData.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr int ScoreMultiplierVersusJungleBasis = 2;

// The callbacks below go through this when they run, so they read the current state and not the
// one at registration.
StreakContestManager& Streak() {
    return StreakContestManager::Instance();
}

// Merge and order rewards share this form, so the credit handler recognises both as the same kind
// of item.
MergeItemData Tokens(int count) {
    return {1, MergeItemData::STREAK_CONTEST_TOKEN_ID, count};
}

void AddTokenHooks(CustomContentBehaviourCollection& content) {
    // Tokens are earned during a round only; between rounds neither hook is active.
    const Filter isRacing = [] { return Streak().IsInProgress(); };
    // Added before the merge hook, which needs the address of this unit.
    auto& unit = content.Add<TokenBarUnitBehaviour>(
        TokenBarUnitRow{.assetName = "StreakContestEntranceUnit",
                        .statusEvent = CommonEventType::StreakContestStatusChange,
                        .isToken = &MergeItemData::IsStreakContestToken,
                        .filters = {[] { return Streak().ShowMergeBarUnit(); }}});
    content.Add<TokenMergeHook>(TokenMergeRow{.type = ProcessType::StreakContestOnMerge,
                                              .priority = 102,
                                              .isActive = isRacing,
                                              .tokens = Tokens,
                                              .unit = &unit});
    content.Add<TokenOrderHook>(
        isRacing, [](const MergeTaskData& order) -> std::optional<MergeItemData> {
            // An order without a score adds no token item, rather than one with a count of 0. A
            // Score2 of 15 gives 30 tokens, and a huge one stops at the limit instead of
            // overflowing.
            if (order.Score2 < 1) return std::nullopt;
            return Tokens(MultiplySaturated(order.Score2, ScoreMultiplierVersusJungleBasis));
        });
}

// One description of the main menu popup for every place that can raise it. The shared filter asks
// for a round that waits to be settled, and the callers differ in type and priority.
PopupRow DecidedRound(ProcessType type, int priority) {
    return {.type = type,
            .priority = priority,
            .panelName = "StreakContestMainMenu",
            .remote = true,
            .filters = {[] { return Streak().ShouldShowMainPopup(); }}};
}

void AddBehaviours(CustomContentBehaviourCollection& content) {
    using enum ProcessType;
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = "StreakContestEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {CommonEventType::StreakContestStatusChange},
                       .filters = {[] { return Streak().ShowEntrance(); }}});
    AddTokenHooks(content);
    // The panel name here is a default: the modifier ignores it and asks MenuBetweenRounds, so a
    // win with unseen reward score leads to the reward menu first.
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{
        .type = ShowStreakContestOpenPopup,
        .priority = 1192,
        .panelName = "StreakContestOpenMenu",
        .remote = true,
        .maxPackPopupLimit = 2,
        .maxPopupLimit = 2,
        .filters = {[] { return Streak().ShouldShowOpenPopup(); }},
        .assetNameModifiers = {[](const std::string&) { return Streak().MenuBetweenRounds(); }}});
    content.Add<GeneralMapTopPopupBehaviour>(DecidedRound(ShowStreakContestMainPanel, 1193));
    // This popup and the board popup below use the same process type, each with its own priority.
    content.Add<AfterTaskFinishPopupBehaviour>(
        DecidedRound(ShowStreakContestMainPanelAfterTask, 91));
    content.Add<GeneralMainBoardPopupBehaviour>(
        DecidedRound(ShowStreakContestMainPanelAfterTask, 11));
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ShowStreakContestEndPopup,
                 .priority = 1194,
                 .panelName = "StreakContestEndMenu",
                 .remote = true,
                 .filters = {[] { return Streak().ShouldShowEndPopup(); }}});
}

// Tutorial steps. The contest's own record remembers them.

template <Ref<Transform> StreakContestMainMenu::*part>
bool PointAt(GuideTargets& targets) {
    // The menu part is a template argument, so each use is a plain function that fits the `needs`
    // pointer of a step. Without an open menu there is nothing to point at and the step's need is
    // not met.
    auto* menu = GameManager::UI->GetUIForm<StreakContestMainMenu>();
    if (!menu) return false;
    targets.at = menu->*part;
    targets.owner = &menu->Showing();
    return true;
}

// Builds a step that highlights its target and ends on a tap anywhere. The guide system stores
// nothing, so a step that should not return must record that in onFinish. That is a plain function
// pointer: a lambda passed here cannot capture.
GuideStep Explains(MergeGuideType id, const char* term, bool (*needs)(GuideTargets&),
                   MergeGuideType next, void (*onFinish)(const GuideTargets&) = nullptr,
                   Guide::Finger finger = Guide::Finger::None) {
    return {.id = id,
            .needs = needs,
            .tip = Guide::TapToContinue(term, 100),
            .focus = Guide::Over(Guide::At).Radius(44),
            .finger = finger,
            .shade = Guide::Shade::Focused,
            .waits = Guide::Waits::Input,
            .ends = Guide::Ends::OnTapAnywhere,
            .stored = Guide::Stored::Never,
            .onFinish = onFinish,
            .next = next};
}

using enum MergeGuideType;
using Menu = StreakContestMainMenu;
// The first three steps form a chain, and only the third marks the guide as finished. A player who
// leaves after the second therefore starts again at the first. The fourth stands alone; the main
// menu starts it after a first win, and it has its own flag.
const GuideStep Steps[] = {
    Explains(StreakContest_A1_G1_S1, "UI.StreakContest.Guide1", PointAt<&Menu::mergeGuide1Ref>,
             StreakContest_A1_G1_S2),
    Explains(StreakContest_A1_G1_S2, "UI.StreakContest.Guide2", PointAt<&Menu::mergeGuide2Ref>,
             StreakContest_A1_G1_S3),
    Explains(
        StreakContest_A1_G1_S3, "UI.StreakContest.Guide3", PointAt<&Menu::mergeGuide3Ref>, None,
        [](const GuideTargets&) { Streak().Model().SetGuide1Finished(); }, Guide::Finger::Tap),
    Explains(StreakContest_A1_G1_S4, "UI.StreakContest.Guide4", PointAt<&Menu::mergeGuide4Ref>,
             None, [](const GuideTargets&) { Streak().Model().SetGuide4Finished(); }),
};
}  // namespace

// The pond regatta: short races whose prizes multiply with each win in a row.
void AddStreak(Feature& streak) {
    streak.Table<DTStreakContest>();
    streak.Model<StreakContestModel>();
    streak.Classes<StreakContestMainMenu, StreakContestSingleTrack, StreakScoreGain,
                   StreakMultiplierBoard, StreakContestOpenMenu, StreakContestRewardMenu,
                   StreakContestRewardBoatUnit, StreakContestEndMenu, StreakContestTutorial,
                   StreakContestEntrance, StreakContestMergeBarUnit>();
    streak.Behaviours(AddBehaviours);
    // Tokens do not stay items: their count goes to the race as points. A stack of 30 adds 30 in
    // one call.
    streak.Credits([](const MergeItemData& item) { return item.IsStreakContestToken(); },
                   [](const MergeItemData& item, const std::string&, bool) {
                       Streak().AddPlayerPoint(item.itemNum);
                   });
    streak.OnTick([](float elapseSeconds) { Streak().Update(elapseSeconds); });
    // The steps have static storage, so they outlive this call.
    GuideSteps::Add(Steps);
}
