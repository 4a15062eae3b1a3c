// The tombola's two ways in. Each shows the tokens in a red dot.
#pragma once

#include <cstdint>
#include <optional>

#include "events/kit/orderbar/ProgressBarUnit.h"
#include "framework/events/CommonEventType.h"
#include "plugins/entrances/GeneralMapTopEntrance.h"

// Declarations are enough here, because the members are held through Ref; the source file includes
// the full types.
class SceneObject;
class Text;

class LotteryWheelMapTopEntrance : public GeneralMapTopEntrance {
public:
    Ref<SceneObject> alertObj;
    // Receives its number even while alertObj, the dot around it, is hidden.
    Ref<Text> redPointNumText;
    HAS_FIELDS

    std::int64_t EndTime() const override;
    void UpdateObj() override;
};

class LotteryWheelMergeBarUnit : public ProgressBarUnit {
public:
    // The dot itself, redPoint, comes from the base class.
    Ref<Text> redPointText;
    HAS_FIELDS

    void OnSpawn(const Value& unitData) override;

protected:
    CommonEventType StatusEvent() const override {
        // Fired by the model when a period starts or ends; token changes have their own event,
        // which OnSpawn subscribes to.
        return CommonEventType::LotteryWheelStatusChange;
    }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    // The flag makes no difference here, since the number is set without animation.
    void Refresh(bool skipAnim) override;
    void OnCountdownOver() override;
};
