// On a target that is a dish: a mark that turns while it cooks and one that throbs when it is
// ready. While the dish is still needed, a bubble shows a material of it that the player has just
// got (green) or has put into the instrument (yellow).
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "merge/orders/cards/OrderTargets.h"
#include "ui/widgets/ImageSlot.h"

struct DTMergeLevelGoodsCookingData;
struct PropChangeEventArgs;
struct PropPutIntoInstrumentEventArgs;

class MergeTaskUnitCookingIndicator : public Component {
public:
    Ref<Transform> operatingMark, finishedMark;
    Ref<Transform> bubbleRoot;
    Ref<SceneObject> yellowBubble, greenBubble;
    Ref<Image> materialImage;
    HAS_FIELDS

    void Init(int targetPropID);  // stays out of sight for what is not cooked
    void UpdateCookingState(const OrderTarget& now);
    void OnRelease();

private:
    void ShowState();
    void OnPropChange(const PropChangeEventArgs& event);
    void OnPutIntoInstrument(const PropPutIntoInstrumentEventArgs& event);
    bool IsWanted(int materialId) const;
    void ShowBubble(int materialId, bool isGreen);

    const DTMergeLevelGoodsCookingData* cookingData = nullptr;
    OrderTarget target;
    ImageSlot material;
    Living watching;
};
