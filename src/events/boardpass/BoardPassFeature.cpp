/*
 * Hands the pass's table, model, panels, popups and purchase key to the feature registry. What
 * happens at run time goes through callbacks to the one SmallBoardPassModel instance, so a
 * purchase, a login and the map's preparation all act on the same state.
 */
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/boardpass/SmallBoardPassEndPanel.h"
#include "events/boardpass/SmallBoardPassMainPanel.h"
#include "events/boardpass/SmallBoardPassMapTopEntrance.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/boardpass/SmallBoardPassTaskUnit.h"
#include "plugins/Feature.h"

// The stamp card beside a board event: a few tasks with a free and a paid reward each.
// SmallBoardPassTargetBehaviour.h tells what a host event does.
void AddBoardPass(Feature& pass) {
    pass.Table<DTSmallBoardPass>();
    pass.Model<SmallBoardPassModel>();
    pass.Classes<SmallBoardPassMainPanel, SmallBoardPassTaskUnit, PassRewardCell,
                 SmallBoardPassEndPanel, SmallBoardPassMapTopEntrance,
                 SmallBoardActivityExtraEntranceHolder>();
    pass.Behaviours(SmallBoardPassBehaviours::GetCustomContentBehaviour);
    // Both conditions must hold, so an in-app key of another offer does not mark the pass as paid.
    pass.Credits(
        [](const MergeItemData& item) { return item.IsIAPKey() && item.IsSmallBoardPassKey(); },
        [](const MergeItemData&, const std::string&, bool) {
            // Only the flag is set here. The open main panel reads it again after the purchase and
            // then unlocks its rows.
            SmallBoardPassModel::Instance().SetPaid(true);
        });
    pass.OnLogin([](DateTime, DateTime) { SmallBoardPassModel::Instance().ResumePass(); });
    pass.OnMapPreparation(
        [](PendingWorks&) { SmallBoardPassModel::Instance().TryFixScheduleError20260316(); });
}
