/*
 * Tests three shared event panels, for the start, the end and the stage rewards of an event, by
 * way of small subclasses that answer from one global fair. The start panel is opened through the
 * real UI, once inside a popup step. The other two are built from a layout style, and the tests
 * call OnInit, OnUpdate and OnRelease themselves, in that order.
 */
#include "engine/assets/Layout.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Scene.h"
#include "events/kit/panels/EXCVStyleEndAndUnclaimedRewardPanel.h"
#include "events/kit/panels/EXCVStyleReadyPanel.h"
#include "events/kit/panels/EXCVStyleStageRewardPanel.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessComponent.h"
#include "plugins/popups/PopupStep.h"
#include "tests/harness/Screens.h"
#include "tests/merge/PlayTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

namespace {
struct Fair {
    std::int64_t start = 0, end = 0;
    std::string board = "EXCVStyleUnclaimedRewardPanel";
    std::vector<MergeItemData> left;
} fair;

class FairReadyPanel : public EXCVStyleReadyPanel {
    std::int64_t StartDayTimeStamp() const override { return fair.start; }
    std::int64_t EndDayTimeStamp() const override { return fair.end; }
    std::string PanelName() const override { return fair.board; }
};

class FairEndPanel : public EXCVStyleEndAndUnclaimedRewardPanel {
    std::vector<MergeItemData> ClaimUnclaimedRewards() override {
        return std::exchange(fair.left, {});
    }
};

// Stage n pays n rewards.
class FairStages : public EXCVStyleStageRewardPanel {
    int TotalStage() const override { return 5; }
    std::vector<MergeItemData> GetStageRewards(int stage) const override {
        // Stages count from 0 here: index 0 gives one reward, and index 4, the last, gives five.
        return std::vector(stage + 1, MergeItemData::CointItemData(10));
    }
};

struct EventPanels : PlayTest {
    EventPanels() {
        Scene::Register<FairReadyPanel, FairEndPanel, FairStages>();
        missing.Allow("Fair");
        const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
        // Assigning the whole struct also puts board and left back to their defaults, so no test
        // inherits the rewards of another.
        fair = {.start = now - 10, .end = now + 100};
    }
    FairReadyPanel& AnnounceInAStep() {
        GameManager::Process->Register(ProcessType::ExcavationStartPopup, 1, [] {
            // The empty item is only a mark: left grows by one when the step's continuation runs,
            // and a test can see when that happens.
            PopupStep::Show(PopupStep::Begin(ProcessType::ExcavationStartPopup), "FairReadyPanel",
                            {}, [] { fair.left.push_back({}); });
        });
        GameManager::Process->ExecuteProcess();
        Settle();
        return *GameManager::UI->GetUIForm<FairReadyPanel>();
    }
    // Laid out by a shared style, and driven by hand.
    template <class Panel>
    static Panel& Build(const std::string& style) {
        const std::string layout = Format("<{0} style='{1}'/>", ShortTypeName<Panel>(), style);
        return *Layout::Build(layout, "test", nullptr)->template FindBeneath<Panel>(true);
    }
    void Press(const Ref<DelayButton>& button) {
        button->Press();
        Settle();
    }
};

TEST_F(EventPanels, ReadyPanelGoesFromPreviewToStartAndHidesAtTheEnd) {
    // The start moves to 20 seconds from now. Sleeping 30 passes it, and 100 more make 130, beyond
    // the end at 100.
    fair.start += 30;
    auto& panel = Screens::Open<FairReadyPanel>(game);
    EXPECT_TRUE(panel.previewPart->IsActiveSelf());
    game.Sleep(30);
    Settle();
    EXPECT_FALSE(panel.previewPart->IsActiveSelf());
    EXPECT_TRUE(panel.startPart->IsActiveSelf());
    game.Sleep(100);
    Settle();
    EXPECT_FALSE(GameManager::UI->IsShown<FairReadyPanel>());
}

TEST_F(EventPanels, GoNeedsLevel7AndHandsTheStepsEndToTheBoard) {
    SetLevel(6);
    auto& panel = AnnounceInAStep();
    Press(panel.goButton);
    EXPECT_FALSE(GameManager::UI->IsShown(fair.board));

    // The panel is still open from the refused press, so the new level has to count for a panel
    // that is already on the screen.
    Player().SetAnimLevel(7);
    Press(panel.goButton);
    EXPECT_FALSE(GameManager::UI->IsShown<FairReadyPanel>());
    EXPECT_TRUE(fair.left.empty()) << "what waits for the step runs when the board closes";
    game.Back();
    Settle();
    EXPECT_EQ(fair.left.size(), 1u);
}

TEST_F(EventPanels, EndPanelFitsItsRewardsEachTimeItIsReused) {
    auto& panel = Build<FairEndPanel>("event-end");
    // Taken before the first OnInit, which makes the background lower when there is nothing to
    // pay.
    const Vector2 fullSize = panel.bgTrans->GetSize();
    panel.OnInit(nullptr, {}, {});
    EXPECT_LT(panel.bgTrans->GetHeight(), fullSize.y);
    EXPECT_TRUE(panel.endTextNoUnclaimedReward->IsActiveSelf());
    panel.OnRelease();

    // Five come before four, so the second round has to give up a row and a slot that the first
    // one needed.
    for (const std::size_t rewards : {5, 4}) {
        fair.left = std::vector(rewards, MergeItemData::CointItemData(5));
        panel.OnInit(nullptr, {}, {});
        EXPECT_EQ(panel.bgTrans->GetHeight() == fullSize.y, rewards > 4) << "four fit into a row";
        EXPECT_EQ(panel.GetItemSlots().size(), rewards);
        EXPECT_FALSE(panel.endTextNoUnclaimedReward->IsActiveSelf());
        panel.OnRelease();
    }
}

TEST_F(EventPanels, StageLadderPutsStageOneLowestAndPinsTheGrandPrize) {
    auto& panel = Build<FairStages>("stage-rewards");
    panel.OnInit(nullptr, {}, {});
    const auto& rows = panel.GetEXCVStyleStageRewardRows();
    ASSERT_EQ(rows.size(), 5u);
    // Rows lie 220 apart: from -1010 for the first stage up to -130 for the fifth are four steps.
    EXPECT_EQ(rows[0]->GetTransform().GetAnchoredPosition().y, 110 - 1120);
    EXPECT_EQ(rows[4]->GetTransform().GetAnchoredPosition().y, -130);
    EXPECT_EQ(panel.easyProgressBar->bar->GetTransform().GetHeight(), 550);
    // Four rewards fit into a row at full size and five shrink to 0.75, while the pinned prize
    // shows its five at full size.
    EXPECT_EQ(rows[3]->rewards[0]->GetTransform().GetScale().x, 1);
    EXPECT_EQ(rows[4]->rewards[0]->GetTransform().GetScale().x, 0.75f);
    EXPECT_EQ(panel.grandPrizeStageReward->rewards[4]->GetTransform().GetScale().x, 1);
    // The square's collider is off while the panel is up. It has to come back on closing, or the
    // square could no longer be hit.
    EXPECT_FALSE(At(0, 0).TheBoxCollider2D().IsEnabled());

    // The boundary is strict: at 50 the pinned prize is still hidden, at 51 it shows.
    for (const float scrolled : {50, 51}) {
        panel.scrollViewContentRoot->SetAnchoredPosition({0, scrolled});
        panel.OnUpdate(0, 0);
        EXPECT_EQ(panel.grandPrizeStageReward->GetObject().IsActiveSelf(), scrolled > 50);
    }
    panel.OnRelease();
    panel.EndShowing();
    EXPECT_TRUE(At(0, 0).TheBoxCollider2D().IsEnabled());
}
}  // namespace
