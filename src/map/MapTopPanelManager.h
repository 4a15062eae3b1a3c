// The map's own screen: what the player owns, above the valley.
#pragma once

#include "tables/behaviours/IMapTopPanel.h"
#include "ui/CenterForm.h"

class MapTopPanelManager : public CenterForm,
                           public ICustomOnEscapeBtnClicked,
                           public IMapTopPanel {
public:
    // There is nothing behind the map: asks whether to quit.
    void OnEscapeBtnClicked() override;
};
