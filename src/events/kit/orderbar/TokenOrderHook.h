// How orders pay the tokens of an event. It only credits the item: the event's row in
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
