// Daily sign-in and welcome packs.
#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "player/GameDay.h"
#include "player/PlayerHooks.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/BoardRecords.h"
#include "services/experiments/ABTestManager.h"

namespace {
constexpr int DaysOfAccumulatedSignIn = 30, DaysOfSignInCalendar = 7;
constexpr std::int64_t LengthOfFirstPack = 2 * TimeUtil::SECONDS_PER_DAY;
constexpr std::int64_t LengthOfSecondPack = 6 * TimeUtil::SECONDS_PER_HOUR;

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// The second welcome pack of a player whose orders have come so far: a small and a big one.
struct PackPair {
    int firstWave;
    ProductNameType small, big;
};
// The pairs stand from the highest first wave down, and the first that fits is taken: wave 30
// passes over 67 and gets the pair of 27. Another order would give late players an early pair. A
// wave below 0 fits none and gets the last pair.
const PackPair& PackPairOf(int wave) {
    using enum ProductNameType;
    static constexpr PackPair pairs[] = {{67, NewPack67_small, NewPack67_big},
                                         {27, NewPack27_66_small, NewPack27_66_big},
                                         {11, NewPack11_26_small, NewPack11_26_big},
                                         {7, NewPack7_10_small, NewPack7_10_big},
                                         {0, NewPack0_6_small, NewPack0_6_big}};
    for (auto& pair : pairs)
        if (wave >= pair.firstWave) return pair;
    return pairs[4];
}
}  // namespace

bool PlayerBehaviorModel::NeedPopLogin() {
    // The round of 30 days ends here and not in RecordLogin, so the full count stays on record
    // until someone asks.
    if (Data.LoginData.accumulatedLoginDays == DaysOfAccumulatedSignIn)
        Change(Data.LoginData.accumulatedLoginDays, 0);
    return !Data.LoginData.havePopDailySignIn;
}

void PlayerBehaviorModel::RecordLogin(std::int64_t now) {
    MergePlayerLoginData& days = Data.LoginData;
    // Game days are compared, not hours, so a second sign-in on the same game day gives 0 and is
    // not counted.
    const int passed = GameDay::NumberOf(now) - GameDay::NumberOf(days.lastLoginTimeStamp);
    if (passed > 0) {
        days.accumulatedLoginDays = AddSaturated(days.accumulatedLoginDays, 1);
        // Runs from 0 to 6 and then begins again: after 6 comes 7 % 7, which is 0. A gap of
        // several days adds 1 as well and does not start the count over.
        days.continuousLoginDays = (days.continuousLoginDays + 1) % DaysOfSignInCalendar;
    }
    // When the clock has gone back the stored time follows it without a day being counted.
    // Otherwise no day would count until the clock had caught up.
    if (passed != 0) days.lastLoginTimeStamp = now;
    // A sign-in recorded for an earlier day leaves today's still to be shown.
    days.havePopDailySignIn = GameDay::NumberOf(now) >= GameDay::Today();
    SaveToLocal();
    // Runs after saving, so the handlers find the new counts in the record.
    if (passed > 0) RunHooks(SignInHandlers());
}

void PlayerBehaviorModel::RecordPlayerReachLv5TimeStamp() {
    if (Data.LoginData.playerReachLv5TimeStamp < 1)
        Change(Data.LoginData.playerReachLv5TimeStamp, Now());
}

bool PlayerBehaviorModel::NeedToShowWelcomePack() const {
    return Data.LoginData.playerReachLv5TimeStamp >= 1 && !WelcomePackPart1Finished();
}
// Before level 5 this is false, as the first pack has not begun. After that a purchase ends it, or
// the passing of two days; at exactly 48 hours it is still on offer.
bool PlayerBehaviorModel::WelcomePackPart1Finished() const {
    const MergePlayerLoginData& packs = Data.LoginData;
    return packs.playerReachLv5TimeStamp >= 1 &&
           (packs.welcomPackEverBought ||
            Now() - packs.playerReachLv5TimeStamp > LengthOfFirstPack);
}
bool PlayerBehaviorModel::NeedToShowWelcomePackPart2() const {
    return !Data.LoginData.welcomePack2EverBought && !ABTestManager::PlayerIsIAPScheme() &&
           WelcomePackPart1Finished();
}

std::int64_t PlayerBehaviorModel::GetWelcomePart2PackStartTime() {
    const std::int64_t now = Now();
    const std::int64_t passed = now - Data.LoginData.recentPart2PackStartTime;
    // Below 0 the start lies in the future because the clock was set back, and the pack would last
    // too long. The new start is set before RefreshPart2Pack, which saves it along with the new
    // pack.
    if (passed < 0 || passed > LengthOfSecondPack) {
        Data.LoginData.recentPart2PackStartTime = now;
        RefreshPart2Pack();
    }
    return Data.LoginData.recentPart2PackStartTime;
}
ProductNameType PlayerBehaviorModel::GetWelcomePart2PackType() {
    // Called first because it may change the pack: after more than 6 hours the type read below is
    // already the next one.
    GetWelcomePart2PackStartTime();
    return Data.LoginData.recentPart2PackType;
}
void PlayerBehaviorModel::RefreshPart2Pack() {
    MergePlayerLoginData& packs = Data.LoginData;
    const PackPair& pair = PackPairOf(BoardRecords::Get().GetOrderSingleWaveRewardIndex());
    // The small pack and the big one take turns. When the orders have led to another pair the old
    // type matches neither, so the new pair begins with its small one.
    packs.recentPart2PackType = packs.recentPart2PackType == pair.small ? pair.big : pair.small;
    // The new pack has not popped up yet, whatever the one before it did.
    packs.part2PackEverPopUp = false;
    packs.part2PackEverPopUp_NoDia = false;
    SaveToLocal();
}
