/*
 * Connects the rows of the pass's list to the player's record. Level rows answer the base column's
 * questions from that record and pay out claims, while the endless chest's row switches between
 * locked, unlocked and counting. Both read the animated level, not the real one, so they change in
 * step with the menu's scrolling. The endless chest also lends its place to the reward panel: it
 * is hidden first and must be resumed afterwards.
 */
#include "offers/passes/task/screens/TaskPassColumns.h"

#include "engine/motion/Ease.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "offers/passes/task/screens/TaskPassPointBar.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/behaviour/PlayerTaskPassData.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/prompts/PromptBox.h"

FIELDS_OF(TaskPassColumnEndlessChestV2, desc_NotBuy, desc_AlreadyBuy, chestSkeleton, lockSkeleton,
          progressRoot, chestButton)

void TaskPassColumnV2::OnInit(TaskPassMainMenuV2& menu, const TaskPassLevelData& row) {
    taskPassMainMenu = &menu;
    level = row.level;
    Fill(level, level == 0, row.RewardItemDataList(), row.PremiumRewardItemDataList());
}

bool TaskPassColumnV2::IsReached() const {
    // Compares with the level shown so far, not the one earned. With 5 earned and 3 shown, row 4
    // stays unreached until the menu raises the shown level to 4.
    return level <= TaskPassManager::Record().taskPassAnimLevel;
}

bool TaskPassColumnV2::IsBought() const {
    return TaskPassManager::Record().hasPurchaseBP;
}

bool TaskPassColumnV2::IsClaimed(bool premium) const {
    PlayerDataComponent& player = *GameManager::PlayerData;
    return premium ? player.GetTargetTPPremiuimLevelRewardClaimed(level)
                   : player.GetTargetTPLevelRewardClaimed(level);
}

bool TaskPassColumnV2::IsMenuBusy() const {
    return taskPassMainMenu->InAnim();
}

void TaskPassColumnV2::Claim(bool premium) {
    // A refused claim ends here, so no sound plays and no items fly for a reward that was not
    // given.
    if (!TaskPassManager::Instance().ClaimLevelReward(level, premium)) return;
    const ItemRow& row = premium ? *rightItems : *leftItems;
    SoundExtension::PlayAudio("SFX_itemget");
    RewardManager::Instance().SimpleFlyDefaultReward_UpAndFadeOut(row.GetItems(),
                                                                  row.GetPositions(), "");
}

// ---- The endless chest

bool TaskPassColumnEndlessChestV2::IsCounting() {
    const TaskPassLevelData* endless = TaskPassManager::GetEndlessLevelData();
    const PlayerTaskPassData& pass = TaskPassManager::Record();
    // The bar moves here as soon as the last level before the endless one is shown: with an
    // endless level of 31, from a shown level of 30. Without the super pass it never does.
    return endless && pass.hasPurchaseSuperBP && pass.taskPassAnimLevel >= endless->level - 1;
}

void TaskPassColumnEndlessChestV2::OnInit(TaskPassMainMenuV2& menu) {
    mainMenuCache = &menu;
    SetShown(chestSkeleton, true);
    chestButton->OnInit(On(this, &TaskPassColumnEndlessChestV2::OnChestButtonClicked));
    RefreshLayout(true);
}

float TaskPassColumnEndlessChestV2::RefreshLayout(bool skipAnim) {
    const bool isUnlocked = TaskPassManager::Record().hasPurchaseSuperBP;
    SetShown(desc_NotBuy, !isUnlocked);
    SetShown(desc_AlreadyBuy, isUnlocked);
    SetShown(progressRoot, IsCounting());
    ShowPassLock(*lockSkeleton, isUnlocked, skipAnim);
    // The result is the time the change takes in seconds: 0 when the bar is set at once or is
    // hidden, 0.5 when it moves.
    if (skipAnim || !IsCounting()) {
        progressRoot->RefreshScoreProgress();
        return 0;
    }
    progressRoot->AnimateScoreProgress();
    return 0.5f;
}

void TaskPassColumnEndlessChestV2::OnRelease() {
    // Rows are pooled, so the menu is forgotten here; OnChestButtonClicked does nothing while it
    // is null.
    mainMenuCache = nullptr;
    chestButton->OnReset();
}

Vector2 TaskPassColumnEndlessChestV2::HideChestForRewardPanel() {
    SetShown(chestSkeleton, false);
    SetShown(progressRoot, false);
    return chestSkeleton->GetTransform().GetPosition();
}

void TaskPassColumnEndlessChestV2::ResumeChestFromRewardPanel() {
    const auto grow = [](const Component& part) {
        part.GetTransform().SetScale(0);
        return Motion::Scale(part, 1, 0.5f).Ease(Ease::OutBack);
    };
    SetShown(chestSkeleton, true);
    // The bar returns only if it still counts, as the claim may have come with a change of state.
    // The chest's growth, not the bar's, leads on to the list of the next contents.
    SetShown(progressRoot, IsCounting());
    grow(*progressRoot);
    grow(*chestSkeleton).OnComplete(On(this, &TaskPassColumnEndlessChestV2::OnChestButtonClicked));
}

void TaskPassColumnEndlessChestV2::CheckEndlessChestReward() {
    const Action<> showNext = On(this, &TaskPassColumnEndlessChestV2::OnChestButtonClicked);
    // With no chest due the next contents are listed at once; otherwise they wait until the reward
    // panel is done.
    if (!TaskPassManager::Instance().ClaimFirstEndlessChestReward()) return showNext();
    OfferFlow::Present(showNext, RewardPanelType::DefaultRewardPanel, true);
}

void TaskPassColumnEndlessChestV2::OnChestButtonClicked() {
    const TaskPassLevelData* next = TaskPassManager::GetNextEndlessLevelData();
    if (!mainMenuCache || !next) return;
    const Vector2 place = chestButton->GetTransform().GetPosition();
    // The box opens away from the nearer edge: a chest at y = 300 gets it below, one at y = -200
    // or exactly 0 above.
    mainMenuCache->ShowContents(
        next->PremiumRewardItemDataList(), place,
        place.y > 0 ? PromptBoxShowDirection::Down : PromptBoxShowDirection::Up);
}
