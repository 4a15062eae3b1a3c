/*
 * Carries out the bar's requests to scroll or to focus an order, and holds them back until the row
 * can be measured. Plain scrolls wait in pendingScrolls until the layout is ready. Focus actions
 * wait in a second queue until the bar is at rest, the first queue is empty and the counter flyers
 * have landed. The scroll controller does the moving, and its answer drives the next step, such as
 * a claim, the return to the remaining orders or the end of a guide focus.
 */
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"
#include "merge/ui/orderbar/scrolling/TaskFocusOperation.h"
#include "player/fronts/TutorialFront.h"

namespace {
using Alignment = MergeTopBarScrollAlignment;
constexpr float PreSubmitFocusDuration = 0.2f;
constexpr float CollapseSeconds = 0.2f;
constexpr float ReturnToOrderDuration = 0.4f;
constexpr float GuideFocusSeconds = 0.4f;
// Left padding for named units: a unit at 800 is brought to x -750, which leaves 50 free before
// it.
constexpr float NearTheEdge = 50;

// Null for a missing or hidden unit. ScrollToRect accepts that and answers as interrupted, so
// callers need no check of their own.
const Transform* PlaceOf(const MergeBarUnitLogic* unit) {
    return unit && unit->IsShown() ? &unit->GetContainerRectTrans() : nullptr;
}
}  // namespace

// Calls dropped at once before the bar is set up, and start at once when the layout is ready.
// Otherwise both are stored and a rebuild is requested, so callers must expect either to run
// inside this call.
void MergeTopBar::RunAfterLayoutReady(Action<> start, Action<> dropped) {
    if (!isInit) return dropped();
    if (IsLayoutReady()) return start();
    pendingScrolls.push_back({std::move(start), std::move(dropped)});
    DeferRebuildLayout();
}

void MergeTopBar::FlushPendingScrollActions() {
    if (!IsLayoutReady()) return;
    // The list is swapped out first, so a scroll queued by one of these actions lands in the fresh
    // list and does not disturb the loop. An action that throws does not stop the others.
    for (const PendingScroll& pending : std::exchange(pendingScrolls, {})) {
        try {
            pending.start();
        } catch (const std::exception& error) {
            Log::Error("MergeTopBar pending scroll failed. {0}", error.what());
        }
    }
}

void MergeTopBar::DropPendingScrolls() {
    for (const PendingScroll& pending : std::exchange(pendingScrolls, {}))
        Safely("dropped scroll", pending.dropped);
}

// A step of the popup queue may wait for a scroll. It hears of the end when the board is gone, not
// in the middle of its release.
void MergeTopBar::EndScrolls() {
    // Dispose runs right here, as the capture is evaluated at once; only the answer is put off.
    GameManager::Task->AddDelayTriggerTask(0, Always([owed = scroll->Dispose()] { owed(true); }));
    for (const PendingScroll& pending : std::exchange(pendingScrolls, {}))
        if (pending.dropped) GameManager::Task->AddDelayTriggerTask(0, pending.dropped);
}

void MergeTopBar::ScrollToLeftMost(Scrolled onComplete, float seconds) {
    // This pace has no high priority, so the scroll is refused while a firm or swinging one runs,
    // and onComplete then hears true.
    RunAfterLayoutReady(
        On(opening, [=, this] { scroll->ScrollToContentX(0, {seconds}, onComplete); }),
        Always([=] { onComplete(true); }));
}

Transform* MergeTopBar::ScrollToFirstTaskUnitWhere(const CardTest& condition) {
    const MergeBarUnitLogic* card = FindFirstTaskUnit(condition);
    if (!card) return nullptr;
    // The card is looked up again when the scroll starts, because the one found above may no
    // longer be the first by then. The transform is returned without waiting for the scroll.
    RunAfterLayoutReady(On(opening, [=, this] {
        scroll->ScrollToRect(PlaceOf(FindFirstTaskUnit(condition)), Alignment::Left,
                             content->spacing, ScrollPace::Firm());
    }));
    return &card->GetContainerRectTrans();
}

void MergeTopBar::ScrollToSpecificGameBarUnit(const std::string& unitName, Action<> callback,
                                              int anchorStyle, bool requiresLayoutReady) {
    if (!isInit || !GetGameBarUnit(unitName)) return callback();
    const Alignment alignment = anchorStyle == 2   ? Alignment::Center
                                : anchorStyle == 3 ? Alignment::Right
                                                   : Alignment::Left;
    // The callback runs however the scroll ends, and also when the unit is hidden or the wait is
    // dropped. It is not told which of these happened.
    const auto start = [=, this] {
        scroll->ScrollToRect(PlaceOf(GetGameBarUnit(unitName)), alignment,
                             alignment == Alignment::Left ? NearTheEdge : 0, ScrollPace::Firm(),
                             Always([=] { callback(); }));
    };
    if (!requiresLayoutReady) return start();
    RunAfterLayoutReady(On(opening, start), callback);
}

void MergeTopBar::ScrollToSingleWaveRewardUnit(Action<> callback) {
    // Style 3 aligns the unit to the right edge, and false starts the scroll without waiting for
    // the layout.
    ScrollToSpecificGameBarUnit(BarUnits::SingleWave, std::move(callback), 3, false);
}

void MergeTopBar::ScrollToTaskBeforeClaim(Transform* target, Action<> callback) {
    orderMoveAnimation.Cancel();
    if (!isInit || !target || !target->IsActive()) return callback();
    scroll->CancelActive();  // an earlier centring must end before this one is noted
    // Set before the call, because ScrollToRect may answer inside it; set afterwards, the flag
    // would stay up with no scroll running.
    isCentringClaim = true;
    scroll->ScrollToRect(target, Alignment::Center, 0, ScrollPace::Swinging(PreSubmitFocusDuration),
                         On(opening, [=, this] {
                             isCentringClaim = false;
                             callback();
                         }));
}

void MergeTopBar::ScrollBackToRemainingTask(bool movedToActivity, Transform* claimed,
                                            Scrolled onComplete) {
    if (!isInit) return onComplete(true);
    content->SetEnabled(true);
    const auto scrollBack = [=, this, closed = Ref<Transform>(claimed)] {
        // The card is switched off before the rebuild, so that the first remaining order is
        // measured without it. It is held by Ref, as it may be gone once the collapse is over.
        if (closed) closed->GetObject().SetActive(false);
        RebuildLayout();
        const Transform* first = PlaceOf(
            FindFirstTaskUnit([](const MergeBarUnitLogic& card) { return card.IsShown(); }));
        const bool isHeld = TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_37_1);
        // With no order left, no earlier scroll to an activity, or this guide step running, the
        // row stays put, and that counts as a normal end.
        if (!first || !movedToActivity || isHeld) return onComplete(false);
        scroll->ScrollToRect(first, Alignment::Left, content->spacing,
                             ScrollPace::Swinging(ReturnToOrderDuration), onComplete);
    };
    // A card that is already gone or inactive needs no collapse.
    if (!claimed || !claimed->IsActive()) return scrollBack();
    // Older motions are stopped and the scale reset, so that the collapse starts from full width.
    // The layout is rebuilt at each step to let the neighbours close up, and the continuation
    // hangs on OnKilled so that it also follows a collapse that is cut short.
    Motion::Kill(*claimed);
    claimed->SetScale(1);
    RebuildLayout();
    Motion::ScaleX(*claimed, 0, CollapseSeconds)
        .Ease(Ease::OutCubic)
        .OnStep(On(opening, [this] { RebuildLayout(); }))
        .OnKilled(On(opening, scrollBack));
}

// False means the action was not taken and will not run. An accepted one raises the refresh flag,
// so the layout is refreshed once more before the queue runs.
bool MergeTopBar::RunAfterTaskOrderLayoutSettles(Action<> action) {
    if (!isInit || !action) return false;
    pendingTaskFocusActions.Append(std::move(action));
    taskFocusRefreshPending = true;
    return true;
}

void MergeTopBar::FlushPendingTaskFocusActions() {
    if (!isInit || pendingTaskFocusActions.Empty() || !IsAtRest() || !pendingScrolls.empty())
        return;
    // A popup would cover the counters before the order's coins have landed there.
    for (const auto& flyer : {rewardFlyerForEXP, rewardFlyerForCoin, rewardFlyerForEnergy})
        if (flyer->IsFlying()) return;
    // The first call to get this far only uses up the flag and asks for a refresh; the actions run
    // on a later call. One added in between raises the flag again and delays the whole queue by
    // another refresh.
    if (std::exchange(taskFocusRefreshPending, false)) return DeferRefreshLayout();
    pendingTaskFocusActions.Run("MergeTopBar task focus callback failed.");
}

Ref<TaskFocusOperation> MergeTopBar::FocusTaskAfterOrderLayoutSettles(int taskId,
                                                                      Transform& focusPosition,
                                                                      Focused onComplete) {
    return Focus(taskId, focusPosition, true, std::move(onComplete));
}

Ref<TaskFocusOperation> MergeTopBar::FocusStackedPackTask(int taskId, Transform& focusPosition,
                                                          Focused onComplete) {
    return Focus(taskId, focusPosition, false, std::move(onComplete));
}

// Ends the focus before it, since the bar holds one operation at a time. If null is returned here
// at the top, onComplete is not called.
Ref<TaskFocusOperation> MergeTopBar::Focus(int taskId, Transform& focusPosition,
                                           bool showsTimeLimit, Focused onComplete) {
    if (!isInit || !onComplete) return nullptr;
    EndFocus();
    focus = std::make_unique<TaskFocusOperation>(
        *this, TaskFocusOperation::Wish{taskId, &focusPosition, showsTimeLimit, onComplete});
    RunAfterTaskOrderLayoutSettles(On(focus.get(), &TaskFocusOperation::Start));
    return focus.get();
}

// Each round moves the operation out, so focus is empty while Abort runs. If the owner starts
// another from inside Abort, the next round ends that too.
void MergeTopBar::EndFocus() {
    while (const auto ending = std::move(focus)) ending->Abort();  // its owner may ask for another
}

void MergeTopBar::FocusTaskPassForGuide(Question<bool()> isCurrent,
                                        Action<Transform*, bool> onComplete) {
    // An earlier guide focus is told of its end before the new one is set up. It is taken out of
    // the member first, since finish clears that member.
    std::exchange(cancelTaskPassGuideFocus, {})();
    const auto finish = [=, this](Transform* anchor) {
        // Cuts off the steps still bound to guideFocus, so a late arrival cannot report a second
        // time. The flag passed to onComplete is true when there is no anchor.
        guideFocus.Retire();
        cancelTaskPassGuideFocus = nullptr;
        onComplete(anchor, !anchor);
    };
    cancelTaskPassGuideFocus = On(this, [=] { finish(nullptr); });
    const auto start = [=, this] {
        const Ref<Transform> anchor = GetTaskPassEntrancePropUnitTrans();
        if (!anchor || !isCurrent()) return finish(nullptr);
        const auto arrive = [=, this](bool interrupted) {
            // The anchor is fetched and isCurrent asked again on arrival, because the entrance may
            // have been replaced or the guide moved on during the scroll.
            const bool isThere = !interrupted && anchor == GetTaskPassEntrancePropUnitTrans();
            finish(isThere && isCurrent() ? anchor.Get() : nullptr);
        };
        scroll->ScrollToRect(PlaceOf(GetGameBarUnit(BarUnits::TaskPass)), Alignment::Center, 0,
                             ScrollPace::Firm(GuideFocusSeconds), On(guideFocus, arrive));
    };
    // If the queue refuses the action, the caller still gets its answer, without an anchor.
    if (!RunAfterTaskOrderLayoutSettles(On(guideFocus, start))) finish(nullptr);
}
