// One team in the rank's list. The player's own team stands out by its colours.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class LocalizedText;
class Text;

class WC26RankProp : public Component {
public:
    Ref<SceneObject> myGroupBG, otherGroupBG;  // each with the plate behind the rank
    Ref<Image> flagIcon;
    Ref<LocalizedText> countryNameLocale;
    Ref<Text> rankText, populationText, scoreText;
    HAS_FIELDS

    void OnInit(int rank, int team);
};
