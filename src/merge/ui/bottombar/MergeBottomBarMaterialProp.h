// One place in the row of an instrument's materials: what is in it, or what a recipe still lacks.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class PropIcon;

class MergeBottomBarMaterialProp : public Component {
public:
    enum class Kind {
        Held = 1,
        Missing = 2,  // the player has none
        AtHand = 3    // on the board, in the storage or in another instrument
    };

    Ref<PropIcon> propImage;
    Ref<DelayButton> takeOutButton;
    Ref<SceneObject> materialBackImg, hintNotExistBackImg, hintExistBackImg;
    Ref<SceneObject> takeOutVisual, putInVisual;
    HAS_FIELDS

    // `tapped` hears the prop and its kind. A slot that was given none is only to be looked at.
    void Init(Action<int, Kind> tapped);
    void ApplyInfo(int propId, Kind kind);
    void ApplyInfoToNormalMaterialBack(int propId) { ApplyInfo(propId, Kind::Held); }

private:
    Action<int, Kind> onTap;
    Kind shownKind = Kind::Held;
};
