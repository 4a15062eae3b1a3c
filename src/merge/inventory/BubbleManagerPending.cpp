// Plain answers, as if there were no bubbles.
#include "merge/inventory/BubbleManager.h"

// Each question here answers no and each record does nothing, so callers that ask first make no
// bubble, offer no ad and leave no coin.
bool BubbleManager::CanProduceBubble(int, bool, bool) {
    return false;
}
void BubbleManager::RecordBubbleGenerated() {}
bool BubbleManager::CanProduceAdsBoxBubble() {
    return false;
}
void BubbleManager::RecordAdsBoxBubbleGenerated() {}
bool BubbleManager::CanShowAdsBuy(int) const {
    return false;
}
void BubbleManager::RecordTodayAdsBuy() {}
bool BubbleManager::BreakBubbleCanCreateCoin() {
    return false;
}
void BubbleManager::RecordCoinCreatedFromBubble() {}
