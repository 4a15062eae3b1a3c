/*
 * Lets a ring grow towards a target and turns the mark along with it. SetValue fixes the target
 * and the speed, OnUpdate adds what the elapsed time allows and reports the arrival.
 */
#include "ui/widgets/small/CircleFillArea.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"

FIELDS_OF(CircleFillArea, fillImage, head, delta)

void CircleFillArea::OnReset() {
    ClearTargetValue();
    updateValue = 0;
    onCompleteAction = nullptr;
    fillImage->SetFill(0);
    head->SetRotation(-90);
}

void CircleFillArea::ClearTargetValue() {
    targetValue = currentValue = 0;
}

void CircleFillArea::SetValue(float value, float duration) {
    constexpr float ShortestWithHead = 0.05f;
    if (value < targetValue)
        return Log::Warning("CircleFillArea target value is bigger than value");
    targetValue = std::min(value, 1.0f);
    head->GetObject().SetActive(targetValue > ShortestWithHead);
    if (duration > 0) {
        // From 0.2 to 0.8 in 3 seconds makes 0.2 a second.
        updateValue = (targetValue - currentValue) / duration;
        return;
    }
    currentValue = targetValue;
    ShowFill();
    // The action is taken out before it runs, so it may set a new one for the next value.
    std::exchange(onCompleteAction, nullptr)();
}

void CircleFillArea::OnUpdate(float elapseSeconds, float) {
    if (targetValue <= currentValue) return;
    currentValue = std::min(targetValue, currentValue + updateValue * elapseSeconds);
    ShowFill();
    if (currentValue < targetValue) return;
    if (currentValue >= 1) head->GetObject().SetActive(false);
    std::exchange(onCompleteAction, nullptr)();
}

void CircleFillArea::ShowFill() {
    fillImage->SetFill(currentValue);
    // A quarter with a delta of 10 turns the head to -100.
    head->SetRotation(-(currentValue * 360 + delta));
}
