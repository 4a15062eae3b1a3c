/*
 * Shows a grid of rewards and hands them over at most once when the player leaves. OnInit must run
 * first, as it reads the user data; SetUnclaimedRewards then fills the slots and keeps the list.
 * The buttons and the escape key go through Claim, and OnRelease catches every other way out; both
 * end in ApplyRewards.
 */
#include "rewards/popups/UnclaimedRewardPanel.h"

#include "framework/util/Children.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF_AFTER(UnclaimedRewardPanel, PopupMenuForm, closeButton, confirmButton, itemSlotTemplate,
                itemSlotRoot)

namespace {
constexpr int SlotsInARow = 4, MostRows = 6;
constexpr float HeightOfOneRow = 640, RowDistance = 216;
}  // namespace

void UnclaimedRewardPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, &UnclaimedRewardPanel::Claim));
    confirmButton->OnInit(On(this, &UnclaimedRewardPanel::Claim));
    itemSlotTemplate->GetObject().SetActive(false);
    skipApplyReward = userData.Or(false);
    PopupMenuForm::OnInit(group, ready, userData);
}

void UnclaimedRewardPanel::SetUnclaimedRewards(const std::vector<MergeItemData>& rewards,
                                               const std::string& rewardSource) {
    rewardItemDataListCache = rewards;
    source = rewardSource;
    // OnInit assigns this flag, so it must have run already; here it can only be raised, not
    // lowered.
    if (source.empty()) skipApplyReward = true;  // the caller has credited them
    const int count = static_cast<int>(rewards.size());
    for (int i = 0; auto* slot : GameUtility::AddChild(*itemSlotRoot, *itemSlotTemplate, count))
        slot->OnInit(rewards[i++]);
    // Rounds up to full rows: 9 rewards give (9 + 3) / 4 = 3 rows and a height of 640 + 2 * 216 =
    // 1072. No rewards still count as one row, and more than 24 stay at six rows, 1720 high.
    const int rows = std::clamp((count + SlotsInARow - 1) / SlotsInARow, 1, MostRows);
    cachedTransform->SetHeight(HeightOfOneRow + RowDistance * static_cast<float>(rows - 1));
}

// At once: the game may be closed before the panel has faded.
void UnclaimedRewardPanel::Claim() {
    HideThisForm();
    ApplyRewards();
}

// The list is empty from here on, so that nothing is paid twice.
void UnclaimedRewardPanel::ApplyRewards() {
    const auto rewards = std::exchange(rewardItemDataListCache, {});
    if (!skipApplyReward) RewardManager::Instance().AddRewardsWithoutAnim(rewards, source);
    GameManager::PlayerData->SyncAllItemData();
}

void UnclaimedRewardPanel::OnRelease() {
    // Pays for a panel that goes away without Claim. After Claim the list handed over here is
    // empty.
    ApplyRewards();
    for (auto* slot : itemSlotRoot->FindAllBeneath<SimpleItemSlot>(true)) slot->OnRelease();
    PopupMenuForm::OnRelease();
}
