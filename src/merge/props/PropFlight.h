// A prop flies onto another one to be used there: a key into its chest, an ingredient into its pot.
//
//   PropFlight::Start(key, chest, GlobalMaskReason::KeyFly,
//                     [](PropLogic& key, PropLogic& chest) { chest.TryOpenChestWithKey(key, true);
//                     });
#pragma once

#include "engine/base/Action.h"
#include "ui/GlobalMaskReason.h"

class PropLogic;

namespace PropFlight {
// Touches wait until it is over. A prop that was not used up there goes back to its square.
void Start(PropLogic& flying, PropLogic& target, GlobalMaskReason mask,
           Action<PropLogic&, PropLogic&> arrived);
}  // namespace PropFlight
