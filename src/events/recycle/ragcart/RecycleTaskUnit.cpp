/*
 * Runs the rag cart's card in the order bar. The card takes its targets, rewards and end time from
 * RecycleTaskModel, and its countdown ends the task when the time is over. After a claim the model
 * decides what follows: with no valid task the base class finishes the card, otherwise the same
 * card stays and is set up for the next group. The countdown therefore starts on spawn and again
 * with such a group, and it is reset on a claim and on unspawn.
 */
#include "events/recycle/ragcart/RecycleTaskUnit.h"

#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(RecycleTaskUnit, GeneralMergeTaskUnit, rider, countdownTimer)

namespace {
// Upper bound for the wait: the next group is offered after this time even if the top bar has not
// reported the end of its presentation.
constexpr float LongestRewardPresentation = 8;  // seconds
constexpr float SecondsOfThanks = 0.9f;  // the rider must be gone when the order bar folds the card

RecycleTaskModel& Model() {
    return RecycleTaskModel::Instance();
}
}  // namespace

void RecycleTaskUnit::OnSpawn(const Value& unitData) {
    // Set before the base OnSpawn, so that the flag already holds for whatever the base does with
    // the row.
    rewardRow->countsProps = true;
    GeneralMergeTaskUnit::OnSpawn(unitData);
    rider->PlayClip("idle", true);
    StartCountdown();
}

void RecycleTaskUnit::StartCountdown() {
    // The same card can come through here again for its next group, so the timer is reset before a
    // handler is added.
    countdownTimer->OnReset();
    countdownTimer->CountdownOver.Add(On(Spawned(), [this] {
        Model().EndRecycle();
        rider->PlayClip("out");
        LeaveBar();
    }));
    countdownTimer->StartCountdown(Model().CurrentRecycleEndTime());
}

void RecycleTaskUnit::OnUpdate(float deltaTime, float realElapseSeconds) {
    GeneralMergeTaskUnit::OnUpdate(deltaTime, realElapseSeconds);
    // The timer is driven from here, and the card has to pass each update on.
    countdownTimer->OnUpdate(deltaTime, realElapseSeconds);
}

void RecycleTaskUnit::OnUnspawn() {
    countdownTimer->OnReset();
    GeneralMergeTaskUnit::OnUnspawn();
}

std::vector<MergeItemData> RecycleTaskUnit::InitRewardList() {
    return Model().Rewards();
}

std::vector<MergeItemData> RecycleTaskUnit::InitTaskTargetsList() {
    return Model().Targets();
}

void RecycleTaskUnit::OnClaimButtonClick() {
    // The end moment itself is already too late: with an end time of 1000, a click at 999 goes
    // through and one at 1000 does nothing.
    if (Model().RecycleTaskVaild() &&
        TimeUtil::GetRecentTimeStampInSeconds() < Model().CurrentRecycleEndTime())
        GeneralMergeTaskUnit::OnClaimButtonClick();
}

void RecycleTaskUnit::OnClaimTaskReward() {
    // Stopped first, so that the countdown can't run out during the reward presentation and send
    // the card away.
    countdownTimer->OnReset();
    Model().OnRecycleTaskEnd();
}

void RecycleTaskUnit::ShowMergeTaskRewardAnim() {
    PlayThenLoop(*rider, "happy", "idle");
    GameManager::Task->AddDelayTriggerTask(SecondsOfThanks,
                                           On(Claiming(), [this] { rider->PlayClip("out"); }));
    // Without a valid task there is no next group, and the base animation closes the card.
    if (!Model().RecycleTaskVaild()) return GeneralMergeTaskUnit::ShowMergeTaskRewardAnim();
    const Action<> goOn = On(Claiming(), [this] { OfferNextGroup(); });
    rewardRow->GetObject().SetActive(false);
    GameManager::Task->AddDelayTriggerTask(LongestRewardPresentation, goOn);
    GetGameTopBar()->ShowReward({.rewardList = rewardItemDataList,
                                 .presentationRect = GetContainer(),
                                 .cardStays = true,
                                 .onComplete = goOn});
}

void RecycleTaskUnit::OfferNextGroup() {
    RestoreTaskInteractionAfterRefresh();
    StartCountdown();
    PlayThenLoop(*rider, "in", "idle");
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    ScrollIntoView(*GetGameTopBar());
}

void RecycleTaskUnit::ScrollIntoView(MergeTopBar& bar) {
    constexpr int toTheLeftEdge = 1;
    // The bar finds the cart by its asset name, and the callback then clears the model's request
    // for focus.
    bar.ScrollToSpecificGameBarUnit(AssetName, Always([] { Model().ClearNeedFocus(); }),
                                    toTheLeftEdge);
}
