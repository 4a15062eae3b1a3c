/*
 * Walks a player along a chain of reward steps, some free and some opened by a key stored after a
 * purchase. TreasureChain holds the shared rules and works on progress and a stored schedule that
 * each model supplies: one for the event boards, one for the map. A claim spends the key if one is
 * needed and moves the level to the next step. Starting a newer schedule first pays out whatever
 * the player could still collect from the old one, so the stored schedule must not be replaced
 * before that.
 */
#include "offers/packs/treasure/EndlessTreasureModels.h"

#include <algorithm>
#include <charconv>

#include "ads/AdsModel.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/treasure/EndlessTreasureTables.h"
#include "player/WrongClock.h"
#include "rewards/CreditQuietly.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
const DTEndlessTreasure& Steps() {
    return *TableOf<DTEndlessTreasure>();
}

// A free step needs none.
bool SpendKey(std::vector<int>& keys, const EndlessTreasureStep& step) {
    if (!step.IsProduct()) return true;
    const auto key = std::ranges::find(keys, static_cast<int>(step.productNameType));
    if (key == keys.end()) return false;
    // Removes a single entry, so a package bought twice opens two steps: keys 5, 5 become 5.
    keys.erase(key);
    return true;
}
}  // namespace

const EndlessTreasureStep* TreasureChain::CurrentStep() {
    const TreasureSchedule* schedule = StoredSchedule();
    // A level of 0, before anything was started or claimed, counts as the first step.
    return schedule
               ? Steps().GetEndlessTreasureData(schedule->activityID, std::max(Progress().level, 1))
               : nullptr;
}

// Returns fewer than count when the chain ends or no schedule is stored. A step may be its own
// successor, in which case it appears repeatedly.
std::vector<const EndlessTreasureStep*> TreasureChain::NextSteps(int count) {
    std::vector<const EndlessTreasureStep*> steps;
    for (const auto* step = CurrentStep(); step && std::ssize(steps) < count;
         step = Steps().GetNextTreasure(*step))
        steps.push_back(step);
    return steps;
}

// The end of a chain is a step that leads to itself. It is exhausted only if that step must be
// bought and no key for it is held; a held key can still be claimed.
bool TreasureChain::IsExhausted() {
    const std::vector<const EndlessTreasureStep*> steps = NextSteps(2);
    return steps.size() == 2 && steps[0] == steps[1] && steps[0]->IsProduct() &&
           !KeyExisted(steps[0]->productNameType);
}

std::int64_t TreasureChain::EndTime() {
    return StoredSchedule() ? StoredSchedule()->EndMomentTimeStamp() : 0;
}

void TreasureChain::SetLevel(int level) {
    Progress().level = level;
    Save();
}

void TreasureChain::AddKey(int package) {
    Progress().savedKeys.push_back(package);
    Save();
}

bool TreasureChain::KeyExisted(ProductNameType package) {
    return Contains(Progress().savedKeys, static_cast<int>(package));
}

// Only a higher schedule ID begins a new run, so calling again with the same one merely notifies.
// Keys are not cleared and carry over.
void TreasureChain::StartActivity(int scheduleID) {
    TreasureProgress& progress = Progress();
    if (progress.scheduleID < scheduleID) {
        // Must come before the new ID is stored, because the walk finds its steps through the old
        // schedule. It may also raise the level, which the next lines use: at level 3 with steps 3
        // and 4 free and 5 locked, it becomes 5, and skipFirstLevel is set.
        PayWhatIsLeft();
        progress.scheduleID = scheduleID;
        progress.skipFirstLevel = progress.level > 4;
        progress.level = 1;
        progress.playerGroup = AdsModel::Instance().PlayerIAPGroupCode();
        OnChainStarted();
        Save();
    }
    NotifyStatusChanged();
}

bool TreasureChain::RecordTakeReward() {
    const std::vector<const EndlessTreasureStep*> steps = NextSteps(2);
    Offers::Report(claimEvent, {{"stage", std::max(Progress().level, 1)}});
    // A claim needs a following step as well as the key. On failure neither level nor keys change;
    // on success SetLevel saves the spent key together with the new level.
    if (steps.size() < 2 || !SpendKey(Progress().savedKeys, *steps[0])) return false;
    SetLevel(steps[1]->level);
    return true;
}

// Collects everything that can be had without a further purchase, including product steps whose
// key is held. If step 1 is free, step 2 has its key and step 3 does not, the rewards of 1 and 2
// are returned. With takeReward the level then becomes 3 and the key is gone; crediting the
// rewards is left to the caller.
std::vector<MergeItemData> TreasureChain::GetAvailableFreeRewards(bool takeReward) {
    constexpr int MostSteps = 150;
    std::vector<MergeItemData> rewards;
    // Keys are spent on a copy, so a mere look leaves the saved ones alone.
    std::vector<int> keys = Progress().savedKeys;
    const EndlessTreasureStep* step = CurrentStep();
    // The limit is needed because a free step that leads to itself would otherwise never end the
    // walk.
    for (int walked = 0; step && walked < MostSteps; ++walked) {
        const EndlessTreasureStep* next = Steps().GetNextTreasure(*step);
        if (!next || !SpendKey(keys, *step)) break;
        AddAll(rewards, step->Rewards());
        step = next;
    }
    if (takeReward && step) {
        Progress().level = step->level;
        Progress().savedKeys = keys;
        Save();
    }
    return rewards;
}

void TreasureChain::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const TreasureSchedule* own = StoredSchedule();
    const bool wasWrongClock = WrongClock::HasOpened(own);
    // Leaves alone a player who has no run, and one whose schedule still exists and was not opened
    // under a wrong clock.
    if (Progress().scheduleID < 1 || (own && !wasWrongClock)) return;
    PayWhatIsLeft();
    // Back to 0, so that StartActivity accepts any positive schedule ID again, even one lower than
    // before.
    Progress().scheduleID = 0;
    Save();
}

void TreasureChain::PayWhatIsLeft() {
    CreditQuietly(GetAvailableFreeRewards(true), "EndlessTreasure Unclaimed Rewards");
}

void TreasureChain::NotifyStatusChanged() const {
    GameManager::Event->Fire(statusEvent);
}

// ---- Beside the event boards

EndlessTreasureModel::EndlessTreasureModel()
    : TreasureChain(CommonEventType::EndlessTreasureStatusChange, "Endless_Treasure_Claim") {}

const EndlessTreasureScheduleData* EndlessTreasureModel::StoredSchedule() {
    return TableOf<DTEndlessTreasureSchedule>()->GetScheduleData(Data.scheduleID);
}

const EndlessTreasureScheduleData* EndlessTreasureModel::CurrentSchedule() {
    return TableOf<DTEndlessTreasureSchedule>()->FindCurrentSchedule(GetABTest20250730Variant());
}

void EndlessTreasureModel::TryStartInActivityBoard() {
    const EndlessTreasureScheduleData* schedule = CurrentSchedule();
    // Schedules of type 0 are not started from the boards, and IDs must rise over time for a new
    // one to be picked up.
    if (schedule && schedule->scheduleType != 0 && Data.scheduleID < schedule->scheduleID)
        StartActivity(schedule->scheduleID);
}

bool EndlessTreasureModel::AvailableInActivityBoard() {
    const EndlessTreasureScheduleData* schedule = CurrentSchedule();
    if (!schedule || schedule->scheduleType == 0) return false;
    // A run already begun is available until exhausted. One not yet begun is available only if its
    // ID is higher than the stored one.
    const bool hasBegun = Data.scheduleID == schedule->scheduleID;
    return hasBegun ? !IsExhausted() : Data.scheduleID < schedule->scheduleID;
}

int EndlessTreasureModel::GetABTest20250730Variant() {
    // A negative value means undecided. Once stored, the variant stays fixed for this player,
    // whatever the remote value becomes.
    if (Data.abTest20250730Variant >= 0) return Data.abTest20250730Variant;
    const std::string key = "EndlessTreasureVariant20250730";
    const std::string text = GameManager::Firebase->GetString(key, "0");
    int variant = 0;
    // Empty text keeps variant 0 without an error. Text that does not start with a number also
    // gives 0 but is logged.
    if (!text.empty() &&
        std::from_chars(text.data(), text.data() + text.size(), variant).ec != std::errc())
        Log::Error("GetABTest20250730Variant remoteConfigStringError");
    if (variant >= 1 && variant <= 3) Offers::Report(Format("{0}_{1}", key, variant));
    Change(Data.abTest20250730Variant, variant);
    return variant;
}

// ---- On the map

EndlessTreasureType2Model::EndlessTreasureType2Model()
    : TreasureChain(CommonEventType::EndlessTreasureType2StatusChange,
                    "Endless_Treasure_Type2_Claim") {}

const EndlessTreasureType2ScheduleData* EndlessTreasureType2Model::StoredSchedule() {
    return TableOf<DTEndlessTreasureType2Schedule>()->GetScheduleData(Data.scheduleID);
}

const EndlessTreasureType2ScheduleData* EndlessTreasureType2Model::CurrentSchedule() {
    return TableOf<DTEndlessTreasureType2Schedule>()->FindCurrentSchedule();
}

void EndlessTreasureType2Model::StartCurrentActivity() {
    if (const auto* schedule = CurrentSchedule()) StartActivity(schedule->scheduleID);
}

// True only when the current schedule is the one the player has started.
bool EndlessTreasureType2Model::ActivityAvailable() const {
    return CurrentSchedule() && CurrentSchedule()->scheduleID == Data.scheduleID;
}

bool EndlessTreasureType2Model::GetNeedPopup() {
    // A started run pops up again once more than two hours have passed since the last popup,
    // unless it is exhausted. A newer schedule not yet started asks for a popup without any wait.
    if (ActivityAvailable())
        return !IsExhausted() &&
               SecondsSince(Data.lastPopupTimestamp) > 2 * TimeUtil::SECONDS_PER_HOUR;
    return CurrentSchedule() && Data.scheduleID < CurrentSchedule()->scheduleID;
}

// Restarts the two-hour wait that GetNeedPopup measures.
void EndlessTreasureType2Model::RecordPopup() {
    Change(Data.lastPopupTimestamp, Offers::Now());
}
