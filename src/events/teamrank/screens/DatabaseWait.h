// On a button that asks the shared database: its label gives way to a spinner until the answer is
// there, for five seconds at most. Its form hands it every frame and blocks touches meanwhile.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/GlobalMaskReason.h"

class DatabaseWait : public Component {
public:
    static constexpr GlobalMaskReason Mask = GlobalMaskReason::RaceActivityV2StartRotateAnim;
    static constexpr float MaskLingers = 0.25f;  // seconds after the end of a pass
    enum class Until { PassIsIn, TeamIsHeld };

    Ref<SceneObject> idleLabel;
    Ref<Transform> refreshingObj;
    HAS_FIELDS

    // `ended` also runs after a time-out, which the player is told of.
    void Begin(Until goal, Action<> ended);
    void OnUpdate(float realElapseSeconds);
    void Reset();  // shows the label, and forgets a wait
    void ShowNetworkHint() const;

private:
    bool IsAnswered() const;
    void OnTimeOut();

    Until goal = Until::PassIsIn;
    Action<> ended;
    float secondsLeft = 0;
    int timeOuts = 0;
};
