/*
 * Registers the pass's popups and entrance on the map and decides when its main panel may open
 * over a host's board. A pass whose host is gone ends in one of two ways: silently if nothing is
 * owed, otherwise through the end panel, which pays. Both check the same condition, so ending the
 * pass silently also keeps the panel away. The state lies in SmallBoardPassModel; nothing is kept
 * here.
 */
#include "events/boardpass/SmallBoardPassBehaviours.h"

#include "events/boardpass/SmallBoardPassModel.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/FormChain.h"

namespace {
constexpr std::int64_t SecondsBetweenPopups = 3600;

SmallBoardPassModel& Pass() {
    return SmallBoardPassModel::Instance();
}

// True from the moment the host is no longer available until someone calls End.
bool HasOutlivedItsHost() {
    return !Pass().IsEnded() && !Pass().IsHostAvailable();
}

bool IsPopupDue() {
    if (!Pass().IsRunning()) return false;
    // The bound itself is still too early: after 3600 seconds the panel is not due, after 3601 it
    // is.
    if (SecondsSince(Pass().GetLastPopupTimestamp()) <= SecondsBetweenPopups) return false;
    // Without rewards to take, the panel comes up only for a player who has completed all tasks
    // but not paid, for whom the purchase is what remains.
    return !Pass().GetUnclaimedRewards().empty() ||
           (!Pass().IsPaid() && Pass().CheckAllCompleted());
}

// Runs just before the end popup, and spares it the players who have nothing to get.
class SmallBoardPassSilentEndBehaviour : public MapTopPopupBehaviour {
public:
    // The real condition is checked in MapTopPopup, when the turn comes, not here.
    bool Active() const override { return true; }
    int Priority() const override { return 1152; }
    ProcessType Type() const override { return ProcessType::SmallBoardPassEndSilently; }
    void MapTopPopup(IMapTopPanel&) override {
        const StepLease step = PopupStep::Begin(Type());
        // With rewards still owed the pass is left open, and the end popup with the next lower
        // priority takes over.
        if (HasOutlivedItsHost() && Pass().GetRewardsPaidAtTheEnd().empty()) Pass().End();
    }
};
}  // namespace

void SmallBoardPassBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = ProcessType::SmallBoardPassEnd,
                                                      .priority = 1151,
                                                      .panelName = "SmallBoardPassEndPanel",
                                                      .remote = true,
                                                      .isPack = true,
                                                      .filters = {HasOutlivedItsHost},
                                                      .assetNameModifiers = {AssetNameModifier}});
    content.Add<SmallBoardPassSilentEndBehaviour>();
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Right,
                       .assetName = "SmallBoardPassMapTopEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {CommonEventType::SmallBoardPassEnd},
                       .filters = {[] { return Pass().IsRunning(); }}});
}

// The silent end behaviour serves as the mark of the feature: if it were no longer registered, the
// strip on the boards would lose its pass entrance too.
bool SmallBoardPassBehaviours::IsInGame() {
    auto& content = CustomContentBehaviourCollection::Instance();
    return !content.GetBehaviourSet<SmallBoardPassSilentEndBehaviour>().empty();
}

std::string SmallBoardPassBehaviours::AssetNameModifier(const std::string& name) {
    const auto* schedule = Pass().GetSchedule();
    return schedule ? name + schedule->suffix : name;
}

// Asks the table instead of the model, so it finds a suffix even before a pass has started.
// Without an available schedule the name stays bare.
std::string SmallBoardPassBehaviours::AssetNamePredictor(const std::string& name) {
    const auto* schedule = TableOf<DTSmallBoardPass>()->GetCurrentAvailableSmallBoardPass();
    return schedule ? name + schedule->suffix : name;
}

bool SmallBoardPassBehaviours::TryPopupOverBoard(Action<> hidden) {
    const std::string panel = AssetNameModifier("SmallBoardPassMainPanel");
    if (!IsPopupDue() || !IsReadyOrOnItsWay(panel, true)) return false;
    // The hour starts only after both checks have passed, so a panel whose asset is not at hand
    // does not use up the turn.
    Pass().SetPoped();
    FormChain::ShowThen(panel, std::move(hidden));
    return true;
}
