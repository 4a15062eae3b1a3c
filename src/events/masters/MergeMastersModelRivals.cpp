// MergeMastersModel: the rivals of a round, its difficulty, and the ranking.
#include "engine/base/Format.h"
#include "events/kit/contest/Contests.h"
#include "events/masters/MergeMastersModel.h"

using Contests::Now;

namespace {
// A player so far up or down at the check time makes the round hard or easy.
constexpr int LastHardRank = 5, FirstEasyRank = 21;
// Used by PrepareFakeNPCs when there is a ranking to show but no rivals yet.
constexpr int PlaceholderCount = 15;

// Two of the faces are more common than the others.
int DrawPortraitID() {
    // Up to 23 the number is the face itself. A draw of 24 gives 100003 and a draw of 26 gives
    // 100001, which is how faces 3 and 1 come up more often.
    const int drawn = Chance::Range(1, 30);
    return 100000 + (drawn <= 23 ? drawn : drawn <= 25 ? 3 : 1);
}

std::vector<MergeMastersNPC> NameRivals(int count) {
    const std::vector<std::string> names = MergeMastersModel::DataTable().DrawNames();
    // A negative count would turn into a huge vector size, so it is raised to 0.
    std::vector<MergeMastersNPC> rivals(std::max(count, 0));
    for (int id = 0; id < count; ++id) {
        rivals[id].id = id;
        // When the drawn names run out, the name is built from id + 1.
        rivals[id].name = id < std::ssize(names) ? names[id] : Format("User{0:D3}", id + 1);
    }
    return rivals;
}

// Ranks count from 1. A list without the player gives its size plus one.
int RankOfPlayerIn(const std::vector<int>& list) {
    return static_cast<int>(std::ranges::find(list, MergeMastersModel::PlayerID) - list.begin()) +
           1;
}
}  // namespace

RivalsRound MergeMastersModel::Round() const {
    return {DataTable(), Data.groupIDList,       Data.dataVersion,
            Data.mode,   Data.npcCheckTimestamp, Data.endTimestamp};
}

void MergeMastersModel::SpawnNPCs(const MergeMastersScheduleData& schedule) {
    // Version 1 rivals work through tasks and keep a State as text; other versions follow a fixed
    // curve of scores.
    Data.dataVersion = 1;
    Data.mergeMastersNPCs = NameRivals(schedule.npcNumber);
    for (MergeMastersNPC& rival : Data.mergeMastersNPCs) {
        MergeMastersNPC::State state;
        // The order is a rule: GoToNextPhrase picks from this list by the mode's value minus one.
        state.behaviourIDs = {rival.id + schedule.normalNPCBehaviourOffset,
                              rival.id + schedule.easyNPCBehaviourOffset,
                              rival.id + schedule.hardNPCBehaviourOffset};
        state.currBehaviourID = state.behaviourIDs.front();
        // Place 0, because ChooseGroups has just set the player back to the start of the list.
        state.currTaskList = DataTable().GetTasksOfGroupAt(Data.groupIDList, 0);
        ShuffleEvenly(state.currTaskList);
        const auto* behaviour = DataTable().FindBehaviour(state.currBehaviourID);
        // The first task is dated back by the behaviour's offset, but no further than one round
        // length before the end. At 10000 with an offset of 3600 that gives 6400, or 8000 if the
        // round length reaches back only to there.
        state.nextUpdateTime = std::max(Now() - (behaviour ? behaviour->startTimeOffset : 0),
                                        Data.endTimestamp - schedule.RoundSeconds());
        rival.portraitID = DrawPortraitID();
        rival.startTimestamp = state.nextUpdateTime;
        rival.periodDataString = state.Save();
    }
}

void MergeMastersModel::PrepareFakeNPCs() {
    const auto& behaviours = DataTable().mergeMastersNPCBehaviourData;
    MergeMastersNPC::State still;
    still.currBehaviourID = behaviours.empty() ? 0 : behaviours.front().id;
    still.behaviourIDs = {still.currBehaviourID};
    Data.mergeMastersNPCs = NameRivals(PlaceholderCount);
    for (MergeMastersNPC& rival : Data.mergeMastersNPCs) {
        still.currScore = Chance::Range(50, 1500);
        // The format must suit the record's version. For the others, "0;800#||" is a curve with
        // one period that starts at once and holds 800 points.
        rival.periodDataString =
            Data.dataVersion == 1 ? still.Save() : Format("0;{0}#||", still.currScore);
    }
    UpdateRankList();
}

// A placeholder of version 0 was left in a record of version 1.
bool MergeMastersModel::HasInvalidFakeNPCData() const {
    return Data.dataVersion == 1 &&
           std::ranges::any_of(Data.mergeMastersNPCs, [](const MergeMastersNPC& rival) {
               // A saved State begins with behaviour ids that end in '#', so it does not match
               // this pattern.
               return rival.periodDataString.starts_with("0;") &&
                      rival.periodDataString.ends_with("#||");
           });
}

void MergeMastersModel::UpdateNPCs() {
    // First, because State::Load cannot make sense of such a placeholder.
    if (HasInvalidFakeNPCData()) PrepareFakeNPCs();
    // Nobody earns points after the round's end, however late this is called.
    const std::int64_t time = std::min(Now(), Data.endTimestamp);
    // Decided before the loop below moves the rivals on to the present, so that DecideMode can
    // stop them at the check time.
    if (Data.mode == MergeMastersMode::Undecided && time > Data.npcCheckTimestamp) DecideMode();
    for (MergeMastersNPC& rival : Data.mergeMastersNPCs) rival.Update(Round(), time);
    SaveToLocal();
}

void MergeMastersModel::DecideMode() {
    const bool isOld = Data.dataVersion != 1;
    // Version 1 rivals are worked up to exactly the check time. Curves can be read for that moment
    // without moving anything, which is what isOld asks for below.
    if (!isOld)
        for (MergeMastersNPC& rival : Data.mergeMastersNPCs)
            rival.Update(Round(), Data.npcCheckTimestamp);
    const int rank = RankOfPlayerIn(CalculateCurrRankList(isOld));
    // Rank 21 or worse gives Easy, 5 or better gives Hard, and 6 to 20 gives Normal. With an old
    // record, rank 3 gives Normal too.
    if (rank >= FirstEasyRank) {
        Data.mode = MergeMastersMode::Easy;
    } else {
        Data.mode =
            rank <= LastHardRank && !isOld ? MergeMastersMode::Hard : MergeMastersMode::Normal;
    }
}

std::int64_t MergeMastersModel::GetNextUpdateTime() const {
    std::int64_t next = MergeMastersNPC::Never;
    for (const MergeMastersNPC& rival : Data.mergeMastersNPCs)
        next = std::min(next, rival.GetNextUpdateTime(Round()));
    return next;
}

const MergeMastersNPC* MergeMastersModel::GetNPCByID(int id) const {
    // PlayerID is -1 and so yields null, which GetScoreOf takes to mean the player.
    return id >= 0 && id < std::ssize(Data.mergeMastersNPCs) ? &Data.mergeMastersNPCs[id] : nullptr;
}

int MergeMastersModel::GetScoreOf(int id) const {
    const MergeMastersNPC* rival = GetNPCByID(id);
    return rival ? rival->GetScore(Round()) : Data.score;
}

// The player wins every tie, except among those without any score.
std::vector<int> MergeMastersModel::CalculateCurrRankList(bool useCheckTimeScore) const {
    struct Entry {
        int id, score;
    };
    std::vector<Entry> entries{{PlayerID, Data.score}};
    for (const MergeMastersNPC& rival : Data.mergeMastersNPCs)
        entries.push_back({rival.id, useCheckTimeScore
                                         ? rival.GetCheckTimeScore(Data.npcCheckTimestamp)
                                         : rival.GetScore(Round())});
    std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
        if (a.score != b.score) return a.score > b.score;
        // PlayerID is the lowest id. At 200 points each, the player comes before rival 3; at 0
        // points the order is reversed and the player comes last.
        return a.score == 0 ? a.id > b.id : a.id < b.id;
    });
    std::vector<int> ids;
    for (const Entry& entry : entries) ids.push_back(entry.id);
    return ids;
}

void MergeMastersModel::UpdateRankList() {
    Data.rankList = CalculateCurrRankList(false);
    SaveToLocal();
    const int rank = RankOfPlayerIn(Data.rankList);
    // The new list is already stored; the rest is for analytics and runs when the rank has moved.
    // Climbing from 12 to 9 reports -3.
    if (rank == Data.lastUpdatedRank) return;
    Contests::Report("Rank_Change", {{"ChangeNum", std::int64_t{rank} - Data.lastUpdatedRank},
                                     {"TimeDelta", Now() - Data.lastRankUpdateTimestamp}});
    Data.lastUpdatedRank = rank;
    Data.lastRankUpdateTimestamp = Now();
}

const std::vector<int>& MergeMastersModel::GetRankList() {
    // One entry or none means that there are no rivals. The reference returned points into Data
    // and shows later updates of the list.
    if (Data.rankList.size() <= 1) PrepareFakeNPCs();
    return Data.rankList;
}

int MergeMastersModel::GetPlayerRank() {
    return RankOfPlayerIn(GetRankList());
}

std::vector<MergeItemData> MergeMastersModel::GetRewardsOf(int rank) const {
    const MergeMastersRewardData* row = DataTable().FindReward(Data.recentSchedule, rank);
    // A rank without a row in the table earns nothing.
    return row ? row->Items() : std::vector<MergeItemData>();
}
