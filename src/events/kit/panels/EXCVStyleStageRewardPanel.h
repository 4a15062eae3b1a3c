// All stages of an event as a ladder, the first one lowest, beside a bar that shows how far the
// player has come. The grand prize stays pinned above the list once its own row is scrolled away.
// An event derives its own and lays it out with the style "stage-rewards".
//
// EXCV is the excavation, whose panels were the first of their look; EXCVStyle names what others
// have in common with them.
#pragma once

#include <cstdint>
#include <vector>

#include "events/kit/panels/EXCVStyleStageRewardRow.h"
#include "ui/popups/Popup.h"

class EasyProgressBar;

class EXCVStyleStageRewardPanel : public Popup {
public:
    Ref<Transform> scrollViewContentRoot;
    Ref<EXCVStyleStageRewardRow> stageRewardSample;
    Ref<EXCVStyleStageRewardRow> grandPrizeStageReward;
    Ref<EasyProgressBar> easyProgressBar;
    Ref<Transform> progressBarBGRect;
    bool controlChessBoardSquareColliders = true;  // the live board takes no touches meanwhile
    HAS_FIELDS

    // Stage 1 first.
    const std::vector<Ref<EXCVStyleStageRewardRow>>& GetEXCVStyleStageRewardRows() const {
        return stageRewards;
    }

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    virtual float GrandPrizePanelActivateHeightOffset() const { return 50; }
    virtual float RewardSpace() const { return 220; }  // the height of a row
    // How much longer the list is below its first row, where the bar begins.
    virtual float LeadIn() const { return RewardSpace() / 2; }
    virtual std::int64_t EndTime() const { return 0; }
    virtual float GetStagePercentage() const { return 0.5f; }  // of the whole bar, 0 to 1
    virtual int TotalStage() const { return 1; }
    // `stage` counts from 0.
    virtual std::vector<MergeItemData> GetStageRewards(int stage) const { return {}; }

    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}

private:
    void BuildRows(int count);
    void Arrange(int count);

    std::vector<Ref<EXCVStyleStageRewardRow>> stageRewards;
};
