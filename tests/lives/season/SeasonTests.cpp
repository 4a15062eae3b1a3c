// A new player lives through the calendar with all features awake: four visits a day, a day away now
// and then, and some visits that end with a kill. ./test plays two days; tools/season a whole season.
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "game/GameLists.h"
#include "map/decoration/DecorationModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"
#include "tests/lives/season/SeasonPlayer.h"

namespace {
constexpr int VisitHours[] = {0, 4, 9, 13};  // after seven in the morning
constexpr int DaysBetweenAbsences = 11, VisitsBetweenKills = 3, LastWave = 100;

int FromEnvironment(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// What one source has paid in all.
struct Income {
    int rewards = 0, energy = 0, diamonds = 0, coins = 0, props = 0, packs = 0;

    void Add(const MergeItemData& item) {
        ++rewards;
        if (item.IsEnergy()) energy += item.itemNum;
        if (item.IsDiamond()) diamonds += item.itemNum;
        if (item.IsCoin()) coins += item.itemNum;
        if (item.IsMergeProp()) props += item.itemNum;
        if (item.IsCardPack()) packs += item.itemNum;
    }
};

struct Season : testing::Test {
    Living listener;
    const int days = FromEnvironment("SEASON_DAYS", 2);
    const int seed = FromEnvironment("SEASON_SEED", 1);
    // Each seed begins in another week of the cycle.
    const DateTime begin = DateTime::Of(2026, 5, 4, 7).AddDays(7 * (seed - 1));
    MissingContent missing;
    GameRun game{Settings()};
    SeasonPlayer player{game, seed % 2 == 0};
    std::map<std::string, Income> incomeBySource;
    int visits = 0, waveLastWeek = 0;

    GameRun::Settings Settings() const {
        GameRun::Settings with;
        with.begin = GameRun::Begin::Map;
        with.assets = Device::AssetFolder();
        with.features = Features::Choice::Everything();
        with.isNewcomer = true;
        with.start = begin;
        with.seed = static_cast<std::uint64_t>(seed);
        return with;
    }

    void VisitAt(DateTime moment) {
        const double away = std::max(0.0, moment.SecondsSince(Visitor(game).Now()));
        if (visits % VisitsBetweenKills == 0) {
            game.GetClock().Advance(away);
            game.KillAndRestart();
        } else {
            game.RestartAfter(away);
        }
        ++visits;
        player.Visit();
    }

    void PrintProgress(int day) const {
        const PlayerDataComponent& now = *GameManager::PlayerData;
        std::printf(
            "day %2d: level %2d, wave %3d, area %2d, %4d energy, %5d coins, %4d diamonds, %.1f "
            "popups a visit\n",
            day, now.GetAnimLevel(), now.GetOrderSingleWaveRewardIndex(),
            DecorationModel::Instance().DecorationAreaID(), now.GetEnergy(), now.GetCoinNum(),
            now.GetCurDiamond(), 1.0 * player.GetUnaskedPopups() / visits);
        std::fflush(stdout);
    }

    // A week without a wave means a jammed board, or an order that cannot be made.
    void ExpectProgress(int day) {
        const int wave = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
        if (std::exchange(waveLastWeek, wave) < wave || wave >= LastWave) return;
        Visitor(game).GoToBoard();
        ADD_FAILURE() << "day " << day << ": a week without a wave, at the orders "
                      << testing::PrintToString(GameManager::MergeTask->GetCurrentMergeTaskIds())
                      << MainBoard::Picture();
    }

    int RewardsOf(const std::string& feature) const {
        int rewards = 0;
        for (const auto& entry : incomeBySource) {
            const auto isOwn = [&](const std::string& own) { return entry.first.starts_with(own); };
            const auto pays = [&](const Life& life) {
                return life.feature == feature && std::ranges::any_of(life.sources, isOwn);
            };
            if (std::ranges::any_of(Life::All(), pays)) rewards += entry.second.rewards;
        }
        return rewards;
    }

    void PrintFeatures() const {
        for (const std::string& feature : Features::Names()) {
            const std::set<std::string> forms = LifeRun::FormsOf({feature});
            const auto met = std::ranges::count_if(
                forms, [&](auto& form) { return player.GetFormsMet().contains(form); });
            std::printf("%-22s %2d of %2d screens met, %4d rewards\n", feature.c_str(),
                        static_cast<int>(met), static_cast<int>(forms.size()), RewardsOf(feature));
        }
    }

    void PrintIncome() const {
        std::printf("%-44s energy diamonds  coins  props  packs\n", "source");
        for (const auto& [source, paid] : incomeBySource)
            if (paid.energy + paid.diamonds + paid.coins + paid.props + paid.packs > 0)
                std::printf("%-44s %6d %8d %6d %6d %6d\n", source.c_str(), paid.energy,
                            paid.diamonds, paid.coins, paid.props, paid.packs);
    }
};

TEST_F(Season, ANewPlayerIsNeverStuckAndLeavesNothingOpen) {
    RewardCredited().Add(On(listener, [this](const MergeItemData& item, const std::string& source) {
        incomeBySource[source].Add(item);
    }));
    int stuckVisits = 0;
    for (int day = 1; day <= days && stuckVisits < 12; ++day) {
        for (const int hour : VisitHours) {
            if (day % DaysBetweenAbsences == 0) break;
            try {
                VisitAt(begin.AddDays(day - 1).AddSeconds(hour * 3600));
                EXPECT_FALSE(Screens::IsMasked());
                EXPECT_EQ(GameRun::OpenStep(), "");
            } catch (const std::exception& stuck) {
                ++stuckVisits;
                ADD_FAILURE() << "day " << day << ", visit at +" << hour << " h: " << stuck.what();
                std::fflush(stdout);
            }
        }
        if (day % 7 == 0 || day == days) PrintProgress(day);
        if (day % 7 == 0) ExpectProgress(day);
    }
    if (days >= 7) {
        PrintFeatures();
        PrintIncome();
    }
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}
}  // namespace
