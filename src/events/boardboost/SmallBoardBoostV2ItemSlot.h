// One level of the boost's chain in its main panel: still ahead, where the player stands, or done.
#pragma once

#include "engine/motion/Tween.h"
#include "events/boardboost/BoostPropPicture.h"

class Particles;
class Text;

class SmallBoardBoostV2ItemSlot : public BoostPropPicture {
public:
    Ref<SceneObject> bgUnfinished, bgCurrent, bgFinished;
    Ref<Text> lvText;
    Ref<Transform> portraitRef;  // where the player's portrait stands on it
    Ref<SceneObject> bgParticle;
    Ref<Particles> changeParticle;
    bool useBgParticle = true;  // it also floats up and down
    HAS_FIELDS

    // Step 0 is the trigger level.
    void OnInit(int step);
    void Refresh();
    void PlayChangeParticle();
    void OnRelease();

private:
    void StartFloating();

    int index = 0;
    Tween floatTween;
};
