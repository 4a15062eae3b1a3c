// The two ways to the puzzle. Both show how many pieces the player holds.
#pragma once

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

class JigsawActivityMapTopEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> alertObj;
    Ref<Text> redPointNumText;
    HAS_FIELDS

    std::int64_t EndTime() const override;
    void UpdateObj() override;
};

// Its bar counts the finished puzzles.
class JigsawActivityMergeBarUnit : public ProgressBarUnit {
public:
    Ref<Text> redPointText;
    HAS_FIELDS

private:
    CommonEventType StatusEvent() const override {
        return CommonEventType::JigsawActivityStatusChange;
    }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    std::string TokenIcon() const override { return "ItemAtlas[9001]"; }
    void Refresh(bool skipAnim) override;
    void OnButtonClick() override;
    void OnCountdownOver() override;
};
