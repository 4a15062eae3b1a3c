// Things to press: buttons, toggles and sliders, as the toolkit has them. The game's own buttons
// build on these.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Transform.h"

// Can be switched off, by itself or by a group above it, and shows its state as a tint.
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

class Button : public Selectable {
public:
    // Its owner binds one action; others (a tutorial) listen beside it and survive a new binding.
    void Bind(Action<> action) { bound = std::move(action); }
    void Unbind() { bound = nullptr; }
    Listeners<> onClick;

    void PointerClick(PointerEvent& event) override;
    // Runs the bound action and the listeners as a click would, when active and interactable.
    void Press();

protected:
    void RunClick();

private:
    Action<> bound;
};

class ToggleGroup;

class Toggle : public Selectable {
public:
    bool IsOn() const { return on; }
    void SetOn(bool to);  // tells its listeners when it changes, also when set by code
    void SetOnQuietly(bool to);
    Listeners<bool> onChange;
    Ref<Graphic> check;      // shown while on
    Ref<ToggleGroup> group;  // one on at a time; ToggleGroup::Join changes it later
    void PointerClick(PointerEvent& event) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    FIELDS_AFTER(Toggle, Selectable, check | MayBeMissing, group | MayBeMissing, on)

private:
    friend class ToggleGroup;
    void Change(bool to, bool tells);
    void Show();
    bool on = false;
};

// Keeps one of its toggles on: switching one on switches the others off, and the last one cannot be
// switched off unless `allowsNone`.
class ToggleGroup : public Component {
public:
    bool allowsNone = false;
    void Join(Toggle& toggle);
    void Leave(Toggle& toggle);
    FIELDS(ToggleGroup, allowsNone)

private:
    friend class Toggle;
    void SwitchOffOthers(const Toggle& than, bool tells);
    bool HasOtherOn(const Toggle& than) const;
    std::vector<Ref<Toggle>> members;
};

// A number between two ends, from left to right.
class Slider : public Selectable {
public:
    float GetValue() const { return value; }
    void SetValue(float to);  // kept between low and high; tells its listeners
    void SetValueQuietly(float to);
    float low = 0, high = 1;
    bool whole = false;
    Listeners<float> onChange;
    Ref<Transform> fill;    // reaches over its parent as far as the value; a filled image is filled
    Ref<Transform> handle;  // moves along its parent
    bool WantsDrag() const override { return true; }
    void PointerDown(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void WhenCreated() override;
    FIELDS_AFTER(Slider, Selectable, low, high, whole, fill | MayBeMissing, handle | MayBeMissing,
                 value)

private:
    void Show();
    void Follow(const PointerEvent& event);
    float value = 0;
};
