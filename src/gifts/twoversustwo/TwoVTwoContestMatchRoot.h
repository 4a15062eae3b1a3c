// Finds two made-up participants: one reel spins for each, the second a moment after the first.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "gifts/twoversustwo/HeadPortraitSlotMachine.h"

class TwoVTwoContestMatchRoot : public Component {
public:
    Ref<HeadPortraitSlotMachine> playerSlot, teamerSlot;  // either may be missing
    float secondSlotDelay = 0.15f;
    HAS_FIELDS

    void ResetToPlaceholder();
    // `complete` runs when every reel stands.
    void PlayMatch(Action<> complete = {});
    void Kill();
    void WhenDisabled() override { Kill(); }

    static std::array<MatchedPlayer, 2> BuildResults();
    static std::vector<std::string> GetDistinctRandomNames(int count);
    static std::string FallbackName();

private:
    void OnSlotFinished();

    Tween matchSeq;
    int pendingSlots = 0;
    Action<> matchComplete;
};
