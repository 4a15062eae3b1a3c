// The valley behind the map's buttons.
#pragma once

#include "ui/UIForm.h"

class MapDecorationBGPanel : public UIForm {
public:
    MapDecorationBGPanel() { UIType = UIFormType::BgUI; }
};
