/*
 * Asks the UI manager for a form and runs frames until it is both available and shown.
 */
#include "tests/harness/Screens.h"

UIForm& Screens::Open(GameRun& game, const std::string& name, const Value& userData) {
    GameManager::UI->ShowUIForm(name, {}, {}, userData);
    const bool shown = game.Until([&] {
        const UIForm* form = GameManager::UI->GetUIForm(name);
        return form && form->IsAvailable() && GameManager::UI->IsShown(name);
    });
    if (!shown) throw std::runtime_error("the screen " + name + " does not open");
    game.Pass(0.5);  // its entrance
    return *GameManager::UI->GetUIForm(name);
}

// The manager's flag and the named form are separate signs; either one counts.
bool Screens::IsMasked() {
    return GameManager::UI->GlobalMaskPanelIsShown() || GameManager::UI->IsShown("GlobalMaskPanel");
}
