// A popup that stays open when its event's time is up: the countdown then reads "Finished".
#pragma once

#include "ui/popups/Popup.h"

class LingeringPopup : public Popup {
protected:
    void OnTimeOver() override {}
};
