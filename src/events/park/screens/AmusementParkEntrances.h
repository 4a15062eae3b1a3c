// The park outside its own screens: its button on the map, its card in the order bar, and the
// banner that says how many places are left.
#pragma once

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class MergeTaskUnitConfirmButtonV2;

// Counts down to the start, then to the end, and stays beyond it for an unsettled stage.
class AmusementParkEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> sleepMark, lastChanceGO, alertObj;
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void OnCountdownOver() override;
    void UpdateObj() override;
};

class AmusementParkMergeBarUnit : public ProgressBarUnit {
public:
    Ref<SceneObject> sleepMark, restSlotRoot;
    Ref<Text> restSlotText;
    Ref<MergeTaskUnitConfirmButtonV2> winButton, goButton;
    Ref<SceneObject> lastChanceInfo;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;
    void OnUnspawn() override;

protected:
    CommonEventType StatusEvent() const override {
        return CommonEventType::TaskUnitExtraActivityStateChange;
    }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    std::string TokenIcon() const override { return "ItemAtlas[1701]"; }
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;
    void OnCountdownOver() override;
};

// Its data: the kind of banner, the places left, and all places.
class AmusementParkPopupBanner : public MapTopPopupBanner {
public:
    std::vector<Ref<SceneObject>> infos;  // one for each kind
    Ref<Text> restPlayerNumText;
    HAS_FIELDS

    void OnInit(const Values& taskData) override;
};
