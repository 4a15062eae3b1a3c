// The fourth skin of the farm's statue: a character who steps out of a book (statueSpine) for each
// stage. When it is completed the character (statueSpine2) turns round, shows its feelings and
// leaves.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/farm/statues/FarmActivityStatue.h"

class Particles;
class SceneObject;
class Transform;

class FarmActivityStatueV4 : public FarmActivityStatueV3 {
public:
    Ref<SceneObject> beforeFinalTextBubbleBg;
    std::vector<Ref<SceneObject>> leftStageImgs;  // one for each stage of a pass
    Ref<SceneObject> rightStandImg, rightSitImg, StandSpine;
    Ref<Particles> FinalEffct;
    Ref<Transform> sadEmo, angryEmo, happy1Emo, happy2Emo;
    HAS_FIELDS

    float PredictAutoPopStoredItemsTime() const override;

protected:
    void StatueInit() override;
    void StatueUpgradeAnim1() override;
    void StatueUpgradeAnim2() override;

private:
    float SecondsOf(const std::string& clip, float fallback) const;
    void HideCharacterUi();
    void PlayCharInThenIdle(bool standingFigureFollows);
    void PlaySpineFlipThenSit(bool isFinal);
    void PlaySpineOut();
    void ShowEmotes(bool isFinal);
    void HideEmotes(bool atOnce);
};
