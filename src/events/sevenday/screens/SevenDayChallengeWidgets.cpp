/*
 * Shows a task of the week either as a row in the popup's list or as a banner that slides in when
 * the task is done; both fill the same kind of card. A row keeps just the task's id and looks the
 * data up again at each use, so ShowState can be called after any change to bring its look up to
 * date. Claim settles the reward with the manager before it animates anything. The banner is
 * loaded at first need and reused: finished ids wait in a queue, and the end of one showing starts
 * the next.
 */
#include "events/sevenday/screens/SevenDayChallengeWidgets.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "framework/core/Log.h"
#include "player/TaskPassTaskType.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(SevenDayTaskCard, backImage_Completed, taskPassTaskTypeImage, taskDescriptionLocalize,
          progressSlider, progressText, rewardRoot, rewardItems)
FIELDS_OF_AFTER(SevenDayChallengeProp, SevenDayTaskCard, entranceAnimScaleRoot, pulseRoot,
                checkMark, claimInfo, lockedMask, finishedMask, taskDescriptionNotClaimedTransRef,
                taskDescriptionClaimedTransRef, colorForNormalDescriptionText,
                colorForCompletedDescriptionText, typeButton, wholePropButton, rewardInfoButtons)
FIELDS_OF(SevenDayChallengeAchieveProp, card, additiveImg, claimInfo)
FIELDS_OF(SevenDayChallengeAchieveManager, rewardPropRoot)

namespace {
// Shared by ShowState and Claim, so that the fade after a claim ends at the look a claimed row has
// when it is built anew.
constexpr float FinishedMaskAlpha = 0.5f;

SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}
}  // namespace

// Used by both the row and the banner. The term is built from the type in two digits, so type 7
// gives taskpass_task_07; in the alternative mode the gold task gets its own icon and a term
// ending in _Alt.
void SevenDayTaskCard::Show(const SevenDayChallengeTaskProgressData& task) {
    const auto type = static_cast<TaskPassTaskType>(task.taskType);
    const bool isScore = type == TaskPassTaskType::GetGold_6 &&
                         SevenDayChallengeModel::Instance().Data.isUsingAltMode;
    icon.Load(*taskPassTaskTypeImage,
              Format("UITaskPassTaskTypeImage[{0}]",
                     isScore ? "ui_taskpass_icon_merge_masters" : GetTaskIcon(type)));
    taskDescriptionLocalize->SetParameterValue("0", std::to_string(task.condition), false);
    taskDescriptionLocalize->SetTerm(
        Format("taskpass_task_{0:D2}{1}", task.taskType, isScore ? "_Alt" : ""));
    ShowProgress(task.taskProgress, task.condition);
    const std::vector<MergeItemData> rewards = Manager().TaskRewards(task.taskID);
    // Slots without a reward are hidden, and rewards beyond the last slot are not shown.
    for (std::size_t i = 0; i < rewardItems.size(); ++i) {
        rewardItems[i]->GetObject().SetActive(i < rewards.size());
        if (i < rewards.size()) rewardItems[i]->InitWithNoPlusNorx(rewards[i]);
    }
}

void SevenDayTaskCard::ShowProgress(int progress, int condition) {
    // A condition of 0 is divided as 1, which avoids a division by zero; the text still shows the
    // condition as it is. Progress 3 of 4 gives 0.75.
    progressSlider->SetValue(static_cast<float>(progress) /
                             static_cast<float>(std::max(condition, 1)));
    progressText->SetText(Format("{0}/{1}", progress, condition));
}

void SevenDayTaskCard::OnRelease() {
    icon.Release();
    for (auto& item : rewardItems) item->OnRelease();
}

// ---- The row

const SevenDayChallengeTaskProgressData& SevenDayChallengeProp::Task() const {
    // Stands in when the manager doesn't know the id, so callers need no null check. It is static
    // because a reference to it is returned.
    static const SevenDayChallengeTaskProgressData none{.condition = 1};
    const auto* task = Manager().GetProgressData(taskID);
    return task ? *task : none;
}

void SevenDayChallengeProp::ApplyInfo(int id, SevenDayChallengePopUp& owner, bool unlocked) {
    taskID = id;
    popup = &owner;
    Show(Task());
    // Comes after Show, which fills the item; a single piece in the second slot carries no number.
    // The row needs at least two item slots, or at() throws.
    if (const UISingleItem& second = *rewardItems.at(1); second.GetItem().itemNum < 2)
        second.itemNumText->GetObject().SetActive(false);
    ShowState(unlocked);
    wholePropButton->OnInit(On(this, &SevenDayChallengeProp::Claim));
    typeButton->OnInit(On(this, [this] {
        popup->ShowTextPrompt(typeButton->GetTransform().GetPosition(),
                              Format("UI.7DChallenge.Info_{0}", Task().taskType));
    }));
    // Buttons and item slots are paired by index, so there must not be more buttons than slots.
    for (std::size_t i = 0; i < rewardInfoButtons.size(); ++i) {
        rewardInfoButtons[i]->OnInit(On(this, [this, item = rewardItems.at(i)] {
            popup->ExplainReward(item->GetItem(), item->GetTransform().GetPosition());
        }));
    }
}

// Derives the whole look from the task and unlocked, so it can follow any earlier state. A
// finished task on a locked day can't be claimed: it keeps its progress bar and gets no button,
// yet its text already has the completed colour.
void SevenDayChallengeProp::ShowState(bool unlocked) {
    const bool isClaimed = Task().taskHasBeenClaimed, canClaim = unlocked && Task().CanClaim();
    lockedMask->GetObject().SetActive(!unlocked);
    // PlayUnlockAnim leaves the mask faded out, so its alpha is restored for the next time it is
    // shown.
    lockedMask->alpha = 1;
    backImage_Completed->GetObject().SetActive(canClaim);
    checkMark->SetActive(isClaimed);
    claimInfo->SetActive(canClaim);
    rewardRoot->GetObject().SetActive(unlocked && !isClaimed);
    progressSlider->GetObject().SetActive(!canClaim && !isClaimed);
    finishedMask->SetAlpha(isClaimed ? FinishedMaskAlpha : 0);
    const Transform& place =
        isClaimed ? *taskDescriptionClaimedTransRef : *taskDescriptionNotClaimedTransRef;
    taskDescriptionLocalize->GetTransform().SetLocalPosition(place.GetLocalPosition());
    taskDescriptionLocalize->Target().SetColour(
        Task().IsFinished() ? colorForCompletedDescriptionText : colorForNormalDescriptionText);
    wholePropButton->GetObject().SetActive(canClaim);
    // The pulse loops without end, so it is stopped and the scale reset before a new one may
    // start; otherwise a claimed row would go on pulsing.
    pulse.Kill();
    pulseRoot->SetScale(1);
    if (canClaim)
        pulse = Motion::Scale(*pulseRoot, 1.05f, 0.8f).Ease(Ease::InOutQuad).Loops(-1, Loop::Yoyo);
}

void SevenDayChallengeProp::Claim() {
    if (!Manager().ClaimTaskReward(taskID)) {
        Log::Error("Unexpected Try to claim but failed");
        return;
    }
    const std::vector<MergeItemData> rewards = Manager().TaskRewards(taskID);
    // Start points are read before ShowState hides the reward root. Surplus rewards start from the
    // last slot: with two slots, three rewards use slots 0, 1 and 1.
    std::vector<Vector2> starts;
    for (std::size_t i = 0; i < rewards.size(); ++i)
        starts.push_back(
            rewardItems[std::min(i, rewardItems.size() - 1)]->GetTransform().GetPosition());
    RewardManager::Instance().SimpleFlyDefaultReward(rewards, starts,
                                                     SevenDayChallengePopUp::FlightTag);
    ShowState(true);
    popup->OnPropClaimReward();

    // It turns grey, leaves its place and comes back at the end of the list.
    const Vector2 size = GetTransform().GetSize();
    Transform& description = taskDescriptionLocalize->GetTransform();
    // ShowState has already put the description and mask in their claimed state. That place is
    // remembered as the goal, and both are set back so that the sequence can move them there.
    const Vector2 middle = description.GetLocalPosition();
    description.SetLocalPosition(taskDescriptionNotClaimedTransRef->GetLocalPosition());
    finishedMask->SetAlpha(0);
    Sequence(*this)
        .Append(Motion::Scale(*pulseRoot, 0, 0.5f).Ease(Ease::InOutSine))
        .Join(Motion::Resize(*this, {size.x, 0}, 0.5f).Ease(Ease::InOutSine))
        .Join(Motion::MoveLocal(description, middle, 0.5f).Ease(Ease::InOutSine))
        .Join(Motion::Fade(*finishedMask, FinishedMaskAlpha, 0.5f))
        .Call(On(this,
                 [this, size] {
                     // The height has shrunk to 0 by now, so the row changes place unseen, gets
                     // its size back and then grows in again.
                     GetObject().SetLastSibling();
                     GetTransform().SetSize(size);
                 }))
        .Append(Motion::Scale(*pulseRoot, 1, 0.3f).Ease(Ease::InOutSine));
}

// The scale is 0 from the start, so the row stays hidden during its delay. It has a scale root
// apart from the pulse's, and so the two can run together.
void SevenDayChallengeProp::PlayEnterAnim(float delay) {
    entranceAnimScaleRoot->SetScale(0);
    Sequence(*this)
        .Wait(delay)
        .Append(Motion::Scale(*entranceAnimScaleRoot, 1.05f, 0.2333f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(*entranceAnimScaleRoot, 0.97f, 0.2f).Ease(Ease::InOutSine))
        .Append(Motion::Scale(*entranceAnimScaleRoot, 1, 0.2f).Ease(Ease::InOutSine));
}

void SevenDayChallengeProp::PlayUnlockAnim(float delay) {
    Sequence(*this)
        .Wait(delay + 0.6f)
        .Append(Motion::PunchScale(*lockedMask, {0.04f, 0.04f}, 0.4f))
        .Append(Motion::Fade(*lockedMask, 0, 0.5f))
        .Call(On(this,
                 [this] {
                     ShowState(true);
                     // Set right after ShowState switches the rewards on, so they don't appear at
                     // full size before growing.
                     rewardRoot->SetScale(0);
                 }))
        .Append(Motion::Scale(*rewardRoot, 1, 0.2f).Ease(Ease::InOutSine));
}

// ---- The banner

void SevenDayChallengeAchieveProp::OnInit(const Values& taskData) {
    // Without data the id falls back to 0. An unknown or already claimed task ends the banner at
    // once, without an animation.
    const auto* task = Manager().GetProgressData(taskData.empty() ? 0 : taskData[0].Or(0));
    if (!task || task->taskHasBeenClaimed) return OnAnimFinish();
    ApplyInfoForRewardAnim(*task, On(this, [this] { OnAnimFinish(); }));
}

void SevenDayChallengeAchieveProp::ApplyInfoForRewardAnim(
    const SevenDayChallengeTaskProgressData& task, Action<> onAnimFinished) {
    // Copied because the sequence uses it later, when the caller's task may no longer be there.
    const int condition = task.condition;
    const auto showHint = [this](bool isDone) {
        claimInfo->SetActive(isDone);
        card->taskDescriptionLocalize->GetObject().SetActive(!isDone);
    };
    card->Show(task);
    // Plays the last step whatever the real progress is: for a condition of 5 it starts at 4/5,
    // fills the bar in half a second and then shows 5/5.
    card->ShowProgress(condition - 1, condition);
    card->backImage_Completed->SetAlpha(0);
    additiveImg->SetAlpha(0);
    showHint(false);
    Sequence(*this)
        .Append(SlideIn(*card))
        .Wait(0.1f)
        .Append(card->progressSlider->DOValue(1, 0.5f))
        .Call(On(this, [=, this] { card->ShowProgress(condition, condition); }))
        .Wait(0.2f)
        .Append(Motion::Fade(*card->backImage_Completed, 1, 0.5f))
        .Join(Motion::Fade(*additiveImg, 0.5f, 0.5f))
        .Call(On(this, [=] { showHint(true); }))
        .Append(Motion::Fade(*additiveImg, 0, 0.3f))
        .Wait(0.1f)
        .Append(SlideOut(*card))
        .OnComplete(On(this, [this, onAnimFinished] {
            // The card is released before the callback, because ShowNext may fill the same card
            // again from there; the other order would release the new icon and items.
            card->OnRelease();
            onAnimFinished();
        }));
}

void SevenDayChallengeAchieveManager::ShowTaskFinish(int taskID) {
    pendingTaskIDs.push_back(taskID);
    // Also true while the banner is loading, so tasks finished meanwhile just join the queue.
    if (std::exchange(isBusy, true)) return;
    if (achieveProp) return ShowNext();
    Assets::Instantiate("SevenDayChallengeAchieveProp", rewardPropRoot.Get(),
                        On(this, [this](const AssetRequest& answer) {
                            if (SceneObject* object = answer.GetObject())
                                achieveProp = object->Find<SevenDayChallengeAchieveProp>();
                            // Called after a failed load too: it then clears isBusy, and the next
                            // finished task tries to load again.
                            ShowNext();
                        }));
}

void SevenDayChallengeAchieveManager::ShowNext() {
    const SevenDayChallengeTaskProgressData* task = nullptr;
    // Ids the manager has no data for are dropped, so one of them can't hold up the queue.
    while (!task && !pendingTaskIDs.empty()) {
        task = Manager().GetProgressData(pendingTaskIDs.front());
        pendingTaskIDs.pop_front();
    }
    isBusy = achieveProp && task;
    if (!achieveProp) return;
    // Hides the banner once the queue has run dry, and shows it before the next animation begins.
    achieveProp->GetObject().SetActive(isBusy);
    if (isBusy)
        achieveProp->ApplyInfoForRewardAnim(*task,
                                            On(this, &SevenDayChallengeAchieveManager::ShowNext));
}
