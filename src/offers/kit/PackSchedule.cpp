/*
 * Finds the running row of a schedule and the next moment at which one starts or ends, and brings
 * a pack's popup into the step queue when its run begins on an open map.
 */
#include "offers/kit/PackSchedule.h"

#include <algorithm>

#include "framework/steps/ProcessComponent.h"
#include "map/MapTopPanelManager.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/MapBehaviours.h"
#include "tables/reading/DayWindow.h"
#include "ui/GameUIComponent.h"

const PackScheduleData* PackSchedule::GetSchedule(const std::vector<PackScheduleData>& rows,
                                                  std::int64_t now) {
    return DayWindow::First(rows, now, Edges::Both);
}

std::int64_t PackSchedule::GetNextBoundary(const std::vector<PackScheduleData>& rows,
                                           std::int64_t now) {
    // For a run from 100 whose EndTimestamp is 200, the moment 100 gives 200, because a boundary
    // must lie strictly later. At 200 that row has none left.
    std::int64_t next = DayWindow::Never;
    for (const PackScheduleData& row : rows)
        for (const std::int64_t boundary : {row.StartTimestamp(), row.EndTimestamp()})
            if (boundary > now) next = std::min(next, boundary);
    return next;
}

void PackSchedule::QueueOnOpenMap(ProcessType popup) {
    if (!GameManager::UI->IsInMapTopPanel() || GameManager::Process->GetProcessInfo(popup)) return;
    for (auto* behaviour :
         CustomContentBehaviourCollection::Instance().GetActiveBehaviours<MapTopPopupBehaviour>()) {
        if (behaviour->Type() != popup) continue;
        // A queue that was emptied, as on the way to an event's board, goes on only when it is told.
        const bool isIdle = GameManager::Process->Count() == 0;
        // The count was read before this call, since afterwards it would include the new step and
        // the queue would never look idle.
        GameManager::Process->Register(popup, behaviour->Priority(), Always([=] {
                                           if (auto* map = MapTopPanelManager::Find())
                                               return behaviour->MapTopPopup(*map);
                                           // The map may be gone when the turn comes; the step
                                           // then ends itself, or the queue would go on waiting
                                           // for it.
                                           GameManager::Process->EndProcess(popup);
                                       }));
        if (isIdle) GameManager::Process->ExecuteProcess();
        return;
    }
}
