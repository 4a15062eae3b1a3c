// The collections of all events with a board of their own.
#include <functional>

#include "engine/scene/Scene.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/kit/collection/CollectionEntranceBase.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "events/kit/run/BoardEventModel.h"
#include "tests/events/kit/board/BoardRun.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/ExpectedErrors.h"
#include "ui/buttons/DelayButton.h"

namespace {
using AnyEvent = std::pair<EventBoard, std::function<CollectingEvent&()>>;

// The models are kept as functions, because this list is built when the tests are registered and
// the model should be asked for only inside a running test. The written return type matters too:
// without it a lambda would return a copy instead of a reference.
std::vector<AnyEvent> Collectors() {
    std::vector<AnyEvent> all{
        {Sewing, []() -> CollectingEvent& { return GateboardActivityManager::Instance(); }},
        {Cellar, []() -> CollectingEvent& { return ExcavationActivityModel::Instance(); }}};
    for (const BoardEventRow& row : BoardEvents()) all.emplace_back(row, row.model);
    return all;
}

struct EventCollections : testing::TestWithParam<AnyEvent> {};

TEST_P(EventCollections, EachGiftEachGroupAndTheWholeArePaidOnce) {
    AllowErrors("Duplicated Single Prop Reward Taken");  // the excavation reports it
    BoardRun run(GetParam().first);
    run.player.Enter();
    CollectingEvent& event = GetParam().second();
    const std::vector<int> finds = event.Book().AllProps();
    // Ends the test here if the book is empty, since back() below needs at least one find.
    ASSERT_FALSE(finds.empty());
    EXPECT_FALSE(event.TryClaimPropRewardIsCollected(finds.back())) << "not found yet";
    // All finds go onto the same square one after another. A prop counts as found by having been
    // put there, it need not stay.
    for (const int propID : finds) MainBoard::Put(run.game, propID, 1, 1);
    for (const int propID : finds)  // the shaft's locked chest counts only once it is opened
        if (!event.PropIsCollected(propID))
            ExcavationActivityModel::Instance().TryMarkPropAsCollected(propID);
    EXPECT_EQ(event.Book().FoundCount(), std::ssize(finds));
    EXPECT_FALSE(event.TryClaimGroupReward()) << "found, but not opened";

    std::size_t groups = 0;
    // Before each gift, even the last, the final reward must be refused, and so must a second
    // claim of the same gift. The inner loop takes a group's reward as soon as its last gift is
    // opened. It is asked again until it refuses, so a group paid twice would make the count
    // exceed the number of groups.
    for (const int propID : finds) {
        EXPECT_FALSE(event.TryClaimFinalCollectionReward());
        event.TryClaimPropRewardIsCollected(propID);
        EXPECT_FALSE(event.TryClaimPropRewardIsCollected(propID));
        while (event.TryClaimGroupReward()) ++groups;
    }
    EXPECT_EQ(groups, event.Book().Groups().size());
    // The red dot is read after a second has passed, here and after the final claim, so that it
    // can follow the change.
    run.game.Pass(1);
    const auto* dot = Scene::Root().FindBeneath<CollectionEntranceBase>();
    ASSERT_TRUE(dot);
    EXPECT_TRUE(dot->collectionRedPoint->IsActive()) << "only the whole book's reward waits";
    EXPECT_TRUE(event.TryClaimFinalCollectionReward());
    run.game.Pass(1);
    EXPECT_FALSE(dot->collectionRedPoint->IsActive());
    EXPECT_FALSE(event.TryClaimFinalCollectionReward());
    EXPECT_FALSE(event.HasAnyClaimableCollectionReward());
    EXPECT_TRUE(event.Book().OwedRewards().empty());
}

// Of the `place`th find of the first group.
void TapGift(BoardRun& run, const CollectingEvent& event, int place) {
    run.game.Pass(1);
    run.player.WaitForRest();
    Screens::Open(run.game, event.TraitsOfBook().screen);
    run.game.Pass(1);
    // The place counts from 0 through all slots of the screen, so this relies on the first group's
    // slots coming first. A place beyond the last slot throws.
    const auto slots = Visitor::TopForm()->GetObject().FindAllBeneath<CollectionSlotBase>();
    run.game.TapOn(slots.at(place)->m_ClickButton->GetObject());
}

// In the excavation every other gift holds energy: the first, the third ...
TEST_P(EventCollections, ATapOnAGiftPaysASpeedUpCard) {
    BoardRun run(GetParam().first);
    run.player.Enter();
    CollectingEvent& event = GetParam().second();
    MainBoard::Put(run.game, event.Book().Groups().front().props.at(1), 1, 1);
    // The whole purse is copied before the tap and compared after it with one more speed-up card,
    // so any other change in it fails too. The gift at place 1 is the second, one that holds no
    // energy in the excavation.
    Belongings::Amounts purse = Belongings::Now().things["purse"];
    TapGift(run, event, 1);
    run.game.Pass(3);
    ++purse["speedCards"];
    EXPECT_EQ(Belongings::Now().things["purse"], purse);
}

TEST_P(EventCollections, AKillAtTheLastGiftOfAGroupLosesNothingOfIt) {
    BoardRun run(GetParam().first);
    run.player.Enter();
    CollectingEvent& event = GetParam().second();
    const std::vector<int> group = event.Book().Groups().front().props;
    // All finds of the group are put on the board, but the first one's gift stays closed. The tap
    // on place 0 is then the one that completes the group.
    for (const int propID : group) {
        MainBoard::Put(run.game, propID, 1, 1);
        if (propID != group.front()) event.TryClaimPropRewardIsCollected(propID);
    }
    TapGift(run, event, 0);
    // Kills the game as soon as the gift is recorded as taken, which must happen within a second.
    // The group's reward is due at that moment too.
    ASSERT_TRUE(run.game.Until([&] { return event.RewardIsCollected(group.front()); }, 1));
    run.game.KillAndRestart();

    // The model is asked for anew after the restart, not read through the reference from before,
    // so that what was saved is what counts.
    const CollectingEvent& saved = GetParam().second();
    EXPECT_TRUE(saved.RewardIsCollected(group.front()));
    EXPECT_FALSE(saved.Book().HasAnythingToClaim()) << "the group's reward waits for the end";
}

INSTANTIATE_TEST_SUITE_P(Of, EventCollections, testing::ValuesIn(Collectors()),
                         [](auto& info) { return info.param.first.name; });
}  // namespace
