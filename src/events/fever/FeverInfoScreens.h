// The popups behind the fever's entrance: what the state means, and how long it lasts.
#pragma once

#include "merge/fronts/FeverMode.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class LocalizedText;

class FeverInfoPanel : public Popup {
public:
    Ref<DelayButton> confirmBtn;
    Ref<LocalizedText> info1_Challenge;  // its {0} is the energy to spend
    Ref<SceneObject> info2_Period;
    HAS_FIELDS

protected:
    explicit FeverInfoPanel(FeverModeEnum challenge) : challenge(challenge) {}
    bool IsChallenge() const;
    void OnOpen(const Value& userData) override;

private:
    const FeverModeEnum challenge;
};

class FeverModeInfoPanel : public FeverInfoPanel {
public:
    FeverModeInfoPanel() : FeverInfoPanel(FeverModeEnum::ChallengingFeverMode) {}
    void OnShowInit() override;
};

class FeverRelayModeInfoPanel : public FeverInfoPanel {
public:
    FeverRelayModeInfoPanel() : FeverInfoPanel(FeverModeEnum::ChallengingFeverRelayMode) {}
};

class FeverModeTutorial : public ActivityTutorialBase {};
class FeverRelayModeTutorial : public ActivityTutorialBase {};
