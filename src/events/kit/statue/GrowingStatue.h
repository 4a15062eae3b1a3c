// A figure beside a board that grows with the main series, from level 5 on. Its clips are "idle",
// and "active1" with "idle1" for level 5, "active2" with "idle2" for level 6, and so on.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/scene/BoardPiece.h"

class Particles;
class Skeleton;
class StatueFocusHelper;
struct CommonEventArgs;

class GrowingStatue : public BoardPiece {
public:
    Ref<Skeleton> statueSpine;
    Ref<Particles> upgradeParticle;
    Ref<StatueFocusHelper> statueFocusHelper;  // may be missing
    HAS_FIELDS

    // Shows the growth to the highest level that the player has, and then runs `grown`. Below level
    // 5 it does neither, and returns false.
    bool Upgrade(Action<> grown = {});
    // Sparks and a sound.
    void Shine();

    void OnInit() override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnRelease() override;

private:
    int Growth() const;

    ActionList waiting;  // what runs when the upgrade has been shown, or was replaced
};
