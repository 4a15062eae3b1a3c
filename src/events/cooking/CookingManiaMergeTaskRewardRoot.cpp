/*
 * Keeps the gift box of one order card in step with the shift. The box is set up when the card
 * spawns and then follows the state events, going out before a stage change and coming back after
 * it. shownStage is what the box shows now and decides whether an event has anything to do.
 */
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"

#include "engine/base/Format.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/small/HiddenInstruction.h"

FIELDS_OF(CookingManiaMergeTaskRewardRoot, boxRoot, boxSkeleton, boxFigure,
          hiddenInstructionWithoutClicker, guides)

CookingManiaMergeTaskRewardRoot* CookingManiaMergeTaskRewardRoot::Find(int orderId) {
    // Also null while there is no order bar or the card has no view.
    const MergeTopBar* bar = MergeTopBar::Find();
    const MergeBarUnitLogic* card = bar ? bar->FindTaskUnit(orderId) : nullptr;
    const SceneObject* view = card ? card->GetView() : nullptr;
    return view ? view->FindBeneath<CookingManiaMergeTaskRewardRoot>(true) : nullptr;
}

void CookingManiaMergeTaskRewardRoot::OnCardSpawn(MergeTaskUnit& card) {
    orderId = card.GetTaskId();
    // The subscription is tied to this spawn of the card, not to the component.
    GameManager::Event->Subscribe<CookingManiaStateChangeEventArgs>(
        On(card.Spawned(),
           [this](const CookingManiaStateChangeEventArgs& event) { OnStateChange(event); }));
    hiddenInstructionWithoutClicker->OnInit(card.GetGameTopBar()->topUIRoot->GetObject());
    OnStageChange(false);
}

void CookingManiaMergeTaskRewardRoot::OnOrderServed() {
    CookingManiaActivityModel::Instance().OnOrderSubmitted(orderId);
}

void CookingManiaMergeTaskRewardRoot::OnCardUnspawn() {
    hiddenInstructionWithoutClicker->OnRelease();
    // Resets shownStage too; otherwise the next spawn on the same stage would count the box as
    // shown and leave it hidden.
    HideAtOnce();
}

void CookingManiaMergeTaskRewardRoot::OnStateChange(const CookingManiaStateChangeEventArgs& event) {
    using enum CookingManiaStateChangeType;
    if (event.ChangeType == End || event.ChangeType == BeforeStageChange) HideBox();
    if (event.ChangeType == StageChange) OnStageChange(true);
}

void CookingManiaMergeTaskRewardRoot::OnStageChange(bool animate) {
    const auto& model = CookingManiaActivityModel::Instance();
    // While the popup for stage 1 is pending the reward stage is still 0, so no box is promised
    // yet.
    const int stage = model.AcivityStarted() ? model.GetRewardStage() : 0;
    if (stage == 0) return HideAtOnce();
    // A repeated call for the same stage must not restart the clip.
    if (std::exchange(shownStage, stage) == stage) return;

    boxRoot->SetActive(true);
    if (!boxSkeleton->GetData()) boxSkeleton->Load(boxFigure);
    boxSkeleton->SetSkin(Format("box{0}", stage));
    for (int i = 1; const auto& guide : guides) guide->SetActive(i++ == stage);
    if (animate) return PlayThenLoop(*boxSkeleton, "in", "idle");
    boxSkeleton->PlayClip("idle", true);
}

void CookingManiaMergeTaskRewardRoot::HideBox() {
    // Cleared before the clip ends, so that a StageChange arriving meanwhile finds no box and
    // shows one. A card without a box plays nothing.
    if (std::exchange(shownStage, 0) == 0) return;
    boxSkeleton->PlayClip("out").OnComplete(On(this, &CookingManiaMergeTaskRewardRoot::HideAtOnce));
}

void CookingManiaMergeTaskRewardRoot::HideAtOnce() {
    shownStage = 0;
    boxRoot->SetActive(false);
}
