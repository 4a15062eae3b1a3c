/*
 * Supplies the steps a staged board can take between moves: sliding rows down, opening the lock,
 * clearing a stuck board and announcing a boost. The Check methods ask the event model and the
 * live board whether their step is due, start it and return true only if something began.
 * Animations end in callbacks that let the board proceed. Stage claims are held back or released
 * through the stage bar.
 */
#include "events/kit/scene/StagedMainBoard.h"

#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/EventTables.h"
#include "events/kit/scene/BoardLock.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/StageBar.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "tables/PropType.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(StagedMainBoard, EventMainBoard, stageProgressBar, boardLock)

void StagedMainBoard::OnBoardOpened() {
    EventMainBoard::OnBoardOpened();
    GameManager::Event->Subscribe<ChessboardLayoutChangeEventArgs>(On(Showing(), [this] {
        // Runs on each layout change, so a board that stays without attachments reports its clear
        // again.
        if (IsLive() && !LiveBoard::HasAttachments()) Event().RecordBoardClear();
    }));
}

void StagedMainBoard::HoldStages(bool on) {
    // The flag must be down before the call, since ExternalTryClaimReward refuses while it is set.
    // Releasing then claims what was reached in the meantime.
    stageProgressBar->delayForClaim = on;
    if (!on) stageProgressBar->ExternalTryClaimReward();
}

bool StagedMainBoard::CheckAndMoveDown() {
    const int rows = Event().RowsToMove();
    if (rows < 1) return false;
    animHelper->PlayMoveAnim(rows, On(Showing(), [this] {
                                 // Subclasses react to the move before the board is told to go on.
                                 // True from this method means that the slide has begun, not that
                                 // it is over.
                                 OnMoved(Event().AllStepsOpen());
                                 ProceedWhenAtRest();
                             }));
    return true;
}

bool StagedMainBoard::CheckAndUnlock() {
    const EventUnlockInfo* step = Event().CurrentUnlockInfo();
    // A pending move goes first: while rows are still to slide, no target is looked up and the
    // lock stays shut.
    PropLogic* target =
        step && Event().RowsToMove() == 0 ? LiveBoard::FindFree(step->unlockByProp) : nullptr;
    return target && boardLock->Unlock(*target);
}

bool StagedMainBoard::HasOtherMove() const {
    const auto converterOf = [](const PropLogic& prop) {
        return LiveBoard::FindFree([&prop](const PropLogic& other) {
            return other.propData->propType == PropType::Converter_32 &&
                   other.propData->Names(prop.propId);
        });
    };
    // Looks for one free prop that can still be used. A Convertable_33 counts by itself while
    // stages remain; after the last stage it counts only if a free Converter_32 names its id.
    // `isOver` is read once, for the whole search.
    return LiveBoard::FindFree([&, isOver = Event().AllStageCompleted()](const PropLogic& prop) {
        // After the last stage a tap scores no more; only a converter takes these.
        const bool isConvertable = prop.propData->propType == PropType::Convertable_33;
        return prop.isSmallBoardBubble || prop.propData->propType == PropType::CollectaleProp_9 ||
               (isConvertable && (!isOver || converterOf(prop)));
    });
}

bool StagedMainBoard::HaveVaildOperation() const {
    // One empty square is enough; the other two tests run only when the board is full.
    return GameManager::Merge->GetEmptySquareNum() > 0 || HasOtherMove() || LiveBoard::CanMerge();
}

PropList StagedMainBoard::PropsToClear() const {
    // Props with an attachment id of 1 or more stay on the board.
    PropList props;
    for (PropLogic* prop : LiveBoard::Props())
        if (prop->attachmentId < 1) props.emplace_back(prop);
    return props;
}

bool StagedMainBoard::CheckAndHideAllProps() {
    if (HaveVaildOperation()) return false;
    const PropList props = PropsToClear();
    if (!props.empty()) animHelper->PlayHideAllPropsAnim(props);
    // A stuck board where nothing may be cleared also gives false, so the caller does not wait for
    // an animation that was not started.
    return !props.empty();
}

void StagedMainBoard::TryPopupBoostPanel() {
    if (!Event().Boost().ActivityBoostAvailable() || Event().Boost().IsPoped()) return;
    // The announcement is recorded in the callback, not here, so a request that does not get that
    // far can be made again. The lock travels as user data; with it the panel can let the gift
    // jump onto the lock.
    GameManager::UI->ShowUIFormWithGlobalMask(
        Event().AssetName("BoostPanel"),
        On(Showing(), [this] { Event().Boost().RecordBoostPoped(); }), {}, boardLock);
}

void StagedMainBoard::ShowCongratulation() {
    GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("CongratulationPanel"));
}
