// What features plug into the rules of the board: cooking, energy, and their own props. Merging is
// in MergeBehaviour.h.
#pragma once

#include "engine/base/Action.h"
#include "framework/steps/ProcessType.h"
#include "player/TaskPassTaskType.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/MergeBehaviour.h"
#include "plugins/Question.h"

class PropLogic;
class Transform;

// Runs as a step of the queue once an instrument has begun to cook. OnStartCooking has to end it.
class StartCookingBehaviour : public CustomContentBehaviour {
public:
    virtual int Priority() const = 0;
    virtual ProcessType Type() const = 0;
    virtual void OnStartCooking(PropLogic& instrument) = 0;
};

// Hears of the energy that is spent on the board, and where.
class EnergyConsumeBehaviour : public CustomContentBehaviour {
public:
    EnergyConsumeBehaviour(Filter active, Action<int, Transform&> callback)
        : active(std::move(active)), callback(std::move(callback)) {}
    bool Active() const override { return active(); }
    void OnEnergyConsume(int energy, Transform& source) { callback(energy, source); }

private:
    Filter active;
    Action<int, Transform&> callback;
};

// Claims props for a side board.
class IsSmallBoardPropBehaviour : public CustomContentBehaviour {
public:
    explicit IsSmallBoardPropBehaviour(Question<bool(int propID)> filter)
        : propFilter(std::move(filter)) {}
    IsSmallBoardPropBehaviour(int rangeMin, int rangeMax)
        : propFilter([=](int id) { return rangeMin <= id && id <= rangeMax; }) {}
    bool Active() const override { return true; }
    bool Accepts(int propID) const { return propFilter(propID); }

private:
    Question<bool(int)> propFilter;
};

// Rewards within a range of props come with an attachment.
class RewardWithAttachmentBehaviour : public CustomContentBehaviour {
public:
    RewardWithAttachmentBehaviour(int minPropID, int maxPropID, int attachmentID)
        : minPropID(minPropID), maxPropID(maxPropID), attachmentID(attachmentID) {}
    bool Active() const override { return true; }
    // 0 for other props.
    int GetAttachmentID(int propID) const {
        return minPropID <= propID && propID <= maxPropID ? attachmentID : 0;
    }

private:
    int minPropID, maxPropID, attachmentID;
};

// Counts what the quests of the task pass count.
class GeneralTaskPassTaskBehaviour : public CustomContentBehaviour {
public:
    virtual void UpdateTask(TaskPassTaskType type, int count, bool altMode) = 0;
};
