/*
 * Keeps the player's experience with the level that comes from it, and remembers which rewards and
 * areas were taken. Experience enters through SetExp, either directly or from the credit that
 * AddAdditionalExp piles up and SyncExp pays in. SetExp looks up the level in DTMergePlayerLevel
 * and tells a change to analytics and the hooks, while AnimLevel waits for SetAnimLevel. Repair
 * makes the numbers of a stored record agree before the model takes them over.
 */
#include "player/level/PlayerLevelModel.h"

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "player/PlayerHooks.h"
#include "player/level/DTMergePlayerLevel.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

FIELDS_OF(PlayerLevelModelData, claimedLevelRewardList, bpAreaBoughtList, claimedBPLevelRewardList,
          Exp, Level, AnimLevel, additionalExp, observedBoxBreakLv)

void PlayerLevelModel::SetExp(int inputExp) {
    if (inputExp == Data.Exp) return;
    Data.Exp = inputExp;
    SaveToLocal();
    const DTMergePlayerLevel* table = TableOf<DTMergePlayerLevel>();
    const int level = table ? table->GetPlayerLevelAndThisLevelExp(inputExp).level : Data.Level;
    // Level is stored before the hooks run, so they already read the new one. A jump from 3 to 6
    // is told once, as 6.
    if (std::exchange(Data.Level, level) == level) return;
    if (auto& analytics = GameManager::Firebase) {
        analytics->RecordMessageByEvent("Level_Up", {{"LevelNum", level}});
        analytics->RecordMessageByEvent(Format("Level_Reach_{0}", level));
    }
    RunHooks(LevelReachedHandlers(), level);
}

void PlayerLevelModel::AddAdditionalExp(int num) {
    if (num <= 0) return;
    Data.additionalExp = AddSaturated(Data.additionalExp, num);
    SaveToLocal();
}

void PlayerLevelModel::SyncExp() {
    // Emptied before SetExp runs the hooks, so that a SyncExp called from one of them cannot pay
    // in the same credit twice.
    const int additional = std::exchange(Data.additionalExp, 0);
    SetExp(AddSaturated(Data.Exp, additional));
    // SetExp returns early when the sum equals the old experience, as it does once that is
    // saturated; the emptied credit must be saved even then.
    SaveToLocal();
}

void PlayerLevelModel::SetAnimLevel(int inputLevel) {
    Data.AnimLevel = inputLevel;
    SaveToLocal();
}
void PlayerLevelModel::SetObservedBoxBreakLv(int inputLevel) {
    Data.observedBoxBreakLv = inputLevel;
    SaveToLocal();
}

bool PlayerLevelModel::HaveLevelRewardToClaim() const {
    // The present level is left out: at level 3 only 1 and 2 are tested, and at level 1 nothing
    // is.
    for (int level = 1; level < Data.Level; ++level)
        if (!GetTargetLevelRewardIsClaimed(level)) return true;
    return false;
}

bool PlayerLevelModel::GetTargetLevelRewardIsClaimed(int level) const {
    return Contains(Data.claimedLevelRewardList, level);
}
bool PlayerLevelModel::GetTargetBPAreaIsBought(int startLevel) const {
    return Contains(Data.bpAreaBoughtList, startLevel);
}
bool PlayerLevelModel::GetTargetLevelBPRewardIsClaimed(int level) const {
    return Contains(Data.claimedBPLevelRewardList, level);
}

// The `::` picks the free function; without it this method would call itself without end.
void PlayerLevelModel::AddOnce(std::vector<int>& list, int level) {
    ::AddOnce(list, level);
    SaveToLocal();
}
void PlayerLevelModel::SetTargetLevelRewardIsClaimed(int level) {
    AddOnce(Data.claimedLevelRewardList, level);
}
void PlayerLevelModel::SetTargetBPAreaIsBought(int startLevel) {
    AddOnce(Data.bpAreaBoughtList, startLevel);
}
void PlayerLevelModel::SetTargetLevelBPRewardIsClaimed(int level) {
    AddOnce(Data.claimedBPLevelRewardList, level);
}

// A number that is out of its range is replaced by what the others say: experience and level follow
// each other, and the level that was shown follows both.
void PlayerLevelModel::Repair(PlayerLevelModelData& record) const {
    constexpr int HighestLevel = 1000;  // the board walks through the levels one by one
    const auto isLevel = [](int level) { return 1 <= level && level <= HighestLevel; };
    const DTMergePlayerLevel* table = TableOf<DTMergePlayerLevel>();
    const auto levelOf = [table](int exp) {
        return table ? table->GetPlayerLevelAndThisLevelExp(exp).level : 0;
    };
    // Without a table levelOf gives 0, which the clamp turns into level 1.
    if (!isLevel(record.Level))
        record.Level = isLevel(record.AnimLevel) ? record.AnimLevel
                                                 : std::clamp(levelOf(record.Exp), 1, HighestLevel);
    // Behind the last level there is no more to gain than on it.
    const int last =
        table ? static_cast<int>(table->mergePlayerLevelData.size()) + 1 : HighestLevel;
    const int least = table ? table->GetExpOfLevel(record.Level) : 0;
    // With 50 rows `last` is 51. A record at level 5 whose experience already means 51 falls back
    // to what level 5 needs.
    if (record.Level < last && levelOf(record.Exp) == last) record.Exp = least;
    // Levels may take more than they did when this one was reached.
    record.Exp = std::max(record.Exp, least);
    // The order matters, as each number bounds the next: Level 7, AnimLevel 9 and
    // observedBoxBreakLv 8 become 7, 7 and 7.
    if (!isLevel(record.AnimLevel) || record.AnimLevel > record.Level)
        record.AnimLevel = record.Level;
    record.observedBoxBreakLv = std::clamp(record.observedBoxBreakLv, 0, record.AnimLevel);
    record.additionalExp = std::max(record.additionalExp, 0);
}
