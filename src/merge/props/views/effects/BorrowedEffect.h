// An effect out of the props' pool, for as long as it is shown.
//
//   glow.Show("FX_PropCanUpgradeEffect", GetObject());
//   glow.GiveBack();
#pragma once

#include <string>

#include "engine/base/Action.h"

class SceneObject;

class BorrowedEffect {
public:
    static constexpr const char* Pool = "PropEffectPool";

    // Puts it in the middle of `under`, in front. `ready` hears of it when it is there. Nothing
    // happens while it is shown or on its way.
    void Show(const std::string& asset, SceneObject& under, Action<SceneObject&> ready = {});
    // Also when it is still on its way.
    void GiveBack();
    // The newest call counts.
    void GiveBackAfter(float seconds);

    bool IsWanted() const { return isWanted; }  // shown, or on its way
    SceneObject* Get() const { return effect.Get(); }

private:
    Ref<SceneObject> effect;
    bool isWanted = false;
    Living wish;     // ends when the effect is no longer wanted
    Living waiting;  // ends when the effect is given back before its time
};
