// What the hungry chicks say before their week, at its start, and when it ends too soon.
#pragma once

#include <string>

#include "ui/popups/Popup.h"

// Counts down to the start.
class ParrrotActivityWaitingPanel : public Popup {
private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
};

// Its only button, and the back key, lead on to the main panel.
class ParrotActivityReadyPanel : public Popup {
public:
    Ref<DelayButton> confirmBtn;
    std::string mainPanelName;
    HAS_FIELDS

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override {}
};

class ParrotActivityFailPanel : public Popup {
public:
    Ref<DelayButton> okBtn;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
