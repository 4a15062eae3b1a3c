#include "game/Fronts.h"

#include "ads/AdsComponent.h"
#include "ads/AdsModel.h"
#include "ads/limits/AdsStateManager.h"
#include "framework/core/Singleton.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/orders/OrderWaves.h"
#include "merge/orders/PlayerOrders.h"
#include "merge/ui/board/MergeBoardLayoutProfile.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/cloud/FirebaseServiceUtil.h"
#include "player/fronts/AdsFront.h"
#include "player/fronts/BoardScreen.h"
#include "player/fronts/DailyGoods.h"
#include "player/fronts/ItemLooks.h"
#include "player/rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/fronts/TableChoices.h"
#include "tables/items/DTMergeItem.h"

namespace {
struct PlayerAds : AdsFront, Singleton<PlayerAds> {
    bool CheckRewardedAdIsLoaded() const override {
        return GameManager::Ads && GameManager::Ads->CheckRewardedAdIsLoaded();
    }
    bool ShowRewardedAd(const std::string& rewardType) override {
        return GameManager::Ads && GameManager::Ads->ShowRewardedAd(rewardType);
    }
    bool AllowDecorationStarChest() const override {
        return AdsStateManager::AllowDecorationStarChest();
    }
    bool IsRemoveAds() const override { return AdsModel::Instance().Data.IsRemoveAds; }
    int PlayerIAPGroupCode() override { return AdsModel::Instance().PlayerIAPGroupCode(); }
    bool IsSmallRPlayerIAPGroupCode(int code) const override {
        return AdsModel::IsSmallRPlayerIAPGroupCode(code);
    }
};

struct TableExperiments : TableChoices, Singleton<TableExperiments> {
    bool PlayerIsIAPScheme() const override { return ABTestManager::PlayerIsIAPScheme(); }
    bool UseDiaBuyPropABTestColumns() const override {
        return ABTestManager::UseDiaBuyPropABTestColumns();
    }
    bool UseReducedRewards() const override {
        return ABTestManager::RemoteConfig_ReduceReward20251010() >= 2;
    }
    bool UseMergeTaskOverrider() const override { return ABTestManager::UseMergeTaskOverrider(); }
    int GetEffectiveActivityScheduleABTestArm() const override {
        return ABTestManager::GetEffectiveActivityScheduleABTestArm();
    }
};

struct ItemTableLooks : ItemLooks, Singleton<ItemTableLooks> {
    std::optional<std::string> ItemAssetName(int itemID) const override {
        const auto* items = TableOf<DTMergeItem>();
        const DTMergeItemData* row = items ? items->GetDataRow(itemID) : nullptr;
        return row ? std::optional(row->GetAssetName()) : std::nullopt;
    }
};

struct MainBoardLooks : BoardScreen, Singleton<MainBoardLooks> {
    std::optional<Dish> GetSilverDish() const override {
        const auto* board = GameManager::UI->GetUIForm<MergeMainBoard>();
        const Transform* dish = board ? board->gameTopBar->GetSilverDishTrans() : nullptr;
        if (!dish) return std::nullopt;
        return Dish{dish->GetPosition(), &board->gameTopBar->GetTransform()};
    }
    float GetTopScale(Vector2 viewport) const override {
        return MergeBoardLayoutProfile::Calculate(viewport).TopScale;
    }
};

struct BoardGoods : DailyGoods, Singleton<BoardGoods> {
    std::vector<int> DrawArea1() const override {
        const auto props = GameManager::Merge->GetRandomDailyPropArea1IDs();
        return {props.begin(), props.end()};
    }
    std::vector<int> DrawArea2() const override {
        const auto props = GameManager::Merge->GetRandomDailyPropArea2IDsByMergeTask();
        return {props.begin(), props.end()};
    }
};
}  // namespace

void InstallFronts() {
    AdCounters::Install<AdsModel>();
    AdsFront::Install<PlayerAds>();
    BehaviourRecords::Install<PlayerBehaviorModel>();
    BoardRecords::Install<MergeModel>();
    BoardScreen::Install<MainBoardLooks>();
    CloudSaveFront::Install<FirebaseServiceUtil>();
    CurrentOrders::Install<PlayerOrders>();
    DailyGoods::Install<BoardGoods>();
    ItemLooks::Install<ItemTableLooks>();
    OrderProgress::Install<PlayerOrders>();
    OrderWaveChecks::Install<OrderWaves>();
    TableChoices::Install<TableExperiments>();
    RewardFront::Install<RewardManager>();
}
