/*
 * Turns a milestone's tier into a skin and starts the looping idle clip.
 */
#include "events/airdrop/screens/Helicopter.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/motion/Skeleton.h"

void ShowHelicopter(Skeleton& helicopter, int tier) {
    // Skin numbers run against the tiers: tier 1 wears helicopter3, tier 3 helicopter1.
    helicopter.SetSkin(Format("helicopter{0}", 4 - std::clamp(tier, 1, 3)));
    helicopter.PlayClip("idle", true);
}
