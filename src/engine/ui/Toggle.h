// A button that stays on or off, and groups in which one is on at a time.
#pragma once

#include "engine/base/Listeners.h"
#include "engine/ui/Selectable.h"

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
