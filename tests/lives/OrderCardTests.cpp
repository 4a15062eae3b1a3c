// The cards of orders through the ends of events, albums and rounds, with every feature awake: what
// they show is what serving them pays, and an order that stays loses nothing that was its own.
#include <gmock/gmock.h>

#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"
#include "events/timedorder/ExtraRewardEggScreens.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/orders/cards/ServedOrder.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "tests/harness/Visitor.h"
#include "tests/merge/orders/OrderPlayTest.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
using Lines = std::set<std::string>;

// One case of the suite: the name becomes the end of the test's name, wave goes to BecomePlayer,
// and start sets the clock of the game.
struct Stretch {
    const char* name;
    int wave;
    DateTime start;
};

struct OrderCards : testing::TestWithParam<Stretch> {
    static constexpr int Hour = 3600;

    // Static, as it runs while the fixture is still being built, to initialise game. GetParam can
    // be read by then.
    static GameRun::Settings AllAwake() {
        GameRun::Settings settings = PlayTest::OnTheMap();
        settings.features = Features::Choice::Everything();
        settings.start = GetParam().start;
        settings.frame = 1.0 / 20;
        return settings;
    }
    OrderCards() {
        visitor.answers = {{"LotteryWheelLastChancePanel", "exitButton"},
                           {"MergeMastersReadyPanel", "confirmBtn"}};
        visitor.BecomePlayer(40, GetParam().wave);
        for (const int bread : {101580, 101581, 101582})
            GameManager::PlayerData->SetPropHasGenerated(bread);
    }

    static bool Shows(const SceneObject& part) { return part.IsActiveSelf(); }
    // Flags are compared as 0 and 1: a hidden egg on an order that has one gives "shows egg 0, and
    // pays 1". The set keeps equal lines once.
    static void Compare(Lines& lies, int order, const char* what, int shown, int paid) {
        if (shown != paid)
            lies.insert(Format("order {0} shows {1} {2}, and pays {3}", order, what, shown, paid));
    }
    static void LookAt(const MergeTaskUnit& card, Lines& lies) {
        const int id = card.GetTaskId();
        const MergeTaskData& order = *GameManager::MergeTask->GetRow(id);
        const std::vector<MergeItemData> tokens = OrderExtras::EventRewardsOf(order);
        // Looks one way only: a token on the card must be among those the order pays, but a paid
        // token that the card leaves out is not reported.
        for (const auto& place : card.eventRewardPropRoot->eventRewardSingleItems)
            if (place->IsActive() && std::ranges::count(tokens, place->GetItem()) == 0)
                lies.insert(Format("order {0} pays no {1}", id, place->GetItem().ToString()));

        const UISingleItem& pack = *card.packItem;
        // A hidden pack counts as 0, so it agrees only with an order whose star number is 0. If
        // that number is 3, the line reads "shows pack 0, and pays 3".
        Compare(lies, id, "pack", Shows(pack.GetObject()) ? pack.GetItem().itemID : 0,
                OrderCardPacks::Get().GetTaskStarNum(id));
        const auto& kitchen = CookingManiaActivityModel::Instance();
        // The right side does not depend on the order: while the activity runs and its reward
        // stage is above 0, each card must show the box.
        Compare(lies, id, "box", Shows(*CookingManiaMergeTaskRewardRoot::Find(id)->boxRoot),
                kitchen.AcivityStarted() && kitchen.GetRewardStage() > 0);
        const auto* egg = card.GetObject().FindBeneath<MergeTaskUnitTLTERRoot>();
        // A card without this root counts as one that shows no egg.
        Compare(lies, id, "egg", egg && Shows(egg->boxRoot->GetObject()),
                TLTaskExtraRewardManager::IsInEvent(id));
        Compare(lies, id, "dog", card.IsTimeLimitedShown(),
                TimeLimitedMergeTaskModel::Instance().IsActiveTask(id));
    }
    static Lines Lies() {
        Lines lies;
        const MergeTopBar* bar = MergeTopBar::Find();
        if (!bar) return lies;  // a new day begins on the map
        // Units without an instance have no card to look at and are passed over.
        for (const auto& unit : bar->GetGameBarUnits(BarUnits::Order))
            if (unit->GetInstance()) LookAt(*unit->As<MergeTaskUnit>(), lies);
        return lies;
    }
    static std::map<int, int> Packs() {
        std::map<int, int> packs;
        for (const int id : GameManager::MergeTask->GetCurrentMergeTaskIds())
            packs[id] = OrderCardPacks::Get().GetTaskStarNum(id);
        return packs;
    }

    // The game is declared before the visitor, which is built from it, and so also outlives it.
    GameRun game{AllAwake()};
    Visitor visitor{game};
};

TEST_P(OrderCards, ShowWhatTheyPayAndKeepTheirPacks) {
    for (int visit = 0; visit < 12; ++visit) {
        visitor.GoToBoard();
        for (int served = 0; served < 2; ++served) {
            visitor.ServeOrder();
            visitor.GoToBoard();  // what comes up may lead to the map
        }
        EXPECT_THAT(Lies(), testing::IsEmpty());
        const std::map<int, int> before = Packs();
        // The remainder is taken first, so the sleeps last 1, 4 and 7 hours in turn. Twelve visits
        // sleep 48 hours in all, at changing times of day.
        game.Sleep((1 + visit % 3 * 3) * Hour);
        game.Pass(5);
        EXPECT_THAT(Lies(), testing::IsEmpty()) << "after a sleep on the board";
        visitor.GoToMap();
        visitor.GoToBoard();
        EXPECT_THAT(Lies(), testing::IsEmpty()) << "after a look at the map";
        // Only orders present both before and after are compared. Their stars may rise but not
        // fall, and orders that left or arrived meanwhile are skipped.
        for (const auto& [id, stars] : Packs())
            if (before.contains(id)) EXPECT_GE(stars, before.at(id)) << "order " << id;
    }
}

INSTANTIATE_TEST_SUITE_P(
    Over, OrderCards,
    testing::Values(Stretch{"ARoundOfTheGuild", 99, DateTime::Of(2026, 5, 6, 2)},
                    Stretch{"TheEndOfAnAlbum", 60, DateTime::Of(2026, 6, 21, 2)}),
    [](const auto& each) { return std::string(each.param.name); });
}  // namespace
