/*
 * Answers questions about the loaded rows of the merge masters: which schedule runs, which orders
 * a group holds, how a rival works and rests, and which names a round uses. The look-ups return
 * pointers into the table's own vectors, so these must not be changed while a pointer is in use.
 * Names are drawn by picking a region mix, drawing that many names from each region and shuffling
 * the result.
 */
#include "events/masters/DTMergeMasters.h"

#include "engine/base/Lists.h"
#include "events/kit/contest/ContestTables.h"
#include "framework/core/TimeUtil.h"
#include "tables/items/LazyItems.h"
#include "tables/reading/Cells.h"

std::int64_t MergeMastersScheduleData::RoundSeconds() const {
    // A round time of 0 or less counts as one hour, so a division by the result cannot meet zero.
    return std::max(roundTime, 1) * TimeUtil::SECONDS_PER_HOUR;
}

std::vector<int> MergeMastersNPCBehaviourData::BehaviourPhrases() const {
    constexpr const char* Table = "MergeMastersNPCBehaviourData";
    const std::vector<int> work = Cells::Ints(activeTime, {Table, id, "activeTime"}, '|');
    const std::vector<int> rests = Cells::Ints(activeInterval, {Table, id, "activeInterval"}, '|');
    if (work.empty()) return {};

    std::vector<int> phrases;
    bool hasWork = false;
    const auto add = [&](int working, int resting) {
        phrases.insert(phrases.end(), {std::max(working, 0), std::max(resting, 0)});
        hasWork |= working > 0;
    };
    // Work "60|90" with the rest "30" and a coolDown of 100 gives 60, 30, 90, 100: the pairs come
    // first, then the last work with the coolDown.
    for (std::size_t i = 0; i < std::min(work.size(), rests.size()); ++i) add(work[i], rests[i]);
    add(work.back(), coolDown);
    // Periods without any work give an empty list, so a caller need not look for a list made up of
    // rests alone.
    return hasWork ? phrases : std::vector<int>();
}

std::vector<MergeItemData> MergeMastersRewardData::Items() const {
    return ItemsOf(rewardString);
}

const MergeMastersScheduleData* DTMergeMasters::GetCurrSchedule() const {
    return DayWindow::First(mergeMastersScheduleData, TimeUtil::GetRecentTimeStampInSeconds(),
                            Edges::None);
}

const MergeMastersScheduleData* DTMergeMasters::FindSchedule(int id) const {
    return ContestTables::Find(mergeMastersScheduleData,
                               [=](auto& row) { return row.scheduleID == id; });
}

const MergeMastersNPCBehaviourData* DTMergeMasters::FindBehaviour(int id) const {
    return ContestTables::Find(mergeMastersNPCBehaviourData,
                               [=](auto& row) { return row.id == id; });
}

const MergeMastersTaskData* DTMergeMasters::FindTask(int id) const {
    return ContestTables::Find(mergeMastersTaskData, [=](auto& row) { return row.id == id; });
}

const MergeMastersRewardData* DTMergeMasters::FindReward(int scheduleID, int rank) const {
    // Both must match, as each rank can occur once for every schedule.
    return ContestTables::Find(mergeMastersRewardData, [=](auto& row) {
        return row.group == scheduleID && row.level == rank;
    });
}

std::vector<int> DTMergeMasters::GetGroupIDs() const {
    std::vector<int> ids;
    for (const MergeMastersTaskData& task : mergeMastersTaskData) AddOnce(ids, task.group);
    return ids;
}

std::vector<int> DTMergeMasters::GetTasksOfGroupAt(const std::vector<int>& groupIDs,
                                                   int place) const {
    std::vector<int> tasks;
    // An empty list skips the loop, and with it the remainder by zero.
    for (std::size_t skipped = 0; skipped < groupIDs.size() && tasks.empty(); ++skipped) {
        // For the groups 3, 7, 9 and place 4 the search starts at 4 % 3 = 1, which is group 7,
        // then tries 9 and 3. A negative place counts as 0.
        const int group = groupIDs[(std::max(place, 0) + skipped) % groupIDs.size()];
        for (const MergeMastersTaskData& task : mergeMastersTaskData)
            if (task.group == group) tasks.push_back(task.id);
    }
    // None of the listed groups has tasks, so the table's own groups are used instead. Each of
    // those has at least one task, which is why the second call does not repeat this step.
    if (tasks.empty() && !mergeMastersTaskData.empty())
        return GetTasksOfGroupAt(GetGroupIDs(), place);
    return tasks;
}

const MergeMastersNPCAreaData* DTMergeMasters::GetRandomAreaData() const {
    const int count = static_cast<int>(mergeMastersNPCAreaData.size());
    return count > 0 ? &mergeMastersNPCAreaData[Chance::Range(0, count - 1)] : nullptr;
}

std::vector<std::string> DTMergeMasters::GetRandomNamesFromArea(const std::string& area,
                                                                int count) const {
    std::vector<std::string> names;
    for (const MergeMastersNPCData& row : mergeMastersNPCData)
        if (row.area == area) names.push_back(row.name);
    // A region gives the full number or nothing, never a part of it. The test also keeps resize
    // from padding the list with empty names.
    if (count < 0 || std::ssize(names) < count) return {};
    // Shuffled before the cut, or the same first rows would be taken each time.
    ShuffleEvenly(names);
    names.resize(count);
    return names;
}

std::vector<std::string> DTMergeMasters::DrawNames() const {
    const MergeMastersNPCAreaData* mix = GetRandomAreaData();
    if (!mix) return {};
    // The texts must equal the area column of the name rows exactly, or the region yields no
    // names.
    const std::pair<const char*, int> regions[] = {
        {"American", mix->npcNumberUS}, {"Europe", mix->npcNumberEU}, {"Japan", mix->npcNumberJP},
        {"Korea", mix->npcNumberKR},    {"Russia", mix->npcNumberRU}, {"Taiwan", mix->npcNumberTW}};
    std::vector<std::string> names;
    for (const auto& [area, count] : regions)
        for (std::string& name : GetRandomNamesFromArea(area, count))
            names.push_back(std::move(name));
    // Without this second shuffle the names would stay grouped by region. The list can be shorter
    // than the sum of the mix, since a region with too few names adds none.
    ShuffleEvenly(names);
    return names;
}
