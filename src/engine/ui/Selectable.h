// Can be switched off, by itself or by a group above it, and shows its state as a tint.
#pragma once

#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Pointer.h"

class Selectable : public Component, public PointerListener {
public:
    enum class State { Normal, Pressed, Disabled };
    bool interactable = true;
    // Its own switch and that of every group above.
    bool IsInteractable() const;
    State GetState() const { return state; }

    Ref<Graphic> targetGraphic;  // the first graphic on the object when none is bound
    bool tints = true;
    Colour normalTint{1, 1, 1, 1}, pressedTint{0.9f, 0.9f, 0.9f, 1},
        disabledTint{0.75f, 0.75f, 0.75f, 0.6f};

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void WhenEnabled() override;
    void EachFrame() override;
    FIELDS(Selectable, interactable, targetGraphic | MayBeMissing, tints, normalTint, pressedTint,
           disabledTint)

protected:
    virtual void ShowState(State state, bool instant);

private:
    void RefreshState(bool instant);
    State state = State::Normal;
    bool pressed = false;
};
