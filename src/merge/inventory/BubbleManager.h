// Whether a merge also brings its new prop in a bubble, and the records that keep bubbles rare.
#pragma once

#include "framework/core/Singleton.h"

class BubbleManager : public Singleton<BubbleManager> {
public:
    static constexpr int ADSBOX_BUBBLE_PROPID = 100768;

    bool CanProduceBubble(int propID, bool mustDropBubble, bool forceGenerateBubble);
    void RecordBubbleGenerated();
    // The bubble with the ad box. Asking counts a merge.
    bool CanProduceAdsBoxBubble();
    void RecordAdsBoxBubbleGenerated();

    // Whether a bubble can be had for an ad today.
    bool CanShowAdsBuy(int propID) const;
    void RecordTodayAdsBuy();
    // Whether a bubble that bursts leaves a coin.
    bool BreakBubbleCanCreateCoin();
    void RecordCoinCreatedFromBubble();
};
