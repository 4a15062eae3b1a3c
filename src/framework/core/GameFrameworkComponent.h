// A service of the whole game: a component on the game's root object, registered with GameManager
// and, when it has a slot there, reached through it: GameManager::Event->Fire(...).
#pragma once

#include "engine/scene/Component.h"
#include "framework/core/GameFrameworkEntry.h"

class GameFrameworkComponent : public Component {
public:
    // Registers the component. A class that overrides this calls it first.
    void WhenCreated() override;
    // A class with a slot takes it: GameManager::Take(GameManager::Event, this).
    virtual void TakeSlot() {}
};

// A component whose work is a module of the frame loop: it offers the module's operations.
template <class Module>
class ModuleComponent : public GameFrameworkComponent, public Module {
public:
    void WhenCreated() override {
        GameFrameworkComponent::WhenCreated();
        GameFrameworkEntry::Add(*this);
    }
    void WhenDestroyed() override {
        GameFrameworkEntry::Remove(*this);
        Module::Shutdown();
    }
};
