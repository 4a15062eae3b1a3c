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
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};
