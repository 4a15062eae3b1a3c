/*
 * Registers the event with the game: its table, model, screens, behaviours and the hooks through
 * which orders, rewards and schedule repair reach it. The hooks go to the one model instance, so
 * they share its saved record.
 */
#include "events/masters/MergeMastersBehaviours.h"
#include "events/masters/MergeMastersModel.h"
#include "events/masters/screens/MergeMastersEntrances.h"
#include "events/masters/screens/MergeMastersMainMenu.h"
#include "events/masters/screens/MergeMastersRankWidgets.h"
#include "events/masters/screens/MergeMastersRewardPanel.h"
#include "events/masters/screens/MergeMastersScreens.h"
#include "plugins/Feature.h"

// The cooks' guild: after the main line, orders pay points in rounds against thirty rivals.
void AddMergeMasters(Feature& masters) {
    masters.Table<DTMergeMasters>();
    masters.Model<MergeMastersModel>();
    // The order code can talk to the model through this interface without knowing the event.
    masters.Implements<MergeMastersFront, MergeMastersModel>();
    masters.Classes<MergeMastersMapTopEntrance, MergeMastersMergeTopBarUnit, MergeMastersMainMenu,
                    MergeMastersRankList, MergeMastersMainRankProp, MergeMastersTopThreePlayer,
                    MergeMastersTutorial, MergeMastersReadyPanel, MergeMastersForceEndPanel,
                    MergeMastersForceEndConfirmMenu, MergeMastersRewardPanel>();
    masters.Behaviours(MergeMastersBehaviours::GetCustomContentBehaviour);
    masters.OnMainBoardSteps(MergeMastersBehaviours::QueueRoundEndOnBoard);
    // The first function picks the items that are points, the second books them. They raise the
    // round's score by itemNum.
    masters.Credits([](const MergeItemData& item) { return item.IsMergeMastersScore(); },
                    [](const MergeItemData& points, const std::string&, bool) {
                        MergeMastersModel::Instance().AddScore(points.itemNum);
                    });
    masters.OnScheduleRepair(
        [] { MergeMastersModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
}
