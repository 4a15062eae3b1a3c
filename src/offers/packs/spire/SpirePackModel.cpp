/*
 * Carries a climb from its opening to its end. RefreshSchedule closes a window that is over and
 * may open the next, which copies the steps of one climb out of the table, so later table changes
 * do not reach a running window. From then on nextStep moves through that copy one step at a time:
 * TryClaim pays with points, TryPurchase with a key, and both end in CompleteStep. The climb and
 * the purchase flag of a finished window stay in Data, because OpenWindow picks the next climb
 * from them.
 */
#include "offers/packs/spire/SpirePackModel.h"

#include <algorithm>
#include <map>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/ItemRow.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int UnlockAnimLevel = 7;
constexpr std::int64_t DurationSeconds = 3 * TimeUtil::SECONDS_PER_DAY;
constexpr std::int64_t LastChanceSeconds = TimeUtil::SECONDS_PER_DAY;

bool IsSound(const SpirePackStepData& step) {
    // The cost of an offer step is a package number and must name a known package. A point step
    // may cost 0 but needs rewards, each with a positive count.
    if (step.isPurchase) return FindPackage(static_cast<ProductNameType>(step.cost)) != nullptr;
    return step.cost >= 0 && !step.rewards.empty() &&
           std::ranges::all_of(step.rewards, [](auto& item) { return item.itemNum > 0; });
}
}  // namespace

SpirePackStepData SpirePackConfigData::CreateStepData() const {
    SpirePackStepData step{isPurchase == 1, cost, {}};
    // An offer step keeps its rewards empty; GetStepRewards reads them from the package instead.
    if (!step.isPurchase) MergeItemData::ParseMergeItemDataList(rewardString, step.rewards);
    return step;
}

std::vector<DTSpirePack::Climb> DTSpirePack::GetClimbs() const {
    // The multimap keeps rows that share a level, so the check below can see them: levels 1, 2, 2
    // fail at the third row, where 3 is expected. A plain map would drop one silently.
    std::map<int, std::multimap<int, SpirePackStepData>> stepsByClimb;
    for (const SpirePackConfigData& row : configs)
        stepsByClimb[row.ID].emplace(row.level, row.CreateStepData());

    std::vector<Climb> climbs;
    for (auto& [id, steps] : stepsByClimb) {
        Climb climb{id};
        for (auto& [level, step] : steps) {
            if (level != std::ssize(climb.steps) + 1 || !IsSound(step)) return {};
            if (step.isPurchase && climb.firstOffer == ProductNameType::None)
                climb.firstOffer = static_cast<ProductNameType>(step.cost);
            climb.steps.push_back(step);
        }
        if (id < 1 || climb.firstOffer == ProductNameType::None) return {};
        // Ids must follow one another and the price of the first offer must not fall from climb to
        // climb, since OpenWindow uses the position in this list as the tier. Ids 1, 2, 4 reject
        // the whole table. FindPackage is not null here, as IsSound has checked each offer.
        if (!climbs.empty() && (id != climbs.back().configID + 1 ||
                                FindPackage(climb.firstOffer)->DefaultPrice <
                                    FindPackage(climbs.back().firstOffer)->DefaultPrice))
            return {};
        climbs.push_back(std::move(climb));
    }
    return climbs;
}

void SpirePackModel::Repair(SpirePackModelData& data) const {
    // A nextStep equal to the number of steps is valid: it means that all are done, and
    // CurrentStep then gives null.
    data.nextStep = std::clamp(data.nextStep, 0, static_cast<int>(data.steps.size()));
    data.points = std::max(data.points, 0);
}

// ---- The window

bool SpirePackModel::RefreshSchedule(bool allowStart) {
    if (IsFromFutureClock()) {
        std::erase(Data.openedSchedules, Data.scheduleID);  // so that it can open on its day
        Finish(false);
    }
    if (!IsFinished()) {
        const bool goesOn =
            Offers::Now() < Data.endTimestamp || CanClaimCurrent() || HasPurchaseLastChance();
        // After the end stamp a window is kept only while something can still be claimed or
        // bought, and for a day at most. One whose start lies ahead of the clock is kept too, but
        // IsAvailable makes the answer false.
        if (goesOn && CurrentStep()) return IsAvailable();
        Finish(false);
    }
    // The level counts for opening alone; a window that already runs has returned above.
    return allowStart && Offers::ShownLevel() >= UnlockAnimLevel && OpenWindow();
}

// A clock that was ahead must not keep the pack closed until then. A window in which something was
// reached stays: then it may be the clock of today that is behind.
bool SpirePackModel::IsFromFutureClock() const {
    return !IsFinished() && Offers::Now() + DurationSeconds < Data.startTimestamp &&
           Data.nextStep == 0 && !Data.steps.empty() && Data.points < Data.steps.front().cost;
}

bool SpirePackModel::OpenWindow() {
    const DTSpirePack& table = *TableOf<DTSpirePack>();
    const PackScheduleData* row = PackSchedule::GetSchedule(table.schedules, Offers::Now());
    if (!row || Contains(Data.openedSchedules, row->ID)) return false;
    const std::vector<DTSpirePack::Climb> climbs = table.GetClimbs();
    if (climbs.empty()) return false;

    std::vector<ProductNameType> offers;
    // The place of the last climb, counted from 1, or 0 when there was none. The ladder counts the
    // same way, hence the - 1 below: tier 3 is climbs.at(2).
    int previous = 0;
    for (const DTSpirePack::Climb& climb : climbs) {
        offers.push_back(climb.firstOffer);
        if (Data.hasOpened && climb.configID == Data.configID)
            previous = static_cast<int>(offers.size());
    }
    const DTSpirePack::Climb& climb =
        climbs.at(static_cast<std::size_t>(TierLadder(offers).Next(previous, Data.purchased) - 1));

    // Starting from defaults clears the progress, the points and the finished, purchase and popup
    // flags. What is read from the old Data must be read before the move below.
    SpirePackModelData window;
    window.hasOpened = true;
    window.scheduleID = row->ID;
    window.configID = climb.configID;
    window.startTimestamp = Offers::Now();
    window.endTimestamp = window.startTimestamp + DurationSeconds;
    window.openedSchedules = Data.openedSchedules;
    window.openedSchedules.push_back(row->ID);
    window.steps = climb.steps;
    window.tutorialShown = Data.tutorialShown;
    Data = std::move(window);
    SaveToLocal();
    return true;
}

void SpirePackModel::Finish(bool notify) {
    if (IsFinished()) return;
    // Leftover points end with the window. The stamps stay, so a panel that compares periods still
    // recognises its own window.
    Data.points = 0;
    Data.finished = true;
    SaveToLocal();
    if (notify) NotifyStatusChanged();
}

bool SpirePackModel::IsActive() const {
    return !IsFinished() && Data.startTimestamp <= Offers::Now() &&
           Offers::Now() < Data.endTimestamp;
}

bool SpirePackModel::IsLastChance() const {
    // Begins at the very second at which IsActive ends, so the two never overlap, and lasts until
    // one day after the end stamp.
    return !IsFinished() && Data.endTimestamp <= Offers::Now() &&
           Offers::Now() - LastChanceSeconds < Data.endTimestamp;
}

void SpirePackModel::RecordPopup() {
    if (IsActive()) Change(Data.openPopupShown, true);
}

void SpirePackModel::NotifyStatusChanged() {
    GameManager::Event->Fire(CommonEventType::SpirePackStatusChange);
}

// ---- Steps

const SpirePackStepData* SpirePackModel::CurrentStep() const {
    return Data.nextStep < StepCount() ? &Data.steps[static_cast<std::size_t>(Data.nextStep)]
                                       : nullptr;
}

bool SpirePackModel::CanClaimCurrent() const {
    // IsAvailable comes first because it also ensures that CurrentStep is not null.
    return IsAvailable() && !CurrentStep()->isPurchase && Data.points >= CurrentStep()->cost;
}

bool SpirePackModel::HasPurchaseLastChance() const {
    return IsLastChance() && CurrentStep() && CurrentStep()->isPurchase &&
           AffordableFollowingCount(Data.steps, Data.nextStep, Data.points) > 0;
}

int SpirePackModel::GetClaimableStepCount() const {
    // Passing the step before the next one makes the count begin with the next step itself; at
    // step 0 that is -1, which the callee turns into index 0.
    return CanClaimCurrent() ? AffordableFollowingCount(Data.steps, Data.nextStep - 1, Data.points)
                             : 0;
}

int SpirePackModel::AffordableFollowingCount(const std::vector<SpirePackStepData>& steps,
                                             int paidIndex, int points) {
    // Works on its own copy of the points. With 10 points and following costs of 3, 4 and 5, 7 and
    // then 3 remain, so the answer is 2. An offer ends the count whatever the points are.
    int count = 0;
    for (auto i = static_cast<std::size_t>(paidIndex + 1); i < steps.size(); ++i, ++count) {
        if (steps[i].isPurchase || points < steps[i].cost) break;
        points -= steps[i].cost;
    }
    return count;
}

std::vector<MergeItemData> SpirePackModel::GetStepRewards(int index) const {
    if (index < 0 || index >= StepCount()) return {};
    const SpirePackStepData& step = Data.steps[static_cast<std::size_t>(index)];
    return step.isPurchase ? VisibleContents(static_cast<ProductNameType>(step.cost))
                           : step.rewards;
}

std::vector<MergeItemData> SpirePackModel::GetPurchaseLastChanceRewards() const {
    if (!HasPurchaseLastChance()) return {};
    std::vector<MergeItemData> all;
    // Round 0 adds the offer itself, the later ones the point steps that it would open up.
    for (int i = 0; i <= AffordableFollowingCount(Data.steps, Data.nextStep, Data.points); ++i)
        AddAll(all, GetStepRewards(Data.nextStep + i));
    return Summed(all);
}

bool SpirePackModel::TryClaim(std::int64_t period, int index) {
    if (period != Data.startTimestamp || index != Data.nextStep || !CanClaimCurrent()) return false;
    // The cost has to be read before CompleteStep moves on to the next step; for the same reason
    // the rewards are looked up by index afterwards.
    Data.points -= CurrentStep()->cost;
    CompleteStep();
    RewardManager::Instance().AddNeedGetReward(GetStepRewards(index), "SpirePack");
    return true;
}

bool SpirePackModel::TryPurchase(std::int64_t period, int index, const Action<>& success) {
    if (period != Data.startTimestamp || index != Data.nextStep || !IsAvailable() ||
        !CurrentStep()->isPurchase)
        return false;
    // A key already held for this climb pays for the step, without taking the offer again.
    // Otherwise the offer is taken, and its callback succeeds only if a key for the climb is then
    // in savedKeys.
    if (SpendKey()) {
        success();
        return true;
    }
    const auto product = static_cast<ProductNameType>(CurrentStep()->cost);
    return TakeOffer(
        product, Always([=, this] {
            const std::string name(EnumName(product)), prefix = "SpirePack_";
            if (name.starts_with(prefix))
                Offers::ReportProgress("SpirePack_Purchase_" + name.substr(prefix.size()));
            if (SpendKey()) success();
        }));
}

bool SpirePackModel::SpendKey() {
    const auto key = std::ranges::find(Data.savedKeys, Data.configID);
    if (key == Data.savedKeys.end()) return false;
    // Removes a single entry, so further keys for the same climb remain.
    Data.savedKeys.erase(key);
    Data.purchased = true;
    CompleteStep();
    return true;
}

void SpirePackModel::CompleteStep() {
    // Counted up first, so the reported level is the number of steps done: completing index 0
    // reports 1.
    ++Data.nextStep;
    SaveToLocal();  // with the frame, and so together with the rewards
    Offers::ReportProgress("SpirePack_StepCompleted",
                           {{"level", Data.nextStep}, {"ID", Data.configID}});
    NotifyStatusChanged();
}

void SpirePackModel::AddKey(int configID, int count) {
    // Does not ask for an active window, because an offer can also be bought in the last-chance
    // day. One call adds 100 keys at most.
    if (configID < 1 || count < 1) return;
    Data.savedKeys.insert(Data.savedKeys.end(), static_cast<std::size_t>(std::min(count, 100)),
                          configID);
    SaveToLocal();
}

void SpirePackModel::AddPoints(int amount) {
    // Points are earned in the active window alone; in the last chance they can just be spent.
    if (amount <= 0 || !IsActive()) return;
    Change(Data.points, AddSaturated(Data.points, amount));
    NotifyStatusChanged();
}
