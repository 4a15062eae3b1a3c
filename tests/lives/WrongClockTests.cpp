// A device whose date was a year wrong for a while: once it is right again, the player meets the same
// events as everybody else. And so does who travels, or begins in a later year.
#include <gmock/gmock.h>

#include "cards/CardCollectionManager.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/challenges/EnergyChallengeManager.h"
#include "events/challenges/PackChallengeManager.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "map/MapTopPanelManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/board/RightEntrances.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/saves/EndedSeason.h"
#include "player/saves/SaveDataUtil.h"
#include "tests/harness/Belongings.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/TimeZone.h"
#include "tests/lives/LifeRun.h"

namespace {
// Moves the clock of a running game ahead, back or into another time zone, and compares what the
// player is offered or owns with a reference. The calendar tests collect the names of visible
// entrances by fortnight. The tests by season play part of a life, note its state with the
// season's look, leave for a wrong date and look again after the return. Game time is moved by
// Sleep and ComeBackAt, and visits to board and map follow, as they give events the occasion to
// end, begin or come back.
constexpr double Year = 365 * 86'400.0;
// The origin for the calendar test below, which moves its beginnings by whole cycles from here.
const DateTime Start = GameRun::Settings().start;

GameRun::Settings OnTheMapWithAllEvents() {
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    with.assets = Device::AssetFolder();
    with.features = Features::Choice::Everything();
    return with;
}

void AddEntrances(std::set<std::string>& names) {
    // Dereferenced at once, so this has to be called on the map. Hidden entrances are passed over,
    // and a name met on several visits counts once.
    const MapTopPanelManager& map = *MapTopPanelManager::Find();
    for (const auto& column : {map.Left_Root, map.Right_Root, map.Bottom_Root})
        for (const SceneObject* entrance : column->GetChildren())
            if (entrance->IsActive()) names.insert(entrance->GetName());
}

// The events beside the board and in its order bar.
void AddBoardEntrances(std::set<std::string>& names) {
    // Needs the board to be open, as the column is used without a check.
    const auto* column = Scene::Root().FindBeneath<MergeMainBoardRightEntranceRoot>();
    for (const SceneObject* entrance : column->entranceRootTrans->GetObject().GetChildren())
        if (entrance->IsActive()) names.insert(entrance->GetName());
    for (const MergeBarUnit* unit : MergeTopBar::Find()->GetObject().FindAllBeneath<MergeBarUnit>())
        if (unit->GetObject().IsActive()) names.insert(unit->GetObject().GetName());
}

// What map and board offer in each of four fortnights of the calendar, from eight weeks after the
// start. Not each week: a piggy bank's weeks are each player's own.
std::vector<std::set<std::string>> OfferedAfterAClock(double wrongBy, DateTime begin = Start) {
    GameRun::Settings with = OnTheMapWithAllEvents();
    with.start = begin;
    GameRun game(with);
    Visitor visitor{game};
    visitor.BecomePlayer(34, 90);
    // For the reference run the clock stays right, and this whole part is left out.
    if (wrongBy != 0) {
        game.Sleep(wrongBy);
        for (int visit = 0; visit < 4; ++visit) {  // each shows few of the popups that begin events
            visitor.GoToBoard();
            visitor.GoToMap();
        }
        // Takes back exactly what was added, so both runs go on from about the same date. For a
        // clock that was behind, wrongBy is negative and this step leads forward.
        game.Sleep(-wrongBy);
        visitor.GoToMap();
    }
    // Three ordinary days let the game recover before anything is noted. What is missing right
    // after the return does not count yet.
    for (int day = 0; day < 3; ++day) visitor.ComeBackAt(visitor.Now().AddDays(1));
    std::vector<std::set<std::string>> fortnights(4);
    visitor.ComeBackAt(visitor.Now().AddDays(56));
    // Visits on days 0, 2, up to 54 fall into four sets of seven: day 12 / 14 gives 0, day 14
    // gives 1, day 54 gives 3.
    for (int day = 0; day < 56; day += 2) {
        visitor.GoToBoard();
        AddBoardEntrances(fortnights[day / 14]);
        visitor.GoToMap();
        AddEntrances(fortnights[day / 14]);
        visitor.ComeBackAt(visitor.Now().AddDays(2));
    }
    return fortnights;
}

TEST(WrongClock, CostsNoEventOnceItIsRightAgain) {
    const auto usual = OfferedAfterAClock(0);
    EXPECT_EQ(OfferedAfterAClock(Year), usual) << "a year ahead";
    // On each of these days other events begin.
    for (const int days : {109, 118, 124, 148})
        EXPECT_EQ(OfferedAfterAClock(days * 86'400.0), usual) << days << " days ahead";
    EXPECT_EQ(OfferedAfterAClock(-Year), usual) << "a year behind";
}

TEST(Calendar, BringsTheSameEventsInYearsToCome) {
    // The beginnings lie whole cycles apart, so each run meets the calendar at the same point and
    // its fortnights can be compared one by one.
    constexpr int Cycle = 56;
    const auto offeredFrom = [](int cycle) {
        return OfferedAfterAClock(0, Start.AddDays(cycle * Cycle));
    };
    // A later cycle serves as the reference because a feast would add entrances that the other
    // years lack.
    const auto usual = offeredFrom(5);  // the spring of 2027, without a feast
    // The February of a leap year, and a summer beyond 32 bits of seconds.
    for (const int cycle : {10, 85}) EXPECT_EQ(offeredFrom(cycle), usual) << cycle;
}

// After eight days with four visits each, which spend all energy; each day begins in the next of
// these time zones.
Belongings::Amounts OwnedAfterAJourney(const std::vector<const char*>& zones) {
    // Declared before the game, so it is destroyed after it and the game does not outlive its time
    // zone.
    std::optional<TimeZone> zone;
    GameRun game(OnTheMapWithAllEvents());
    Visitor visitor{game};
    for (const Life& life : Life::All())
        visitor.answers.insert(life.answers.begin(), life.answers.end());
    visitor.BecomePlayer(34, 60);
    int energy = 0;
    for (std::size_t visit = 0; visit < 32; ++visit) {
        // Four visits six hours apart make a day, and 32 make eight. With two zones, visits 0 to 3
        // use the first, 4 to 7 the second, 8 to 11 the first again.
        if (visit % 4 == 0) {
            zone.reset();
            zone.emplace(zones[visit / 4 % zones.size()]);
        }
        // Moves by elapsed time and not by local date, so all journeys last equally long, whatever
        // their zones.
        visitor.ComeBackAt(visitor.Now().AddSeconds(6 * 3600));
        visitor.GoToBoard();
        visitor.ServeOrder();
        visitor.GoToMap();
        PlayerDataComponent& player = *GameManager::PlayerData;
        // Added up before it is spent. The energy left at the end would not show that some was
        // lost on the way.
        energy += player.GetEnergy();
        player.UseEnergy(player.GetEnergy());
    }
    Belongings::Amounts owned = Belongings::Now().Owned();
    owned["energy in all"] = energy;
    return owned;
}

TEST(Journey, CostsNobodyAnything) {
    // In this POSIX notation the sign is what must be added to get UTC: -12 is twelve hours ahead
    // of it, 10 is ten hours behind. The two are 22 hours apart, so the local date jumps back on
    // one leg and forward on the other.
    constexpr const char *Auckland = "NZST-12", *Honolulu = "HST10";
    const auto usual = OwnedAfterAJourney({TimeZone::Berlin});
    EXPECT_EQ(OwnedAfterAJourney({TimeZone::Berlin, Auckland}), usual);
    EXPECT_EQ(OwnedAfterAJourney({Auckland, Honolulu}), usual);
}

TEST(WrongClock, StopsNobodyInTheMiddleOfTheOrders) {
    GameRun game(OnTheMapWithAllEvents());
    Visitor visitor{game};
    visitor.BecomePlayer(34, 5);
    visitor.GoToBoard();
    // It jumps at any moment, also while the player scrolls to a unit that leaves because of that.
    int frames = 0;
    game.afterFrame = [&] {
        // 7305 days are twenty years with their five leap days. Counting frames instead of orders
        // lets the jump fall into the middle of a drag or a scroll.
        if (++frames % 700 == 0) game.GetClock().SetUtc(visitor.Now().AddDays(7305));
    };
    EagerPlayer player(game);
    for (int orders = 0; orders < 6; ++orders)
        player.PlayThrough(std::ranges::min(GameManager::MergeTask->GetCurrentMergeTaskIds()));
}

// A season that the player has bought, or collected for weeks.
struct Season {
    const char* life;
    std::size_t stations;                // so many of its life are played
    std::vector<int> (*look)(Visitor&);  // what the player has there, after another look at it
};

// Serves both challenges. The truth values become 0 or 1, so that one vector holds the whole state
// and is compared at once.
std::vector<int> Look(Challenge& challenge) {
    return {challenge.Record().scheduleID, challenge.Record().isBought, challenge.ShowEntrance()};
}

// What look returns must not depend on the hour, since it is compared before and after the detour.
// The lambdas name their return type because it cannot be deduced from a braced list.
const Season Seasons[] = {
    {"EnergyChallenge", 3, [](Visitor&) { return Look(EnergyChallengeManager::Instance()); }},
    {"PackChallenge", 3, [](Visitor&) { return Look(PackChallengeManager::Instance()); }},
    {"WheelV2", 3,
     [](Visitor&) -> std::vector<int> {
         const LotteryWheelV2Model& wheel = LotteryWheelV2Model::Instance();
         return {wheel.Data.scheduleID, wheel.Data.purchased, wheel.Data.level, wheel.Active()};
     }},
    {"Bingo", 2,
     [](Visitor&) -> std::vector<int> {
         const WC26ActivityModel& bingo = WC26ActivityModel::Instance();
         return {bingo.ScheduleID(), bingo.Stage(), bingo.HasPurchasedStagePack(0),
                 bingo.ActivityStarted()};
     }},
    {"BoardPass", 3,
     [](Visitor& visitor) -> std::vector<int> {
         SmallBoardPassModel& pass = SmallBoardPassModel::Instance();
         if (!pass.IsPaid()) pass.SetPaid(true);
         Life::Find("BoardPass")->openScreen(visitor);
         return {pass.Data.recentScheduleID, pass.IsPaid(), pass.IsRunning()};
     }},
    {"PiggyBank", 2,
     [](Visitor&) -> std::vector<int> { return {PiggyBankManager::Instance().DiamondsToTake()}; }},
    {"Cards", 2,
     [](Visitor&) -> std::vector<int> {
         const CardCollectionManager& album = CardCollectionManager::Instance();
         return {album.IsAvailable(), album.GetTotalCardCollectProgress().owned};
     }},
    {"TaskPass", 3,
     [](Visitor&) -> std::vector<int> {
         const PlayerTaskPassData& pass = PlayerBehaviorModel::Instance().Data.TaskPassData;
         return {pass.isOpen, pass.taskPassPeriodID, pass.hasPurchaseBP, pass.taskPassLevel};
     }},
    {"SevenDay", 2, [](Visitor&) -> std::vector<int> {
         return {SevenDayChallengeModel::Instance().Data.scheduleID};
     }}};

// Plays the season of that life, and tells what the player has there.
std::vector<int> Play(LifeRun& run, const Season& season) {
    // The number of stations in the season must not exceed those of its life, as the index is not
    // checked.
    for (std::size_t i = 0; i < season.stations; ++i)
        run.Play(Life::Find(season.life)->stations[i].play);
    // Popups that are still open or due are dealt with first, so that the state is read at rest.
    run.visitor.Settle();
    return season.look(run.visitor);
}

void LookAround(Visitor& visitor) {
    // Goes twice, as one visit shows only few of the popups that begin or end something. It ends
    // on the map.
    for (int i = 0; i < 2; ++i) {
        visitor.GoToBoard();
        visitor.GoToMap();
    }
}

struct WrongDate : testing::TestWithParam<Season> {};

TEST_P(WrongDate, CostsNothingThatWasBoughtOrCollected) {
    for (const int daysAhead : {8, 40, 365}) {
        SCOPED_TRACE(daysAhead);
        // A new run for each distance, so that a season harmed by 8 days does not spoil the result
        // for 40.
        LifeRun run(*Life::Find(GetParam().life));
        const std::vector<int> before = Play(run, GetParam());
        run.game.Sleep(daysAhead * 86'400.0);
        // This visit at the wrong date gives the game the chance to end the season. Without it
        // there would be nothing to bring back.
        LookAround(run.visitor);
        run.game.Sleep(daysAhead * -86'400.0);
        LookAround(run.visitor);
        EXPECT_EQ(GetParam().look(run.visitor), before);
    }
}

INSTANTIATE_TEST_SUITE_P(Of, WrongDate, testing::ValuesIn(Seasons),
                         [](auto& info) { return std::string(info.param.life); });

// Older versions kept the season that a wrong date had ended in a preference of the device.
struct Preference {
    // The first field finds the season and its life, the second names the record among the ended
    // seasons, and the third is the key on the device.
    const char *life, *season, *key;
};

struct OlderVersion : testing::TestWithParam<Preference> {
    // The name is passed as a std::string so that the text is compared and not two pointers. The
    // result is dereferenced unchecked, so each life in the list of preferences must also be in
    // Seasons.
    const Season& season = *std::ranges::find(Seasons, std::string(GetParam().life), &Season::life);
    LifeRun run{*Life::Find(season.life)};
    // Members are initialised in the order of their declaration: season, then run, then this. So
    // the state is noted before the constructor's body moves the date.
    const std::vector<int> before = Play(run, season);
    static constexpr double DaysAhead = 60;

    // Builds what an older version has left behind: the season ends at a date 60 days ahead, its
    // record is copied into the preference, and the newer store is emptied. If the store kept its
    // record, the season could return from there and the preference would go untested.
    OlderVersion() {
        run.game.Sleep(DaysAhead * 86'400);
        LookAround(run.visitor);
        EndedSeasonModel& ended = EndedSeasonModel::Instance();
        Preferences::SetText(GetParam().key, ended.GetLatest(GetParam().season));
        ended.Data.seasons.clear();
        ended.SaveToLocal(true);
    }
    // The restart comes after the change of date, so the game starts at the new date and finds the
    // preference there. Negative days lead back.
    std::vector<int> LookWithTheNextVersion(double daysLater) {
        run.game.Sleep(daysLater * 86'400);
        run.game.Restart();
        LookAround(run.visitor);
        return season.look(run.visitor);
    }
};

TEST_P(OlderVersion, LeavesWhatAWrongDateHadEndedToTheNextOne) {
    EXPECT_EQ(LookWithTheNextVersion(-DaysAhead), before);
    // Once taken over, the preference must be gone, or it could bring an old state back later.
    EXPECT_FALSE(Preferences::Has(GetParam().key));
}

TEST_P(OlderVersion, LeavesItToAnotherDeviceThatTakesTheSave) {
    // One day further on, the date is still wrong, now by 61 days, so the season must not be back
    // yet. This start only has to take the preference into the save.
    EXPECT_NE(LookWithTheNextVersion(1), before);
    const std::string save = SaveDataUtil::SaveToString();
    // Deletes the rest of the store on loading, as if the save had come to a device that knows
    // nothing else. What was not carried in the text is lost.
    ASSERT_TRUE(SaveDataUtil::LoadFromString(save, SaveDataUtil::GameTime::Keep,
                                             SaveDataUtil::StoreRest::Delete));
    // Takes back the 60 days and the one added above.
    EXPECT_EQ(LookWithTheNextVersion(-1 - DaysAhead), before);
}

INSTANTIATE_TEST_SUITE_P(Of, OlderVersion,
                         testing::Values(Preference{"Cards", "CardCollectionModelData",
                                                    "EndedSeason.Album"},
                                         Preference{"TaskPass", "TaskPass", "EndedSeason.TaskPass"},
                                         Preference{"SevenDay", "SevenDayChallengeModelData",
                                                    "EndedSeason.SevenDayChallenge"}),
                         [](auto& info) { return std::string(info.param.life); });

TEST(OlderVersionThatBeganAPassAnew, LeavesWhatWasBoughtBefore) {
    LifeRun run(*Life::Find("TaskPass"));
    run.Play(Life::Find("TaskPass")->stations[0].play);
    PlayerTaskPassData& pass = PlayerBehaviorModel::Instance().Data.TaskPassData;
    ASSERT_TRUE(pass.isOpen);
    // A copy, so that marking it as bought leaves the running pass unbought. Only the preference
    // knows of the purchase.
    PlayerTaskPassData bought = pass;
    bought.hasPurchaseBP = true;
    Preferences::SetText("EndedSeason.TaskPass", EndedSeason::Write(bought));
    // Comes back at the same moment: the purchase has to be found without any change of date.
    run.visitor.ComeBackAt(run.visitor.Now());
    EXPECT_TRUE(PlayerBehaviorModel::Instance().GetTaskPassHasPurchaseBP());
    // A kill instead of an orderly restart shows that the purchase was already saved and not
    // merely held in memory.
    run.game.KillAndRestart();
    EXPECT_TRUE(PlayerBehaviorModel::Instance().GetTaskPassHasPurchaseBP());
}
}  // namespace
