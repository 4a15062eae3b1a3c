// Buys, in one go, all steps that the coins pay for from a given one on. There is no zoom and no
// story: the area is loaded anew behind a curtain, and one panel shows all rewards.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "tables/items/MergeItemData.h"

struct DecorateItem;

namespace DecorationOneClickHelper {
inline constexpr int ShowOneClickMinStepCount = 2;

// In the table's order, without those that are done, up to the first that is too dear.
std::vector<const DecorateItem*> CollectAffordableStepsFrom(const DecorateItem& fromItem);
int GetOneClickCost(const DecorateItem& fromItem);
bool CanShowOneClick(const DecorateItem& fromItem);
// Their rewards, one entry for each kind of thing.
std::vector<MergeItemData> CollectPreviewRewardsFrom(const DecorateItem& fromItem);
void TryOneClickDecorate(const DecorateItem& fromItem, Action<> onComplete = {});
}  // namespace DecorationOneClickHelper
