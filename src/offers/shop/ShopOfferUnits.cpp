/*
 * Sells packages through TakeOffer: a shelf of diamond packages, and packs that run against a
 * clock. The shelf shows a timed run of products with extra cards if there is one, and otherwise
 * the catalogue's own packages. MergeShopPackUnit holds the steps that the packs share, while its
 * subclasses find the offer, record the purchase and adjust the look. A purchase goes on to the
 * reward panel only when TakeOffer returns true. The clocks depend on OnUpdate being passed down
 * to them.
 */
#include "offers/shop/ShopOfferUnits.h"

#include <algorithm>

#include "cards/jokers/JokerMenuV2.h"
#include "cards/opening/PackPossibilityMenu.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapFronts.h"
#include "map/MapTopPanelManager.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/shop/ShopFronts.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/ItemLooks.h"
#include "player/fronts/ShopExtraCards.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/ItemSlot.h"

FIELDS_OF(MergeShopDiamondSlot, diamondNumText, iapPriceText, buyWithIAPButton, cardPackInfoButton,
          extraCardPack)
FIELDS_OF(MergeShopDiamondUnit, m_MergeShopItemUnits, extraCardPackRoot, extraCardPackCountdown)
FIELDS_OF(MergeShopPackUnit, simpleItemSlots, countDownTimer, purchaseButton, priceText)
FIELDS_OF_AFTER(MergeShopWelcomePackUnit, MergeShopPackUnit, isWelcomePack2, titleTextLocalize)
FIELDS_OF_AFTER(MergeShopSeasonalPackUnit, MergeShopPackUnit, simpleItemSlotsParent)

namespace {
constexpr int FirstProductWithExtras = 100;
constexpr std::int64_t FirstWelcomeSeconds = 2 * TimeUtil::SECONDS_PER_DAY;
constexpr std::int64_t SecondWelcomeSeconds = 6 * TimeUtil::SECONDS_PER_HOUR;

// What a package of the shelf sells, and what comes on top of it; an item of no kind without one.
MergeItemData ItemOf(ProductNameType product, std::size_t place) {
    const std::vector<MergeItemData>& contents = PackageContents(product);
    // A package with a single item has no place 1, so its extra is an empty item and not a read
    // past the end.
    return place < contents.size() ? contents[place] : MergeItemData();
}
MergeItemData GoodsOf(ProductNameType product) {
    return ItemOf(product, 0);
}
MergeItemData ExtraOf(ProductNameType product) {
    return ItemOf(product, 1);
}
}  // namespace

// ---- The shelf

void MergeShopDiamondSlot::InitWithIAP(ProductNameType product, bool showsInfoButton) {
    // Take and ExplainExtra look up the contents again from this value, so it has to match what
    // the slot shows.
    productNameTypeCache = product;
    GameExtension::SetItemText(*diamondNumText, GoodsOf(product));
    GameExtension::SetPriceFromProduct(*iapPriceText, product);
    buyWithIAPButton->OnInit(On(this, &MergeShopDiamondSlot::Take));
    const MergeItemData extra = ExtraOf(product);
    extraCardPack->OnInit(extra);
    GameExtension::SetItemAddText(*extraCardPack->itemNumText, extra);
    // The button appears only for the two kinds that ExplainExtra has a menu for, and only if the
    // caller wants it.
    cardPackInfoButton->GetObject().SetActive(showsInfoButton &&
                                              (extra.IsJokerCard() || extra.IsCardPack()));
    cardPackInfoButton->OnInit(On(this, &MergeShopDiamondSlot::ExplainExtra));
}

void MergeShopDiamondSlot::ExplainExtra() {
    const MergeItemData extra = ExtraOf(productNameTypeCache);
    // Anything that is not a joker is treated as a card pack. That holds because InitWithIAP hides
    // the button for other items.
    if (extra.IsJokerCard()) {
        GameManager::UI->ShowUIFormWithGlobalMask<MergeItemInfoMenu>({}, {}, extra);
    } else {
        GameManager::UI->ShowUIFormWithGlobalMask<PackPossibilityMenu>({}, {}, extra);
    }
}

void MergeShopDiamondSlot::Take() {
    if (!TakeOffer(productNameTypeCache)) return;
    // Product 100 is reported as "DiamondsPack_100"; numbers below 100 are not reported here.
    if (const int number = static_cast<int>(productNameTypeCache); number >= FirstProductWithExtras)
        GameManager::Firebase->RecordMessageByEvent("DiamondsPack_" + std::to_string(number));
    // The extra is copied now, since the slot may be given another package before this runs, for
    // instance when the timed run ends. Nothing in it refers to the slot.
    const auto showJoker = [extra = ExtraOf(productNameTypeCache)] {
        if (!extra.IsJokerCard()) return;
        GameManager::UI->ShowUIFormWithGlobalMask<JokerCardAcquiredPanelV2>(
            {}, {}, ItemLooks::ResolveJokerCardStar(extra.itemID));
    };
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::ShopRewardPanel_IAPDiamond,
                                                 Always(showJoker));
}

void MergeShopDiamondUnit::CheckAndShowExtraCardPack() {
    const auto run = ShopExtraCards::Get().FindRun();
    // Below the unlocking level a run is treated as if there were none.
    if (!run || GameManager::PlayerData->GetAnimLevel() < GameConfig::UnlockDiamondExtraCardLevel)
        return ShowOwnPackages();
    extraCardPackRoot->SetActive(true);
    // When the clock runs out, the same slots are filled again with the catalogue's packages while
    // the shop stays open.
    extraCardPackCountdown->CountdownOver.Add(On(this, &MergeShopDiamondUnit::ShowOwnPackages));
    extraCardPackCountdown->StartCountdown(run->endTime);
    // The run needs a product for each slot, because at() does not accept an index past the end.
    // Surplus products are not shown.
    for (size_t i = 0; i < m_MergeShopItemUnits.size(); ++i)
        m_MergeShopItemUnits[i]->InitWithIAP(static_cast<ProductNameType>(run->products.at(i)),
                                             run->showsInfoButtons);
}

void MergeShopDiamondUnit::ShowOwnPackages() {
    extraCardPackRoot->SetActive(false);
    const auto* catalogue = TableOf<DTShopPackageData>();
    // Without the table the slots keep what they had; only the root of the extra cards has been
    // switched off.
    if (!catalogue) return;
    const auto packages = catalogue->GetAllDiamondPackageDatas();
    // Packages and slots are matched by position, so the numbers must be equal. Otherwise an error
    // is logged and no slot is changed.
    if (packages.size() != m_MergeShopItemUnits.size()) return Log::Error("Unexpected DiamondUnit");
    for (size_t i = 0; i < packages.size(); ++i)
        m_MergeShopItemUnits[i]->InitWithIAP(packages[i]->Type, false);
}

void MergeShopDiamondUnit::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    extraCardPackCountdown->OnUpdate(elapseSeconds, realElapseSeconds);
}

// ---- Packs

void MergeShopPackUnit::OnInit() {
    // Can run again at any time, and does so after a countdown: each run looks for the offer
    // afresh and fills the unit from it.
    const std::optional<Offer> offer = FindOffer();
    const ShopPackageData* package = offer ? FindPackage(offer->product) : nullptr;
    // Off both when there is no offer and when its product has no package.
    GetObject().SetActive(package);
    if (!package) return;
    // Kept for the purchase, which comes later and must sell what is shown here.
    packCache = offer->product;
    std::vector<MergeItemData> contents = VisibleContents(packCache);
    // With 4 slots, 2 items are filled up with 2 empty ones, while of 5 items the last is dropped.
    contents.resize(simpleItemSlots.size());  // an item of no kind hides its slot
    for (size_t i = 0; i < contents.size(); ++i) simpleItemSlots[i]->OnInit(contents[i]);
    OnShown(*package);
    GameExtension::SetPriceFromProduct(*priceText, packCache);
    countDownTimer->OnReset();  // drops the listener of an earlier OnInit
    // When the time is up the unit hides, waits for OfferGap and runs OnInit again, so a following
    // offer appears without reopening the shop. If there is none, the unit stays hidden.
    countDownTimer->CountdownOver.Add(On(this, [this] {
        GetObject().SetActive(false);
        GameManager::Task->AddDelayTriggerTask(MapTopPanelManager::OfferGap,
                                               On(this, &MergeShopPackUnit::OnInit));
    }));
    // Started after the listener has been added, so that the end of the countdown has someone to
    // hear it.
    countDownTimer->StartCountdown(offer->endTime);
    purchaseButton->OnInit(On(this, &MergeShopPackUnit::OnPurchaseButtonClicked));
}

void MergeShopPackUnit::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void MergeShopPackUnit::OnPurchaseButtonClicked() {
    // MarkTaken is handed to TakeOffer rather than called here, and a false result leaves the pack
    // on show.
    if (!TakeOffer(packCache, On(this, &MergeShopPackUnit::MarkTaken))) return;
    // Hidden at once, so the same pack cannot be tapped a second time.
    GetObject().SetActive(false);
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::ShopRewardPanel_IAP);
    // The shop can be open without the map panel, hence the check.
    if (auto* map = MapTopPanelManager::Find()) map->UpdateButtonState();
}

// One class serves both welcome packs, and isWelcomePack2 ties each unit to its own. The end is
// the recorded start plus a fixed span: 2 days, or 172800 seconds, for the first pack and 6 hours,
// or 21600 seconds, for the second.
auto MergeShopWelcomePackUnit::FindOffer() -> std::optional<Offer> {
    PlayerBehaviorModel& records = PlayerBehaviorModel::Instance();
    if (!WelcomePackOnMap::Get().IsOn()) return std::nullopt;
    if (!isWelcomePack2 && records.NeedToShowWelcomePack())
        return Offer{ProductNameType::WelcomeGiftPack_0_0,
                     records.GetPlayerReachLv5TimeStamp() + FirstWelcomeSeconds};
    if (isWelcomePack2 && records.NeedToShowWelcomePackPart2())
        return Offer{records.GetWelcomePart2PackType(),
                     records.GetWelcomePart2PackStartTime() + SecondWelcomeSeconds};
    return std::nullopt;
}

void MergeShopWelcomePackUnit::MarkTaken() {
    // The second pack only sets its own record; the two events below belong to the first.
    if (isWelcomePack2) return GameManager::PlayerData->RecordWelcomePack2EverBought();
    GameManager::Firebase->RecordMessageByEvent("WelcomePackBuy_1");
    GameManager::Firebase->RecordMessageByEvent("WelcomePackBuy");
    GameManager::PlayerData->RecordWelcomPackEverBought();
}

void MergeShopWelcomePackUnit::OnShown(const ShopPackageData& package) {
    titleTextLocalize->SetTerm(package.ProductNameTerm);
}

auto MergeShopSeasonalPackUnit::FindOffer() -> std::optional<Offer> {
    const auto offer = SeasonalPackInShop::Get().FindOffer();
    if (!offer) return std::nullopt;
    // The theme is left out, as it has done its work once the menu has chosen the asset.
    return Offer{offer->product, offer->endTime};
}

void MergeShopSeasonalPackUnit::MarkTaken() {
    SeasonalPackInShop::Get().OnTaken();
}

void MergeShopSeasonalPackUnit::OnShown(const ShopPackageData& package) {
    // Three visible items keep full size, and from four on the row shrinks to 0.8. It counts the
    // package's contents and not the slots, which may include hidden ones.
    simpleItemSlotsParent->SetScale(VisibleContents(package.Type).size() > 3 ? 0.8f : 1);
}
