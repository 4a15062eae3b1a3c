/*
 * Builds a vertical list with one row per stage, copied from a sample row, and sizes a progress
 * bar to match. OnOpen() creates the rows and then places them, because Arrange() reads the list
 * that BuildRows() fills. While the panel is open, OnUpdate() compares the scroll offset with a
 * threshold to show or hide the pinned grand prize. OnRelease() empties the list, so that another
 * opening starts from none.
 */
#include "events/kit/panels/EXCVStyleStageRewardPanel.h"

#include "engine/scene/SceneObject.h"
#include "events/kit/panels/OverBoard.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF_AFTER(EXCVStyleStageRewardPanel, Popup, scrollViewContentRoot, stageRewardSample,
                grandPrizeStageReward, easyProgressBar, progressBarBGRect,
                controlChessBoardSquareColliders)

namespace {
constexpr float TopMargin = 20;
}  // namespace

void EXCVStyleStageRewardPanel::OnOpen(const Value&) {
    if (controlChessBoardSquareColliders) OverBoard::KeepSquaresOff(Showing());
    const int count = TotalStage();
    BuildRows(count);
    Arrange(count);
    easyProgressBar->SetValueVerticalImmediate(GetStagePercentage());
    grandPrizeStageReward->GetObject().SetActive(false);

    CountDownTo(EndTime());
}

void EXCVStyleStageRewardPanel::BuildRows(int count) {
    SceneObject& sample = stageRewardSample->GetObject();
    // The sample is switched on for copying and off again after the loop, so that it does not
    // stand in the list as an extra row.
    sample.SetActive(true);
    for (int stage = 0; stage < count; ++stage) {
        auto* row =
            sample.Copy(&scrollViewContentRoot->GetObject()).Find<EXCVStyleStageRewardRow>();
        row->OnInit(stage + 1, GetStageRewards(stage), false);
        stageRewards.push_back(row);
    }
    sample.SetActive(false);
    if (count > 0) grandPrizeStageReward->OnInit(count, GetStageRewards(count - 1), true);
}

// With 3 stages and the default 220 a row, rowsHeight is 680 and the content 790. Stage 1 lands at
// 110 - 680 = -570 and stage 3 at 550 - 680 = -130. The bar gets 2 * 220 + 2 * 110 = 660.
void EXCVStyleStageRewardPanel::Arrange(int count) {
    const float space = RewardSpace();
    const float rowsHeight = space * count + TopMargin;
    scrollViewContentRoot->SetHeight(rowsHeight + LeadIn());
    scrollViewContentRoot->SetAnchoredPosition({});
    for (int i = 0; i < count; ++i)
        stageRewards[i]->GetTransform().SetAnchoredPosition({0, (i + 0.5f) * space - rowsHeight});

    const float barHeight = space * (count - 1) + 2 * LeadIn();
    progressBarBGRect->SetHeight(barHeight);
    easyProgressBar->oneRect->SetSize({progressBarBGRect->GetWidth(), barHeight});
}

void EXCVStyleStageRewardPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    const float scrolled = scrollViewContentRoot->GetAnchoredPosition().y;
    grandPrizeStageReward->GetObject().SetActive(scrolled > GrandPrizePanelActivateHeightOffset());
}

void EXCVStyleStageRewardPanel::OnRelease() {
    for (auto& row : std::exchange(stageRewards, {})) {
        row->OnRelease();
        row->GetObject().Destroy();
    }
    grandPrizeStageReward->OnRelease();
    Popup::OnRelease();
}
