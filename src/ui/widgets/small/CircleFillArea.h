// A ring that fills up to a value, with a mark riding on the end of the fill. The form that shows
// it passes its frames on.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Transform;

class CircleFillArea : public Component {
public:
    Ref<Image> fillImage;
    Ref<Transform> head;
    float delta = 0;  // degrees by which the head is turned further than the fill
    HAS_FIELDS

    Action<> onCompleteAction;  // once, when the value is reached

    void OnReset();
    void ClearTargetValue();  // what is filled stays until the next value
    // 0 to 1, never less than before; at once, or growing for so many seconds.
    void SetValue(float value, float duration);
    void OnUpdate(float elapseSeconds, float realElapseSeconds);
    float TargetValue() const { return targetValue; }
    float CurrentValue() const { return currentValue; }

private:
    void ShowFill();
    float targetValue = 0, currentValue = 0;
    float updateValue = 0;  // grows so much in a second
};
