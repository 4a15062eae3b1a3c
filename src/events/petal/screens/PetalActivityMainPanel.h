// The round's five petals and its box. With all five the box can be opened: its props hop onto the
// main board one by one, and PetalActivityAnimPanel shows the petals of the next round.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class GroupAlpha;
class UIBreatheEffect;

class PetalActivityMainPanel : public Popup {
public:
    Ref<Transform> progressBarMask;
    std::vector<Ref<Transform>> barRefs;             // its size at 1 to 5 petals
    std::vector<Ref<SceneObject>> shadows, recipes;  // the slots: empty, and filled
    Ref<DelayButton> okButton, claimButton;
    Ref<GroupAlpha> unfinishedCG, finishedCG;  // what is said below five petals, and at five
    Ref<GroupAlpha> uiCG;                      // all but the box
    Ref<Image> blackBG;
    Ref<Transform> boxTransform, boxShakeRoot, boxParticle;
    Ref<Transform> boxTransformOriginalRef, boxTransformTargetRef;  // at rest, and while it opens
    Ref<UIBreatheEffect> boxBreatheEffect, claimBreatheEffect;
    HAS_FIELDS

    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}

    void ResetLooks();
    void ShowPetals(int score);
    void ShowFullRound();
    void OpenBox();
    void EmptyBox();
    void PlaceProp(int propId);
    void ShowNextRound();
};
