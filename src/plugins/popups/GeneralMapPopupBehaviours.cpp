/*
 * Plays map popups as steps of the queue and counts them on the panel, whose counters limit the
 * popups that follow. Each step is held by a lease, so an early return ends it.
 */
#include "plugins/popups/GeneralMapPopupBehaviours.h"

#include "engine/scene/Pointer.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/HandOver.h"

void GeneralMapTopPopupBehaviour::MapTopPopup(IMapTopPanel& panel) {
    // With maxPackPopupLimit 2, a pack comes up at a count of 0 or 1, not at 2. Other popups skip
    // that test.
    const bool hasRoom = (!row.isPack || panel.popPackTimes < row.maxPackPopupLimit) &&
                         panel.processPopUpTimes < row.maxPopupLimit;
    if (!hasRoom) {
        // The first filter may begin or end the event, so it runs at each turn of the step.
        const StepLease step = PopupStep::Begin(row.type);
        if (!row.filters.empty()) row.filters.front()();
        return;
    }
    // Only a popup that really comes up is counted.
    if (!PopupStep::Play(row)) return;
    ++panel.processPopUpTimes;
    if (!row.isPack) return;
    ++panel.popPackTimes;
    Pointer::Interrupt();
}

void GeneralUnclaimRewardPanelPopup::MapTopPopup(IMapTopPanel& panel) {
    StepLease step = PopupStep::Begin(row.type);
    if (panel.popPackTimes > 1 || panel.processPopUpTimes > 1) return;
    row.onPopupReady();
    PopupStep::Show(std::move(step), UnclaimedRewardRow::Panel, row.HandOver(), row.onPopupHide);
    ++panel.popPackTimes;
    ++panel.processPopUpTimes;
}

bool EXCVStyleEndMapTopPopupBehaviour::IsStillNews() const {
    // Negative before the end, which counts as news.
    const std::int64_t passed =
        TimeUtil::GetRecentTimeStampInSeconds() - ending.getActivityEndTimeStamp();
    // Ended 2400 seconds ago, it is past the 1800 for everybody and needs a reward to claim.
    return passed < TimeUtil::SECONDS_PER_HOUR / 2 ||
           (passed < 2 * TimeUtil::SECONDS_PER_DAY && ending.getRewardToClaimCount() != 0);
}

void EXCVStyleEndMapTopPopupBehaviour::MapTopPopup(IMapTopPanel& panel) {
    StepLease step = PopupStep::Begin(row.type);
    if (!AllPass(row.filters) || !IsReadyOrOnItsWay(row.PanelName(), row.remote)) return;
    // Asked after the filters and the asset, so the silent end also waits for both.
    if (!IsStillNews()) return ending.onSilentEnd();
    row.onPopupReady();
    PopupStep::Show(std::move(step), row.PanelName(), row.onPopupShown);
    ++panel.processPopUpTimes;
}
