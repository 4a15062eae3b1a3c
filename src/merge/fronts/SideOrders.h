// Orders beside the main line, which other features hand out. Without them: there are none.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/core/Front.h"

// An order that pays in points of its feature.
struct SideOrder {
    int id = 0;
    std::string recipeIDString;
    int points = 0;
    int activityScore = 0;
    int activityScore2 = 0;
    int taskStar = 0;
    int headID = 0;
};

class SideOrders : public Front<SideOrders> {
public:
    // Every order that a round of the merge masters can have.
    virtual std::vector<SideOrder> MergeMastersOrders() const { return {}; }
    // The open orders of the round, while one runs. They stand in for the main line.
    virtual std::optional<std::vector<int>> MergeMastersRound() const { return std::nullopt; }
    virtual void OnMergeMastersOrderFinished(int /*orderID*/) {}
    virtual bool IsMergeMastersOrderCompleted(int /*orderID*/) const { return false; }
    virtual bool MergeMastersRoundShouldEnd() const { return false; }
    // The order that a stacked pack has chosen.
    virtual bool IsStackedPackOrder(int /*orderID*/) const { return false; }
    // An order has become time-limited, and the popup that says so is still to come.
    virtual bool IsTimeLimitedStartPanelWaiting() const { return false; }
    // The story order that the player has now.
    virtual std::optional<SideOrder> CurrentMurmelOrder() const { return std::nullopt; }
    // What the story's orders pay in all, from this one on.
    virtual int MurmelCoinsFromOrder(int /*orderID*/) const { return 0; }
};
