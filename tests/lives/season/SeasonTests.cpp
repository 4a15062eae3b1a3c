// A new player lives through the calendar with all features awake: four visits a day, a day away now
// and then, and some visits that end with a kill. ./test plays two days; tools/season a whole season.
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "game/GameLists.h"
#include "map/decoration/DecorationModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Promises.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"
#include "tests/lives/season/Cashbook.h"
#include "tests/lives/season/ContestRecord.h"
#include "tests/lives/season/EventTracks.h"
#include "tests/lives/season/SeasonPlayer.h"
#include "tests/merge/chance/Deals.h"

namespace {
// Each entry is added to a day that begins at seven, so the visits fall at 7, 11, 16 and 20
// o'clock. The loop over them takes the order as time order, and only the last one can become a
// long evening.
constexpr int VisitHours[] = {0, 4, 9, 13};  // after seven in the morning
// Days 11, 22, 33 and so on are missed, and every third restart comes without a proper goodbye.
// From wave 100 on, a week without a new wave no longer counts as being stuck.
constexpr int DaysBetweenAbsences = 11, VisitsBetweenKills = 3, LastWave = 100;
// The energy is what a week has to consume at least. A run of 84 days or more must also show that
// the features were met and paid; shorter runs are not asked for that.
constexpr int LeastEnergyAWeek = 500, WholeSeason = 84, MuchEnergy = 60;
// Both ends belong to the absence, so days 50 to 55 pass without a visit and the player returns on
// day 56.
constexpr int LongAbsenceBegins = 50, LongAbsenceEnds = 55;

// Three weeks of the cycle; the second season meets what only the turn of the year brings.
constexpr const char* CartSource = "TaskReward";
// These names decide which bookings are held against the deals of the main line. A source that
// pays such a deal but is not listed here would make the comparison in BookVisit fail, and so
// would a listed one that pays for anything else.
const std::set<std::string> MainLineSources = {
    "TaskReward",           "SingleWaveReward",  "MultiWaveReward",
    "LevelPass_Left",       "LevelPass_Right",   "DecorationStep",
    "DecorationAreaReward", "DecorationStarBox", "Decorate"};

// Without dates, for other players, or not a feature that one meets.
const std::set<std::string> Dormant = {"StoryCoins",    "DressUp",  "SeasonalPack", "ChainPack",
                                       "EasterEggPack", "EventKit", "BattleBoard",  "StageReward",
                                       "TwoVersusTwo",  "Puzzle",   "Console"};
// These are only asked for if the run ends after the third of January 2027, see
// ExpectEveryFeatureMetAndPaid.
const std::set<std::string> OfTheTurnOfTheYear = {"Bingo", "TeamRank", "DatedGifts"};
// The small board's only reward with a name of its own is what was left on it at the end.
const std::set<std::string> PaysWithoutItsName = {"SmallBoard", "TeamRank"};
// A player who was away, or did not hurry, may leave them with nothing. The layer cake's time may even
// begin as the player leaves, when the energy is spent. The guild's first round may outlast the season.
const std::set<std::string> MayPayNothing = {"Crayon", "WheelV2", "StackedPack", "MergeMasters"};

// A date in SEASON_BEGIN wins over the seed, but only if all three numbers can be read from it.
// Otherwise the seed picks one of three beginnings.
DateTime BeginOf(int seed) {
    int year = 0, month = 0, day = 0;
    const char* asked = std::getenv("SEASON_BEGIN");
    if (asked && std::sscanf(asked, "%d-%d-%d", &year, &month, &day) == 3)
        return DateTime::Of(year, month, day, 7);
    // All three are Mondays, which is what lets the test find Saturdays by counting days.
    const DateTime begins[] = {DateTime::Of(2026, 5, 4, 7), DateTime::Of(2026, 12, 7, 7),
                               DateTime::Of(2026, 8, 31, 7)};
    // Seed 1 begins in May, 2 in December, 3 at the end of August and 4 in May again. The size is
    // unsigned, so the index stays within the table for seed 0 as well.
    return begins[(seed - 1) % std::size(begins)];
}

// Days count from 1, so the first day is never an absence.
bool IsAway(int day) {
    return day % DaysBetweenAbsences == 0 || (LongAbsenceBegins <= day && day <= LongAbsenceEnds);
}

// The fallback only stands in for a variable that is not set. Text without a number at its front
// counts as 0.
int FromEnvironment(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// What one source has paid in all, beside money.
struct Income {
    // The rewards count credits and the other two count pieces: three props credited at once make
    // one reward and three props. Money raises the rewards alone, as its amount is in the
    // cashbook.
    int rewards = 0, props = 0, packs = 0;

    void Add(const MergeItemData& item) {
        ++rewards;
        if (item.IsMergeProp()) props += item.itemNum;
        if (item.IsCardPack()) packs += item.itemNum;
    }
};

// Each visit restarts the game on the same save, lets the player act and then compares what was
// paid with what the saved state says was due. The members are built in the order they stand in:
// the game needs the seed, the beginning and the folder, and the first saved state needs the
// running game.
struct Season : testing::Test {
    Living listener;
    const int days = FromEnvironment("SEASON_DAYS", 2);
    const int seed = FromEnvironment("SEASON_SEED", 1);
    const int daysBetweenPrints = FromEnvironment("SEASON_EVERY", 7);
    // A folder for the player's save. The season then ends where the player is stuck first.
    const char* const keptIn = std::getenv("SEASON_STORE");
    // A run with its own folder stops at the first stuck visit, so that the save stays as it was
    // there. Any other run goes on after a failure and gives up at the twelfth.
    const int mostStuckVisits = keptIn ? 1 : 12;
    const DateTime begin = BeginOf(seed);
    MissingContent missing;
    // Settings is called while this object is still being built, so it may only read members that
    // are declared above this line.
    GameRun game{Settings()};
    SeasonPlayer player{game, seed % 2 == 0};
    const Promises promises{game};
    std::map<std::string, Income> incomeBySource;
    std::map<int, int> tokens;  // of events, by their kind
    Cashbook cashbook;
    // The state that the last booking ended with. The deals of a visit are the difference between
    // this one and the next.
    SavedState savedLast = SavedState::Now();
    // The key is the series of a prop and the value the highest level owned at the last visit.
    std::map<int, int> bestOfChain;  // levels of generators and instruments
    Cashbook::Entry sumLastWeek;
    EventTracks tracks;
    ContestRecord contests;
    // Of events that pay in props on the board: how often they did, by their own record.
    std::map<std::string, int> measured, measuredLast;
    int visits = 0, waveLastWeek = 0;
    std::int64_t spentLastWeek = 0;

    // Time moves in steps of a fifteenth of a second. The save only goes to a folder of its own if
    // SEASON_STORE names one.
    GameRun::Settings Settings() const {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.features = Features::Choice::Everything();
        with.isNewcomer = true;
        with.start = begin;
        with.seed = static_cast<std::uint64_t>(seed);
        with.frame = 1.0 / 15;
        if (keptIn) with.data = keptIn;
        return with;
    }

    void VisitAt(DateTime moment, SeasonPlayer::Evening evening) {
        // A visit takes game time itself and may last beyond the hour of the next one. The wait is
        // then 0, so the clock never runs backwards.
        const double away = std::max(0.0, moment.SecondsSince(Visitor(game).Now()));
        // The restart below happens before every visit; what differs is whether the game could say
        // goodbye first. With the count at 1, 2, 4 or 5 it is quit properly, at 0, 3 or 6 it is
        // killed as it stands.
        if (visits % VisitsBetweenKills != 0) {
            App::Quit();
            game.Frame();
            cashbook.TakeStock();  // energy may have recovered in the last frame
        }
        // The clock moves on before the restart, so that the new start finds the whole absence
        // behind it.
        game.GetClock().Advance(away);
        game.KillAndRestart();
        ++visits;
        try {
            player.Visit(evening);
        } catch (...) {
            // A stuck visit is booked as well, or its payments and deals would be mixed into those
            // of the next visit. The checks further down are skipped for it.
            BookVisit();
            throw;
        }
        // This stands before the booking, so that whatever the detour to the board changes still
        // belongs to this visit.
        if (std::getenv("SEASON_BOARD") && GameManager::PlayerData->GetEnergy() > MuchEnergy)
            PrintRest();
        BookVisit();
        ExpectWorkshopKept();
        // These totals may fall when an event starts over, so only their rises are added up.
        // Readings of 3, 5, 1 and 4 give 3 + 2 + 0 + 3 = 8.
        for (const char* feature : {"RecycleV2", "TimedOrder", "Petal"}) {
            int sum = 0;
            for (const auto& entry : Life::Find(feature)->measure({})) sum += entry.second;
            const int last = std::exchange(measuredLast[feature], sum);
            measured[feature] += std::max(sum - last, 0);
        }
    }

    // The purse holds what was won, and the main line has paid each of its rewards once.
    void BookVisit() {
        // The cashbook keeps running totals, so they are read before and after the new events are
        // booked. The difference is what this visit did.
        const Cashbook::Entry before = cashbook.Sum(MainLineSources);
        const std::int64_t cartBefore = cashbook.Sum({CartSource}).won[Cashbook::Energy];
        EXPECT_EQ(cashbook.Book(game.GetServices().GetEvents()), "");
        contests.Book(game.GetServices().GetEvents());
        const Cashbook::Entry after = cashbook.Sum(MainLineSources);

        const SavedState saved = SavedState::Now();
        Worth due;
        std::string deals;
        // Deals that are not due are left out of the sum, and the text of the others is kept to
        // explain a failure.
        for (const Deal& deal : MainLineDeals(savedLast, saved)) {
            if (!deal.isDue) continue;
            Add(due, deal.worth);
            deals += Format("\n  {0}:{1}", deal.kind, Text(deal.worth));
        }
        // The state moves on only after the deals were read from it, so that each difference is
        // looked at once.
        savedLast = saved;
        // Spending under the main line's names counts against its winnings: 120 coins won and 100
        // spent are 20 paid.
        const auto paid = [&](Cashbook::Currency currency) {
            return after.won[currency] - before.won[currency] -
                   (after.spent[currency] - before.spent[currency]);
        };
        // Orders pay no energy, but the rag cart does so under their name.
        const std::int64_t ofCart = cashbook.Sum({CartSource}).won[Cashbook::Energy] - cartBefore;
        const Cashbook::Amounts isPaid{paid(Cashbook::Coins), paid(Cashbook::Diamonds),
                                       paid(Cashbook::Energy) - ofCart};
        EXPECT_THAT(isPaid, testing::ElementsAre(due[Coins], due[Diamonds], due[Energy]))
            << "coins, diamonds and energy of the main line; due were:" << deals
            << "\nTold:" << cashbook.GetLately();
    }

    void PrintProgress(int day) {
        const PlayerDataComponent& now = *GameManager::PlayerData;
        const Cashbook::Entry sum = cashbook.Sum();
        const Cashbook::Entry last = std::exchange(sumLastWeek, sum);
        // The last print may come in the middle of a period. With a print every 7 days, day 14 is
        // divided by 7 days, but a run that ends on day 10 by the 3 since the last print.
        const int lastDays =
            day % daysBetweenPrints == 0 ? daysBetweenPrints : day % daysBetweenPrints;
        // The part is a pointer to a member, so the same lines serve for what was won and what was
        // spent. Fractions are cut off.
        const auto aDay = [&](Cashbook::Currency currency, auto part) {
            return static_cast<int>(((sum.*part)[currency] - (last.*part)[currency]) / lastDays);
        };
        std::printf(
            "day %2d: level %2d, wave %3d, area %2d, %4d energy, %5d coins, %4d diamonds, %.1f "
            "popups a visit; a day: %d energy spent, %d won, %d coins, %d diamonds\n",
            day, now.GetAnimLevel(), now.GetOrderSingleWaveRewardIndex(),
            DecorationModel::Instance().DecorationAreaID(), now.GetEnergy(), now.GetCoinNum(),
            now.GetCurDiamond(), 1.0 * player.GetUnaskedPopups() / visits,
            aDay(Cashbook::Energy, &Cashbook::Entry::spent),
            aDay(Cashbook::Energy, &Cashbook::Entry::won),
            aDay(Cashbook::Coins, &Cashbook::Entry::won),
            aDay(Cashbook::Diamonds, &Cashbook::Entry::won));
        std::fflush(stdout);
    }

    // The best generator and instrument of each chain are for good: this player sells none.
    void ExpectWorkshopKept() {
        std::map<int, int> now;
        for (const Thing& thing : Holdings(SavedState::Now()).things) {
            const MergePropData& row = *TableOf<DTMergePropData>()->GetDataRow(thing.id);
            const bool isForGood = row.propType == PropType::Generator_2 ||
                                   row.propType == PropType::CookingInstrument_8;
            // Series 0 is no chain, and a thing on offer does not belong to the player yet.
            if (isForGood && row.Series != 0 && thing.place != Thing::Place::OnOffer)
                now[row.Series] = std::max(now[row.Series], row.Level);
        }
        // A chain that is gone altogether reads as level 0 here and fails too. Merging two pieces
        // into a higher one passes, since only the best level counts.
        for (const auto& [series, level] : bestOfChain)
            EXPECT_GE(now[series], level) << "in the chain " << series << MainBoard::Picture();
        // The new levels replace the old ones even after a failure, so a loss is reported once and
        // not at each later visit.
        bestOfChain = now;
    }

    // A week without a wave, or one that leaves the energy, means a jammed board or an order that
    // cannot be made.
    void ExpectProgress(int day) {
        const int wave = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
        const std::int64_t spent = cashbook.Sum().spent[Cashbook::Energy];
        // The exchange stands first, so last week's wave is renewed whatever the wave is.
        const bool isWaveWon = std::exchange(waveLastWeek, wave) < wave || wave >= LastWave;
        // Both conditions must hold. With 2000 energy spent until last week and 2600 now, 600 is
        // enough, but only if a wave was won as well. The exchange stands on the left so that it
        // runs each time.
        if (spent - std::exchange(spentLastWeek, spent) >= LeastEnergyAWeek && isWaveWon) return;
        Visitor(game).GoToBoard();
        ADD_FAILURE() << "day " << day << ": a week without progress, at the orders"
                      << OpenOrdersAndBoard();
    }

    static std::string OpenOrdersAndBoard() {
        std::string orders;
        for (const int order : GameManager::MergeTask->GetCurrentMergeTaskIds()) {
            orders += Format("\n  {0}:", order);
            for (const auto& item : GameManager::MergeTask->GetRow(order)->RecipeItemDataList())
                orders += Format(" {0} x {1}", item.itemNum, item.itemID);
        }
        return orders + MainBoard::Picture();
    }

    // What keeps the player from spending all energy.
    void PrintRest() {
        Visitor(game).GoToBoard();
        std::printf("%s, %d energy left, at the orders%s\n", Visitor(game).Now().ToIso().c_str(),
                    GameManager::PlayerData->GetEnergy(), OpenOrdersAndBoard().c_str());
        Visitor(game).GoToMap();
    }

    // Adds the rises that were measured to the credits whose source begins with a name that one of
    // the feature's lives lists.
    int RewardsOf(const std::string& feature) const {
        const auto own = measured.find(feature);
        int rewards = own == measured.end() ? 0 : own->second;
        for (const auto& entry : incomeBySource) {
            const auto isOwn = [&](const std::string& own) { return entry.first.starts_with(own); };
            const auto pays = [&](const Life& life) {
                return life.feature == feature && std::ranges::any_of(life.sources, isOwn);
            };
            // Asking whether any life claims the source counts it once, even if several do: both
            // lives of the card album list CardSetFinish.
            if (std::ranges::any_of(Life::All(), pays)) rewards += entry.second.rewards;
        }
        return rewards;
    }

    void PrintFeatures() const {
        for (const std::string& feature : Features::Names()) {
            const std::set<std::string> forms = LifeRun::FormsOf({feature});
            const auto met = std::ranges::count_if(
                forms, [&](auto& form) { return player.GetFormsMet().contains(form); });
            std::printf("%-22s %2d of %2d screens met, %4d rewards  %s  %s\n", feature.c_str(),
                        static_cast<int>(met), static_cast<int>(forms.size()), RewardsOf(feature),
                        tracks.Of(feature).c_str(), contests.Of(feature).c_str());
        }
        std::printf("events were finished to %.0f%% on average\n", 100 * tracks.GetMean());
    }

    void ExpectEveryFeatureMetAndPaid() const {
        // Eighty-four days from the seventh of December end on the first of March, so that season
        // has to meet them. The one from the end of August is over in November.
        const bool seesNewYear = begin.AddDays(days) > DateTime::Of(2027, 1, 3);
        for (const std::string& feature : Features::Names()) {
            const std::set<std::string> forms = LifeRun::FormsOf({feature});
            if (forms.empty() || Dormant.contains(feature) ||
                (!seesNewYear && OfTheTurnOfTheYear.contains(feature)))
                continue;
            EXPECT_TRUE(std::ranges::any_of(
                forms, [&](auto& form) { return player.GetFormsMet().contains(form); }))
                << feature << " was never met";
            const bool hasSources = std::ranges::any_of(Life::All(), [&](const Life& life) {
                return life.feature == feature && !life.sources.empty();
            });
            // A feature that may pay nothing is still held to a reward once its track was finished
            // or a contest was recorded for it.
            const bool mustHavePaid = !MayPayNothing.contains(feature) ||
                                      tracks.HasFinished(feature) || !contests.Of(feature).empty();
            if (hasSources && mustHavePaid && !PaysWithoutItsName.contains(feature))
                EXPECT_GT(RewardsOf(feature), 0) << "of " << feature;
        }
    }

    void PrintIncome() const {
        for (const auto& [kind, count] : tokens)
            std::printf("tokens of kind %d: %d\n", kind, count);
        std::printf("%-44s energy diamonds  coins  props  packs\n", "source");
        std::set<std::string> names;
        for (const auto& entry : incomeBySource) names.insert(entry.first);
        for (const auto& entry : cashbook.GetSources()) names.insert(entry.first);
        // Some sources paid only money and others only things, so the names of both records are
        // joined and a lack on either side reads as zero.
        for (const std::string& name : names) {
            const auto income = incomeBySource.find(name);
            const Income things = income == incomeBySource.end() ? Income() : income->second;
            const auto entry = cashbook.GetSources().find(name);
            const Cashbook::Amounts money =
                entry == cashbook.GetSources().end() ? Cashbook::Amounts() : entry->second.won;
            // A source that gave neither money, props nor packs gets no row, even if it credited
            // something else.
            if (money == Cashbook::Amounts() && things.props + things.packs == 0) continue;
            std::printf("%-44s %6d %8d %6d %6d %6d\n", name.c_str(),
                        static_cast<int>(money[Cashbook::Energy]),
                        static_cast<int>(money[Cashbook::Diamonds]),
                        static_cast<int>(money[Cashbook::Coins]), things.props, things.packs);
        }
    }
};

TEST_F(Season, ANewPlayerIsNeverStuckAndLeavesNothingOpen) {
    // Every credit is filed under its source as it happens. Items of type 1 with a number above
    // that of energy are also counted as tokens.
    RewardCredited().Add(On(listener, [this](const MergeItemData& item, const std::string& source) {
        incomeBySource[source].Add(item);
        if (item.itemType == 1 && item.itemID > MergeItemData::ENERGY_ID)
            tokens[item.itemID] += item.itemNum;
    }));
    int looks = 0;
    player.atGlance = [&] {
        // Each glance is counted, but a look at the events is only taken at every tenth. If that
        // one falls outside the map it is left out, and the next chance comes ten glances later.
        if (++looks % 10 == 0 && GameRun::IsOnMap()) tracks.Look();
    };
    int stuckVisits = 0;
    for (int day = 1; day <= days && stuckVisits < mostStuckVisits; ++day) {
        for (const int hour : VisitHours) {
            // The stuck visits are checked here as well as in the outer loop, so that the run ends
            // within the day and leaves the state of that visit alone.
            if (IsAway(day) || stuckVisits >= mostStuckVisits) break;
            // Every other Saturday, when no energy ladder stands in for the purchase.
            const bool isLong = day % 14 == 13 && hour == VisitHours[3];
            try {
                // Day 1 adds no days. In the run that begins on 4 May, the last visit of day 13 is
                // on Saturday, 16 May, at 20 o'clock.
                VisitAt(begin.AddDays(day - 1).AddSeconds(hour * 3600),
                        isLong ? SeasonPlayer::Evening::Long : SeasonPlayer::Evening::Short);
                EXPECT_FALSE(Screens::IsMasked());
                EXPECT_EQ(GameRun::OpenStep(), "");
            } catch (const std::exception& stuck) {
                // The failure is noted and the run goes on, since the next visit begins with a
                // restart anyway.
                ++stuckVisits;
                ADD_FAILURE() << "day " << day << ", visit at +" << hour << " h: " << stuck.what();
                std::fflush(stdout);
            }
        }
        const bool isPrinted = day % daysBetweenPrints == 0;
        if (isPrinted || day == days) PrintProgress(day);
        if (std::getenv("SEASON_INCOME") && isPrinted) PrintIncome();
        if (day % 7 == 0) ExpectProgress(day);
    }
    if (days >= 7) {
        PrintFeatures();
        PrintIncome();
    }
    if (days >= WholeSeason) ExpectEveryFeatureMetAndPaid();
    // These two hold for a run of any length, also for the short one of two days.
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
    EXPECT_THAT(promises.Unpaid(), testing::IsEmpty());
}
}  // namespace
