// The first swap stall, played by touch with a table of its own.
#include <gmock/gmock.h>

#include "cards/exchange/ChestExchangeScreens.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "tests/cards/Collector.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "ui/buttons/DelayButton.h"

namespace {
constexpr int FiveStarCard = 2207;

// Fields not given here keep their defaults.
CardExchangeData Row(int id, int starCost, const char* rewards, int chestType) {
    CardExchangeData row;
    row.ID = id;
    row.starCost = starCost;
    row.rewardString = rewards;
    row.chestType = chestType;
    return row;
}

// Three copies of one five star card leave two to spare once the album keeps its own, which makes
// 10 stars: enough for the rows that cost 5 or 10, too few for 15.
struct ChestStall : Collector {
    ChestStall() {
        GiveTable(DTCardExchangeConfig{{Row(1, 5, "1|1004|10", 1), Row(2, 10, "1|1004|30", 2),
                                        Row(3, 15, "1|1004|90", 3), Row(4, 10, "21|5|1", 0)}});
        for (int i = 0; i < 3; ++i) Manager().AddCardToCollection(FiveStarCard);
    }

    // The row is an index into exchangePropList, counted from 0, not the ID of the table row.
    static bool IsAffordable(const CardCollectionExchangeMenu& stall, int row) {
        return stall.exchangePropList[row]->exchangeButton->GetObject().IsActiveSelf();
    }
    // A failed ASSERT leaves only this method; the calling test goes on.
    void Swap(const CardCollectionExchangeMenu& stall, int row) {
        ASSERT_TRUE(visitor.Tap(*stall.exchangePropList[row]->exchangeButton));
        ASSERT_TRUE(visitor.SettleUntil("CardCollectionExchangeConfirmMenu"));
        ASSERT_TRUE(visitor.Tap("exchangeButton"));
    }
};

TEST_F(ChestStall, SwapSpendsTheSpareCopiesAndOpensTheChestOfItsRow) {
    const auto& stall = Screens::Open<CardCollectionExchangeMenu>(game);
    EXPECT_TRUE(IsAffordable(stall, 1));
    EXPECT_FALSE(IsAffordable(stall, 2));
    // Read before the swap, as the reward is checked as a difference.
    const int energy = GameManager::PlayerData->GetEnergy();

    Swap(stall, 1);
    game.Pass(1);
    const auto* panel =
        RewardManager::Instance().GetObject().FindBeneath<CardCollectionChestRewardPanel>();
    ASSERT_TRUE(panel);
    const auto* sparks = panel->chestOpenEffect->Find<Particles>();
    EXPECT_TRUE(game.Until([&] { return sparks->GetCount() > 0; }, 2.5));
    EXPECT_EQ(panel->chest->GetSkin(), "box2");
    // Both spare copies are gone, and the album's own stays. With no stars left, even the row for
    // 5 closes.
    EXPECT_EQ(Manager().GetCardNum(FiveStarCard), 1);
    EXPECT_FALSE(IsAffordable(stall, 0));
    visitor.Settle();
    // Index 1 is the row with ID 2, whose reward string ends in 30.
    EXPECT_EQ(GameManager::PlayerData->GetEnergy(), energy + 30);
}

// Index 3 has chestType 0 and leads to the joker panel.
TEST_F(ChestStall, JokerRowPresentsAJokerThatCanBeUsed) {
    Swap(Screens::Open<CardCollectionExchangeMenu>(game), 3);
    EXPECT_TRUE(visitor.SettleUntil("JokerCardAcquiredPanelV2"));
    EXPECT_EQ(CardCollectionModel::Instance().GetJokerCardV2Num(), 1);
}
}  // namespace
