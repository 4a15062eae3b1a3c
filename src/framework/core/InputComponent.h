// Turns a short press on an object that can be clicked into a click.
#pragma once

#include "engine/base/Geometry.h"
#include "framework/core/GameFrameworkComponent.h"

class ISimpleClick {
public:
    virtual ~ISimpleClick() = default;
    virtual void OnClickComplete() = 0;
};

class InputComponent : public GameFrameworkComponent {
public:
    void EachFrame() override;
    // The press that is followed becomes no click.
    void ClickEnd() { target = nullptr; }

private:
    static constexpr float clickDeltaAble =
        50;  // pixels that a press may move and still be a click
    Vector2 firstV;
    Ref<Component> target;  // an ISimpleClick; none when no press is followed
};
