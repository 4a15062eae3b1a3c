/*
 * Notes what lies under the pointer when a press begins, drops it once the pointer strays, and
 * clicks it when the first touch ends.
 */
#include "framework/core/InputComponent.h"

#include "engine/frame/Input.h"
#include "framework/util/screen/ScreenPositionUtil.h"

void InputComponent::EachFrame() {
    const Vector2 pointer = Input::PointerPosition();
    if (Input::PressBegan()) {
        target =
            dynamic_cast<Component*>(ScreenPositionUtil::RaycastFindClick<ISimpleClick>(pointer));
        firstV = pointer;
    }
    if (!target) return;
    if ((pointer - firstV).Length() > clickDeltaAble) {
        target = nullptr;
    } else if (Input::TouchCount() > 0 && Input::GetTouch(0).phase == TouchPhase::Ended) {
        // Emptied first, so the press is over even if the click throws.
        Ref<Component> clicked = std::exchange(target, nullptr);
        dynamic_cast<ISimpleClick&>(*clicked).OnClickComplete();
    }
}
