/*
 * Collectable props have a route page and a confirmation menu, and both are tested here with
 * coins. The page is read as text from its slots, the menu is built once from a small layout to
 * see how it finds its buttons, and then opened on a real prop to see which button pays out.
 */
#include "engine/assets/Layout.h"
#include "engine/draw/Text.h"
#include "merge/ui/routes/collectables/ActivityMergeRouteSlot.h"
#include "merge/ui/routes/collectables/ActivityPreCollectConfirmMenu.h"
#include "tests/harness/Screens.h"
#include "tests/merge/ui/routes/RouteTest.h"
#include "ui/widgets/items/PropRouteArguments.h"

namespace {
constexpr int FiveCoins = 100501;

// Coins stand in for the props of an event, whose asset names are terms too.
struct CollectableRouteTest : RouteTest {
    CollectableRouteTest() { missing.Allow("Coin_2"); }
};

TEST_F(CollectableRouteTest, ThePageShowsWhatEachMemberOfTheChainBrings) {
    auto& page = Screens::Open<ActivityMergeRouteMenu>(game, PropRouteArguments{FiveCoins});
    std::string chain;
    // Each slot adds its amount, and the selected one a star, so one string checks order, amounts
    // and selection: the five-coin prop the page was opened for appears as "5* ".
    for (const auto* slot : page.m_Content->GetObject().FindAllBeneath<ActivityMergeRouteSlot>())
        chain += slot->amountText->GetText() + (slot->selectedMark->IsActive() ? "* " : " ");
    EXPECT_EQ(chain, "2 5* 12 30 75 ");
    EXPECT_EQ(page.m_Content->GetHeight(), 529);
}

TEST_F(CollectableRouteTest, ButtonsThatTheLayoutLeavesEmptyAreFoundByPathOrName) {
    // There are two buttons named SleepBtn, and the wrong one comes first. A search by name alone
    // would find it, so the confirm button has to be found by its path under Root.
    const SceneObject* form = Layout::Build(R"(<ActivityPreCollectConfirmMenu anchor="full">
        <DelayButton name="black"/>
        <Node name="cachedTransform"><DelayButton name="SleepBtn"/><DelayButton name="StnBtn"/></Node>
        <Node name="Root"><Node name="Root_PositionYOffset"><Node name="Bg"><Node name="ButtonArea">
          <DelayButton name="SleepBtn"/>
        </Node></Node></Node></Node>
      </ActivityPreCollectConfirmMenu>)",
                                            "test", nullptr);
    const auto& page = *form->Find<ActivityPreCollectConfirmMenu>();
    EXPECT_EQ(page.confirmCollectButton->GetObject().GetParent()->GetName(), "ButtonArea");
    EXPECT_EQ(page.cancelButton->GetName(), "StnBtn");
    EXPECT_EQ(page.blackButton->GetName(), "black");
    // Nothing in the layout fits this button, and it stays null instead of taking another one.
    EXPECT_FALSE(page.m_CloseButton);
}

TEST_F(CollectableRouteTest, OnlyTheConfirmButtonCollects) {
    // Both menus are opened on the same prop. Cancelling must leave it uncollected, or the second
    // menu would have nothing to pay out.
    const Ref<PropLogic> prop = Put(FiveCoins, 4, 3);
    const int coins = Player().GetCoinNum();
    Press(Screens::Open<ActivityPreCollectConfirmMenu>(game, prop).cancelButton);
    EXPECT_EQ(Player().GetCoinNum(), coins);

    Press(Screens::Open<ActivityPreCollectConfirmMenu>(game, prop).confirmCollectButton);
    EXPECT_EQ(Player().GetCoinNum(), coins + 5);
    EXPECT_EQ(Text(), "");
}
}  // namespace
