// A plain button, as the toolkit has it. The game's own buttons build on it.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/ui/Selectable.h"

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
