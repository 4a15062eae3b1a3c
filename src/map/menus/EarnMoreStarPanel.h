// Sends the player to the board for more stars. Opened with the number that is missing; without
// one it only asks for more.
#pragma once

#include "ui/popups/Popup.h"

class LocalizedText;

class EarnMoreStarPanel : public Popup {
public:
    Ref<DelayButton> Continue_Btn;
    Ref<LocalizedText> earnMoreStarInfoText;
    std::vector<Ref<SceneObject>> earnMoreStarVerGOs, notEnoughStarVerGOs;
    Ref<SceneObject> guideFingerObject;  // whoever opens the panel may add one; it goes with it
    HAS_FIELDS

    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
};
