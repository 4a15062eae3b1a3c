// A new player lives through the calendar with all features awake: four visits a day, a day away now
// and then, and some visits that end with a kill. ./test plays two days; tools/season a whole season.
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "game/GameLists.h"
#include "map/decoration/DecorationModel.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"
#include "tests/lives/season/SeasonPlayer.h"

namespace {
constexpr int VisitHours[] = {0, 4, 9, 13};  // after seven in the morning
constexpr int DaysBetweenAbsences = 11, VisitsBetweenKills = 3;

int FromEnvironment(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

struct Season : testing::Test {
    Living listener;
    const int days = FromEnvironment("SEASON_DAYS", 2);
    const int seed = FromEnvironment("SEASON_SEED", 1);
    // Each seed begins in another week of the cycle.
    const DateTime begin = DateTime::Of(2026, 5, 4, 7).AddDays(7 * (seed - 1));
    MissingContent missing;
    GameRun game{Settings()};
    SeasonPlayer player{game};
    std::map<std::string, int> rewardsBySource;
    int visits = 0;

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

    void PrintFeatures() const {
        for (const std::string& feature : Features::Names()) {
            const std::set<std::string> forms = LifeRun::FormsOf({feature});
            const auto met = std::ranges::count_if(
                forms, [&](auto& form) { return player.GetFormsMet().contains(form); });
            int rewards = 0;
            if (const Life* life = Life::Find(feature)) {
                for (const auto& [source, count] : rewardsBySource)
                    rewards += std::ranges::any_of(life->sources,
                                                   [&, &source = source](auto& own) {
                                                       return source.starts_with(own);
                                                   })
                                   ? count
                                   : 0;
            }
            std::printf("%-22s %2d of %2d screens met, %4d rewards\n", feature.c_str(),
                        static_cast<int>(met), static_cast<int>(forms.size()), rewards);
        }
    }
};

TEST_F(Season, ANewPlayerIsNeverStuckAndLeavesNothingOpen) {
    RewardCredited().Add(On(listener, [this](const MergeItemData&, const std::string& source) {
        ++rewardsBySource[source];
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
            }
        }
        if (day % 7 == 0 || day == days) PrintProgress(day);
    }
    if (days >= 7) PrintFeatures();
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}
}  // namespace
