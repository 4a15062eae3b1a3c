// The hungry chicks in the order bar: the current stage's progress and rewards. The more a merge is
// worth, the larger the feed that flies in.
#pragma once

#include "events/kit/orderbar/ProgressBarUnit.h"

class StageRewardGroup;

class ParrotActivityMergeBarUnit : public ProgressBarUnit {
public:
    Ref<StageRewardGroup> stageRewardGroup;
    HAS_FIELDS

    // The place in the main prop's chain whose picture a merge of that worth gets.
    static int ChainPlaceFor(int count);

    void OnSpawn(const Value& unitData) override;

private:
    CommonEventType StatusEvent() const override { return CommonEventType::None; }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    void Refresh(bool skipAnim) override;
    std::string TokenIcon() const override;
    std::string FlyingIcon(int count) const override;
    float HopLift() const override { return 0.2f; }
};
