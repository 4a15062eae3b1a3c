// Lets a button breathe while it waits to be tapped. All of them begin on a whole second, so that
// those on one screen breathe in step.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Transform.h"

class Graphic;

class MergeTaskUnitConfirmButtonV2 : public Component {
public:
    Ref<Transform> scaleTrans;
    Ref<Graphic> graphic, textGraphic;
    HAS_FIELDS

    void PlayAnim();  // nothing while it plays
    void Reset();
    // Hides the button, or pops it up with a sound and lets it breathe. `risen` runs near the end.
    void ShowButton(Component& button, bool isShown, Action<> risen = {});

private:
    bool isPlaying = false;
};
