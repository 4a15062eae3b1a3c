// The list of a staged event's stages, scrolled to the current one.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/panels/EXCVStyleStageRewardPanel.h"
#include "tables/items/MergeItemData.h"

class DelayButton;
class StagedEventModel;
class Value;

class EventStagePanel : public EXCVStyleStageRewardPanel {
public:
    // Both may be missing.
    Ref<DelayButton> converterItemInfoButton, converterItemInfoButton_grandPrize;
    HAS_FIELDS

    virtual StagedEventModel& Event() const = 0;
    // What lists show of a stage's rewards: the farm's props come out of its statue unannounced.
    static std::vector<MergeItemData> Shown(std::vector<MergeItemData> rewards);

    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    std::int64_t EndTime() const override;
    float GetStagePercentage() const override;
    int TotalStage() const override;
    std::vector<MergeItemData> GetStageRewards(int stage) const override;
};
