// The bubble that a merge may bring besides its new prop.
#pragma once

#include "engine/base/Geometry.h"

class Square;

class MergeBubble {
public:
    explicit MergeBubble(int newPropId);
    // Near the square of the merge, whose props still lie there.
    void Spawn(Square& mergeSquare);
    // Tries an owed bubble again for which there was no room before the merge.
    void SpawnDeferred(Square& mergeSquare);

private:
    bool SpawnAdsBox(Square& mergeSquare) const;
    bool IsForTutorial() const;
    void Put(Square& on, Vector2 from, bool isForTutorial) const;
    int GetPrice() const;

    int propId;
    int owedPropId = 0;   // what orders call for: this prop, or one above it
    bool isOwed = false;  // at a discount
    bool isForced = false;
    bool isDeferred = false;
};
