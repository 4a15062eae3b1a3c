// What the player is offered on leaving an energy offer without taking it: one thing at a time,
// another one at the next occasion.
#pragma once

#include "engine/base/Action.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/Question.h"

class EnergyPackLeaveWithoutPurchaseBehaviour : public CustomContentBehaviour {
public:
    // Without a handler it is always active. The smallest priority comes first.
    EnergyPackLeaveWithoutPurchaseBehaviour(Filter activityHandler, Action<> action, int priority)
        : priority(priority),
          activityHandler(std::move(activityHandler)),
          action(std::move(action)) {}
    bool Active() const override { return !activityHandler || activityHandler(); }
    void Invoke() { action(); }

    // Makes the next offer and answers whose it was. None when all had their turn: then half an
    // hour passes without any.
    static EnergyPackLeaveWithoutPurchaseBehaviour* TryTriggerRecommendedBehaviour();
    // Begins with the first one again.
    static void ResetLoopingIndex();

    const int priority;

private:
    const Filter activityHandler;
    const Action<> action;
};
