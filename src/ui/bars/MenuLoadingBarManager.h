// Shows how far GameManager::Scene has come with a scene.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Text;

class MenuLoadingBarManager : public Component {
public:
    Ref<Image> loadingFill;
    Ref<Text> progressText;
    HAS_FIELDS

    void EachFrame() override;
};
