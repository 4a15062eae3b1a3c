// One prop on a page that explains props. A tap opens the prop's own page, unless the slot's screen
// has something else in mind.
#pragma once

#include <optional>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class Image;
class PropIcon;
class Text;

class MergeRouteSlot : public Component {
public:
    Ref<DelayButton> clickButton;
    Ref<PropIcon> propImage;
    Ref<SceneObject> normalBg, unknownBg, selectedMark, infoImage, inStorageMark;
    Ref<Image> highlightImage;
    Ref<SceneObject> arrowImage, highlightArrowGO;
    Ref<SceneObject> numRoot;
    Ref<Text> numText;
    Ref<DelayButton> buyWithDiaBtn;
    Ref<Text> diaPrice;
    HAS_FIELDS

    // A prop that the player never had is a question mark, unless it is selected or has the badge.
    struct Look {
        bool isShowArrow = false;
        bool isSelected = false;
        bool showInfoImage = false;
        bool showNumText = false;  // how many the player has
    };
    void OnSpawn(int id, Look look);
    int GetPropId() const { return propId; }
    bool HasInfoBadge() const;

    // All of these last until the next OnSpawn.
    void SetCustomClickAction(Action<> action) { customClickAction = std::move(action); }
    void SetSelectState(bool isSelected);
    void SetHighlightToYellow();
    void SetHighlightToBlue();
    void SetInStorageMarkVisibility(bool shown);
    void SetHighLightArrowVisibility(bool shown);
    void ShowPrice(std::optional<int> diamonds);  // none: it is not for sale

private:
    void OnClick();

    int propId = 0;
    Action<> customClickAction;
};
