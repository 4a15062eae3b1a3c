// Celebrates a new stage of the soup kitchen. First the stove flares up; after a tap the stage's
// box opens and sends a spark to every order card, which from then on shows that box.
#pragma once

#include "ui/popups/Popup.h"

class CookingManiaProgressBar;
class GroupAlpha;
class LocalizedText;
class Skeleton;

class CookingManiaStageUpgradePanel : public Popup {
public:
    Ref<DelayButton> fullScreenClicker;
    Ref<Image> blackBg;
    Ref<Skeleton> sp1_1, sp1_2;  // the cold stove, and the stove of the new stage
    Ref<Skeleton> sp2;           // the box
    Ref<Transform> titleTrans;
    Ref<LocalizedText> titleLocale;
    Ref<GroupAlpha> part1CanvasGroups, progressBarCanvasGroup;
    Ref<CookingManiaProgressBar> progressBar;
    Ref<SceneObject> tapToContinueTipObj;
    Ref<Transform> boxEffect;     // a shine
    Ref<SceneObject> boxEffect2;  // a burst
    Ref<Transform> flyingEffectsStartPosRef;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override { PlayPart2Anim(); }

    void ResetLooks();
    void PlayPart1Anim();
    void LightStove();
    void PlayPart2Anim();
    void OpenBox();
    void SendSparks();
};
