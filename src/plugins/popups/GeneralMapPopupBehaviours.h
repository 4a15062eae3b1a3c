// The popups of the map that most features plug in.
#pragma once

#include <cstdint>

#include "plugins/MapBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "plugins/popups/UnclaimedRewards.h"

class GeneralMapTopPopupBehaviour : public MapTopPopupBehaviour {
public:
    explicit GeneralMapTopPopupBehaviour(PopupRow row) : row(std::move(row)) {}
    bool Active() const override { return true; }
    int Priority() const override { return row.priority; }
    ProcessType Type() const override { return row.type; }
    void MapTopPopup(IMapTopPanel& panel) override;

protected:
    const PopupRow row;
};

// Hands out what the player won and did not collect. It counts as a pack, and as one of two popups.
class GeneralUnclaimRewardPanelPopup : public MapTopPopupBehaviour {
public:
    explicit GeneralUnclaimRewardPanelPopup(UnclaimedRewardRow row) : row(std::move(row)) {}
    bool Active() const override { return AllPass(row.filters); }
    int Priority() const override { return row.priority; }
    ProcessType Type() const override { return row.type; }
    void MapTopPopup(IMapTopPanel& panel) override;

private:
    const UnclaimedRewardRow row;
};

// Says that an event has ended: within half an hour to everybody, within two days to those who
// still have something to claim. Later the event ends in silence.
class EXCVStyleEndMapTopPopupBehaviour : public MapTopPopupBehaviour {
public:
    struct Ending {
        Question<std::int64_t()> getActivityEndTimeStamp;  // Unix seconds
        Question<int()> getRewardToClaimCount;
        Action<> onSilentEnd{};
    };
    EXCVStyleEndMapTopPopupBehaviour(PopupRow row, Ending ending)
        : row(std::move(row)), ending(std::move(ending)) {}
    bool Active() const override { return true; }
    int Priority() const override { return row.priority; }
    ProcessType Type() const override { return row.type; }
    void MapTopPopup(IMapTopPanel& panel) override;

private:
    bool IsStillNews() const;
    const PopupRow row;
    const Ending ending;
};
