// The player's records, currencies, energy and rewards.
#include "account/HeadPortraitPanel.h"
#include "account/cloud/FirebaseServiceUtil.h"
#include "framework/core/GameManager.h"
#include "framework/core/Singleton.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/GuideModel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "player/behaviour/taskpass/DTTaskPassPeriod.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/ItemLooks.h"
#include "player/items/ItemModel.h"
#include "player/items/PendingItemPool.h"
#include "player/level/DTMergePlayerLevel.h"
#include "player/level/PlayerLevelModel.h"
#include "player/overrides/DataOverriderModel.h"
#include "player/profile/CommonModel.h"
#include "player/profile/DTUserPortrait.h"
#include "player/profile/DateModel.h"
#include "player/saves/EndedSeason.h"
#include "plugins/Feature.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardMenu.h"
#include "rewards/popups/MergeNoEnergyMenu.h"
#include "rewards/popups/UnclaimedRewardPanel.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTMergeItem.h"

// Has to stay outside the unnamed namespace below, or it would declare a different function and
// fail to link.
void AddPlayerCredits(Feature& player);  // PlayerCredits.cpp

namespace {
// Lets code that knows only ItemLooks ask for an item's asset name without touching the table
// itself.
struct ItemTableLooks : ItemLooks, Singleton<ItemTableLooks> {
    std::optional<std::string> ItemAssetName(int itemID) const override {
        const auto* items = TableOf<DTMergeItem>();
        // Both the table and the row may be missing. Either case ends in nullopt, so the caller
        // can tell an unknown item from one whose name is known.
        const DTMergeItemData* row = items ? items->GetDataRow(itemID) : nullptr;
        return row ? std::optional(row->GetAssetName()) : std::nullopt;
    }
};

// Marks a player who comes back after a full week. The cast drops the part of a day: 6 days and 20
// hours count as 6 and clear the flag, 7 days and 1 hour count as 7 and set it.
void NoteReturn(DateTime lastLogin, DateTime now) {
    const int wholeDays = static_cast<int>(now.SecondsSince(lastLogin) / 86'400);
    BehaviourRecords::Get().SetReturnPlayerFlag(wholeDays > 6);
}
}  // namespace

// Registers the player's tables, models, screens and fronts, and then the work to be done at each
// stage. The bodies of the hooks run later, so the components they use need not exist yet.
void AddPlayer(Feature& player) {
    player.Table<DTMergeItem>();
    player.Table<DTMergePlayerLevel>();
    player.Table<DTUserPortrait>();
    player.Table<DTTaskPassPeriod>();
    player.Table<DTTaskPassLevel>();
    player.Table<DTTaskPassQuestsPoolV2>();
    player.Model<CommonModel>();
    player.Model<DateModel>();
    player.Model<PlayerBehaviorModel>();
    player.Model<PlayerLevelModel>();
    player.Model<ItemModel>();
    player.Model<GuideModel>();
    player.Model<DataOverriderModel>();
    player.Model<EndedSeasonModel>();
    player.Classes<MergeNoEnergyMenu, RewardMenu, UnclaimedRewardPanel, HeadPortraitPanel>();
    // NoteReturn and the version news below go through BehaviourRecords, and so reach
    // PlayerBehaviorModel by this line.
    player.Implements<BehaviourRecords, PlayerBehaviorModel>();
    player.Implements<CloudSaveFront, FirebaseServiceUtil>();
    player.Implements<ItemLooks, ItemTableLooks>();
    player.Implements<RewardFront, RewardManager>();
    AddPlayerCredits(player);

    player.OnPreloaded([] { DataOverriderModel::Instance().TryOverrideData(); }, "overrides");
    player.OnPreloaded(
        [] {
            // Both share one hook, which fixes their order: the player's merge data first, then
            // energy.
            GameManager::MergePlayerData->Initialize();
            GameManager::MergeEnergy->Initialize();
        },
        "energy");
    player.OnMapPreparation(
        [](PendingWorks&) { RewardManager::Instance().PrepareSimpleTopResourceBar(); },
        "resourceBar");
    // Rewards that were still flying when the game ended.
    player.OnMapPreparation(
        [](PendingWorks&) {
            // Only this preparation asks for no experience and item events. The credits in
            // PlayerCredits.cpp fire theirs only when an amount is applied at once.
            GameManager::PlayerData->SyncAllItemData(/*sendExpAndItemEvent=*/false);
        },
        "pendingRewards");
    player.OnMapPreparation(
        [](PendingWorks&) { BehaviourRecords::Get().TryUpdateRemoteVersionInfo(); }, "versionNews");
    player.OnLogin(NoteReturn, "returning");
    player.OnNewDay([] { GameManager::PlayerData->RefreshPlayerBehavior(); });

    // Energy is also initialised after preloading, so Initialize must bear being called again each
    // time a save is loaded.
    player.OnSaveLoaded([] { GameManager::MergeEnergy->Initialize(); }, "energy");
    // The same Init that begins the player data behind the splash, here repeated for the loaded
    // save.
    player.OnSaveLoaded([] { GameManager::PlayerData->Init(); });
    // The item pool and the reward manager outlive a single save, being singletons, so they have
    // to be dealt with when another one takes its place.
    player.OnSaveLoaded([] { PendingItemPool::Instance().Flush(); }, "pendingItems");
    player.OnSaveLoaded([] { RewardManager::Instance().OnReset(); }, "rewards");
}
