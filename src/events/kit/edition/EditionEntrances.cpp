/*
 * Connects an edition to its entrance on the map and its unit in the order bar. The map entrance
 * takes its dates and its count from the event. The bar unit shows how much of the chain was made,
 * and answers common events with a new slider value, a flying prop or a plain refresh.
 */
#include "events/kit/edition/EditionEntrances.h"

#include "engine/draw/Text.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/edition/EditionFlows.h"
#include "framework/events/CommonEventArgs.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(EditionBarUnit, EventBarUnit, progressSlider, progressText | MayBeMissing)

void EditionMapEntrance::OnButtonClicked() {
    EditionFlows::ShowNoticeOrEnter(Event());
}

std::optional<EventMapEntrance::Days> EditionMapEntrance::CurrentDays() const {
    const EditionRow* edition = Event().RecentActivityInfo();
    // Without an edition there are no days to report.
    if (!edition) return std::nullopt;
    return Days{edition->StartMomentTimeStamp(), edition->EndMomentTimeStamp()};
}

int EditionMapEntrance::WaitingCount() const {
    // Props are counted only while time and level both allow entry; otherwise the count is 0.
    return Event().ShowEntranceTimeAndLevelAllLegal() ? Event().GetNewPropNum() : 0;
}

void EditionBarUnit::OnSpawn(const Value& unitData) {
    EventBarUnit::OnSpawn(unitData);
    // The bar then finds the event over, and closes the gap.
    countDownTimer->CountdownOver.Add(
        On(Spawned(), [this] { GetGameTopBar()->DeferRefreshLayout(); }));
    // The slider is set at once, so that it is right before the first event arrives.
    UpdateProgressSlider();
}

void EditionBarUnit::OnRefresh() {
    RefreshRedPoint();
    UpdateProgressSlider();
}

void EditionBarUnit::UpdateProgressSlider() {
    progressSlider->SetValue(Event().GetActivityProgress());
    // Not every layout has this text. With 3 of 8 props made it reads "3/8".
    if (progressText)
        progressText->SetText(
            Format("{0}/{1}", Event().CountChainPropsGot(), std::ssize(Event().MainChain())));
}

void EditionBarUnit::OpenEvent() {
    EditionFlows::StartStoryOrEnterBoard(Event());
}

MergeItemData EditionBarUnit::PropOfLevel(int level) const {
    const std::vector<int>& chain = Event().MainChain();
    // Levels count from 1, so level 3 is chain[2]. A level outside the chain gives prop id 0.
    const bool isKnown = level >= 1 && level <= std::ssize(chain);
    return MergeItemData::FromSinglePropID(isKnown ? chain[level - 1] : 0);
}

void EditionBarUnit::OnCommonEvent(const CommonEventArgs& event) {
    // There is no return here, so an event of this type is still compared with CountEvent().
    if (event.Type == CommonEventType::SetPropHasGenerated) UpdateProgressSlider();
    if (event.Type != CountEvent()) return;
    const Values& told = event.UserDatas;
    // The event may carry a position and then a level: a position with 3 sends the prop of level
    // 3, a position alone that of level 1. Without a position nothing flies and the unit only
    // refreshes.
    const Vector2* from = told.empty() ? nullptr : told[0].As<Vector2>();
    if (from)
        ShowBasePropFlyIn(*from, told.size() > 1 ? told[1].Or(1) : 1);
    else
        OnRefresh();
}

void EditionBarUnit::ShowBasePropFlyIn(Vector2 from, int level) {
    constexpr CopyFlight Flight{.startScale = 0.5f,
                                .endScale = 0.2f,
                                .glows = false,
                                .bursts = false,
                                .rise = 150,
                                .shakes = true,
                                .rest = 0.4f,
                                .seconds = 0.5f};
    // The hit and the slider wait for this callback, while the hint below appears at the start
    // point right away.
    Flight.Start(PropOfLevel(level), from, flyRewardTo, On(Spawned(), [this] {
                     OnTopBarActivityRewardHit();
                     UpdateProgressSlider();
                 }));
    UIExtension::ShowWeakHint("WeakHint.Plus1", from);
}
