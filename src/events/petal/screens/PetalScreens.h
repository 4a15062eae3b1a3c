// The cherry blossom's announcement, its farewell, and its tip in the main panel.
#pragma once

#include "ui/popups/Popup.h"
#include "ui/widgets/small/HiddenInstruction.h"

// Its button leads on to PetalActivityAnimPanel, which shows where the first petals went.
class PetalActivityOpenPanel : public Popup {
public:
    Ref<DelayButton> goButton;
    HAS_FIELDS

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override { HideThisForm(); }
};

class PetalActivityEndPanel : public Popup {};

class PetalActivityMainBoardGuide : public HiddenInstruction {};
