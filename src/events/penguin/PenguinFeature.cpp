/*
 * Plugs the contest into the rest of the game. AddPenguin registers its table, saved model, screen
 * classes, map behaviours, token credit, tick and tutorial steps. Tokens are the link between
 * merging and the duel: the merge and order hooks hand them out while the contest takes score, and
 * the credit handler passes their number to the manager as contest score. The conditions are small
 * functions that ask the manager when they are called, so what is registered here follows the
 * contest's state without being registered again.
 */
#include "engine/base/Numbers.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenMergeHook.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/screens/PenguinCombatView.h"
#include "events/penguin/screens/PenguinContestConsumeMenu.h"
#include "events/penguin/screens/PenguinContestMainMenu.h"
#include "events/penguin/screens/PenguinContestPopupBanner.h"
#include "events/penguin/screens/PenguinContestProgressBar.h"
#include "events/penguin/screens/PenguinContestTransition.h"
#include "events/penguin/screens/PenguinContestWheel.h"
#include "events/penguin/screens/PenguinEntrances.h"
#include "events/penguin/screens/PenguinPrizePanel.h"
#include "events/penguin/screens/PenguinScreens.h"
#include "events/penguin/screens/PenguinWaitingView.h"
#include "events/penguin/screens/PenguinWidgets.h"
#include "guide/GuideStep.h"
#include "merge/orders/MergeTaskData.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace {
PenguinContestManager& Penguin() {
    return PenguinContestManager::Instance();
}

// Asks for both, so that both downloads begin.
bool CheckHaveAsset() {
    // The first answer is kept in a variable because && would skip the second request whenever the
    // first one is not ready.
    const bool hasMenu = IsReadyOrOnItsWay("PenguinContestMainMenu", true);
    return IsReadyOrOnItsWay("PenguinContestEntrance", true) && hasMenu;
}

MergeItemData Tokens(int count) {
    return {1, MergeItemData::PENGUIN_CONTEST_TOKEN_ID, count};
}

std::optional<MergeItemData> TokensOf(const MergeTaskData& order) {
    const float factor = Penguin().Model().ScoreMultiplierVersusJungleBasis();
    // Rounds up, so an order with a small positive score still earns a token: a Score2 of 5 with a
    // factor of 1.5 is 7.5 and gives 8. The factor belongs to the current round, or to the
    // upcoming one when there is none, and is 2 when the row names no positive value.
    const int count = ToInt(std::ceil(static_cast<float>(order.Score2) * factor));
    // No value, rather than a stack of 0 tokens, tells the hook that this order has nothing to
    // give.
    if (count < 1) return std::nullopt;
    return Tokens(count);
}

void AddBehaviours(CustomContentBehaviourCollection& content) {
    // Shared by the map entrance and the order bar unit, so that both are shown under the same
    // conditions.
    const Filters isShown{[] { return Penguin().ShowEntrance(); }, CheckHaveAsset};
    // True while a round runs and the player still has hit points. It guards both hooks below, so
    // neither merges nor orders hand out tokens between rounds or after a knockout, when the model
    // would drop the score anyway.
    const Filter takesScore = [] { return Penguin().TakesScore(); };
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = "PenguinContestEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {CommonEventType::PenguinContestStatusChange},
                       .filters = isShown});
    // Added before the merge hook because the hook is given the unit's address. It is taken by
    // reference, since a copy would not be the unit that stands in the order bar.
    auto& unit = content.Add<TokenBarUnitBehaviour>(
        TokenBarUnitRow{.assetName = "PenguinContestEntranceUnit",
                        .statusEvent = CommonEventType::PenguinContestStatusChange,
                        .isToken = &MergeItemData::IsPenguinContestToken,
                        .filters = isShown});
    content.Add<TokenMergeHook>(TokenMergeRow{.type = ProcessType::PenguinContestOnMerge,
                                              .priority = 103,
                                              .isActive = takesScore,
                                              .tokens = Tokens,
                                              .unit = &unit});
    content.Add<TokenOrderHook>(takesScore, TokensOf);
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::ShowPenguinContestOpenPopup,
                 .priority = 1195,
                 .panelName = "PenguinContestOpenMenu",
                 .remote = true,
                 .maxPackPopupLimit = 2,
                 .maxPopupLimit = 2,
                 .filters = {[] { return Penguin().ShouldShowOpenPopup(); }, CheckHaveAsset}});
    content.Add<GeneralMapTopPopupBehaviour>(
        PopupRow{.type = ProcessType::ShowPenguinContestEndPopup,
                 .priority = 1196,
                 .panelName = "PenguinContestEndMenu",
                 .remote = true,
                 .filters = {[] { return Penguin().ShouldShowEndPopup(); }, CheckHaveAsset}});
}

// Tutorial steps. The contest's own record remembers its two lessons.

constexpr float PenguinContestGuideTipHeight = 200;

// Asks for a press of the button `at`; the screen ends the step.
GuideStep ClickGuide(MergeGuideType id, const char* term, Guide::Spot focus = Guide::At,
                     void (*onFinish)(const GuideTargets&) = nullptr) {
    // The step is not stored by the guide system, as its lesson is remembered in the contest's
    // record instead. The caller passes onFinish for the step that completes a lesson; without it,
    // finishing the step records nothing.
    return {.id = id,
            .tip = {term, PenguinContestGuideTipHeight},
            .focus = Guide::Over(focus).Radius(44),
            .secondFocus = Guide::Over(Guide::At),
            .input = Guide::Over(Guide::At),
            .finger = Guide::Finger::Tap,
            .shade = Guide::Shade::Focused,
            .waits = Guide::Waits::Input,
            .stored = Guide::Stored::Never,
            .onFinish = onFinish};
}

using enum MergeGuideType;
// Two lessons, of two and three steps. Only the last step of each sets its flag, so a lesson that
// breaks off earlier does not count as finished. A step added at the end of a lesson has to take
// over that onFinish. The callbacks capture nothing, which lets them convert to plain function
// pointers, and they reach the manager when a step finishes, not while this array is built.
const GuideStep Steps[] = {
    ClickGuide(PenguinContest_G1_S1, "UI.PenguinContest.help1"),
    {.id = PenguinContest_G1_S2,
     .tip = Guide::TapToContinue("UI.PenguinContest.help2", PenguinContestGuideTipHeight),
     .focus = Guide::Over(Guide::At).Radius(44),
     .shade = Guide::Shade::Focused,
     .waits = Guide::Waits::Input,
     .ends = Guide::Ends::OnTapAnywhere,
     .stored = Guide::Stored::Never,
     .onFinish = [](const GuideTargets&) { Penguin().Model().SetGuide1Finished(); }},
    ClickGuide(PenguinContest_G2_S1, "UI.PenguinContest.help3"),
    ClickGuide(PenguinContest_G2_S2, "UI.PenguinContest.help4"),
    ClickGuide(PenguinContest_G2_S3, "UI.PenguinContest.help5", Guide::Area,
               [](const GuideTargets&) { Penguin().Model().SetGuide2Finished(); }),
};
}  // namespace

// The apple toss: a duel of hit points against one penguin after another.
void AddPenguin(Feature& penguin) {
    // The flags of the two lessons and the contest score live in this one model, so the steps and
    // the credit handler registered below both end up writing to the same saved record.
    penguin.Table<DTPenguinContest>();
    penguin.Model<PenguinContestModel>();
    penguin.Classes<PenguinContestMainMenu, PenguinWaitingView, PenguinCombatView,
                    PenguinPrizePanel, PenguinContestConsumeMenu, PenguinContestWheel,
                    PenguinContestProgressBar, PenguinContestRewardStageNode,
                    PenguinContestOpenMenu, PenguinContestEndMenu, PenguinContestTutorial,
                    PenguinContestEntrance, PenguinContestEntranceUnit, PenguinContestPopupBanner,
                    PenguinFighter, PenguinContestImageRow, PenguinContestTransition>();
    penguin.Behaviours(AddBehaviours);
    penguin.Credits([](const MergeItemData& item) { return item.IsPenguinContestToken(); },
                    [](const MergeItemData& item, const std::string&, bool) {
                        // One token is worth one point: the size of the stack is passed on as the
                        // score. The source of the item and the last argument make no difference
                        // here.
                        Penguin().AddContestScore(item.itemNum);
                    });
    penguin.OnTick([](float elapseSeconds) { Penguin().Update(elapseSeconds); });
    GuideSteps::Add(Steps);
}
