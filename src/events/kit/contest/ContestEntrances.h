// The ways into a contest. Both count down its days, and say "Last chance!" while a round outlives
// them.
#pragma once

#include "events/kit/contest/Contests.h"
#include "events/kit/orderbar/ProgressBarUnit.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

// Its button on the map, which leaves after the end once no result is to be seen any more.
class ContestEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> lastChanceGO;
    HAS_FIELDS

    void OnCountdownOver() override { UpdateObj(); }
    void UpdateObj() override;

protected:
    virtual ContestPhase GetPhase() const = 0;
    // A round has begun, and the player has not seen its result.
    virtual bool HasRoundToShow() const = 0;
};

// Its card in the order bar.
class ContestBarUnit : public ProgressBarUnit {
public:
    Ref<SceneObject> lastChanceInfo;
    HAS_FIELDS

protected:
    virtual ContestPhase GetPhase() const = 0;
    void Refresh(bool skipAnim) override;
    void OnCountdownOver() override;
};
