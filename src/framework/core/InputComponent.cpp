#include "framework/core/InputComponent.h"

#include "engine/draw/Graphic.h"
#include "engine/frame/Input.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

void InputComponent::EachFrame() {
    const Vector2 pointer = Input::PointerPosition();
    if (Input::PressBegan()) {
        const auto touched = Scene::GraphicsAt(pointer);
        auto* clickable =
            touched.empty() ? nullptr : touched.front()->GetObject().Find<ISimpleClick>();
        target = dynamic_cast<Component*>(clickable);
        firstV = pointer;
    }
    if (!target) return;
    if ((pointer - firstV).Length() > clickDeltaAble) {
        target = nullptr;
    } else if (Input::TouchCount() > 0 && Input::GetTouch(0).phase == TouchPhase::Ended) {
        Ref<Component> clicked = std::exchange(target, nullptr);
        dynamic_cast<ISimpleClick&>(*clicked).OnClickComplete();
    }
}
