// One thing that an order asks for, on its card: the picture, how many the player has of how many,
// and the marks of cooking, of the shop and of events.
#pragma once

#include <optional>

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "merge/orders/cards/OrderTargets.h"
#include "plugins/OrderBehaviours.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class MergeTaskShopAvailableMark;
class MergeTaskUnitCookingIndicator;
class Text;

class MergeTaskUnitTaskTarget : public Component {
public:
    Ref<Image> taskTargetBackImage;  // only while it is met
    Ref<Image> tasksImage;
    Ref<Text> tasksTextOrange, tasksTextGreen;  // while it is missing; once it is met
    Ref<MergeTaskUnitCookingIndicator> targetIndicator;
    Ref<DelayButton> tipButton;
    Ref<MergeTaskShopAvailableMark> shopIcon;
    Ref<SceneObject> taskTargetExtraRoot;
    Ref<Image> taskTargetExtraImage, taskTargetExtraBgImage;
    HAS_FIELDS

    void Init(const MergeItemData& asked);
    void Show(const OrderTarget& target, bool isOrderMet);
    std::string GetCountText() const;  // "1/2"
    void SetTaskTargetExtra(const std::optional<MergeTaskUnitTargetExtraBehaviour::Extra>& extra);
    void PlayArrivalPulse();  // a prop that was handed in has landed
    void OnRelease();         // also out of sight

private:
    ImageSlot picture, extraPicture, extraBackground;
};
