// Floats over the map: the kind of the next decoration step, and the player's coins against its
// price. A tap opens the step's menu.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class Text;
struct DecorateItem;

class MergeDecorationNextStepBubble : public Component {
public:
    std::vector<Ref<SceneObject>> decorateIconArray;  // by the kind of step
    Ref<SceneObject> effectGO, redPointGO;            // while the coins pay for it
    Ref<DelayButton> button;
    Ref<Text> costText;
    HAS_FIELDS

    // Works for as long as `showing` lives. The red point of the help button follows its own.
    void OnInit(const Living& showing, SceneObject& helpRedPoint);
    // Looks for the next step, and pops up if it was out of sight.
    void Refresh();
    void Hide();
    void OnButtonClicked();

private:
    void RefreshInfo();
    void OfferNextArea();

    const DecorateItem* decorateItemCache = nullptr;
    Ref<SceneObject> helpRedPoint;
};
