/*
 * Takes an offer from start to finish in one call: contents credited, the caller's action run,
 * purchase recorded, quests told. The isTaking flag spans only the first two steps, and it both
 * turns away a nested offer and answers IsTakingOffer. The helpers below read what a package holds
 * from the same catalogue.
 */
#include "offers/catalogue/TakeOffer.h"

#include "engine/base/Guard.h"
#include "engine/scene/Pointer.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "player/PlayerDataComponent.h"
#include "player/PlayerHooks.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"

namespace {
bool isTaking = false;

void RecordPurchase(const ShopPackageData& package) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    const float price = static_cast<float>(package.DefaultPrice) / 100;
    player.SetIapValue2(player.GetIapValue2() + price);
    player.RecordIAP(now, price);
    // Must be asked before the next line sets the flag, after which the time would not be
    // recorded.
    if (!player.IsRemoveAds()) PlayerBehaviorModel::Instance().RecordTopUpTime(now);
    player.SetIsRemoveAds(true);
    // Everything below happens once per player, at the first recorded purchase.
    if (player.GetEverRecordFirstCharge()) return;
    player.SetEverRecordFirstCharge(true);
    GameManager::Firebase->RecordMessageByEvent("First_Charge",
                                                {{"Product", EnumName(package.Type)}});
}
}  // namespace

bool TakeOffer(ProductNameType product, const Action<>& ownAction) {
    if (isTaking || Pointer::IsTappingOn()) return false;
    const ShopPackageData* package = FindPackage(product);
    if (!package) {
        Log::Error("The catalogue has no package {0}.", EnumName(product));
        return false;
    }
    isTaking = true;
    // Contents come first, because the caller's action may open the panel that shows them. Safely
    // keeps a failure in either step from skipping the reset of isTaking, which would block every
    // later offer.
    Safely("offer contents",
           [&] { RewardManager::Instance().AddNeedGetReward(package->GetRewardList(), "IAP"); });
    Safely("offer follow-up", [&] { ownAction(); });
    // Cleared before the purchase is recorded, so the quest hooks already see IsTakingOffer as
    // false.
    isTaking = false;
    RecordPurchase(*package);
    RunHooks(QuestCounters(), TaskPassTaskType::TopUp_17, 1);
    return true;
}

bool IsTakingOffer() {
    return isTaking;
}

const std::vector<MergeItemData>& PackageContents(ProductNameType product) {
    // Static, so that the returned reference stays valid when there is no package.
    static const std::vector<MergeItemData> nothing;
    const ShopPackageData* package = FindPackage(product);
    return package ? package->GetRewardList() : nothing;
}

std::vector<MergeItemData> VisibleContents(ProductNameType product) {
    // A copy, so that erasing leaves the catalogue's own list whole. Items with a count of zero go
    // as well as keys.
    std::vector<MergeItemData> items = PackageContents(product);
    std::erase_if(items,
                  [](const MergeItemData& item) { return item.IsIAPKey() || item.itemNum == 0; });
    return items;
}
