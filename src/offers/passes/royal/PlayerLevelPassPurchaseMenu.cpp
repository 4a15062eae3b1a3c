/*
 * Sells the royal rewards of one area of five levels. Opening stores the area's first level, and
 * the title, the reward row, the price and the purchase all follow from that one number. A
 * completed purchase marks the area as bought in the player's record, where RoyalPassColumn and
 * RoyalPassMainMenu look it up.
 */
#include "offers/passes/royal/PlayerLevelPassPurchaseMenu.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/draw/Text.h"
#include "framework/sound/SoundExtension.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/items/GameExtension.h"
#include "player/level/DTMergePlayerLevel.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(PlayerLevelPassPurchaseMenu, Popup, bpInfoLocalize, items, purchaseButton,
                priceText)

ProductNameType PlayerLevelPassPurchaseMenu::PackageOfArea(int startLevel) {
    // Expects the first level of an area. 17 and every later area share the last product, so 22
    // and 27 sell the same one as 17.
    if (startLevel == 2) return ProductNameType::PlayerLevelBP_2_6;
    if (startLevel == 7) return ProductNameType::PlayerLevelBP_7_11;
    if (startLevel == 12) return ProductNameType::PlayerLevelBP_12_16;
    return ProductNameType::PlayerLevelBP_17_21_Plus;
}

void PlayerLevelPassPurchaseMenu::OnOpen(const Value& userData) {
    constexpr std::size_t Slots = 4;
    // Without a number as user data the menu opens for the first area.
    currentBPStartLevel = userData.As<int>() ? *userData.As<int>() : 2;
    bpInfoLocalize->SetParameterValue("0", std::to_string(currentBPStartLevel), false);
    // The last level is included: an area that starts at 7 reads 7 to 11.
    bpInfoLocalize->SetParameterValue(
        "1", std::to_string(currentBPStartLevel + RoyalPassMainMenu::LevelsOfAnArea - 1));
    std::vector<MergeItemData> rewards;
    // AreaOf takes the row's own level, which is one below the level it leads to. Rows 1 to 5
    // therefore belong to area 2 and stand for levels 2 to 6.
    for (const MergePlayerLevelData& row : TableOf<DTMergePlayerLevel>()->mergePlayerLevelData)
        if (RoyalPassMainMenu::AreaOf(row.level) == currentBPStartLevel)
            AddAll(rewards, row.BattlePassRewardItemDataList());
    // The rewards are summed before the cut to four slots, so the cut drops summed entries and not
    // single rows. The min keeps resize from padding a shorter list with blank items.
    rewards = Summed(rewards);
    rewards.resize(std::min(rewards.size(), Slots));
    items->Show(rewards);
    GameExtension::SetPriceFromProduct(*priceText, PackageOfArea(currentBPStartLevel));
    Bind(purchaseButton, &PlayerLevelPassPurchaseMenu::Take);
}

void PlayerLevelPassPurchaseMenu::Take() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    if (player.GetTargetBPAreaIsBought(currentBPStartLevel)) return;
    TakeOffer(PackageOfArea(currentBPStartLevel), On(this, [&] {
                  Offers::Report("LevelPass_Buy", {{"LevelPassNum", currentBPStartLevel},
                                                   {"LevelNum", player.GetLevel()}});
                  // The main menu refreshes itself once this form has hidden, so the area has to
                  // count as bought before the closing starts.
                  player.SetTargetBPAreaIsBought(currentBPStartLevel);
                  OfferFlow::CloseAndPresent(*this, RewardPanelType::ShopRewardPanel_IAP, false,
                                             [] { SoundExtension::PlayAudio("SFX_BP_Unlock"); });
              }));
}
