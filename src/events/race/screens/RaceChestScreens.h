// The chests of the race.
#pragma once

#include "events/kit/contest/ContestChestPanel.h"
#include "events/race/RaceActivityV2Model.h"

// Gold, silver or bronze, for the rank in a round.
class RaceActivityV2ChestRewardPanel : public ContestChestPanel {
public:
    RaceActivityV2ChestRewardPanel() : ContestChestPanel(0.6f, 0.6f) {}

protected:
    int ChestIndex() const override {
        return RaceActivityV2Model::Instance().Data.lastRoundPlayerRank;
    }
};

// After the 4th, 8th and 12th round; it jumps from its spot on the road while that is open.
class RaceActivityV2OverallChestRewardPanel : public ContestChestPanel {
public:
    static inline std::optional<Vector2> externalChestStartPos;  // for the next showing only

    RaceActivityV2OverallChestRewardPanel() : ContestChestPanel(0.8f, 1) {}

protected:
    Vector2 StartPosition() const override {
        return std::exchange(externalChestStartPos, {})
            .value_or(ContestChestPanel::StartPosition());
    }
    int ChestIndex() const override {
        switch (RaceActivityV2Model::Instance().Data.round) {
            case 0:  // the last chest ends the race
            case 13:
                return 4;
            case 9:
                return 5;
            default:
                return 6;
        }
    }
};
