// The cherry blossom's announcement, its farewell, and its tip in the main panel.
#pragma once

#include <vector>

#include "tables/items/MergeItemData.h"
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

// Closing it lists the props of a last box, which were paid because the run ended before the player
// opened it.
class PetalActivityEndPanel : public Popup {
public:
    void SetLastBox(const std::vector<int>& propIds);

private:
    void OnCloseClicked() override;

    std::vector<MergeItemData> lastBox;
};

class PetalActivityMainBoardGuide : public HiddenInstruction {};
