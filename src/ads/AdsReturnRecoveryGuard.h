// Gives the device a second of rest when the game comes back from a rewarded ad, under a black
// cover, before the ad's outcome is told. Off, unless the developer console switches it on.
#pragma once

#include <string>

#include "engine/base/Action.h"
#include "framework/core/Singleton.h"

class SceneObject;

class AdsReturnRecoveryGuard : public Singleton<AdsReturnRecoveryGuard> {
public:
    bool DebugEnableRecovery = false;
    std::string GetDebugLabel() const;

    // Without a rest the action runs at once. One that comes during a rest takes the place of the
    // earlier one, and the rest begins anew.
    static void RunAfterRecovery(Action<> completion);
    bool IsRecovering() const { return isRecovering; }
    void FinishRecoveryImmediately();
    void CheckTime();  // each frame of the cover

private:
    void Begin();
    void ShowCover();

    Ref<SceneObject> cover;
    Action<> pendingAction;
    bool isRecovering = false;
    double endTime = 0;
    bool pauseBeforeRecovery = false;
    int savedTargetFrameRate = 0;
};
