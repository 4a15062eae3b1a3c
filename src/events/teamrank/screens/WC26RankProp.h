// One team in the rank's list. The player's own team stands out by its colours.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class LocalizedText;
class Text;

class WC26RankProp : public Component {
public:
    Ref<SceneObject> myGroupBG, otherGroupBG;  // each with its own texts
    Ref<Image> flagIcon;
    Ref<Text> rankText;
    Colour rankColor, rankColor_mine;
    Ref<LocalizedText> countryNameLocale, countryNameLocale_mine;
    Ref<Text> populationText, populationText_mine, scoreText, scoreText_mine;
    HAS_FIELDS

    void OnInit(int rank, int team);
};
