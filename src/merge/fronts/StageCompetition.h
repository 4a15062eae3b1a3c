// The race through order waves. Without the feature: no round runs.
#pragma once

#include "framework/core/Front.h"

class FormShowing;
class SceneObject;

class StageCompetition : public Front<StageCompetition> {
public:
    virtual bool IsRoundRunning() const { return false; }
    virtual bool TimeIsOver() const { return false; }
    virtual void UpdatePlayerRealPoint() {}
    // True when it shows the player's jump. It goes on afterwards with
    // OrderWaves::CheckOrderMultiWaveRewardAndTaskPassOpen.
    virtual bool CheckNeedToPlayStageCompAnim(bool /*fromFinishTask*/) { return false; }
    virtual bool CheckNeedToPlayStageCompAnimFromReissue() { return false; }
    // Puts the stages of the running round into a form, for as long as that is shown.
    virtual void ShowStages(SceneObject& /*holder*/, FormShowing&) {}
};
