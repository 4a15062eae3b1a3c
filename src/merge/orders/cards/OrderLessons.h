// What the tutorial teaches on the cards of the first orders.
#pragma once

class MergeTaskUnit;

namespace OrderLessons {
bool ExplainsTargets(int orderId);
void ExplainTargets(const MergeTaskUnit& card);
void PointAtClaim(const MergeTaskUnit& card);  // once the order can be served
void OnFirstTargetTapped();
void OnClaimed(int orderId);
}  // namespace OrderLessons
