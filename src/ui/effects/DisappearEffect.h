// The puff in which the gift box of a book's slot vanishes. It is loaded at its first play.
#pragma once

#include "engine/assets/Assets.h"

class SceneObject;

class DisappearEffect : public Living {
public:
    // `onFullyCovered`: the box can be hidden. Both actions run once, also without the effect.
    void Play(SceneObject& slot, Action<> onFullyCovered, Action<> onFinished);

private:
    AssetRequest effect;
};
