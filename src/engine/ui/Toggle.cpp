/*
 * Switches a toggle on or off and keeps the toggles of a group in step. Clicks and both setters go
 * through Change, which asks the group whether the toggle may go off and has it switch off the
 * others. The group writes `on` of its members directly, past the rule about the last one.
 */
#include "engine/ui/Toggle.h"

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"

void Toggle::WhenCreated() {
    if (group) group->Join(*this);
    Show();
}

void Toggle::WhenDestroyed() {
    if (group) group->Leave(*this);
}

void Toggle::PointerClick(PointerEvent& event) {
    event.ignored = !IsInteractable();
    if (!event.ignored) SetOn(!on);
}

void Toggle::SetOn(bool to) {
    Change(to, true);
}
void Toggle::SetOnQuietly(bool to) {
    Change(to, false);
}

void Toggle::Change(bool to, bool tells) {
    if (to == on) return;
    const bool lastOne = group && !to && !group->allowsNone && !group->HasOtherOn(*this);
    if (lastOne) return;
    on = to;
    Show();
    // `on` is already set here, and the others tell their listeners before this toggle tells its
    // own.
    if (group && on) group->SwitchOffOthers(*this, tells);
    if (tells) onChange(on);
}

void Toggle::Show() {
    if (check) check->GetObject().SetActive(on);
}

void ToggleGroup::Join(Toggle& toggle) {
    if (toggle.group && toggle.group != this) toggle.group->Leave(toggle);
    toggle.group = this;
    if (!Contains(members, &toggle)) members.push_back(&toggle);
    if (toggle.on) SwitchOffOthers(toggle, false);
}

void ToggleGroup::Leave(Toggle& toggle) {
    std::erase_if(members, [&](auto& each) { return !each || each == &toggle; });
}

void ToggleGroup::SwitchOffOthers(const Toggle& than, bool tells) {
    // Walks a copy, because a listener may join or leave the group meanwhile.
    const auto told = members;
    for (auto& each : told) {
        if (!each || each == &than || !each->on) continue;
        each->on = false;
        each->Show();
        if (tells) each->onChange(false);
    }
}

bool ToggleGroup::HasOtherOn(const Toggle& than) const {
    return std::any_of(members.begin(), members.end(),
                       [&](auto& each) { return each && each != &than && each->on; });
}
