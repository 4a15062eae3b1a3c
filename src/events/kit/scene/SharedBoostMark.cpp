/*
 * Presents a shared boost on the event board: its start with a panel, its success with a flight to
 * the strip before the panel. OnCommonEvent only notes what happened and asks the board to look
 * again; the board calls TryPresent when its turn has come. Stages are held from the event until
 * the panel's callback releases them.
 */
#include "events/kit/scene/SharedBoostMark.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/boardboost/SmallBoardBoostV2Attachments.h"
#include "events/boardboost/SmallBoardBoostV2MainPanel.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "ui/GlobalMaskReason.h"

FIELDS_OF(SharedBoostMark, attachment)

void SharedBoostMark::OnInit() {
    isDue = isPresenting = false;
    PlaceAttachment();
}

void SharedBoostMark::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    attachment->OnUpdate(elapseSeconds, realElapseSeconds);
}

void SharedBoostMark::OnRelease() {
    attachment->OnRelease();
}

void SharedBoostMark::PlaceAttachment() {
    const int target = SmallBoardBoostV2Model::Instance().GetCurrTargetPropID();
    attachment->OnInit();
    // For a target of another series the strip answers with the world origin, which is why the
    // attachment is hidden below in that case.
    attachment->GetTransform().SetPosition(Board().unlockDisplayer->GetPropImagePos(target));
    // The boost may be another board's.
    if (Event().LevelOf(target) == 0) attachment->GetObject().SetActive(false);
}

void SharedBoostMark::OnCommonEvent(const CommonEventArgs& event) {
    const auto status = SmallBoardBoostV2Status::Of(event);
    // A failed boost is not presented. A status without a result is a start, one with a result
    // that gets past this line is a success.
    if (!status || status->result == SmallBoardBoostV2Result::Fail) return;
    isDue = true;
    hasSucceeded = status->result.has_value();
    place = status->place;
    // A prop that is new flies to its place in the strip anyway.
    if (SmallBoardBoostV2Model::Instance().GetCurrTargetPropLevel() >
        Board().unlockDisplayer->DisplayedLevel())
        place = nullptr;
    Board().HoldStages(true);  // a stage's chest would open with the boost's reward in it
    Board().ProceedWhenAtRest();
}

bool SharedBoostMark::TryPresent() {
    // Taken and cleared in one step, so one event is presented once, however often the board asks.
    if (!std::exchange(isDue, false)) return false;
    isPresenting = true;
    // Reverse is allowed because the target can lie below the level now in the middle of the
    // strip.
    Board().unlockDisplayer->PropProgressBarMoveTo(
        SmallBoardBoostV2Model::Instance().GetCurrTargetPropLevel(), false, true);
    if (hasSucceeded) {
        PresentSuccess();
    } else {
        OpenPanel();
    }
    return true;
}

// The target flies to the mark, which then wears its look of success.
void SharedBoostMark::PresentSuccess() {
    // Shared by both ways below, so the mask set before them is lifted whether or not a prop
    // flies.
    const Action<> succeeded = On(Showing(), [this] {
        Showing().Unmask(GlobalMaskReason::SmallBoardBoostV2BoostStepAnim);
        GameManager::Event->Fire(CommonEventType::SmallBoardBoostV2ProgressBarTurnToSuccessMode);
        OpenPanel();
    });
    // Must come before the test of `place`, since `succeeded` can run at once and lift the mask.
    Showing().Mask(GlobalMaskReason::SmallBoardBoostV2BoostStepAnim);
    if (!place) return succeeded();
    Board().unlockDisplayer->FlyToLevel(SmallBoardBoostV2Model::Instance().GetCurrTargetPropID(),
                                        place->GetPosition(), succeeded);
}

void SharedBoostMark::OpenPanel() {
    Board().AfterMasked(
        0.6f, GlobalMaskReason::SmallBoardBoostV2MainPanelPopupInterval, On(this, [this] {
            // Placed again just before the panel opens, because the strip may have slid since
            // OnInit and the target may be another one.
            PlaceAttachment();
            SmallBoardBoostV2MainPanel::Open(&attachment->GetTransform(), On(Showing(), [this] {
                isPresenting = false;
                // Lets the stages go on only now, so that their chests do not come up during the
                // presentation.
                Board().HoldStages(false);
            }));
        }));
}
