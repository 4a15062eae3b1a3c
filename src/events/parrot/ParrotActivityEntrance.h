// The hungry chicks on the map. Before the start it counts down to that; afterwards to the end, and
// a tap starts a run that no popup has started yet.
#pragma once

#include <string>

#include "plugins/entrances/GeneralMapTopEntrance.h"

struct ParrotActivityScheduleData;

class ParrotActivityEntrance : public GeneralMapTopEntrance {
public:
    std::string waitingPanelName, readyPanelName;
    Ref<SceneObject> AlertObj;  // a stage can be claimed
    HAS_FIELDS

    void OnInit() override;
    void OnReopen() override;
    std::string PopupPanelName() const override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void OnCountdownOver() override;
    void UpdateObj() override;

private:
    void ChooseSchedule();

    const ParrotActivityScheduleData* schedule =
        nullptr;           // the announced one, else the running one
    bool waiting = false;  // it is the announced one
};
