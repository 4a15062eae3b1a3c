// The team rank: announced, a team joined, points uploaded; after the end the operator announces
// that this team has won, and the win popup pays.
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "events/teamrank/WC26RankModel.h"
#include "framework/core/TimeUtil.h"

#include "tests/lives/Life.h"

namespace {
constexpr const char* Entrance = "WC26RankMapTopEntrance";
constexpr const char* Invitation = "WC26RankReadyStartPanel";
constexpr const char* Choice = "WC26RankCountrySelectionPanel";
constexpr const char* MainMenu = "WC26RankMainMenu";
constexpr int Points = 3000;
// One day after the row begins, so there is a day on which the rank is announced but no team can
// be joined yet.
const DateTime Start = DateTime::Of(2027, 2, 22, 12);
// Used both as the end of the row and as the moment from which the operator may announce the
// result, so the two cannot drift apart.
const DateTime End = DateTime::Of(2027, 2, 28, 16);

WC26RankModel& Rank() {
    return WC26RankModel::Instance();
}

// The built-in database of a test begins anew with each start, and would announce a result without
// the player's points. So the operator speaks in each: first of a larger pool, and after the end.
void PlayTheOperator() {
    // Weak pointers remember which store has been spoken to without keeping it alive. After a
    // restart the store is another one, so the comparison fails and the opening words are written
    // again.
    static std::weak_ptr<RealtimeStore> known, told;
    const std::shared_ptr<RealtimeStore> store = Services::Get().realtime;
    if (known.lock() != store) {
        known = store;
        store->Write("activity/wc26/final_result", Json::Object{{"finalResultIsVaild", 0}}, [] {});
        store->Write("activity/wc26/reward", 7000, [] {});
    }
    // The result is given once for a living store, on the map and not before the end. When the
    // store that was told is gone, lock() yields null and the new one is told as well.
    if (!GameRun::IsOnMap() || told.lock() || TimeUtil::UtcNow() < End) return;
    told = store;
    Json::List scores, people;
    for (int team = 0; team < WC26RankModel::TeamCount; ++team) {
        // The player's team gets 9000 and the others at most 8000, falling by 200 a team: team 0
        // has 8000, team 5 has 7000. So the player's team wins whichever one was picked.
        scores.push_back(team == Rank().MySupportGroupID() ? 9000 : 8000 - 200 * team);
        people.push_back(30);
    }
    // This replaces the invalid result written to the same path at the start. The sync waits for
    // the write's callback, so that it does not run ahead of the new result.
    store->Write("activity/wc26/final_result",
                 Json::Object{{"finalResultIsVaild", 1},
                              {"rewardSingle", 200},
                              {"rewardTotal", 7000},
                              {"populationList", people},
                              {"savedScoreList", scores}},
                 [] { Rank().ForceSyncData(); });
}

void Join(Visitor& visitor) {
    if (visitor.Now() < Start) visitor.ComeBackAt(Start);
    for (int tries = 0; tries < 3 && !Rank().HasTeam(); ++tries) {
        // The invitation may come up by itself; only if it does not is it opened from the map. A
        // failed step uses up one of the three tries.
        if (!visitor.SettleUntil(Invitation)) {
            visitor.GoToMap();
            if (!visitor.Open(Entrance, Invitation)) continue;
        }
        if (!visitor.Open("goButton", Choice)) continue;
        visitor.Tap("WC26RankCountrySelector");
        visitor.Tap("confirmButton");
        visitor.game.Pass(1);
    }
    visitor.Settle();
    Require(Rank().HasTeam(), "no team was joined");
}

void OpenTheRank(Visitor& visitor) {
    visitor.GoToMap();
    visitor.Open(Entrance, MainMenu);
}

void Score(Visitor& visitor) {
    // Only the difference is added: a score of 0 gets 3000, and a score already at 3000 gets
    // nothing on a second visit.
    Rank().AddScore(Points - Rank().Data.score);
    OpenTheRank(visitor);
    // The recorded score is compared only when the menu was reached and the sync button was really
    // tapped.
    if (visitor.SettleUntil(MainMenu) && visitor.Tap("forceSyncButton")) {
        visitor.WaitForTouch();
        Require(Rank().Data.recordedScore == Points, "the score was not uploaded");
    }
    visitor.Settle();
}

// The arrange hook plays the operator's part, while the stations act only as the player.
const Life::Row teamRank({
    .feature = "TeamRank",
    .begin = DateTime::Of(2027, 2, 21, 12),
    .end = End,
    .arrange = PlayTheOperator,
    .mustShow = {Invitation, Choice, MainMenu, "WC26RankMoreRewardPanel", "WC26RankEndPanel"},
    .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                 {"joined", Join},
                 {"scored", Score}},
    .openScreen = OpenTheRank,
    .isOver = [] { return Rank().Ended(); },
    .sources = {WC26RankModel::RewardSource},
});
}  // namespace
