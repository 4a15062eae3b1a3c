/*
 * Ties one row of the level table to the general pass column. It keeps no state of its own about
 * progress: reached, bought and claimed are read from the player's record at each call. A claim
 * writes to that record, queues the reward, opens the reward panel and then fires the refresh
 * event.
 */
#include "offers/passes/royal/RoyalPassColumn.h"

#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/level/DTMergePlayerLevel.h"
#include "rewards/RewardManager.h"

void RoyalPassColumn::OnInit(RoyalPassMainMenu& menu, const MergePlayerLevelData& row) {
    royalPassMainMenu = &menu;
    // The row is kept by address, so the table has to stay in place as long as the column uses it.
    data = &row;
    // Row 1 shows level 2, and only that row passes true as the first.
    Fill(row.level + 1, row.level == 1, row.RewardItemDataList(),
         row.BattlePassRewardItemDataList());
}

int RoyalPassColumn::GetRowLevel() const {
    return data->level;
}

bool RoyalPassColumn::IsReached() const {
    // At level 7 the row 6, shown as level 7, is reached, while row 7 is not yet.
    return data->level < GameManager::PlayerData->GetLevel();
}

bool RoyalPassColumn::IsBought() const {
    return GameManager::PlayerData->GetTargetBPAreaIsBought(RoyalPassMainMenu::AreaOf(data->level));
}

bool RoyalPassColumn::IsClaimed(bool premium) const {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    // Both marks are kept under the row's own level, not under the level shown.
    return premium ? player.GetTargetLevelBPRewardIsClaimed(data->level)
                   : player.GetTargetLevelRewardIsClaimed(data->level);
}

bool RoyalPassColumn::IsMenuBusy() const {
    return royalPassMainMenu->InAnim();
}

void RoyalPassColumn::Claim(bool premium) {
    RewardManager& rewards = RewardManager::Instance();
    // Stays empty for a royal reward; only a free one leads on to the tutorial.
    Action<> arrived;
    if (premium) {
        // Marked before the panel opens, so IsClaimed already holds while the reward is being
        // shown.
        GameManager::PlayerData->SetTargetLevelBPRewardIsClaimed(data->level);
        rewards.AddNeedGetReward(data->BattlePassRewardItemDataList(), "LevelPass_Right");
    } else {
        GameManager::PlayerData->SetTargetLevelRewardIsClaimed(data->level);
        rewards.AddNeedGetReward(data->RewardItemDataList(), "LevelPass_Left");
        // Bound to the menu and not to this column, which the list may take back while the panel
        // is open.
        arrived =
            On(royalPassMainMenu->Showing(), [menu = royalPassMainMenu] { menu->CheckGuide103(); });
    }
    rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, true, arrived);
    GameManager::Event->Fire(ExpNumRefreshEventArgs{});
}
