// The announcement of the postcard jigsaw, and its farewell.
#pragma once

#include <string>

#include "ui/popups/Popup.h"

class JigsawActivityOpenPanel : public Popup {
public:
    Ref<DelayButton> goBtn;
    std::string mainPanelName;  // the form that it leads to
    HAS_FIELDS

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
};

class JigsawActivityEndPanel : public Popup {
public:
    Ref<DelayButton> seeUBtn;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};
