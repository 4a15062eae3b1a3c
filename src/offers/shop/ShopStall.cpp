/*
 * Shows a good with its stock and price, takes diamonds, and credits and presents what was bought.
 * ShowGood must come before Good, which reads the item back from the slot, and a good that costs
 * diamonds is to be handed over only after PayInShop has returned true.
 */
#include "offers/shop/ShopStall.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/HandOver.h"
#include "offers/shop/MergeShopMenu.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/DiamondPurchase.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(ShopStall, good, restNumTextLocalize, buyWithDiaButton, diaPriceText, outOfStockRoot)

void ShopStall::ShowGood(const MergeItemData& item) {
    GetObject().SetActive(true);
    good->OnInit(item);
    good->itemNumText->GetObject().SetActive(item.itemNum > 1);
}

const MergeItemData& ShopStall::Good() const {
    return good->GetItem();
}

void ShopStall::ShowStock(std::optional<int> left, std::optional<int> price) {
    // No count means that the good never runs out. A count of 0 or below is sold out, and then
    // both the count and the buy button are hidden.
    isSoldOut = left && *left < 1;
    outOfStockRoot->SetActive(isSoldOut);
    good->SetAlpha(isSoldOut ? 0.45f : 1);
    restNumTextLocalize->GetObject().SetActive(left && !isSoldOut);
    if (left) restNumTextLocalize->SetParameterValue("0", std::to_string(*left));
    buyWithDiaButton->GetObject().SetActive(price && !isSoldOut);
    if (price) diaPriceText->SetText(std::to_string(*price));
}

void ShopStall::HandOver(const MergeItemData& item, const std::string& source) {
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddNeedGetReward(item, source);
    // It also goes with the action when no panel comes.
    auto mask = std::make_shared<MaskToken>();
    // The token is shared with the callback, so the mask can outlast this call and drops when the
    // callback runs.
    mask->Raise(GlobalMaskReason::RewardPanel);
    rewards.ShowNeedGetRewards(RewardPanelType::ShopRewardPanel, false, {}, {},
                               Always([mask] { mask->Drop(); }));
}

bool PayInShop(int price, const std::string& source) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // Exactly enough will do: 10 diamonds pay a price of 10. Pay's own answer goes back to the
    // caller.
    if (player.GetDiamondNum() >= price) return DiamondPurchase::Pay(price, source);
    player.RecordMessageForFirstDiamondNotEnough();
    if (MergeShopMenu* shop = MergeShopMenu::Find()) shop->ExternalChangeToIAPTab();
    UIExtension::ShowWeakHint("WeakHint.DiamondsAreShort");
    return false;
}
