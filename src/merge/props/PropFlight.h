// A prop flies onto another one to be used there: a key into its chest, an ingredient into its pot.
//
//   PropFlight::Start(key, chest, GlobalMaskReason::KeyFly,
//                     [](PropLogic& key, PropLogic& chest) { chest.TryOpenChestWithKey(key, true);
//                     });
#pragma once

#include "engine/base/Action.h"
#include "engine/motion/Tween.h"
#include "ui/GlobalMaskReason.h"

class Component;
class PropLogic;
class Square;

namespace PropFlight {
// Touches wait until it is over. A prop that was not used up there goes back to its square.
void Start(PropLogic& flying, PropLogic& target, GlobalMaskReason mask,
           Action<PropLogic&, PropLogic&> arrived, float seconds = 0.5f);
// The motion alone.
Tween Jump(const Component& flying, const Square& to, float seconds);
}  // namespace PropFlight
