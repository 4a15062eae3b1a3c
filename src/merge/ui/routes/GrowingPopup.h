// A popup whose panel is as high as the column of areas in it.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class VerticalGroup;

class GrowingPopup : public PopupMenuForm {
public:
    Ref<VerticalGroup> areaRoot;  // hangs from the panel's upper edge; its padding is the margin
    HAS_FIELDS

protected:
    // After areas were shown, hidden or filled. What is too high for the screen gets smaller.
    void FitPanel();
};
