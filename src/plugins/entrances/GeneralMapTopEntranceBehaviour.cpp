/*
 * Shows or hides a feature's entrance on the map as its filters answer. OnInit must come first,
 * since TryInitObject does nothing without a column; a listed common event runs TryInitObject
 * again. The slot does the loading and reports back through two callbacks, which drive the panel's
 * loading mark and the change event.
 */
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "plugins/popups/PopupStep.h"
#include "tables/reading/DayWindow.h"

GeneralMapTopEntranceBehaviour::GeneralMapTopEntranceBehaviour(MapEntranceRow entrance)
    : row(std::move(entrance)) {
    // The panel stands above the column, and may be gone when a late load ends.
    slot.whenLoading = On(this, [this](bool begins) {
        auto* panel = column ? column->FindAbove<IMapTopPanel>() : nullptr;
        if (panel) {
            if (begins) {
                panel->AddLoading();
            } else {
                panel->RemoveLoading();
            }
        }
    });
    slot.whenLoaded = On(this, [this] {
        if (reportsArrival) ReportChange();
    });
}

void GeneralMapTopEntranceBehaviour::OnInit(IMapTopPanel&, SceneObject& place) {
    // A second call would subscribe again, so it is ignored until OnRelease has cleared the
    // column.
    if (column) return;
    column = &place;
    if (!row.commonEventTypeToListen.empty())
        GameManager::Event->Subscribe<CommonEventArgs>(
            On(this, &GeneralMapTopEntranceBehaviour::OnCommonEvent));
}

void GeneralMapTopEntranceBehaviour::TryInitObject(bool sendNumChangeEvent) {
    if (!column) return;
    if (!AllPass(row.filters)) {
        // The change is reported only if Hide answers true, so failing filters do not fire the
        // event at each call.
        if (slot.Hide()) ReportChange();
        return;
    }
    const std::string name = Modified(row.assetName, row.assetNameModifiers);
    // A missing asset leaves the slot as it is; another call has to show the entrance once the
    // download is there.
    if (!IsReadyOrOnItsWay(name, row.remote)) return;
    // Set before Show, because whenLoaded reads it when the load ends.
    reportsArrival = sendNumChangeEvent;
    slot.Show(name, *column);
}

void GeneralMapTopEntranceBehaviour::OnRelease() {
    if (GameManager::Event)
        GameManager::Event->Unsubscribe<CommonEventArgs>(
            On(this, &GeneralMapTopEntranceBehaviour::OnCommonEvent));
    slot.Release();
    column = nullptr;
}

void GeneralMapTopEntranceBehaviour::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    slot.OnUpdate(elapseSeconds, realElapseSeconds);
}

bool GeneralMapTopEntranceBehaviour::StartFlyObject() {
    // What would fly into a hidden entrance waits until it can be seen.
    return Active() && GetControl()->OnFlyObject();
}

void GeneralMapTopEntranceBehaviour::OnCommonEvent(const CommonEventArgs& event) {
    if (std::ranges::count(row.commonEventTypeToListen, event.Type)) TryInitObject(true);
}

void GeneralMapTopEntranceBehaviour::ReportChange() {
    GameManager::Event->Fire(MapTopEntranceNumberChangeEventArgs{this});
}

bool EntranceFilterFactory::TimeIsAvailable(std::int64_t startTime, std::int64_t endTime) {
    return DayWindow::Holds(startTime, endTime, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::End);
}

Filter EntranceFilterFactory::GetTimeFilter(std::int64_t startTime, std::int64_t endTime) {
    // Both times are copied, but the clock is read at each call, so one filter can open and close
    // later.
    return [=] { return TimeIsAvailable(startTime, endTime); };
}
