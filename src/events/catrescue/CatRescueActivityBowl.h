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

    // Lets tokens fly one after another for `totalSeconds`. An earlier series stops.
    void PlayFlyItemAnim(const MergeItemData& token, float totalSeconds);
    void Stop();  // also takes away those in flight

private:
    void FlyOne(const MergeItemData& token);

    Tween rain;
};
