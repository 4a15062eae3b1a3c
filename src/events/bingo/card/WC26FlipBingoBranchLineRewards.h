// The rewards around one card: a slot wherever its layout has an anchor for a line.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "events/bingo/card/WC26FlipBingoLineRewardSlot.h"

class WC26FlipBingoLineRewardSlotAnchor : public Component {
public:
    int lineId = 0;
    FIELDS(WC26FlipBingoLineRewardSlotAnchor, lineId)
};

class WC26FlipBingoBranchLineRewards : public Component {
public:
    Ref<WC26FlipBingoLineRewardSlot> slotTemplate;
    // The pack item stands to the right of the free one; for a column, below it.
    float packSpacingHorizontal = 152, packSpacingVertical = 156;
    float packUnlockAnimStagger = 0.05f;
    HAS_FIELDS

    // Shows the rewards of the model's current stage.
    void Bind(int gridSize);
    void Release();
    // The deferred lines look unpaid until they are highlighted.
    void RefreshClaimedState(const std::vector<int>& deferredLineIds = {});
    void PlayLineHighlightForLine(int lineId);
    // Opens the locks one after another; what the pack has paid is ticked off after the last.
    void PlayPackUnlockAnims();

private:
    void BuildSlots(int gridSize);
    Vector2 ResolvePackLocalPos(int lineId, int gridSize) const;

    std::vector<Ref<WC26FlipBingoLineRewardSlot>> slots;  // by ascending line id
    int locksOpening = 0;
};
