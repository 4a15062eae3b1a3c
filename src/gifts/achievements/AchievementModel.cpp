/*
 * Counts what the player achieves and tells the platform when a target is reached. Init fills the
 * counters once for a save, and after that the On... methods move them through Note, which stores
 * the new value and then goes through all ladders. Nothing is reported before Init has run and
 * GetCurrentAchievementProgress has brought a list from the platform. Until then the counters just
 * grow, and the push that follows the answer catches up.
 */
#include "gifts/achievements/AchievementModel.h"

#include "cards/CardCollectionModel.h"
#include "engine/base/Numbers.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/device/GooglePlayServiceManager.h"

namespace {
// The platform knows an achievement as "days_3", "orders_100" ...; the built-in one has its list in
// content/service/achievements.json.
struct Ladder {
    // First half of the platform's id; the target is the second, so "days" and 3 make "days_3".
    const char* name;
    // Points to a member rather than to a value, so that the constant table can read whatever Data
    // holds at the time of a push.
    int AchievementModelData::*counter;
    std::vector<int> targets;
};

const Ladder Ladders[] = {
    {"days", &AchievementModelData::recordedLoginDays, {3, 10, 30}},
    {"albums", &AchievementModelData::recordedCardCollectionFinishedNum, {2, 5}},
    {"level", &AchievementModelData::recordedPlayerLevel, {6, 15, 60, 100}},
    {"orders", &AchievementModelData::recordedTaskFinishedNum, {10, 100, 200, 500, 1000, 3000}},
    {"area", &AchievementModelData::recordedDecorationAreaID, {2, 5, 8, 13, 15}},
};

PlayerDataComponent& Player() {
    return *GameManager::PlayerData;
}
}  // namespace

// The flag is saved with the counters, so a later start leaves them as the events have made them.
void AchievementModel::Init() {
    if (Data.inited) return;
    const CardCollectionModelData& album = CardCollectionModel::Instance().Data;
    Data.inited = true;
    Data.recordedTaskFinishedNum =
        static_cast<int>(GameManager::MergeTask->GetFinishedMergeTaskIds().size());
    Data.recordedDecorationAreaID = Player().GetDecorationAreaID();
    Data.recordedLoginDays = Player().GetAccumulatedLoginDays();
    Data.recordedPlayerLevel = Player().GetAnimLevel();
    // A claimed final reward counts as one more finished album: upgrade level 1 with the reward
    // claimed gives 2, which reaches "albums_2".
    Data.recordedCardCollectionFinishedNum =
        AddSaturated(album.albumUpgradeLevel, album.finalRewardIsClaimed ? 1 : 0);
    SaveToLocal();
}

void AchievementModel::GetCurrentAchievementProgress() {
    // The exchange sets the flag and returns its old value, so a second call during a request ends
    // here instead of asking twice.
    if (std::exchange(loadingAchievementProgress, true)) return;
    currAchievementProgress.clear();
    GooglePlayServiceManager::Instance().LoadAchievements(
        On(this, [this](const GooglePlayServiceManager::Achievements& states) {
            // Has to fall before the push below, which does nothing while loading is marked. If
            // the platform gives no states, the map stays empty and reports wait for the next
            // successful request.
            loadingAchievementProgress = false;
            if (states) currAchievementProgress.insert(states->begin(), states->end());
            PushAchievementProgress();
        }));
}

bool AchievementModel::AchievementLoaded() const {
    return !loadingAchievementProgress && !currAchievementProgress.empty();
}

// Tries every target of every ladder, so several can be reported at once: 120 finished orders
// reach both "orders_10" and "orders_100", but not "orders_200".
void AchievementModel::PushAchievementProgress() {
    if (!Data.inited || !AchievementLoaded()) return;
    for (const Ladder& ladder : Ladders) {
        for (const int target : ladder.targets)
            PushAchievementProgress(Format("{0}_{1}", ladder.name, target), Data.*ladder.counter,
                                    target);
    }
}

void AchievementModel::PushAchievementProgress(const std::string& achievementID, int value,
                                               int target) {
    const auto state = currAchievementProgress.find(achievementID);
    // Passes over ids that the platform did not list, those already unlocked and those whose
    // target is not reached yet.
    if (state == currAchievementProgress.end() || state->second || value < target) return;
    GooglePlayServiceManager::Instance().ReportAchievementCompleted(
        achievementID, On(this, [this, achievementID](bool isReported) {
            // Marked only once the report has got through. After a failure the entry stays false,
            // and the next push tries again.
            if (isReported) currAchievementProgress[achievementID] = true;
        }));
}

// The counter must be a field of Data: the push reads the ladders' fields, so the new value has to
// be in place before it.
void AchievementModel::Note(int& counter, int value) {
    Change(counter, value);
    PushAchievementProgress();
}

void AchievementModel::OnTaskFinished() {
    Note(Data.recordedTaskFinishedNum, AddSaturated(Data.recordedTaskFinishedNum, 1));
}

void AchievementModel::OnLogin() {
    Note(Data.recordedLoginDays, AddSaturated(Data.recordedLoginDays, 1));
}

// Level and area are copied from the player's data, so a repeated call does no harm. The other
// events add one for each call.
void AchievementModel::OnPlayerLevelUp() {
    Note(Data.recordedPlayerLevel, Player().GetAnimLevel());
}

void AchievementModel::OnEnterNewDecorationArea() {
    Note(Data.recordedDecorationAreaID, Player().GetDecorationAreaID());
}

void AchievementModel::OnCardCollectionFinished() {
    Note(Data.recordedCardCollectionFinishedNum,
         AddSaturated(Data.recordedCardCollectionFinishedNum, 1));
}
