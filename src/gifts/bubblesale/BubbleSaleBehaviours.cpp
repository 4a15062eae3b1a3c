/*
 * Decides from the schedule, the player's level and the last recorded popup whether the sale is on
 * and whether to announce it. The entrance and the popup are added with these functions as
 * filters, so the answer is worked out when a filter is asked and not when the content is
 * collected.
 */
#include "gifts/bubblesale/BubbleSaleBehaviours.h"

#include "gifts/bubblesale/DTBubbleSale.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"
#include "tables/DataTableComponent.h"

const BubbleSaleSchedule* BubbleSaleBehaviours::CurrentSchedule() {
    return TableOrEmpty<DTBubbleSale>().GetCurrentSchedule();
}

// Level 7 itself is enough, but there must also be a current row.
bool BubbleSaleBehaviours::BubbleSaleAvailable() {
    constexpr int unlockLevel = 7;
    return GameManager::PlayerData->GetAnimLevel() >= unlockLevel && CurrentSchedule();
}

// Announces a sale once: with 5 recorded and sale 9 running, 5 < 9 lets the popup through, and
// opening it records 9, so 9 < 9 stops it. This needs later sales to have higher ids. The
// availability test comes first because it rules out a null schedule.
bool BubbleSaleBehaviours::BubbleSaleNeedPopup() {
    return BubbleSaleAvailable() && MergeModel::Instance().GetRecentBubbleSalePopupScheduleID() <
                                        CurrentSchedule()->scheduleID;
}

void BubbleSaleBehaviours::GetCustomContentBehaviour(CustomContentBehaviourCollection& content) {
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.assetName = "BubbleSaleEntrance", .filters = {BubbleSaleAvailable}});
    content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = ProcessType::BubbleSalePopup,
                                                      .priority = 491,
                                                      .panelName = "BubbleSalePanel",
                                                      .isPack = true,
                                                      .maxPackPopupLimit = 2,
                                                      .maxPopupLimit = 2,
                                                      .filters = {BubbleSaleNeedPopup}});
}
