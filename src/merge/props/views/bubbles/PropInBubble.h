// A prop in a bubble, which counts down. Bought in time it becomes an ordinary prop; otherwise it
// bursts, and leaves a small consolation. Both happen only while the main board is live.
//
// Screens buy and break through PropLogic::BuyTheBubble and BreakTheBubble.
#pragma once

#include "merge/props/views/DefaultProp.h"

class Skeleton;

class PropInBubble : public DefaultProp {
public:
    Ref<Skeleton> bubbleSkeleton;
    Ref<Text> countDownText;
    HAS_FIELDS

    void Initialize(PropLogic& propLogic) override;
    void ExtraUpdate() override;
    bool OnClick() override;
    void BreakTheBubble() override;
    void BuyTheBubble() override;

private:
    bool IsPaused();
    void ShowRest(std::int64_t seconds);
    void Expire();
    // False when it is opening already.
    bool Open(const char* sound, const char* clip);
    void OnOpened();
    void Close();

    float accumulatedFreezeTime = 0;  // real seconds
    bool inBreakBubbleAnim = false;
    std::int64_t shownSeconds = -1;
};
