// The crayon picture in the order bar: the current stage's progress, and a red dot once it is ready.
#pragma once

#include "events/kit/orderbar/ProgressBarUnit.h"

class CrayonActivityMergeBarUnit : public ProgressBarUnit {
public:
    void OnSpawn(const Value& unitData) override;

private:
    CommonEventType StatusEvent() const override { return CommonEventType::None; }
    bool IsRunning() const override;
    std::optional<std::int64_t> EndTime() const override;
    std::string TokenIcon() const override;
    void Refresh(bool skipAnim) override;
    void OnCountdownOver() override;

    std::pair<int, int> shown;  // the run and its stage
};
