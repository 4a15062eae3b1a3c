// Whether the bubble sale runs, and how it shows on the map.
#pragma once

class CustomContentBehaviourCollection;
struct BubbleSaleSchedule;

namespace BubbleSaleBehaviours {
// Null between sales.
const BubbleSaleSchedule* CurrentSchedule();
bool BubbleSaleAvailable();
bool BubbleSaleNeedPopup();
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
}  // namespace BubbleSaleBehaviours
