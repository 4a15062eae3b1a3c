// The entrance button of an event or an offer on the map, as most features plug it in:
//
//   content.Add<GeneralMapTopEntranceBehaviour>(MapEntranceRow{
//       .position = CustomContentMapTopEntrancePosition::Right,
//       .assetName = "MatrixPackEntrance",
//       .remote = true,
//       .filters = {[] { return MatrixPackModel::Instance().IsActive(); }}});
//
// Its button is mostly a GeneralMapTopEntrance.
#pragma once

#include <cstdint>

#include "framework/events/CommonEventArgs.h"
#include "plugins/MapBehaviours.h"
#include "plugins/Question.h"
#include "plugins/entrances/EntranceSlot.h"
#include "plugins/entrances/MapEntranceRow.h"

class GeneralMapTopEntranceBehaviour : public MapTopEntranceBehaviour {
public:
    explicit GeneralMapTopEntranceBehaviour(MapEntranceRow row);
    bool Active() const override { return slot.IsShown(); }
    CustomContentMapTopEntrancePosition Position() const override { return row.position; }
    void OnInit(IMapTopPanel& panel, SceneObject& column) override;
    void TryInitObject(bool sendNumChangeEvent) override;
    void OnRelease() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    bool StartFlyObject() override;

    GeneralBehaviourControl* GetControl() const { return slot.GetControl(); }

private:
    void OnCommonEvent(const CommonEventArgs& event);
    void ReportChange();

    const MapEntranceRow row;
    EntranceSlot slot;
    Ref<SceneObject> column;  // none until the panel begins, and again after its release
    bool reportsArrival = false;
};

namespace EntranceFilterFactory {
// After `startTime`, up to and with `endTime`; Unix seconds.
bool TimeIsAvailable(std::int64_t startTime, std::int64_t endTime);
Filter GetTimeFilter(std::int64_t startTime, std::int64_t endTime);
}  // namespace EntranceFilterFactory
