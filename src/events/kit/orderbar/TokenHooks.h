// How orders and merges pay the tokens of an event. Both only credit the item: the event's row in
// Feature::Credits turns it into score.
#pragma once

#include <optional>

#include "merge/orders/MergeTaskData.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/OrderBehaviours.h"
#include "tables/items/MergeItemData.h"

// While the event is active every order card shows one more reward, and pays it with the order:
//
//   content.Add<TokenOrderHook>(IsRunning, [](const MergeTaskData& order) {
//       return Model().Tokens(order.Score2);
//   });
class TokenOrderHook : public MergeTaskRewardBehaviour {
public:
    using Tokens = Question<std::optional<MergeItemData>(const MergeTaskData&)>;

    TokenOrderHook(Filter isActive, Tokens tokensOf)
        : isActive(std::move(isActive)), tokensOf(std::move(tokensOf)) {}

    bool Active() const override { return isActive(); }
    std::optional<MergeItemData> GetExtraMergeItemData(const MergeTaskData& order) const override {
        return tokensOf(order);
    }

private:
    const Filter isActive;
    const Tokens tokensOf;
};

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
