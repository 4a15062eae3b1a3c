// Whether a merge also brings its new prop in a bubble, which the player can buy before it bursts,
// and the records that keep bubbles rare.
#pragma once

#include <cstdint>

#include "framework/core/Singleton.h"

class BubbleManager : public Singleton<BubbleManager> {
public:
    static constexpr int ADSBOX_BUBBLE_PROPID = 100768;
    // On a board, those with the ad box not counted.
    static constexpr int MAX_BUBBLE_COUNT = 5;
    static constexpr int BUBBLE_LIFE = 60;  // seconds until a bubble bursts
    // A switch of the developer console: every merge brings one.
    bool debugMode_alwaysPopBubble = false;

    // How many bubbles merges owe the player for what the orders need. A wave of orders that begins
    // settles it anew; between waves an order that is handed in makes those at full price fewer.
    void ResetPropLimits();
    void RefreshPropLimitToForceProduceBubbleAfterTaskSubmitted();
    // Whether a bubble is owed for the next prop of the route, which lies frozen on the board: it
    // takes this prop to free it.
    bool IsDowngradedMustDropBubbleProp(int propID, int& originalMustDropBubblePropID) const;

    // `mustDropBubble`: the orders call for it. `forceGenerateBubble`: the same, while there is
    // room.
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

private:
    std::int64_t lastBubble = 0, bubbleBefore = 0;  // Unix seconds
};
