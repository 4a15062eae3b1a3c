// Plain pictures for the layer behind all others, where the village is not to be seen.
#pragma once

#include "ui/forms/UIForm.h"

class Image;

class DefaultMapBg : public UIForm {
public:
    DefaultMapBg() { UIType = UIFormType::BgUI; }
};

class GameSplashBG : public DefaultMapBg {};

class MapMainBGPanel : public DefaultMapBg {
public:
    Ref<Image> BG_Image;
    HAS_FIELDS

    void UnloadBg();  // lets go of the picture while the panel stays
};
