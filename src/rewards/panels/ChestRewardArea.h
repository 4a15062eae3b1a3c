// Where the rewards of a chest go when it opens.
#pragma once

#include "rewards/RewardArea.h"

// The rewards shoot out of one point, all at once, and settle above it.
class ChestRewardArea : public RewardArea {
public:
    Ref<Transform> startPos;
    float delayTime = 0.4f;
    float deltaY = 200;  // the chest needs the room below
    HAS_FIELDS

    void OnShow(Action<> shown, float callbackOffset) override;

protected:
    Vector2 GetRewardLocalPosition(int index) const override;

private:
    void Spill(const Action<>& shown, float callbackOffset);
};

// Its layout may say where the icons stand: the first child of `areaParent` holds the place of a
// single one, the second the places of two, and so on.
class DecorationChestRewardArea : public ChestRewardArea {
public:
    Ref<Transform> areaParent;
    HAS_FIELDS

protected:
    Vector2 GetRewardLocalPosition(int index) const override;
};
