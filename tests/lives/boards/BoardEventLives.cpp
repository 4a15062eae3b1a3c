// The five events with a chain to merge up: some play, two stages where there are stages, and a
// pile of coins that is still in the drop queue at the end.
#include <algorithm>

#include "engine/base/Lists.h"
#include "events/kit/run/StagedEventModel.h"
#include "tests/harness/BoardEvents.h"
#include "tests/harness/EventBoardPlayer.h"
#include "tests/harness/GameRun.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
constexpr int CoinPile = 100502;

void PlayALittle(const BoardEventRow& event, Visitor& visitor) {
    // The level is read from the model, so what was reached before this station counts too.
    event.Player(visitor).PlayUntil([&] { return event.model().GetHighestMainSeriesLevel() >= 4; });
}

// Brings a staged event to stage 2 by adding just the score that is missing, one stage at a time.
// An event without stages passes through untouched, because the cast gives null and the loop never
// starts.
void WinTwoStages(const BoardEventRow& event, Visitor& visitor) {
    auto* staged = dynamic_cast<StagedEventModel*>(&event.model());
    EventBoardPlayer player = event.Player(visitor);
    while (staged && staged->GetStage() < 2) {
        player.Enter();
        // The stage is read again because Enter lets the game run after the loop's own test. A
        // score of 30 with a target of 50 adds 20; a score already at the target would add 0, so
        // at least 1 is added to set the stage moving.
        if (staged->GetStage() < 2)
            staged->AddScore(
                std::max(staged->TargetOf(staged->GetStage()) - staged->GetScore(), 1));
        visitor.game.Pass(0.2);
        player.WaitForRest();
    }
}

// Form names are built from the event's name, so Colossal opens ColossalActivityCollectionPanel.
// An event whose forms are named otherwise would not be found here.
void LookAround(const BoardEventRow& event, Visitor& visitor) {
    event.Player(visitor).Enter();
    visitor.Open(event.name + "ActivityCollectionEntrance", event.name + "ActivityCollectionPanel");
    // The event's own screen has to be back before its info button is looked for.
    visitor.SettleUntil(event.screen);
    if (event.hasStages) visitor.Open("infoButton", event.name + "ActivityStageRewardPanel");
    visitor.GoToBoard();
    // The pile is credited after leaving for the main board, and only if none is queued, so a
    // repeated visit does not leave two.
    if (!Contains(event.model().QueuedProps(), CoinPile))
        visitor.Credit({event.model().Traits().propType, CoinPile, 1});
}

// The prop that the event waits for falls onto the board, and the player puts the phone away.
void Make(const BoardEventRow& event, Visitor& visitor, int propID) {
    event.Player(visitor).Enter();
    visitor.Credit({event.model().Traits().propType, propID, 1});
    visitor.game.Pass(1);
    visitor.game.TapOn("bubbleButton");
    visitor.game.Pass(2);
}

// Feeds each step the prop it waits for, until only the last can remain, and leaves that one to
// Make, which does not wait for the board to finish moving.
void OpenTheLastStep(const BoardEventRow& event, Visitor& visitor) {
    // A cast to a reference throws if the event has no stages. LaterStationsOf hands this station
    // only to events that have them.
    auto& staged = dynamic_cast<StagedEventModel&>(event.model());
    EventBoardPlayer player = event.Player(visitor);
    // With merging off, a credited prop is not merged into another before its step can take it.
    player.mayMerge = [](int) { return false; };
    while (staged.GetUnlockStep() < staged.UnlockStepCount()) {
        // Kept from before the credit, so that the condition below can tell that this very step
        // has opened. It also waits until no rows are left to move, or the next prop would arrive
        // in the middle of a move.
        const int step = staged.GetUnlockStep();
        visitor.Credit({staged.Traits().propType, staged.CurrentUnlockInfo()->unlockByProp, 1});
        player.PlayUntil([&] { return staged.GetUnlockStep() > step && staged.RowsToMove() == 0; });
    }
    // The loop ends with the step equal to the count both when the last step is still closed and
    // when it is open; AllStepsOpen tells the two apart.
    if (!staged.AllStepsOpen()) Make(event, visitor, staged.CurrentUnlockInfo()->unlockByProp);
}

// The colossal board moves once, when its twelfth prop is made.
void MoveTheBoard(const BoardEventRow& event, Visitor& visitor) {
    const int prop = event.model().MainSeries().at(11);
    if (!event.model().PropIsCollected(prop)) Make(event, visitor, prop);
}

// The stations keep a reference to the row, so the row has to outlive the life that is made from
// it.
std::vector<Life::Station> LaterStationsOf(const BoardEventRow& event) {
    if (event.hasStages)
        return {{"opened", [&event](Visitor& visitor) { OpenTheLastStep(event, visitor); }}};
    // Staged events have returned already, so the name matters only for those without stages.
    if (event.name != "Colossal") return {};
    return {{"moved", [&event](Visitor& visitor) { MoveTheBoard(event, visitor); }}};
}

// Staged events are measured by stage and the others by the highest level of the main chain: stage
// 2 of 6 gives 2.0 and 6.0. An ended event gives an empty progress. The factor 1.0 is needed
// because braces refuse to narrow an int to a double.
Life::Progress ProgressIn(const BoardEventModel& event) {
    if (event.Ended()) return {};
    if (auto* staged = dynamic_cast<const StagedEventModel*>(&event))
        return {event.ScheduleID(), 1.0 * staged->GetStage(), 1.0 * staged->StageCount()};
    return {event.ScheduleID(), 1.0 * event.GetHighestMainSeriesLevel(),
            1.0 * event.MainSeries().size()};
}

Life LifeOf(const BoardEventRow& event) {
    // Turns a function of event and visitor into a station that takes the visitor alone. The
    // function pointer is captured by value, since the parameter is gone once this lambda returns;
    // the event is captured by reference and has to stay.
    const auto with = [&event](void (*station)(const BoardEventRow&, Visitor&)) {
        return [&event, station](Visitor& visitor) { station(event, visitor); };
    };
    // Only the first letter differs between sheet and screen: Rebate gives rebateActivitySchedules
    // here, while the table's name below keeps the capital.
    std::string sheet = event.name + "ActivitySchedules";
    sheet[0] = static_cast<char>(std::tolower(sheet[0]));
    const std::string screen = event.name + "Activity";
    return {.feature = event.name,
            .atlases = {event.name + "Atlas", event.propAtlas},
            .needs = {"EventKit", "Story", "BoardBoost", "BoardPass"},
            .begin = event.begin,
            .end = event.end,
            .mustShow = {screen + "ReadyPanel", screen + "MainBoard", screen + "CollectionPanel",
                         screen + (event.hasStages ? "UnclaimedRewardPanel" : "EndPanel")},
            .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                         {"played", with(PlayALittle)},
                         {"earned", with(WinTwoStages)},
                         {"claimed", with(LookAround)}},
            .openScreen = [&event](Visitor& visitor) { event.Player(visitor).Enter(); },
            .isOver = [&event] { return event.model().Ended() || !event.model().Schedule(); },
            .later = LaterStationsOf(event),
            .sources = {event.name},
            // The gifts of the collection depend on what happened to drop.
            .measure =
                [](Life::Amounts paid) {
                    // Only the entry under this key is left to be measured. The amounts come in by
                    // value, so the erasing touches this lambda's own copy.
                    std::erase_if(paid, [](const auto& entry) { return entry.first != "1|1002"; });
                    return paid;
                },
            .schedule = {"DT" + screen, sheet},
            .progress = [&event] { return ProgressIn(event.model()); }};
}

const std::vector<Life::Row> lives = [] {
    std::vector<Life::Row> rows;
    // It has to be a reference: the stations made by LifeOf keep the row's address, and a copy
    // would be gone after each turn.
    for (const BoardEventRow& event : BoardEvents()) rows.emplace_back(LifeOf(event));
    return rows;
}();
}  // namespace
