// The merge masters: a look at the locked ranking, the main line's last order, and a round won.
#include "events/masters/MergeMastersModel.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "tests/lives/Life.h"

namespace {
constexpr int Round = 41, WinningScore = 9000;
// Has to stand above the row at the bottom, which copies it: statics of one file are built from
// top to bottom.
const DateTime RoundEnd = DateTime::Of(2026, 5, 7, 16);

MergeMastersModel& Model() {
    return MergeMastersModel::Instance();
}

void Join(Visitor& visitor) {
    visitor.GoToMap();
    // Skipped once the main line is done, so a later call only walks from map to board.
    if (MergeMastersModel::MainLineOrdersLeft() > 0) {
        visitor.Open("MergeMastersMapTopEntrance", "MergeMastersMainMenu");
        visitor.GoToMap();
        MergeTaskComponent& orders = *GameManager::MergeTask;
        // Orders are finished from the back until one is left: of four, three go this way. The
        // list is fetched anew each turn because finishing changes it, and the count above 1 keeps
        // back() off an empty list.
        while (orders.GetCurrentMergeTaskCount() > 1)
            orders.FinishMergeTask(orders.GetCurrentMergeTaskIds().back());
        // The last order is served by the player, so the end of the main line is reached by way of
        // the game's own play.
        visitor.ServeOrder();
    }
    visitor.GoToMap();
    visitor.GoToBoard();  // brings the generators that its orders need
}

void OpenRanking(Visitor& visitor) {
    visitor.GoToMap();
    visitor.Open("MergeMastersMapTopEntrance", "MergeMastersMainMenu");
}

void Climb(Visitor& visitor) {
    OpenRanking(visitor);
    // Before the player has joined, or after the round, there is nothing to climb; the menu has
    // been opened all the same.
    if (!Model().IsPlaying()) return;
    visitor.ServeOrder();
    visitor.Settle();
    // The order above has already scored, so only the rest is credited: 350 points leave 8650. At
    // 9000 or more nothing is added.
    if (const int missing = WinningScore - Model().Data.score; missing > 0)
        visitor.Credit({1, MergeItemData::MERGE_MASTERS_SCORE, missing});
    visitor.Open("MergeMastersMergeTopBarUnit", "MergeMastersMainMenu");
    visitor.game.Pass(6);
    visitor.Settle();
}

void Win(Visitor& visitor) {
    // The clock only goes forward: a visitor who is already past the end stays where he is.
    if (visitor.Now() < RoundEnd) visitor.ComeBackAt(RoundEnd);
    // The menu is expected to come by itself and gets eight seconds to play; if it does not come,
    // the station just settles.
    if (visitor.SettleUntil("MergeMastersMainMenu")) visitor.game.Pass(8);
    visitor.Settle();
}

// The post dog takes one of the guild's orders for half an hour, in which a round ends.
void MeetTheDog(Visitor& visitor) {
    // Half an hour from 15:40 reaches 16:10, so the dog still holds the order at 16:00, the hour
    // at which RoundEnd falls too. A start before 15:30 would be over too soon.
    const DateTime lateInARound = DateTime::Of(2026, 5, 28, 15, 40);
    if (visitor.Now() < lateInARound) visitor.ComeBackAt(lateInARound);
    visitor.GoToBoard();
    TimeLimitedMergeTaskModel& dog = TimeLimitedMergeTaskModel::Instance();
    // There has to be at least one order, since front() is taken untested; the visit to the board
    // comes first for that reason.
    dog.Data.currentTaskID = GameManager::MergeTask->GetCurrentMergeTaskIds().front();
    dog.Data.currentStartTimestamp = visitor.Now().UnixSeconds();
    dog.Data.currentEndTimestamp = visitor.Now().AddSeconds(1800).UnixSeconds();
    // The record was filled in by hand, so it is saved by hand, after all three fields and before
    // the screens change.
    dog.SaveToLocal();
    visitor.GoToMap();
    visitor.GoToBoard();
}

// Over means that the index has moved past Round, to 42 or more; the end of the round alone is not
// enough.
const Life::Row masters({.feature = "MergeMasters",
                         .needs = {"Cards", "TimedOrder"},
                         .begin = DateTime::Of(2026, 5, 5, 12),
                         .end = RoundEnd,
                         .level = 37,
                         .wave = 100,
                         .answers = {{"MergeMastersReadyPanel", "confirmBtn"}},
                         .mustShow = {"MergeMastersReadyPanel", "MergeMastersMainMenu"},
                         .stations = {{"joined", Join}, {"earned", Climb}, {"claimed", Win}},
                         .openScreen = OpenRanking,
                         .isOver = [] { return Model().Data.currentRoundIndex > Round; },
                         .later = {{"with the dog", MeetTheDog}},
                         .sources = {"MergeMasters"}});
}  // namespace
