// Bubbles, rewarded ads and payers.
#include "framework/core/TimeUtil.h"
#include "player/RollingWindow.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/fronts/AdsFront.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr std::int64_t CoinSeconds = 3600;
constexpr int FirstGroupOfLargeSums = 2000;
// A player without ads must have paid some time ago.
constexpr std::int64_t SincePaidForNoAds = 7 * TimeUtil::SECONDS_PER_DAY;

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
// Days are whole stretches of 24 hours from the given moment, not game days: 47 hours after a
// payment still gives 1, since the division drops the rest.
int DaysSince(std::int64_t time) {
    return static_cast<int>((Now() - time) / TimeUtil::SECONDS_PER_DAY);
}
}  // namespace

// Asking can change the record, so this is not const: when Renew reports a change, the record is
// saved before the count is handed out.
int PlayerBehaviorModel::GetBubbleCountSinceFirstBubbleSpawn() {
    PlayerBubbleData& bubbles = Data.BubbleData;
    RollingWindow window{bubbles.firstBubbleSpawnTimeStamp,
                         bubbles.bubbleCountSinceFirstBubbleSpawn, GetBubbleCountLimitInterval()};
    if (window.Renew(Now())) SaveToLocal();
    return window.count;
}
int PlayerBehaviorModel::GetCoinCountSinceFirstCoin() {
    PlayerBubbleData& bubbles = Data.BubbleData;
    RollingWindow window{bubbles.firstCoinTimeStamp, bubbles.coinCountSinceFirstCoin, CoinSeconds};
    if (window.Renew(Now())) SaveToLocal();
    return window.count;
}

// Looks the kind up without adding it, so a kind that was not watched gives 0 and leaves the
// record as it was.
int PlayerBehaviorModel::GetRVTimes(int RVType) const {
    const int* times = Data.RVData.RVWatchTimesDic.Find(RVType);
    return times ? *times : 0;
}
void PlayerBehaviorModel::RecordRVTimes(int RVType) {
    Add(Data.RVData.RVWatchTimesDic[RVType]);
}

void PlayerBehaviorModel::RecordTopUpTime(std::int64_t now) {
    // Below 1 covers both -1, not yet known, and 0, nothing paid. Once there is a time, later
    // payments leave it alone.
    if (Data.RVData.playerFirstTopUpTimeStamp < 1)
        Change(Data.RVData.playerFirstTopUpTimeStamp, now);
}
void PlayerBehaviorModel::RecordFirstMidRTopUpTime(std::int64_t now) {
    if (Data.RVData.playerFirstMidRTopUpTimeStamp < 1)
        Change(Data.RVData.playerFirstMidRTopUpTimeStamp, now);
}

int PlayerBehaviorModel::GetDayNumPassedSinceFirstTopUp() {
    std::int64_t& first = Data.RVData.playerFirstTopUpTimeStamp;
    // An unknown time is settled at the first asking: a player without ads is taken to have paid 7
    // days ago and gets 7, another is stored as 0 and gets 0. The guess is kept, so later calls
    // count on from the same moment.
    if (first < 0) Change(first, AdsFront::Get().IsRemoveAds() ? Now() - SincePaidForNoAds : 0);
    return first > 0 ? DaysSince(first) : 0;
}
// Changes nothing, unlike the method above: an unknown time stays -1 and gives 0. So does a known
// time while the group code is below 2000.
int PlayerBehaviorModel::GetDayNumPassedSinceFirstMidRTopUp() const {
    const std::int64_t first = Data.RVData.playerFirstMidRTopUpTimeStamp;
    const bool paysMuch = AdsFront::Get().PlayerIAPGroupCode() >= FirstGroupOfLargeSums;
    return paysMuch && first >= 1 ? DaysSince(first) : 0;
}

void PlayerBehaviorModel::MigrateRVLimitPaidTierMidRTimeStampIfNeeded() {
    // From 0 on the time is settled, so the rest runs once for a record.
    if (Data.RVData.playerFirstMidRTopUpTimeStamp >= 0) return;
    std::int64_t first = 0;
    if (AdsFront::Get().PlayerIAPGroupCode() >= FirstGroupOfLargeSums) {
        // Called for its effect and not its result: it turns an unknown first payment into a time
        // or 0. Without it -1 could be copied below, and the migration would begin again at the
        // next call.
        GetDayNumPassedSinceFirstTopUp();
        first = Data.RVData.playerFirstTopUpTimeStamp;
        // Here 0 may have been settled while the player still had ads, so their removal is asked
        // about once more.
        if (first < 1 && AdsFront::Get().IsRemoveAds()) first = Now() - SincePaidForNoAds;
    }
    Change(Data.RVData.playerFirstMidRTopUpTimeStamp, first);
    TrySendRVLimitPaidTierSmallREvent();
}

void PlayerBehaviorModel::TrySendRVLimitPaidTierSmallREvent() {
    AdsFront& ads = AdsFront::Get();
    if (Data.RVData.hasSentRVLimitPaidTierSmallREvent ||
        !ads.IsSmallRPlayerIAPGroupCode(ads.PlayerIAPGroupCode()))
        return;
    // Set before the event goes out, and whether or not Firebase is there to take it, so a record
    // comes to this point only once.
    Change(Data.RVData.hasSentRVLimitPaidTierSmallREvent, true);
    if (GameManager::Firebase)
        GameManager::Firebase->RecordMessageByEvent("RVLimitPaidTier_SmallR");
}
