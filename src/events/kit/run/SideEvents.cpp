/*
 * Lets a board event take part in the shared boost and the board pass by giving each of them a
 * view of the event's model. The boost gets an object that answers its questions from the model,
 * and the pass gets a set of callbacks. Both read the live model when they are called, so the
 * model must outlive the collection that they are added to.
 */
#include "events/kit/run/SideEvents.h"

#include "events/boardboost/SmallBoardBoostV2CommonBehaviour.h"
#include "events/boardpass/SmallBoardPassTargetBehaviour.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/run/EventTables.h"
#include "merge/props/PropLogic.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "tables/items/MergeItemData.h"

namespace {
class BoostHost : public SmallBoardBoostV2CommonBehaviour {
public:
    explicit BoostHost(BoardEventModel* event) : event(*event) {}

    ::MergeComponentType MergeComponentType() const override { return event.Traits().board; }
    int MainSeriesID() const override { return event.Traits().sharedBoost.series; }
    int ConfigGroupID() const override { return event.Traits().sharedBoost.group; }
    bool IsCurrentScheduleAvailable() const override {
        return event.Schedule() && event.ScheduleID() >= event.Traits().sharedBoost.firstSchedule;
    }
    std::int64_t EndTime() const override { return event.EndTime(); }
    bool GetPropsEverGot(int propID) const override { return event.PropIsCollected(propID); }

    // Gathers what is on the board, what those props still carry, what is queued and what the
    // event itself adds, all in one count by prop, from which PotentialsOf then works.
    ByProp CalculatePropPotentialBeforeMerge(int propID) const override {
        ByProp held;
        for (const PropLogic* prop : LiveBoard::Props()) {
            // Skips the prop together with the rewards it carries.
            if (event.IsUnderCloud(*prop)) continue;
            ++held[prop->propId];
            // A carried stack of 5 adds 5 with countsPieces, and 1 without it.
            for (const MergeItemData& carried : prop->notYetGetRewardList)
                held[carried.itemID] +=
                    event.Traits().sharedBoost.countsPieces ? carried.itemNum : 1;
        }
        for (const int queued : event.QueuedProps()) ++held[queued];
        const std::vector<int>& series = event.MainSeries();
        // A negative level would turn into a huge size_t, so the one bound below catches it too
        // and passes 0.
        const auto level = static_cast<std::size_t>(event.LevelOf(propID));
        event.CountComingProps(level < series.size() ? series[level] : 0, held);
        return PotentialsOf(held, propID);
    }

private:
    BoardEventModel& event;
};
}  // namespace

void SideEvents::Add(CustomContentBehaviourCollection& content, BoardEventModel& model) {
    BoardEventModel* event = &model;
    // Group 0 means no shared boost; the pass is added either way.
    if (model.Traits().sharedBoost.group != 0) content.Add<BoostHost>(event);
    content.Add<SmallBoardPassTargetBehaviour>(
        PassHost{.activityName = model.Traits().Named(),
                 .isActivityActive = [event] { return !event->Ended(); },
                 .getCurrentScheduleID = [event] { return event->ScheduleID(); },
                 .getDays =
                     [event](int scheduleID) {
                         return SeasonDays::Of(event->Table().GetSchedule(scheduleID));
                     },
                 .isPropCollected = [event](int propID) { return event->PropIsCollected(propID); },
                 .debugPropItemType = static_cast<int>(model.Traits().propType)});
}
