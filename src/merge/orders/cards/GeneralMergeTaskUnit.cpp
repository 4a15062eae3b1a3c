/*
 * Runs a bar card from its spawn to its exit. Events about props only set a flag, and the next
 * OnUpdate on the main board counts the targets and redraws slots, backgrounds and button from
 * that count. A tap asks the board once more, opens a claim, credits the rewards and takes the
 * props within the same call, then plays the show in timed steps. While the claim object exists,
 * Refresh draws nothing and further taps are ignored; its end lets go of the mask and the withheld
 * rewards together.
 */
#include "merge/orders/cards/GeneralMergeTaskUnit.h"

#include "engine/motion/Sequence.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/orders/cards/HandIn.h"
#include "merge/orders/cards/parts/MergeTaskUnitConfirmButtonV2.h"
#include "merge/orders/cards/parts/MergeTaskUnitTaskTarget.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/PropRouteArguments.h"

FIELDS_OF_AFTER(GeneralMergeTaskUnit, MergeBarUnit, m_NormalBg, m_CanFinishBg, m_TaskTargetsArea,
                taskTargets, m_ClaimButton, confirmButtonAnim, rewardRow)

namespace {
constexpr float PropFlightSeconds = 0.9f;
// LeaveBar comes after this time even if the bar never reports the end of its show, so the mask
// cannot stay.
constexpr float LongestRewardPresentation = 8;  // seconds
}  // namespace

void GeneralMergeTaskUnit::OnSpawn(const Value&) {
    auto& events = *GameManager::Event;
    // Only a flag, since several props may change in one frame: they then cost one count.
    const auto countSoon = On(Spawned(), [this] { needsCounting = true; });
    events.Subscribe<PropChangeEventArgs>(countSoon);
    events.Subscribe<ChessboardLayoutChangeEventArgs>(countSoon);
    events.Subscribe<CommonEventArgs>(On(Spawned(), [this](const CommonEventArgs& event) {
        needsCounting |= event.Type == CommonEventType::CookingStateChange ||
                         event.Type == CommonEventType::StorageNumChangeEvent;
    }));
    m_ClaimButton->Bind(On(Spawned(), [this] { OnClaimButtonClick(); }));
    GetTransform().SetAnchoredPosition({});
    // Set back before Fill, because ShowProgress compares with the old value to decide whether the
    // bar needs a new layout.
    taskFinishProgress = taskSortProgress = 0;
    Fill();
    GetObject().SetActive(true);
    needsCounting = true;  // the board may be loaded after its bar
}

// Every slot is released first, so slots beyond the end of a shorter new list stay empty. It ends
// in ShowProgress directly, not in Refresh, and therefore redraws during a claim too.
void GeneralMergeTaskUnit::Fill() {
    rewardItemDataList = InitRewardList();
    taskTargetsList = InitTaskTargetsList();
    rewardRow->GetObject().SetActive(true);
    rewardRow->ApplyInfo(rewardItemDataList);
    confirmButtonAnim->ShowButton(*m_ClaimButton, false);
    for (std::size_t i = 0; i < taskTargets.size(); ++i) {
        taskTargets[i]->OnRelease();
        if (i >= taskTargetsList.size()) continue;
        taskTargets[i]->Init(taskTargetsList[i]);
        taskTargets[i]->tipButton->OnInit(On(Spawned(), [this, i] { OnTargetTipButtonClick(i); }));
    }
    ShowProgress();
}

void GeneralMergeTaskUnit::OnShow(bool skipAnim) {
    skipAnimCache = skipAnim;
    if (skipAnim) return;
    Motion::Kill(*this);
    GetTransform().SetScale(1);
}

void GeneralMergeTaskUnit::OnUpdate(float, float) {
    // On another board the flag stays set, and the count is made up for once the main board is
    // back.
    if (needsCounting && GameManager::Merge->RecentType == MergeComponentType::MainBoard_1)
        Refresh();
}

void GeneralMergeTaskUnit::OnUnspawn() {
    // First of all, while the card can still reach its bar: the claim's end cancels the show there
    // and lets the layout move again.
    EndClaim();
    Motion::Kill(*this);
    GetTransform().SetScale(1);
    confirmButtonAnim->ShowButton(*m_ClaimButton, false);
    for (auto& target : taskTargets) target->OnRelease();
    // With no targets IsComplete is false, so a card out of use never passes for a finished one.
    targets = {};
}

float GeneralMergeTaskUnit::GetSortValue() const {
    // Progress outweighs the id: 0.5 with id 300 gives 49,700, and 0.4 with id 100 gives 39,900.
    // At equal progress the smaller id has the higher value.
    return taskSortProgress * 100'000 - static_cast<float>(m_MergeTaskId);
}

// ---- Counting

void GeneralMergeTaskUnit::Refresh() {
    // Cleared during a claim as well. The props leave then, and counting them would turn the card
    // back to unfinished in the middle of its show.
    needsCounting = false;
    if (!claim) ShowProgress();
}

void GeneralMergeTaskUnit::ShowProgress() {
    targets = OrderTargets::Count(taskTargetsList);
    const bool isComplete = IsComplete();
    for (std::size_t i = 0; i < std::min(taskTargets.size(), targets.all.size()); ++i)
        taskTargets[i]->Show(targets.all[i], isComplete);
    m_NormalBg->SetActive(!isComplete);
    m_CanFinishBg->SetActive(isComplete);
    const bool hasButton = isComplete && CanBeClaimedNow();
    // Only a change reaches the button, or each count would start its animation over.
    if (hasButton != m_ClaimButton->GetObject().IsActiveSelf())
        confirmButtonAnim->ShowButton(*m_ClaimButton, hasButton);

    const float progress = targets.FinishProgress();
    if (std::exchange(taskFinishProgress, progress) != progress)
        GetGameTopBar()->DeferRefreshLayout();
    RefreshByNewFinishProgress(progress);
}

bool GeneralMergeTaskUnit::CheckTargetRecipeItemIndexIsEnough(int index) const {
    return index >= 0 && index < std::ssize(targets.all) && targets.all[index].IsEnough();
}

void GeneralMergeTaskUnit::OnTargetTipButtonClick(std::size_t index) {
    // A finished card opens no page for its targets. The count text is copied below at the tap, so
    // the page shows the number the player tapped on.
    if (index >= taskTargetsList.size() || m_ClaimButton->GetObject().IsActive()) return;
    const auto tellCount = [count = taskTargets[index]->GetCountText()](MergeRouteMenu& page) {
        page.SetTaskPropCountText(count);
    };
    GameManager::UI->ShowUIFormWithGlobalMask<MergeRouteMenu>(
        Always(tellCount), {}, PropRouteArguments{taskTargetsList[index].itemID, true});
}

// ---- The claim

void GeneralMergeTaskUnit::OnClaimButtonClick() {
    RewardManager& rewards = RewardManager::Instance();
    // A second tap finds the claim and stops. A card with the default flow also waits until no
    // other reward is being given.
    if (claim || !CanBeClaimedNow() ||
        (UseDefaultTaskRewardFlow() && rewards.GettingRewardCount() > 0))
        return;
    // The last count may be older than the board. If the props are gone by now, the card counts
    // again and nothing is paid.
    if (taskTargetsList.empty() || !GameManager::Merge->CanSubmitMergeTaskTargets(taskTargetsList))
        return Refresh();

    // Must stand before the steps below: their callbacks hang on its life, and it keeps Refresh
    // quiet while the props go.
    claim = std::make_unique<Claim>();
    RunClaimStepAfter(SecondsToReward(), On(this, &GeneralMergeTaskUnit::ShowMergeTaskRewardAnim));
    SoundExtension::PlayAudio("merge_taskcompleteclick");
    Motion::Kill(*m_ClaimButton);
    Motion::Scale(*m_ClaimButton, 0, 0.15f).OnComplete(On(Claiming(), [this] {
        confirmButtonAnim->ShowButton(*m_ClaimButton, false);
    }));

    OnClaimTaskReward();
    if (UseDefaultTaskRewardFlow()) {
        // Withheld before they are credited, so the player owns them at once but they are not
        // shown as such until LeaveBar or EndClaim lets go.
        claim->unseenRewards = PendingItemPool::Instance().Withhold(rewardItemDataList);
        rewards.AddRewardsWithoutAnim(rewardItemDataList, "TaskReward");
    }
    TakeTargets();
    AfterTaskTargetsClaimed();
}

float GeneralMergeTaskUnit::SecondsToReward() const {
    return PropFlightSeconds;
}

void GeneralMergeTaskUnit::TakeTargets() {
    for (std::size_t i = 0; i < taskTargetsList.size(); ++i) {
        const MergeItemData& asked = taskTargetsList[i];
        // Targets beyond the last slot fly to that slot: with 3 slots, the target at index 3 takes
        // min(3, 2) = 2. The card needs at least one slot.
        MergeTaskUnitTaskTarget& slot = *taskTargets.at(std::min(i, taskTargets.size() - 1));
        for (const HandIn& taken : HandIn::TakeAll(asked.itemID, asked.itemNum))
            taken.Fly(*GetGameTopBar(), slot.GetTransform().GetPosition(),
                      On(&slot, &MergeTaskUnitTaskTarget::PlayArrivalPulse));
    }
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
}

// A step that fails takes the card out of the bar, and the mask with it.
void GeneralMergeTaskUnit::RunClaimStepAfter(float seconds, Action<> step) {
    GameManager::Task->AddDelayTriggerTask(
        seconds, On(Claiming(), [this, step] {
            // The claim is looked at again after a failure, since the step may have ended it
            // before it failed; the card is then left in the bar.
            if (!Safely("the claim of an event's order", step) && claim) Unspawn();
        }));
}

void GeneralMergeTaskUnit::ShowMergeTaskRewardAnim() {
    rewardRow->GetObject().SetActive(false);
    // Set before the show starts, so the way out is already sure if ShowReward fails or never
    // calls back.
    RunClaimStepAfter(LongestRewardPresentation, On(this, &GeneralMergeTaskUnit::LeaveBar));
    GetGameTopBar()->ShowReward(
        {.rewardList = rewardItemDataList,
         .extraMIDList = GetExtraActivityMIDList(),
         .extraRewardPositionRefList = GetExtraActivityRewardPositionRefList(),
         .presentationRect = GetContainer(),
         .onComplete = On(Claiming(), [this] { LeaveBar(); })});
}

// A little hop, and down.
void GeneralMergeTaskUnit::LeaveBar() {
    // Both the end of the show and the time limit lead here, and only the first of them passes.
    if (claim && std::exchange(claim->isLeaving, true)) return;
    // Let go before the sync, so that the sync already counts the rewards as seen.
    if (claim) claim->unseenRewards = nullptr;
    GameManager::PlayerData->SyncAllItemData(true, /*syncExtraAdditionalPropAndSendEvent=*/false);
    constexpr float Pause = 11 / 30.0f, Up = 7 / 30.0f, Down = 4 / 30.0f;
    // The whole takes 22/30 of a second, about 0.73: 11 waiting, 7 up and 4 down, with each scale
    // joined to its move.
    Sequence(*this)
        .Wait(Pause)
        .Append(Motion::MoveLocalY(*this, 18, Up).Ease(Ease::InOutSine))
        .Join(Motion::Scale(*this, 1.06f, Up).Ease(Ease::InOutSine))
        .Append(Motion::MoveLocalY(*this, -120, Down).Ease(Ease::InOutSine))
        .Join(Motion::Scale(*this, 0.5f, Down).Ease(Ease::InOutSine))
        .OnComplete(On(Spawned(), [this] { Unspawn(); }));
}

void GeneralMergeTaskUnit::Unspawn() {
    // Fired while the card still stands in the bar; the second event follows once the bar has been
    // told to drop it.
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
    GetGameTopBar()->UnspawnGameBarUnit(GetLogic());
    GameManager::Event->Fire(AdditionalPropAddEventArgs{});
}

void GeneralMergeTaskUnit::RestoreTaskInteractionAfterRefresh() {
    // A claim left standing would go on refusing taps and counts. Its late steps hang on its life,
    // so they cannot reach the refilled card.
    EndClaim();
    Fill();
}

// What was to land and did not counts from now on.
void GeneralMergeTaskUnit::EndClaim() {
    // Does nothing without a claim, so it may be called at any time. The old claim is destroyed
    // within this line, and its withheld rewards are free before the sync below.
    if (!std::exchange(claim, nullptr)) return;
    GameManager::PlayerData->SyncAllItemData();
    GetGameTopBar()->CancelRewardPresentation();
    GetGameTopBar()->SetDelayRefreshLayout(false);
}
