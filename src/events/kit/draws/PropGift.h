// A prop that is the player's at once, and appears when its picture has flown to its square.
//
//   const PropGift gift = PropGift::Give(propID);
//   Showing().AtEnd(Always([gift] { gift.Reveal(); }));
//   Showing().Own(gift.FlyHome(icon, 0.35f, "FX_Prop_Ground_FromStorage"));
#pragma once

#include <string>

#include "engine/motion/Sequence.h"
#include "engine/scene/Transform.h"
#include "merge/props/PropLogic.h"

struct PropGift {
    int propID = 0;
    Ref<PropLogic> prop;  // none: the main board had no room, and it waits beside it

    static PropGift Give(int propID);
    // The icon flies to where the prop is, and vanishes as that appears, with an effect if it is on
    // the board.
    Sequence FlyHome(Transform& icon, float seconds, const std::string& landingEffect) const;
    // Shows the prop. Must be called however the screen ends; further calls do nothing.
    void Reveal() const;
};
