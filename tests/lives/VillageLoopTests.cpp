// A new player's way through the first area, in one run and by touch alone: orders pay coins, coins
// buy steps, steps bring stars and stories, stars fill boxes, and the last step leads to the second
// area. The device ends the game whenever something was won or a screen has come.
#include <gtest/gtest.h>

#include "map/decoration/DecorationModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "rewards/CreditEffects.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"

namespace {
constexpr int LastOrderWithAKill = 3;

DecorationModel& Village() {
    return DecorationModel::Instance();
}

// What the player has come to.
struct Station {
    int orders, steps, box, area;
    bool isAreaPaid;
    bool operator==(const Station&) const = default;

    static Station Now() {
        return {std::min(static_cast<int>(GameManager::MergeTask->GetFinishedMergeTaskIds().size()),
                         LastOrderWithAKill),
                Village().GetTargetAreaFinishedDecorationCount(1),
                Village().GetStarTreasureBoxIndex(), Village().DecorationAreaID(),
                Village().GetTargetAreaGetReward(1)};
    }
};

struct VillageLoop : testing::Test {
    VillageLoop() {
        run.atNewMoment = [this](const std::string& moment) {
            if (moment.starts_with("Decoration") || moment.starts_with("MergeStoryPanel")) Kill();
        };
        RewardCredited().Add(
            On(listener, [this](const MergeItemData& item, const std::string& source) {
                credited[source][Format("{0}|{1}", item.itemType, item.itemID)] += item.itemNum;
            }));
    }

    void KillAtANewStation() {
        if (!station || !GameRun::IsOnMap()) return;
        if (std::exchange(station, Station::Now()) != Station::Now()) Kill();
    }
    [[noreturn]] void Kill() {
        ++kills;
        purse = GameManager::PlayerData->GetCoinNum();
        run.Kill();
    }

    // Serves orders until the next step can be paid, and takes it.
    void GoOn(Visitor& visitor) {
        if (purse) EXPECT_EQ(GameManager::PlayerData->GetCoinNum(), *std::exchange(purse, {}));
        station = Station::Now();
        EagerPlayer player(visitor.game);
        while (Village().DecorationAreaID() == 1) {
            const DecorateItem* next = Village().FindNextStep();
            if (!next) {
                visitor.GoToBoard();
                visitor.GoToMap();
            } else if (GameManager::PlayerData->GetCoinNum() < next->Price()) {
                player.GetBackToTheBoard();
                player.PlayThrough(
                    std::ranges::min(GameManager::MergeTask->GetCurrentMergeTaskIds()));
            } else {
                visitor.GoToBoard();
                Require(visitor.Open("NewDecorationObjectUnit", "DecorationConfirmMenu"),
                        "the order bar does not lead to the next step");
                visitor.Tap("decorateButton");
                visitor.Settle();
            }
        }
    }

    int kills = 0;
    std::optional<int> purse;                       // when the game was killed
    std::optional<Station> station;                 // none: the player is still being made
    std::map<std::string, Life::Amounts> credited;  // by source
    Living listener;
    const Life life{.feature = "Map",
                    .level = 1,
                    .wave = 0,
                    .arrange = [this] { KillAtANewStation(); },
                    .stations = {}};
    LifeRun run{life};
};

Life::Amounts Sum(const std::vector<std::vector<MergeItemData>>& lists) {
    Life::Amounts sum;
    for (const auto& list : lists)
        for (const MergeItemData& item : list)
            sum[Format("{0}|{1}", item.itemType, item.itemID)] += item.itemNum;
    return sum;
}

TEST_F(VillageLoop, LeadsFromTheFirstOrderToTheSecondAreaAndKillsCostAndDoubleNothing) {
    run.Play([this](Visitor& visitor) { GoOn(visitor); });
    run.game.Pass(3);
    run.visitor.Settle();

    std::vector<std::vector<MergeItemData>> steps;
    for (const DecorateItem* step : DecorationModel::StepsOf(1))
        steps.push_back(step->RewardItemDataList());
    EXPECT_EQ(credited["DecorationStep"], Sum(steps));
    EXPECT_EQ(credited["DecorationStarBox"], Sum({Village().GetStarTreasureBox(1)->rewards,
                                                  Village().GetStarTreasureBox(2)->rewards}));
    EXPECT_EQ(credited["DecorationAreaReward"], Sum({DecorationModel::FindArea(1)->RewardList()}));
    EXPECT_EQ(Village().GetDecorationOperatingAreaID(), 2);
    EXPECT_GT(kills, 15);
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(GameRun::OpenStep(), "");
}
}  // namespace
