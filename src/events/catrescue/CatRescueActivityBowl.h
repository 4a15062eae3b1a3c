// The bowl under the cat's tree, into which the player's new tokens rain.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Particles;
struct MergeItemData;

class CatRescueActivityBowl : public Component {
public:
    Ref<Transform> itemFromRef, itemToRef;
    Ref<Transform> itemMidRef;  // as far aside as a flight may swing
    Ref<Particles> splash;
    HAS_FIELDS

    // Sends one token after the other for so long. Replaces the tokens that are still to come.
    void PlayFlyItemAnim(const MergeItemData& token, float totalSeconds);
    void Stop();  // also takes away those in flight

private:
    void FlyOne(const MergeItemData& token);

    Tween rain;
};
