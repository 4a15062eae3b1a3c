/*
 * Keeps one order card in step with the jumble sale's model and plays its animations. OnUpdate
 * compares the card with the model and, when neither an animation nor a claim is running, starts
 * the change of order or the leaving, so several model changes during one animation end in a
 * single catch-up. On a hand-in, AfterTaskTargetsClaimed completes the order and pays, while
 * ShowMergeTaskRewardAnim presents what was given. Both use the reward field, and Pay has to come
 * first because it replaces that field as a whole.
 */
#include "events/recycle/jumble/RecycleTaskV2Unit.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Chance.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/language/LocalizedText.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/small/HiddenInstruction.h"

FIELDS_OF_AFTER(RecycleTaskV2TwoColorCountdownTimer, CountdownTimer, normalColor, warningColor)
FIELDS_OF_AFTER(RecycleTaskV2CountdownTimer, CountdownTimer, prefixTimeText, actualTimeTextLocale)
FIELDS_OF_AFTER(RecycleTaskV2Unit, GeneralMergeTaskUnit, figureSkeleton, chestSkeleton,
                guideImgObj1, guideImgObj2, guideImgObj3, greenNormalRoot, greenLast30sRoot,
                greenLast30sCountdown, grayNormalRoot, grayLast30sRoot, grayLast30sCountdown,
                totalCountdownTimer, refreshCountdownTimer, coolDownRoot, noOrderRoot,
                hiddenInstruction)

namespace {
constexpr int WarningSeconds = 30, MostEnergy = 200;
// Indexed by ChestLevelFor, so there must be one entry for each level from 0 to 2.
constexpr const char* ChestSkins[] = {"default", "blue", "violet"};
constexpr int Centred = 2;

RecycleTaskV2Model& Model() {
    return RecycleTaskV2Model::Instance();
}
}  // namespace

void RecycleTaskV2TwoColorCountdownTimer::RefreshTimeText() {
    CountdownTimer::RefreshTimeText();
    timeText->SetColour(LeftSeconds() <= WarningSeconds ? warningColor : normalColor);
}

void RecycleTaskV2CountdownTimer::RefreshTimeText() {
    CountdownTimer::RefreshTimeText();
    actualTimeTextLocale->SetParameterValue(
        "0", Format("{0} ({1})", prefixTimeText->GetText(), timeText->GetText()));
}

void RecycleTaskV2Unit::OnSpawn(const Value& unitData) {
    GeneralMergeTaskUnit::OnSpawn(unitData);
    // Zero differs from any real timestamp, so ShowTimes starts the countdowns afresh after
    // OnUnspawn has reset them.
    shownEnd = shownRefresh = 0;
    hiddenInstruction->OnInit(GetGameTopBar()->topUIRoot->GetObject());
    figureSkeleton->PlayClip("idle", true);
    chestSkeleton->PlayClip("idle", true);
    // A stall that opens on the open board shows its things once the bar has come to it.
    isAnimating = GetObject().IsActive() && GetGameTopBar()->RunAfterTaskOrderLayoutSettles(
                                                On(Spawned(), [this] { PlayEntrance(); }));
    // Scale 0 keeps the content out of sight until PlayEntrance grows it. When no entrance is due
    // it must be 1 at once, as nothing else would bring it up.
    Content().SetScale(isAnimating ? 0 : 1);
    ShowTask();
}

void RecycleTaskV2Unit::OnUnspawn() {
    animation.Kill();
    hiddenInstruction->OnRelease();
    for (const auto& timer : AllCountdowns()) timer->OnReset();
    // A unit that goes in the middle of a claim may not see the panel's callback, so the gift is
    // revealed here instead.
    if (IsClaiming()) reward.gift.Reveal();
    GeneralMergeTaskUnit::OnUnspawn();
}

std::vector<MergeItemData> RecycleTaskV2Unit::InitTaskTargetsList() {
    return Model().Stage2TaskAvailable() ? Model().Data.currentStage2Targets
                                         : std::vector<MergeItemData>();
}

Transform& RecycleTaskV2Unit::Content() const {
    return m_TaskTargetsArea->GetTransform();
}

bool RecycleTaskV2Unit::ShowsCurrentTask() const {
    // Compares contents, so a new order with the same targets counts as the one already shown and
    // plays no change.
    return taskTargetsList == Model().Data.currentStage2Targets;
}

std::array<Ref<CountdownTimer>, 4> RecycleTaskV2Unit::AllCountdowns() const {
    return {totalCountdownTimer, greenLast30sCountdown, grayLast30sCountdown,
            refreshCountdownTimer};
}

void RecycleTaskV2Unit::ShowTask() {
    Fill();
    // Pay chooses the reward only at the hand-in, partly by chance, so there is nothing to promise
    // beforehand.
    rewardRow->GetObject().SetActive(false);
    // A value of 25 still gives level 0, 60 gives level 1 with guideImgObj2 and the "blue" chest,
    // and 101 gives level 2.
    const int level = ChestLevelFor(RecycleTaskV2Model::ValueOf(taskTargetsList));
    const Ref<SceneObject> stalls[] = {guideImgObj1, guideImgObj2, guideImgObj3};
    for (int i = 0; i < std::ssize(stalls); ++i) stalls[i]->SetActive(i == level);
    chestSkin = ChestSkins[level];
    chestSkeleton->SetSkin(chestSkin);
    chestSkeleton->GetObject().SetActive(!taskTargetsList.empty());
    ShowTimes();
}

void RecycleTaskV2Unit::ShowTimes() {
    const RecycleTaskV2ModelData& data = Model().Data;
    const bool waits = data.stage2Active && taskTargetsList.empty();
    // A refresh due at 5000 is of no use when the stage ends at 4800: noOrderRoot is then shown
    // instead of a countdown to an order that cannot come.
    const bool isTaskComing = data.lastStage2TaskCreatedSuccess &&
                              data.nextTaskRefreshTimestamp < data.stage2EndTimestamp;
    coolDownRoot->SetActive(waits && isTaskComing);
    noOrderRoot->SetActive(waits && !isTaskComing);
    if (!data.stage2Active) return;
    // This runs on every update, so a countdown is started only when its timestamp has changed.
    // With 0 shown and 5000 in the model, exchange returns 0 and the countdown starts; on the next
    // update it returns 5000 and nothing happens.
    if (std::exchange(shownRefresh, data.nextTaskRefreshTimestamp) != data.nextTaskRefreshTimestamp)
        refreshCountdownTimer->StartCountdown(shownRefresh);
    if (std::exchange(shownEnd, data.stage2EndTimestamp) != data.stage2EndTimestamp)
        for (const auto& timer : {totalCountdownTimer, greenLast30sCountdown, grayLast30sCountdown})
            timer->StartCountdown(shownEnd);
    // Asked after the countdown above was started, or a new stage would be judged by the old time.
    // Green and gray are switched alike, so the look is right whichever of them is in view.
    const bool isLast30s = totalCountdownTimer->LeftSeconds() < WarningSeconds;
    totalCountdownTimer->GetObject().SetActive(!isLast30s);
    for (const auto& look : {greenNormalRoot, grayNormalRoot}) look->SetActive(!isLast30s);
    for (const auto& look : {greenLast30sRoot, grayLast30sRoot}) look->SetActive(isLast30s);
}

// Whatever the model did during an animation is caught up with after it, the end first.
void RecycleTaskV2Unit::OnUpdate(float deltaTime, float realElapseSeconds) {
    GeneralMergeTaskUnit::OnUpdate(deltaTime, realElapseSeconds);
    Model().TryExpireStage2();
    ShowTimes();
    for (const auto& timer : AllCountdowns()) timer->OnUpdate(deltaTime, realElapseSeconds);
    if (!IsIdle()) return;
    if (!Model().Data.stage2Active)
        PlayExpiry();
    else if (!ShowsCurrentTask())
        PlayChangeOfTask();
}

// ---- Animations

void RecycleTaskV2Unit::Animate(Sequence steps) {
    isAnimating = true;
    Refresh();
    // The flag falls only in this last step, so the steps passed in must come to an end, or the
    // card would stay locked.
    animation = steps.Call(On(Spawned(), [this] {
        isAnimating = false;
        Refresh();
    }));
}

void RecycleTaskV2Unit::PlayEntrance() {
    GetGameTopBar()->ScrollToSpecificGameBarUnit("RecycleTaskV2Unit", {}, Centred);
    Animate(Sequence(Content())
                .Wait(0.8f)
                .Call(On(this, [this] { PlayThenLoop(*figureSkeleton, "surprise", "idle"); }))
                .Append(Motion::Scale(Content(), 1, 0.4f).Ease(Ease::OutBack)));
}

void RecycleTaskV2Unit::PlayChangeOfTask() {
    hiddenInstruction->Hide();
    PlayThenLoop(*figureSkeleton, "nod", "idle");
    // The order is swapped while the content is at scale 0, so the change itself is not seen.
    // ShowTask reads the model at that moment, not at the start of the animation.
    Animate(Sequence(Content())
                .Append(Motion::Scale(Content(), 0, 0.25f).Ease(Ease::InBack))
                .Call(On(Spawned(), [this] { ShowTask(); }))
                .Append(Motion::Scale(Content(), 1, 0.25f).Ease(Ease::OutBack)));
}

// A stall that opens again meanwhile is brought back by its behaviour.
void RecycleTaskV2Unit::PlayExpiry() {
    // Animate is not used here: its last step would make the card idle again, and OnUpdate would
    // start the leaving anew.
    isAnimating = true;
    Refresh();
    hiddenInstruction->Hide();
    animation = Motion::Scale(Content(), 0, 0.25f).Ease(Ease::InBack);
    figureSkeleton->PlayClip("out");
    LeaveBar();
}

// ---- The hand-in

bool RecycleTaskV2Unit::CanBeClaimedNow() const {
    return IsIdle() && Model().Stage2HasRemainingTime() && ShowsCurrentTask();
}

void RecycleTaskV2Unit::AfterTaskTargetsClaimed() {
    // Taken before the model completes the task, so the payment rests on the order as it was
    // handed in.
    const float score = RecycleTaskV2Model::ScoreOf(taskTargetsList);
    Model().TryCompleteCurrentStage2Task();
    Pay(score);
}

int RecycleTaskV2Unit::EnergyFor(float value, float factor) {
    // Rounds up and then keeps the result within 1 and MostEnergy: 33 at 0.4 is 13.2 and pays 14,
    // 600 at 0.5 pays 200, and 0 pays 1.
    return std::clamp(static_cast<int>(std::ceil(value * factor)), 1, MostEnergy);
}

void RecycleTaskV2Unit::Pay(float value) {
    // The experiment pays energy at 0.4 of the value. Otherwise a prop for 0.5 to 0.6 of it is
    // looked for, and energy at 0.5 steps in when the ID is negative. For a value of 100 that is
    // 40 energy, a prop sought at 50 to 60, or 50 energy.
    const bool paysEnergy = ABTestManager::UseRecycleTaskV2EnergyReward();
    const int propID = paysEnergy
                           ? -1
                           : PropsIngrediantManager::Instance().PrepareRecycleTaskV2RewardItemID(
                                 value * Chance::Range(0.5f, 0.6f));
    if (propID >= 0) {
        reward = {.item = MergeItemData::FromSinglePropID(propID), .gift = PropGift::Give(propID)};
        return;
    }
    reward = {.item = MergeItemData::EnergyItemData(EnergyFor(value, paysEnergy ? 0.4f : 0.5f))};
    RewardManager::Instance().AddRewardWithoutAnim(reward.item, "RecycleTaskV2");
}

void RecycleTaskV2Unit::ShowMergeTaskRewardAnim() {
    // Position and skin are noted before ShowTask, which may hide the chest and overwrites
    // chestSkin.
    reward.chestPosition = chestSkeleton->GetTransform().GetPosition();
    reward.chestSkin = chestSkin;
    ShowTask();  // the card empties as its chest leaves
    chestSkeleton->SetSkin(reward.chestSkin);
    chestSkeleton->GetObject().SetActive(true);  // until the panel's own is there
    // Gives the chest back to the card: chestSkin by then holds the look that ShowTask chose for
    // the current order.
    const auto letGo = [this] {
        chestSkeleton->SetSkin(chestSkin);
        chestSkeleton->GetObject().SetActive(!taskTargetsList.empty());
    };
    GameManager::Task->AddDelayTriggerTask(0.03f, On(Spawned(), letGo));
    hiddenInstruction->Hide(true);
    PlayThenLoop(*figureSkeleton, "happy", "idle");
    GameManager::Event->Fire(MergeTaskChangeEventArgs{});
    // EndClaim lets OnUpdate start animations again, and the ShowTask after it brings in whatever
    // the model did while the panel was open.
    const auto shown = [this] {
        reward.gift.Reveal();
        EndClaim();
        ShowTask();
    };
    FormChain::ShowThen("RecycleTaskV2RewardPanel", On(Spawned(), shown), reward);
}
