// How a board event hosts the pass. It adds one of these in its provider:
//
//   content.Add<SmallBoardPassTargetBehaviour>(PassHost{
//       .activityName = "FarmActivity",
//       .isActivityActive = [] { return !Farm().Ended(); },
//       .getCurrentScheduleID = [] { return Farm().ScheduleID(); },
//       .getDays = [](int scheduleID) { return ...; },
//       .isPropCollected = [](int propID) { return Farm().PropIsCollected(propID); },
//       .debugPropItemType = 17});
//
// It also calls SmallBoardPassModel::UpdateType1Tasks when a prop is got for the first time, has a
// SmallBoardActivityExtraEntranceHolder in its board's layout, and calls
// SmallBoardPassBehaviours::TryPopupOverBoard once its board has opened.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "player/saves/SeasonDays.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/Question.h"

struct SmallBoardPassTask;

struct PassHost {
    std::string activityName;
    Question<bool()> isActivityActive;
    Question<int()> getCurrentScheduleID;
    Question<SeasonDays(int scheduleID)> getDays;  // none without such a schedule
    Question<bool(int propID)> isPropCollected;
    int debugPropItemType = -1;
    // Only for a host that counts something, and the item that stands for the count.
    Question<int()> getType2Progress{};
    Question<int()> getType2ItemID{};
};

class SmallBoardPassTargetBehaviour : public CustomContentBehaviour {
public:
    explicit SmallBoardPassTargetBehaviour(PassHost host) : host(std::move(host)) {}
    // Null when no event of that name is in the game.
    static const SmallBoardPassTargetBehaviour* GetTarget(const std::string& activityName);

    bool Active() const override { return host.isActivityActive(); }
    int CurrentScheduleID() const { return host.getCurrentScheduleID(); }
    SeasonDays GetDays(int scheduleID) const { return host.getDays(scheduleID); }
    int Type2ItemID() const { return host.getType2ItemID ? host.getType2ItemID() : -1; }
    int DebugPropItemType() const { return host.debugPropItemType; }
    // The host is in that run, up to and with its last second.
    bool IsAvailable(int scheduleID) const;
    // None for a kind of task that this host does not serve.
    std::optional<int> TryGetTaskProgress(const SmallBoardPassTask& task) const;

private:
    const PassHost host;
};
