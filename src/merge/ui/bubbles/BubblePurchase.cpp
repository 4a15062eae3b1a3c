/*
 * Prices a bubble and carries out the ways to take it: for diamonds, for free or for an ad.
 * BooksOf chooses the event names, ad type and record methods by prop id, so both sorts of bubble
 * share the same code. Each deal ends in BuyTheBubble, the one for diamonds only after Pay has
 * succeeded. The deals do not ask IsOpen themselves; that is left to the caller.
 */
#include "merge/ui/bubbles/BubblePurchase.h"

#include "ads/limits/AdsStateManager.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardedAdOffer.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/DiamondPurchase.h"

namespace {
// The bubble with the ad box is counted apart from all others.
struct Books {
    const char *adKey, *adEvent, *diamondSource, *diamondEvent;
    RVType adType;
    // Pointers to methods, called on GameManager::PlayerData. The one for diamonds is given the
    // price paid.
    void (PlayerDataComponent::*recordAd)();
    void (PlayerDataComponent::*recordDiamonds)(int);
};
constexpr Books OfUsualBubbles{"BuyTheBubble",
                               "Ad_For_Bubble",
                               "BuyBubble",
                               "Diamond_For_Bubble",
                               RVType::BuyBubble,
                               &PlayerDataComponent::RecordRVWatchedToBuyBubble,
                               &PlayerDataComponent::RecordDiaSpentToBuyBubble};
constexpr Books OfTheAdBox{"BuyTheBubble_AdsBox",
                           "Ad_For_Adpop",
                           "BuyAdpop",
                           "Diamond_For_Adpop",
                           RVType::BuyAdsBoxBubble,
                           &PlayerDataComponent::RecordRVWatchedToBuyAdsBoxBubble,
                           &PlayerDataComponent::RecordDiaSpentToBuyAdsBoxBubble};

bool HoldsAdBox(const PropLogic& bubble) {
    return bubble.propId == BubbleManager::ADSBOX_BUBBLE_PROPID;
}
const Books& BooksOf(const PropLogic& bubble) {
    return HoldsAdBox(bubble) ? OfTheAdBox : OfUsualBubbles;
}
}  // namespace

bool BubblePurchase::IsOpen(const PropLogic* bubble) {
    // Null counts as not open, so callers can pass what a reference holds without a check of their
    // own.
    return bubble && bubble->isInBubble && !bubble->IsImmovable();
}

bool BubblePurchase::IsDiscounted(const PropLogic& bubble) {
    // isCheaperBubble is flag and price in one: 0 means no discount, 12 means that the bubble
    // costs 12.
    return bubble.isCheaperBubble > 0;
}

int BubblePurchase::PriceOf(const PropLogic& bubble) {
    return IsDiscounted(bubble) ? bubble.isCheaperBubble : bubble.propData->DiaBuyPropBuy();
}

void BubblePurchase::BuyWithDiamonds(PropLogic& bubble) {
    const Books& books = BooksOf(bubble);
    // Read once, so that the payment, the events and the records all carry the same amount.
    const int price = PriceOf(bubble);
    // Payment comes first: when it fails, nothing is recorded and the prop stays in its bubble.
    if (!DiamondPurchase::Pay(price, books.diamondSource)) return;
    GameManager::Firebase->RecordMessageByEvent(books.diamondEvent, {{"Num", price}});
    // A discounted purchase sends this event on top of the one above, with the same price.
    if (IsDiscounted(bubble))
        GameManager::Firebase->RecordMessageByEvent(bubble.isForceDiscountBubble == 1
                                                        ? "DiamondSale_For_HighLevelBubble"
                                                        : "DiamondSale_For_Bubble",
                                                    {{"Num", price}});
    (*GameManager::PlayerData.*books.recordDiamonds)(price);
    MergeModel::Instance().RecordBubblePurchase(price);
    bubble.BuyTheBubble();
}

void BubblePurchase::TakeForFree(PropLogic& bubble) {
    // Counts the free bubble as taken. No diamond or ad record is touched here.
    AdsStateManager::RecordGetFreeBubbleOne();
    bubble.BuyTheBubble();
}

BubblePurchase::Ad BubblePurchase::AdOf(const PropLogic& bubble) {
    return {BooksOf(bubble).adKey, BooksOf(bubble).adType};
}

bool BubblePurchase::CanBeHadForAd(const PropLogic& bubble) {
    // The bubble with the ad box skips the table's AllowAdBuy and the CanShowAdsBuy check. Both
    // sorts still need an open offer for their own ad type.
    const bool isAllowed =
        HoldsAdBox(bubble) ||
        (bubble.propData->AllowAdBuy() && BubbleManager::Instance().CanShowAdsBuy(bubble.propId));
    return isAllowed && RewardedAdOffer::IsOpen(BooksOf(bubble).adType);
}

// To be called once the ad has earned its reward: it checks nothing, notes the ad in the player's
// data, the analytics and today's count, and then frees the prop.
void BubblePurchase::TakeForAd(PropLogic& bubble) {
    const Books& books = BooksOf(bubble);
    (*GameManager::PlayerData.*books.recordAd)();
    GameManager::Firebase->RecordMessageByEvent(books.adEvent);
    BubbleManager::Instance().RecordTodayAdsBuy();
    bubble.BuyTheBubble();
}
