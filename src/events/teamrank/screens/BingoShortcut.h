// The way from the rank's main menu into the bingo, shown while the bingo's run that carries the
// rank can be played.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class CountdownTimer;
class DelayButton;

class BingoShortcut : public Component {
public:
    Ref<DelayButton> flipEntranceButton;
    Ref<SceneObject> flipEntranceRedPoint;
    Ref<CountdownTimer> flipEntranceCountdownTimer;
    HAS_FIELDS

    void ResetFlipEntrance();
    void OnUpdate(float elapseSeconds, float realElapseSeconds);

private:
    void OnFlipEntranceButtonClicked();
    void OnFlipEntranceCountdownOver();
};
