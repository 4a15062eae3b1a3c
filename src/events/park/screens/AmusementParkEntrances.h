// The park outside its own screens: its button on the map, its card in the order bar, and the
// banner that says how many places are left.
#pragma once

#include "events/kit/contest/ContestEntrances.h"
#include "map/top/MapTopPopupBannerManager.h"

class MergeTaskUnitConfirmButtonV2;

// Counts down to the start first.
class AmusementParkEntrance : public ContestEntrance {
public:
    Ref<SceneObject> sleepMark, alertObj;
    HAS_FIELDS

    void OnInit() override;
    std::int64_t EndTime() const override;
    void OnButtonClicked() override;
    void OnCountdownOver() override { OnReopen(); }
    void UpdateObj() override;

protected:
    ContestPhase GetPhase() const override;
    bool HasRoundToShow() const override;
};

class AmusementParkMergeBarUnit : public ContestBarUnit {
public:
    Ref<SceneObject> sleepMark, restSlotRoot;
    Ref<Text> restSlotText;
    Ref<MergeTaskUnitConfirmButtonV2> winButton, goButton;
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
    ContestPhase GetPhase() const override;
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;
};

// Its data: the kind of banner, the places left, and all places.
class AmusementParkPopupBanner : public MapTopPopupBanner {
public:
    std::vector<Ref<SceneObject>> infos;  // one for each kind
    Ref<Text> restPlayerNumText;
    HAS_FIELDS

    void OnInit(const Values& taskData) override;
};
