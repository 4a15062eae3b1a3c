/*
 * Hands the canoe trip's table, model, screens and entrances to the feature host, and hooks its
 * token crediting and schedule repair into it. The lambdas fetch the model when they are called,
 * not while the feature is being set up.
 */
#include "events/jungle/JungleActivityBehaviours.h"
#include "events/jungle/JungleActivityBoatUnit.h"
#include "events/jungle/JungleActivityFinishMenu.h"
#include "events/jungle/JungleActivityMainMenu.h"
#include "events/jungle/JungleEntrances.h"
#include "plugins/Feature.h"

// The canoe trip: orders and merges pay tokens, which move boats up the river stage by stage.
void AddJungle(Feature& jungle) {
    jungle.Table<DTJungleActivity>();
    jungle.Model<JungleActivityModel>();
    jungle.Classes<JungleActivityMainMenu, JungleActivityBoatUnit, JungleActivityFinishMenu,
                   JungleActivityMapTopEntrance, JungleActivityMergeBarUnit>();
    jungle.Behaviours(JungleActivityBehaviours::GetCustomContentBehaviour);
    // The first function picks the items, the second credits them: a stack of 5 tokens adds 5 to
    // the score.
    jungle.Credits([](const MergeItemData& item) { return item.IsJungleActivityToken(); },
                   [](const MergeItemData& tokens, const std::string&, bool) {
                       JungleActivityModel::Instance().AddScore(tokens.itemNum);
                   });
    jungle.OnScheduleRepair(
        [] { JungleActivityModel::Instance().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
}
