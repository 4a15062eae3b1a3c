// The two ways into the bingo: from the map and from the order bar. Both show the time left, and a
// red dot while a cell can be turned.
#pragma once

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class WC26ActivityMergeBarUnit : public ProgressBarUnit {
public:
    // The bingo menu; in the schedule that carries the team rank, the rank once the bingo has
    // nothing left to give.
    static std::string GetClickPopupPanelName();

    void OnSpawn(const Value& unitData) override;

private:
    CommonEventType StatusEvent() const override { return CommonEventType::None; }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    std::string TokenIcon() const override;
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;
    void OnCountdownOver() override;
};

class WC26ActivityMapTopEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> redPoint;
    HAS_FIELDS

    std::string PopupPanelName() const override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void UpdateObj() override;
};
