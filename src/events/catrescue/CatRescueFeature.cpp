/*
 * Registers the parts of the cat rescue with the game: its table, model, screen classes and
 * behaviours. It also routes earned tokens into the model's score and gives schedule repair a way
 * to reach the model.
 */
#include "events/catrescue/CatRescueActivityBehaviours.h"
#include "events/catrescue/CatRescueActivityBowl.h"
#include "events/catrescue/CatRescueActivityFinishMenu.h"
#include "events/catrescue/CatRescueActivityMainMenu.h"
#include "events/catrescue/CatRescueEXCVStyleStageRewardRow.h"
#include "events/catrescue/CatRescueEntrances.h"
#include "plugins/Feature.h"

// The cat up a tree: orders and merges pay fish, which coax it down stage by stage.
void AddCatRescue(Feature& rescue) {
    rescue.Table<DTCatRescueActivity>();
    rescue.Model<CatRescueActivityModel>();
    rescue.Classes<CatRescueActivityMainMenu, CatRescueEXCVStyleStageRewardRow,
                   CatRescueActivityBowl, CatRescueActivityTutorial, CatRescueActivityFinishMenu,
                   CatRescueActivityMapTopEntrance, CatRescueActivityMergeBarUnit>();
    rescue.Behaviours(CatRescueActivityBehaviours::GetCustomContentBehaviour);
    // The first function picks the items that belong to this event, the second books them.
    rescue.Credits([](const MergeItemData& item) { return item.IsCatRescueActivityToken(); },
                   [](const MergeItemData& tokens, const std::string&, bool) {
                       // The whole stack counts: an itemNum of 5 passes 5 to AddScore.
                       CatRescueActivityModel::Instance().AddScore(tokens.itemNum);
                   });
    // The model is fetched when the repair runs, not while the feature is being registered.
    rescue.OnScheduleRepair(
        [] { CatRescueActivityModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
}
