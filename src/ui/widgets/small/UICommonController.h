// Gathers the nodes of a layout by kind, for a widget that needs no class of its own.
#pragma once

#include <vector>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "services/language/LocalizedText.h"

class UICommonController : public Component {
public:
    std::vector<Ref<Image>> images;
    std::vector<Ref<Text>> texts;
    std::vector<Ref<Button>> buttons;
    std::vector<Ref<LocalizedText>> localizedTexts;
    Ref<Toggle> toggle;
    FIELDS(UICommonController, images | MayBeMissing, texts | MayBeMissing, buttons | MayBeMissing,
           localizedTexts | MayBeMissing, toggle | MayBeMissing)
};
