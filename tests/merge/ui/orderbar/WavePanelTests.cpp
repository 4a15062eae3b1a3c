/*
 * The order bar's wave unit and the panel behind it are tested from the player's progress onwards.
 * ComeToWave stores a wave and its served orders and fires the event that makes the unit catch up;
 * Open then taps the unit and returns the panel. The panel exists only after that tap, so progress
 * has to be set first.
 */
#include "engine/draw/Text.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/units/OrderSingleWaveRewardUnit.h"
#include "merge/orders/units/OrderSingleWaveV2Panel.h"
#include "player/fronts/BoardScreen.h"
#include "tables/DataTableComponent.h"
#include "tests/merge/ui/orderbar/OrderBarTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

namespace {
struct WavePanel : OrderBarTest {
    static OrderSingleWaveRewardUnit& Unit() {
        return *Bar().GetGameBarUnit(BarUnits::SingleWave)->As<OrderSingleWaveRewardUnit>();
    }
    void ComeToWave(int wave, int served) {
        Player().SetOrderSingleWaveRewardIndexAndProgress(wave, served);
        GameManager::Event->Fire(CommonEventType::OrderSingleWaveRewardProgressChanged);
        Settle();
    }
    // A fixed second is passed because the panel's bubble disappears by itself: it is still there
    // after this second and gone two seconds later.
    void Tap(const Component& button) {
        game.TapOn(button.GetObject());
        game.Pass(1);
    }
    OrderSingleWaveV2Panel& Open() {
        Tap(*Unit().button);
        return *GameManager::UI->GetUIForm<OrderSingleWaveV2Panel>();
    }
};

TEST_F(WavePanel, TheDishIsInTheBarWhileAWaveHasAReward) {
    EXPECT_FALSE(Unit().IsActive());
    ComeToWave(1, 3);
    EXPECT_TRUE(Unit().IsActive());
    EXPECT_EQ(Unit().progressText->GetText(), "3/4");
    // The silver dish's position is also published to the rest of the board screen, and it must
    // match the one in the bar.
    EXPECT_EQ(BoardScreen::Get().GetSilverDish().value().place,
              Unit().silverDishTrans->GetPosition());
    // A wave this far on has no reward, so the unit's container is hidden.
    ComeToWave(9999, 0);
    EXPECT_FALSE(Unit().GetContainer()->IsActive());
}

TEST_F(WavePanel, ItsBubbleGoesByItselfAndComesBackAtATap) {
    ComeToWave(1, 3);
    OrderSingleWaveV2Panel& panel = Open();
    EXPECT_TRUE(panel.singleRewardBubbleTrans->IsActive());
    game.Pass(2);
    EXPECT_FALSE(panel.singleRewardBubbleTrans->IsActive());
    Tap(*panel.silverDishBubbleButton);
    EXPECT_TRUE(panel.singleRewardBubbleTrans->IsActive());
}

TEST_F(WavePanel, TheFifthWaveStillShowsTheFirstGoldDish) {
    // The step from dish 1 to dish 2 lies between waves 5 and 6. A formula such as wave / 5 + 1
    // would already give 2 for wave 5 and fail here.
    for (const auto& [wave, dish] : {std::pair{5, 1}, {6, 2}}) {
        ComeToWave(wave, 0);
        OrderSingleWaveV2Panel& panel = Open();
        Tap(*panel.goldDishPrompBoxButton);
        std::vector<MergeItemData> shown;
        for (auto* slot : panel.itemPromptBox->GetObject().FindAllBeneath<ItemSlot>())
            shown.push_back(slot->GetItem());
        EXPECT_EQ(
            shown,
            TableOf<DTOrderMultiWaveReward>()->GetOrderMultiWaveReward(dish)->RewardItemDataList());
        Tap(*panel.closeButton);
    }
}

TEST_F(WavePanel, TheBackKeyClosesTheExplanationFirst) {
    ComeToWave(1, 0);
    Tap(*Open().questionMarkButton);
    Settle();
    // The first press closes only the explanation and leaves the panel; the second closes the
    // panel.
    for (bool staysOpen : {true, false}) {
        game.Back();
        Settle();
        EXPECT_EQ(GameManager::UI->IsShown<OrderSingleWaveV2Panel>(), staysOpen);
    }
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
