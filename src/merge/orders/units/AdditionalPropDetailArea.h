// The list that drops down from the reward area: a slot for each kind of waiting prop. A tap on one
// puts such a prop on the board; a press anywhere else closes the list.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class AdditionalPropUnit;
class GridGroup;
class Prop;
class ScrollView;
class UISingleItem;

class AdditionalPropDetailArea : public Component {
public:
    Ref<UISingleItem> slotSample;  // with a button on it
    Ref<Transform> mainRoot;       // grows and shrinks
    Ref<GridGroup> gridLayoutGroup;
    Ref<ScrollView> scrollRect;
    float leftPadding = 0;  // from the left end of the row
    HAS_FIELDS

    bool lockOperation = false;  // the tutorial keeps it open

    void OnInit(AdditionalPropUnit& unit);  // closed
    void OnSwitch() {
        if (activated) {
            Hide();
        } else {
            Show();
        }
    }
    void Show();
    void Hide();
    bool IsOpen() const { return activated; }
    void Refresh();  // while it is open

    void EachFrame() override;
    void LateInFrame() override;
    void WhenDisabled() override;

private:
    UISingleItem& GetSlot(std::size_t index);
    void RefreshRect(int kinds);
    void PopProp(int propID, Vector2 from);

    Ref<AdditionalPropUnit> additionalPropUnit;
    std::vector<Ref<UISingleItem>> slotPool;
    std::vector<int> shownIds;
    std::vector<Ref<Prop>> propsInFront;  // taken out since the list was opened
    bool activated = false;
    bool interactable = false;
};
