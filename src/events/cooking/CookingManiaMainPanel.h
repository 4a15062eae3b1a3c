// The soup kitchen's popup: the stove as it burns on the current stage, the score, and the time
// left. It opens by itself when a shift begins.
#pragma once

#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class CookingManiaProgressBar;
class Skeleton;

class CookingManiaTutorial : public ActivityTutorialBase {};

class CookingManiaMainPanel : public Popup {
public:
    Ref<DelayButton> okButton;
    Ref<Skeleton> tolveSkeleton;  // the stove
    Ref<Transform> boxEffect;     // the shine behind it
    Ref<CookingManiaProgressBar> progressBar;
    HAS_FIELDS

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
};
