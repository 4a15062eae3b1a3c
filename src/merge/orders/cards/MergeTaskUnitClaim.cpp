// From the tap on a card's button until the card has left the bar.
#include "engine/motion/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroups.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderWaves.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/cards/OrderLessons.h"
#include "merge/orders/cards/ServedOrder.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
using Stage = MergeTopBarClaimStage;

// Every timed wait of a claim goes through here. Callers bind the action to the claim, or to the
// copied effect, so that a wait which outlives its owner does nothing.
void After(float seconds, Action<> action) {
    GameManager::Task->AddDelayTriggerTask(seconds, std::move(action));
}

// The bar accepts and shows the next orders when it hears that the wave was looked at.
void GoOnWithWave(MergeTopBar& bar) {
    // Stays false when the check fails before it can answer, so the held layout is released below
    // after a failure as well as when no wave was paid.
    bool isWavePaid = false;
    const bool wasChecked = Safely("Merge task post-claim flow failed", [&] {
        isWavePaid = OrderWaves::Instance().CheckOrderSingleWaveReward(true);
    });
    if (!isWavePaid) bar.SetDelayRefreshLayout(false);
    if (wasChecked) return;
    // Reached only when the check failed. The bar may then never hear that the wave was looked at,
    // so the next orders are accepted and shown from here.
    bar.AcceptMergeTasks();
    bar.SpawnMergeTasks(false, true);
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
}
}  // namespace

// The storage may open while the bar scrolls to the card, and its page would keep what is handed
// in.
bool MergeTaskUnit::MayClaim() const {
    // Asked at the tap and again once the bar has scrolled, as each of these can change in
    // between. `serving` is set for the whole claim and so refuses a second one.
    return GameManager::UI->IsInMainBoard() && RewardManager::Instance().GettingRewardCount() < 1 &&
           !blockClaimAction && !serving;
}

void MergeTaskUnit::OnClaimButtonClick() {
    // While the bar scrolls `serving` is still empty, so the pending focus is what turns away a
    // second tap.
    if (!MayClaim() || claimFocusPending) return;
    claimFocusPending = TimeUtil::Hold();
    GetGameTopBar()->ScrollToTaskBeforeClaim(GetContainer(),
                                             On(Spawned(), [this] { BeginClaimAfterFocus(); }));
}

void MergeTaskUnit::BeginClaimAfterFocus() {
    // Emptied before any check, so that each early return below leaves the button ready for
    // another tap. The local keeps the time of the tap held until this method ends, and
    // ServedOrder::Serve runs within it.
    const TimeUtil::HeldTime timeOfTap = std::exchange(claimFocusPending, nullptr);
    if (!timeOfTap || !MayClaim()) return;
    // The props may have gone while the bar scrolled. The card then only counts again, and no
    // claim is opened.
    if (!GameManager::Merge->CanSubmitMergeTaskTargets(order->RecipeItemDataList()))
        return Refresh();
    claim = GetGameTopBar()->TryBeginTaskClaim(taskId);
    if (!claim) return;
    // Must exist before the first guarded step: the steps write into it, and Guarded lets a failed
    // card leave only while it is set.
    serving = std::make_unique<Serving>();
    Guarded(On(*claim, [this] {
        // Withheld before the order is served, so that the counters do not show the rewards ahead
        // of their flight.
        serving->unseenRewards = PendingItemPool::Instance().Withhold(order->RewardItemDataList());
        const ServedOrder served = ServedOrder::Serve(*order, extraActivityMIDList);
        serving->unseenPacks = served.unseenPacks;
        TellParts(&IOrderCardPart::OnOrderServed);
        FlyProps(served.props);
        PrepareWhatFollows();

        SoundExtension::PlayAudio("merge_taskcompleteclick");
        // A motion still running on the button would fight with the shrinking over its scale.
        Motion::Kill(*claimButton);
        Motion::Scale(*claimButton, 0, 0.15f).OnComplete(On(*claim, [this] {
            ShowClaimButton(false);
        }));
        timeLimitedMergeTaskCountdownTimer->OnReset();
        if (isTimeLimitedStateShown) {
            customer->PlayOut();
        } else {
            customer->Thank();
        }
    }));
}

void MergeTaskUnit::PrepareWhatFollows() {
    // The board marks props for new orders only once their cards are there.
    for (const int id : GetGameTopBar()->AcceptMergeTasks())
        if (!MergeMastersFront::Get().MergeMastersRound())
            PropsManager::Instance->AddTaskIDSkipCheckForPropIDMatching(id);
    BubbleManager& bubbles = BubbleManager::Instance();
    // The wave is only predicted here; it is checked for payment in GoOnWithWave, after the card
    // has left. The second mask lasts as long as `serving`.
    if (OrderWaves::Instance().PredictOrderSingleWaveReward()) {
        bubbles.ResetPropLimits();
        serving->waveMask.Raise(GlobalMaskReason::CheckSingleWaveReward);
    } else {
        bubbles.RefreshPropLimitToForceProduceBubbleAfterTaskSubmitted();
    }
    OrderLessons::OnClaimed(taskId);
}

void MergeTaskUnit::FlyProps(const std::vector<std::vector<HandIn>>& props) {
    // Runs the reward step once every flight has signalled, or once the time limit below forces
    // it.
    serving->flights = std::make_unique<CompletionBarrier>(
        On(*claim, [this] { After(0, ClaimStep(&MergeTaskUnit::ShowMergeTaskRewardAnim)); }));
    CompletionBarrier& flights = *serving->flights;
    for (std::size_t i = 0; i < props.size(); ++i) {
        // Group i flies to target i, and groups beyond the last target share it: with three groups
        // and two targets, i = 2 gives min(2, 1) = 1. If there are props, there must be at least
        // one target.
        const Ref<MergeTaskUnitTaskTarget> target =
            taskTargets[std::min(i, taskTargets.size() - 1)];
        for (const HandIn& taken : props[i])
            taken.Fly(*GetGameTopBar(), target->GetTransform().GetPosition(),
                      On(*claim, [target, signal = flights.AddParticipant()] {
                          target->PlayArrivalPulse();
                          signal();
                      }));
    }
    // Sealed only after the loop, so that a flight landing at once cannot complete the barrier
    // while others are still to be added.
    flights.Seal();
    After(IngredientPresentationTimeoutSeconds, On(*claim, [this] {
              if (serving->flights->IsCompleted()) return;
              Log::Warning("Merge task ingredient presentation timed out. taskId={0}", taskId);
              // Leads into the same reward step as a normal landing, so a lost flight costs time
              // but does not stop the claim.
              serving->flights->ForceComplete();
          }));
}

void MergeTaskUnit::ShowMergeTaskRewardAnim() {
    MergeTopBar& bar = *GetGameTopBar();
    if (!bar.TryAdvanceTaskClaim(claim, Stage::ShowingRewards)) return;
    const int tokens = static_cast<int>(extraActivityMIDList.size());
    // Each event token after the first adds 1.5 seconds: three tokens give 5 + 2 * 1.5 = 8. The
    // max keeps an empty list at 5 instead of 3.5.
    After(RewardPresentationTimeoutSeconds + 1.5f * static_cast<float>(std::max(tokens - 1, 0)),
          On(*claim, [this] {
              if (claim->stage != Stage::ShowingRewards) return;
              Log::Warning("Merge task reward presentation timed out. taskId={0}", taskId);
              ClaimStep (&MergeTaskUnit::OnRewardPresentationFinished)();
          }));
    const int packs = static_cast<int>(serving->unseenPacks.size());
    if (packs > 1) LeaveEffect(*doubleIconParticle2, packItem->GetTransform().GetPosition());
    if (packs > 0) bar.ShowPackReward(taskId, *packItem, packs);
    for (const int id : serving->unseenPacks) PendingItemPool::Instance().ExecuteTask(id);
    ShrinkAway();
    // The rewards are shown from the container, because the card itself is already shrinking. The
    // container keeps its width until BeginSlotCollapse.
    bar.ShowReward({.rewardList = order->RewardItemDataList(),
                    .extraMIDList = extraActivityMIDList,
                    .presentationRect = GetContainer(),
                    .onAllFinalCollectStarted = ClaimStep(&MergeTaskUnit::BeginSlotCollapse),
                    .onComplete = ClaimStep(&MergeTaskUnit::OnRewardPresentationFinished)});
}

void MergeTaskUnit::ShrinkAway() {
    const Transform& place = *GetContainer();
    // Measured before the motion starts, since the container may have begun to close by the time
    // the card has shrunk.
    const Vector2 middle = place.ToWorld(place.GetRect().Center());
    Motion::Scale(*this, 0, 0.2f).Ease(Ease::OutCubic).OnComplete(On(*claim, [this, middle] {
        LeaveEffect(*DisappearEffect, middle);
    }));
}

void MergeTaskUnit::LeaveEffect(const SceneObject& effect, Vector2 place) const {
    SceneObject& copy = effect.Copy(&GetGameTopBar()->rewardFlyerRoot->GetObject());
    copy.SetFirstSibling();
    copy.GetTransform().SetPosition(place);
    copy.SetActive(true);
    After(1.3f, On(copy, [&copy] { copy.Destroy(); }));
}

void MergeTaskUnit::BeginSlotCollapse() {
    // Called when the last rewards are being collected and again when the presentation ends. The
    // first call wins; the second matters if the collecting never began.
    if (std::exchange(serving->slotCollapseStarted, true)) return;
    // The layout group rests while the place closes. EndClaim turns it on again.
    GetGameTopBar()->content->SetEnabled(false);
    Motion::ScaleX(*GetContainer(), 0, 0.2f)
        .Ease(Ease::OutCubic)
        .Bind(*this)
        .OnComplete(On(*claim, [this] {
            serving->slotCollapseFinished = true;
            ClaimStep (&MergeTaskUnit::FinishWhenAllIsOver)();
        }));
}

void MergeTaskUnit::OnRewardPresentationFinished() {
    MergeTopBar& bar = *GetGameTopBar();
    // Both the bar's completion and the time limit lead here. The stage lets only one of them
    // through.
    if (!bar.TryAdvanceTaskClaim(claim, Stage::LeavingOldContent)) return;
    BeginSlotCollapse();
    // Released before the sync, so that the counters can catch up with the rewards held back since
    // the tap.
    serving->unseenRewards = nullptr;
    GameManager::PlayerData->SyncAllItemData(true, /*syncExtraAdditionalPropAndSendEvent=*/false);
    bar.CheckMergeTaskPreviewUnitsSpawnOrUnspawn();
    FinishWhenAllIsOver();
}

void MergeTaskUnit::FinishWhenAllIsOver() {
    // The stage and the closing of the place can come in either order. Both call this, and
    // whichever is last ends the claim.
    if (claim->stage != Stage::LeavingOldContent || !serving->slotCollapseFinished) return;
    GetGameTopBar()->CompleteTaskClaim(claim);
    Leave();
}

void MergeTaskUnit::Leave() {
    // Fetched first, as it is still needed after the card has been taken off the bar.
    MergeTopBar& bar = *GetGameTopBar();
    Safely(Format("Failed to recycle completed merge task unit. taskId={0}", taskId),
           [&] { bar.UnspawnGameBarUnit(GetLogic()); });
    // Dropped here too, in case the unspawn failed on its way; otherwise the masks would go on
    // blocking touches.
    serving = nullptr;
    GameManager::Event->Fire(AdditionalPropAddEventArgs{.FromOrder = true});
    GoOnWithWave(bar);
}

// However the card leaves. What was to land and did not counts from now on.
void MergeTaskUnit::EndClaim() {
    if (!serving) return;
    for (const int id : serving->unseenPacks) PendingItemPool::Instance().ExecuteTask(id);
    // Goes before the sync below, so that rewards still withheld are counted by it.
    serving = nullptr;
    MergeTopBar& bar = *GetGameTopBar();
    bar.content->SetEnabled(true);
    GameManager::PlayerData->SyncAllItemData();
    if (!claim) return;
    bar.CancelTaskClaim();
    bar.CancelRewardPresentation();
    bar.SetDelayRefreshLayout(false);
}

Action<> MergeTaskUnit::ClaimStep(void (MergeTaskUnit::*step)()) {
    // Needs a running claim. Bound to it, a late callback from a flight, motion or timer does
    // nothing once the claim is gone.
    return On(*claim, [this, step] { Guarded(On(this, step)); });
}

void MergeTaskUnit::Guarded(const Action<>& step) {
    const std::string failure = Format("Merge task claim presentation failed. taskId={0}", taskId);
    // A step may have made the card leave before it failed. `serving` is empty then, and the card
    // does not leave twice.
    if (!Safely(failure, step) && serving) Leave();
}
