// How merges pay the tokens of an event. It only credits the item: the event's row in
// Feature::Credits turns it into score.
#pragma once

#include "plugins/MergeBehaviour.h"
#include "plugins/OrderBehaviours.h"
#include "plugins/Question.h"
#include "tables/items/MergeItemData.h"

struct TokenMergeRow {
    ProcessType type{};
    int priority = 0;  // the largest first
    Filter isActive;
    Question<MergeItemData(int mergeScore)> tokens;
    Action<int> onCredited{};               // hears the merge's score
    MergeBarUnitBehaviour* unit = nullptr;  // where the tokens fly
};

// While the event is active a merge on the main board pays its score (DTGeneralMergeScore).
class TokenMergeHook : public MergeBehaviour {
public:
    explicit TokenMergeHook(TokenMergeRow row) : row(std::move(row)) {}

    bool Active() const override { return row.isActive(); }
    int Priority() const override { return row.priority; }
    ProcessType Type() const override { return row.type; }
    void OnPropMerged(const MergedProp& merged) override;

private:
    const TokenMergeRow row;
};
