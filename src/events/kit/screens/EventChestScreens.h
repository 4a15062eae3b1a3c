// The reward panels of a staged event: the chest of a stage, and that of a timed boost.
#pragma once

#include <string>

#include "rewards/panels/ChestScreens.h"

class StagedEventModel;
struct CommonEventArgs;

// Each stage may have a chest of its own: the clips "idle3" and "open3" for number 3. The figure's
// skins are named after the pictures of the stage bar, and the chest wears the one of its picture.
class EventStageChestPanel : public ClaimChestPanel {
public:
    EventStageChestPanel() : ClaimChestPanel(ownScene) {}
    virtual StagedEventModel& Event() const = 0;

protected:
    // `stage` stages are completed.
    virtual int ChestNumber(int stage) const;
    // What the open chest plays again and again; empty: it stays as it is.
    virtual std::string RestClip(int /*number*/) const { return ""; }
    void Enter() override;

private:
    std::string arrival, open, rest;
    ChestScene ownScene{};
};

// Its chest starts where the lock's gift box stood.
class EventBoostChestPanel : public ClaimChestPanel {
public:
    EventBoostChestPanel();
    virtual StagedEventModel& Event() const = 0;

    void OnInit(bool automatic) override;
    bool BlockBoardInteraction() const override { return true; }

private:
    void OnCommonEvent(const CommonEventArgs& event);
};
