// The popups at the end of an event's board, and at the end of its days.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/panels/EXCVStyleEndAndUnclaimedRewardPanel.h"
#include "tables/items/MergeItemData.h"
#include "ui/popups/Popup.h"

class BoardEventModel;
class DelayButton;
class SceneObject;
class StagedEventModel;
class Value;

// The last step or prop is reached; the back key leaves it alone. It speaks of what comes next on the
// board, so it goes when the event ends.
class EventCongratulationPanel : public Popup {
public:
    Ref<DelayButton> continueButton;
    HAS_FIELDS

    virtual BoardEventModel& Event() const = 0;
    void OnEscapeBtnClicked() override {}
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}  // OnUpdate sees it, as any other end

private:
    bool isClosing = false;
};

// Says whether the board was won. Leaving it settles the run, and lists what that paid.
class EventEndPanel : public Popup {
public:
    Ref<DelayButton> seeUButton;
    Ref<SceneObject> winTextRoot, winCG, loseTextRoot, loseCG;
    HAS_FIELDS

    virtual StagedEventModel& Event() const = 0;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

// Settles the run as it opens, and lists the rewards itself.
class EventEndAndUnclaimedPanel : public EXCVStyleEndAndUnclaimedRewardPanel {
public:
    virtual BoardEventModel& Event() const = 0;

protected:
    bool CanOpen() override;
    std::vector<MergeItemData> ClaimUnclaimedRewards() override;
};
