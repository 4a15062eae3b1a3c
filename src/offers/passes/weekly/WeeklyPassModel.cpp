/*
 * Keeps the state of the two weekly passes and works out what follows from it: expiry, daily
 * rewards, energy boosts and when to offer them. The passes are built once from templates chosen
 * by the store's price text, and are then saved with their values. A purchase extends a pass and
 * sums the boosts again; a new day first pays what was left uncollected, then refreshes expiry and
 * opens the next reward day. Much of the care goes to clocks that were wrong for a while. Passes
 * are reached by using the identifier as index, so the list must hold both, in that order.
 */
#include "offers/passes/weekly/WeeklyPassModel.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "framework/core/FeatureDates.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "player/PlayerDataComponent.h"
#include "player/RewardPanelType.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "player/fronts/PackageRecords.h"
#include "player/saves/RepairBounds.h"
#include "player/saves/SavedModel.h"
#include "rewards/CreditQuietly.h"
#include "rewards/RewardManager.h"
#include "tables/items/LazyItems.h"

namespace {
constexpr std::int64_t Day = TimeUtil::SECONDS_PER_DAY, Hour = TimeUtil::SECONDS_PER_HOUR;

// These values are saved with each pass, so a change here reaches just the passes that are built
// afterwards. A new pass starts expired, with expireTime 0, until it is bought.
WeeklyPass SpawnWeeklyPassTemplate(int identifier, int variant) {
    using enum ProductNameType;
    const bool isSecond = variant == 2;
    if (identifier == WeeklyPass::GoldenCard) {
        return {.identifier = identifier,
                .shopPackageType = isSecond ? GoldenCard_899 : GoldenCard_599,
                .dailyRewardString = isSecond ? "1|1003|35;1|1004|100" : "1|1003|20;1|1004|80",
                .energyStorageBoost = 20,
                .discountString = isSecond ? "160%" : "170%"};
    }
    return {.identifier = identifier,
            .shopPackageType = isSecond ? EnergyCard_499 : EnergyCard_299,
            .dailyRewardString = isSecond ? "1|1004|80" : "1|1004|50",
            .energyStorageBoost = 10,
            .energyRestoreBoost = 11,
            .displayedEnergyRestoreBoostPercentage = 10,
            .discountString = isSecond ? "150%" : "160%"};
}

// A purchase raises the cap, so a player whose energy was full may now be below it without a saved
// start time. The recovery then counts from now; a start time that exists is kept, and with it the
// progress towards the next energy.
void RestartEnergyRecovery() {
    DateTime start;
    const bool isBelowCap = GameManager::PlayerData->GetEnergy() <
                            GameManager::MergeEnergy->CurrentMaxRestoreEnergyNum();
    if (isBelowCap && !GameManager::MergePlayerData->GetSavedEnergyDateTime(start))
        GameManager::MergePlayerData->SetSavedEnergyDateTime(TimeUtil::Now());
    GameManager::MergeEnergy->StartRestoreEnergy();
}

// The day's reward waits on the map, and somebody may have played on the board alone.
void PayWhatWasNotCollected(std::vector<WeeklyPass>& passes) {
    for (WeeklyPass& pass : passes) {
        if (!pass.HasRewardToClaim()) continue;
        CreditQuietly(pass.DailyRewards(), "WeeklyPassDailyReward");
        // Marks the reward as paid, so that a second run before the flags are cleared credits
        // nothing.
        pass.dailyRewardTaken = true;
    }
}
}  // namespace

DateTime WeeklyPass::GetExpectedExpireLocalDateTime() const {
    // Bought on Monday at 15:00, a pass has its expireTime on Sunday at 15:00. One day more, cut
    // to the date, gives Monday 00:00: seven local days, with the day of purchase counted in full.
    return TimeUtil::TimeStampInSecondsToLocalDateTime(expireTime).AddDays(1).Date();
}

int WeeklyPass::DaysLeft() const {
    // Whole days until that midnight, plus the current one. On Monday at 15:00 there are 6 days
    // and 9 hours left, which gives 6 + 1 = 7; on the last day 0 + 1 = 1. The lower bound keeps an
    // ended pass at 1.
    return std::max(ToInt(GetExpectedExpireLocalDateTime().SecondsSince(TimeUtil::Now()) / Day),
                    0) +
           1;
}

std::vector<MergeItemData> WeeklyPass::DailyRewards() const {
    return ItemsOf(dailyRewardString);
}

void WeeklyPassModel::Repair(WeeklyPassModelData& data) const {
    std::vector<WeeklyPass>& passes = data.weeklyPasses;
    // Buying and claiming index the list by identifier, so a save with another size or order is
    // dropped as a whole. With inited back to false, TryInitWeeklyPass builds the passes anew.
    if (passes.size() != 2 || passes[0].identifier != WeeklyPass::GoldenCard ||
        passes[1].identifier != WeeklyPass::EnergyCard) {
        passes.clear();
        data.inited = false;
    }
    for (WeeklyPass& pass : passes) {
        pass.expireTime = BoundedMoment(pass.expireTime);
        pass.energyStorageBoost = std::clamp(pass.energyStorageBoost, 0, 100);
        pass.energyRestoreBoost = std::clamp(pass.energyRestoreBoost, 0, 50);
    }
    BoundMoments({&data.lastWeeklyPassRefreshTimestamp, &data.lastPopupTimestamp});
    // A refresh time beyond the latest accepted moment would keep the next reward far away, so it
    // falls back to the default date.
    if (data.nextWeeklyPassRewardRefreshTime > DateTime::FromUnixSeconds(LatestSavedMoment))
        data.nextWeeklyPassRewardRefreshTime = {};
}

void WeeklyPassModel::TryInitWeeklyPass() {
    if (Data.inited) return;
    // A pass may have been bought while no price was known. It is kept as it was built, since
    // building again would wipe out what the player paid for.
    if (!AnyWeeklyPassActivated()) {
        const std::string price =
            PackageRecords::Get().GetPriceText(ProductNameType::GoldenCard_599);
        // No price gives 0 and an empty list, so inited stays false and a later call tries again.
        // A text that ends in "USD" gives variant 2, any other gives 1.
        BuildPasses(price.empty() ? 0 : price.ends_with("USD") ? 2 : 1);
    }
    Data.inited = !Data.weeklyPasses.empty();
    SaveToLocal();
}

// Replaces the whole list, running passes included. The loop's order puts each pass at the index
// that equals its identifier; a variant of 0 or less leaves the list empty.
void WeeklyPassModel::BuildPasses(int variant) {
    Data.ABTestType = variant;
    Data.weeklyPasses.clear();
    if (variant <= 0) return;
    for (const int identifier : {WeeklyPass::GoldenCard, WeeklyPass::EnergyCard})
        Data.weeklyPasses.push_back(SpawnWeeklyPassTemplate(identifier, variant));
}

// Not a mere query: it may build the passes and save.
bool WeeklyPassModel::Available() {
    constexpr int UnlockLevel = 6;
    TryInitWeeklyPass();
    return Data.ABTestType >= 1 && Offers::ShownLevel() >= UnlockLevel && !Offers::IsIAPScheme();
}

const WeeklyPass* WeeklyPassModel::FindPass(int identifier) const {
    const auto pass = std::ranges::find(Data.weeklyPasses, identifier, &WeeklyPass::identifier);
    return pass == Data.weeklyPasses.end() ? nullptr : &*pass;
}

int WeeklyPassModel::ActiveCount() const {
    return static_cast<int>(std::ranges::count(Data.weeklyPasses, false, &WeeklyPass::expired));
}

void WeeklyPassModel::BuyWeeklyPass(int identifier) {
    TryInitWeeklyPass();
    // A key that is credited must grant its pass, also while no price is known.
    if (Data.weeklyPasses.empty()) BuildPasses(1);
    if (!FindPass(identifier))
        return Log::Error("invalid weeklypass id to buy id={0}\nTry Init", identifier);
    // The refresh time stands still while no pass runs, so the first one opens a fresh reward day.
    // This has to come before `expired` is cleared below, or the test would find the new pass
    // itself. If the other pass runs already, the current day goes on with its flags.
    if (!AnyWeeklyPassActivated()) BeginRewardDay(/*keepsTaken=*/false);
    WeeklyPass& pass = Data.weeklyPasses[static_cast<std::size_t>(identifier)];
    // A new pass gets 6 days because the rest of the last day is added when the end is worked out.
    // A running pass gets 7 more: with 2 days to its expireTime it then has 9.
    pass.expireTime = pass.expired ? Offers::Now() + 6 * Day : pass.expireTime + 7 * Day;
    pass.expired = false;
    SaveToLocal();
    // Has to precede the restart of the recovery, which compares the energy with the cap that the
    // boosts raise.
    UpdateAfterEnergyRestore(false);
    RestartEnergyRecovery();
    GameManager::Event->Fire(CommonEventType::WeeklyPassStatusChange);
    const std::string event =
        identifier == WeeklyPass::GoldenCard ? "GoldenCardBuy" : "EnergyCardBuy";
    Offers::Report(event);
    Offers::Report(event + (Data.ABTestType == 1 ? "_1" : "_2"));
}

double WeeklyPassModel::SecondsUntilNextReward() const {
    // Zero or negative once the reward day is over. It measures against UTC, as the saved time is
    // in UTC too, unlike the expiry, which follows the local date.
    return Data.nextWeeklyPassRewardRefreshTime.SecondsSince(TimeUtil::UtcNow());
}

// Also back to false: the clock may have been ahead for a while.
void WeeklyPassModel::RefreshExpiry() {
    for (WeeklyPass& pass : Data.weeklyPasses)
        pass.expired = TimeUtil::Now() >= pass.GetExpectedExpireLocalDateTime();
    GameManager::Event->Fire(CommonEventType::WeeklyPassStatusChange);
    SaveToLocal();
    // Takes the boosts of ended passes out of the totals; false leaves the saved time of the last
    // energy refresh alone.
    UpdateAfterEnergyRestore(false);
}

// With keepsTaken a reward that was taken stays taken; without it each pass can be claimed again,
// if it runs. Either way the day ends at the next server midnight.
void WeeklyPassModel::BeginRewardDay(bool keepsTaken) {
    for (WeeklyPass& pass : Data.weeklyPasses)
        pass.dailyRewardTaken = pass.dailyRewardTaken && keepsTaken;
    Data.nextWeeklyPassRewardRefreshTime =
        DateTime::FromUnixSeconds(TimeUtil::GetNextServerMidnight(Offers::Now()));
    SaveToLocal();
}

void WeeklyPassModel::RefreshRewardDay(bool keepsTaken) {
    RefreshExpiry();
    // More than a day ahead, it was noted by a clock that has been set back since.
    const double wait = SecondsUntilNextReward();
    // With 3600 seconds left the reward day still runs and nothing changes. At 0 it is over, and
    // at 90000, more than the 86400 of a day, the saved time cannot come from the present clock.
    if (0 < wait && wait <= Day) return;
    // If it is a wrong date that has ended all passes, the right one must know which day was paid last.
    if (AnyWeeklyPassActivated()) BeginRewardDay(keepsTaken);
}

void WeeklyPassModel::OnLogin(DateTime lastLogin) {
    // What was taken on a device that had lost its date has all its days still.
    const std::int64_t last = lastLogin.UnixSeconds();
    if (last < CalendarStartTimestamp && CalendarStartTimestamp <= Offers::Now()) {
        // Carries the remaining time over to the right calendar. A pass that had three days left
        // at the last login has expireTime = last + 3 days, and adding now - last makes it now + 3
        // days.
        for (WeeklyPass& pass : Data.weeklyPasses)
            if (last < pass.expireTime && pass.expireTime < CalendarStartTimestamp)
                pass.expireTime += Offers::Now() - last;
    }
    // What each pass has delivered on a day that a wrong date began stands for today's.
    const bool hasBegunAhead = SecondsUntilNextReward() > Day;
    // Looked up before the refresh below, which rewrites `expired` and would remove the evidence.
    const bool wasEndedTooEarly = std::ranges::any_of(Data.weeklyPasses, [](const auto& pass) {
        return pass.expired && TimeUtil::Now() < pass.GetExpectedExpireLocalDateTime();
    });
    // Not otherwise: a pass that ends today keeps its reward until the next game day.
    if (hasBegunAhead || wasEndedTooEarly) RefreshRewardDay(/*keepsTaken=*/hasBegunAhead);
}

void WeeklyPassModel::OnNewDay() {
    // Has to come before the refresh: that marks passes as expired and clears the taken flags, and
    // a pass that ended at midnight would lose its last reward.
    if (SecondsUntilNextReward() <= 0) PayWhatWasNotCollected(Data.weeklyPasses);
    RefreshRewardDay(/*keepsTaken=*/false);
}

const WeeklyPass* WeeklyPassModel::FirstToClaim() const {
    const auto pass = std::ranges::find_if(Data.weeklyPasses, &WeeklyPass::HasRewardToClaim);
    return pass == Data.weeklyPasses.end() ? nullptr : &*pass;
}

std::vector<MergeItemData> WeeklyPassModel::ClaimReward(int identifier, Action<> onRewardTaken) {
    if (!FindPass(identifier)) {
        Log::Error("Claim invaild weekly pass daily id ={0}", identifier);
        return {};
    }
    WeeklyPass& pass = Data.weeklyPasses[static_cast<std::size_t>(identifier)];
    // Set before the reward is shown, so that FirstToClaim already moves on to the other pass when
    // onRewardTaken runs. An unknown identifier has returned above, and its callback does not run.
    Change(pass.dailyRewardTaken, true);
    const std::vector<MergeItemData> rewards = pass.DailyRewards();
    RewardManager::Instance().AddNeedGetReward(rewards, "WeeklyPassDailyReward");
    RewardManager::Instance().ShowNeedGetRewards(RewardPanelType::None, true,
                                                 std::move(onRewardTaken));
    return rewards;
}

bool WeeklyPassModel::NeedPopup() {
    if (!Available() || ActiveCount() > 1) return false;
    // More than 4 hours must have passed since the last popup if no pass runs, and more than 12 if
    // one does. With both running there is nothing left to offer.
    return SecondsSince(Data.lastPopupTimestamp) > (ActiveCount() == 0 ? 4 : 12) * Hour;
}

void WeeklyPassModel::OnPopUp() {
    Change(Data.lastPopupTimestamp, Offers::Now());
}

void WeeklyPassModel::UpdateAfterEnergyRestore(bool record) {
    // The totals start from 0, as the loop adds to them; the early return below therefore leaves
    // no boost at all.
    ClearCache();
    const std::int64_t now = Offers::Now();
    if (SecondsUntil(Data.lastWeeklyPassRefreshTimestamp, Day) > 0) return;  // the clock went back
    for (const WeeklyPass& pass : Data.weeklyPasses) {
        if (pass.expired) continue;
        totalEnergyStorageBoost += pass.energyStorageBoost;
        totalEnergyRestoreBoost += pass.energyRestoreBoost;
    }
    if (record) Change(Data.lastWeeklyPassRefreshTimestamp, now);
}

// Ended passes are included, each with its end date, so a caller has to compare the dates itself.
std::vector<EnergyPasses::Pass> WeeklyPassModel::Passes() const {
    std::vector<Pass> passes;
    for (const WeeklyPass& pass : Data.weeklyPasses)
        passes.push_back({pass.GetExpectedExpireLocalDateTime(), pass.energyRestoreBoost,
                          pass.energyStorageBoost});
    return passes;
}

void WeeklyPassModel::Debug_InitWeeklyPass(int variant) {
    BuildPasses(variant);
    // Fresh passes are expired, so this pays nothing; it clears the old boosts and lets open
    // screens know.
    OnNewDay();
}

void WeeklyPassModel::Debug_PrintInfo() const {
    const auto print = [](const std::string& line) {
        Log::Write(GameFrameworkLogLevel::Info, line);
    };
    print(Serialize(SaveVersion::Text));
    print(Format("totalEnergyStorageBoost:{0} totalEnergyRestoreBoost:{1}", totalEnergyStorageBoost,
                 totalEnergyRestoreBoost));
    print("WeeklyPasses Expire Date:");
    for (const WeeklyPass& pass : Data.weeklyPasses) {
        const DateTime end = pass.GetExpectedExpireLocalDateTime();
        print(Format("{0}: {1}  {2}seconds Left", pass.identifier, end.ToIso(),
                     ToInt64(end.SecondsSince(TimeUtil::Now()))));
    }
}
