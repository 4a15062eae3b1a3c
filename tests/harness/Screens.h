// Opens screens in a GameRun, and tells whether the player can touch them.
//
//   auto& popup = Screens::Open<PiggyBankPopUp>(game);
#pragma once

#include <stdexcept>

#include "engine/base/Names.h"
#include "tests/harness/GameRun.h"
#include "ui/GameUIComponent.h"

namespace Screens {
// Shows a form of that name and waits until it stands; fails when it does not come.
UIForm& Open(GameRun& game, const std::string& name, const Value& userData = {});
template <class Form>
Form& Open(GameRun& game, const Value& userData = {}) {
    return dynamic_cast<Form&>(Open(game, ShortTypeName<Form>(), userData));
}
// Something blocks all touches.
bool IsMasked();
}  // namespace Screens
