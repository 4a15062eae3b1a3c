// Another way for a claim button to draw the eye: its word and a check mark sweep through it in
// turn. The cards use MergeTaskUnitConfirmButtonV2.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Transform.h"

class MergeTaskUnitConfirmButton : public Component {
public:
    Ref<Transform> checkMark, textGO;
    FIELDS(MergeTaskUnitConfirmButton, checkMark, textGO)

    void PlayAnim();                        // nothing while it plays
    void StopAnim() { isPlaying = false; }  // the running cycle ends first
    void Reset();

private:
    void PlayCycle();
    bool isPlaying = false;
};
