// The table of the merge masters: when they run, their orders, their rivals and their rewards.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Chance.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/DayWindow.h"

struct MergeMastersScheduleData {
    int scheduleID = 0;
    std::string startDay, endDay;
    int npcNumber = 0;
    // Rival i has the behaviour with the id i + offset.
    int normalNPCBehaviourOffset = 0, easyNPCBehaviourOffset = 0, hardNPCBehaviourOffset = 0;
    int roundTime = 0;           // hours
    int behaviourCheckTime = 0;  // hours into a round at which its difficulty is decided
    int rewardDataGroup = 0;     // not read: rewards go by the schedule's id
    FIELDS(MergeMastersScheduleData, scheduleID, startDay, endDay, npcNumber,
           normalNPCBehaviourOffset, easyNPCBehaviourOffset, hardNPCBehaviourOffset, roundTime,
           behaviourCheckTime, rewardDataGroup)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }
    std::int64_t RoundSeconds() const;  // at least an hour

private:
    DayMoment start, end;
};

struct MergeMastersNPCData {
    int id = 0;
    std::string name;
    std::string area;  // American, Europe, Japan, Korea, Russia or Taiwan
    FIELDS(MergeMastersNPCData, id, name, area)
};

// A rival's day: periods of work and of rest, again and again. All in seconds.
struct MergeMastersNPCBehaviourData {
    int id = 0;
    int coolDown = 0;                        // the rest after the last work
    std::string activeTime, activeInterval;  // work, and the rests between; joined by "|"
    int startTimeOffset = 0;                 // its head start
    FIELDS(MergeMastersNPCBehaviourData, id, coolDown, activeTime, activeInterval, startTimeOffset)

    // Work and rest in turn; empty when there is no work in it.
    std::vector<int> BehaviourPhrases() const;
};

struct MergeMastersTaskData {
    int id = 0;               // its order has this id + 1000
    int npcCompleteTime = 0;  // seconds of a rival's work
    std::string recipeIDString;
    int masterScore = 0;
    int activityScore = 0, activityScore2 = 0, taskStar = 0, headID = 0;  // of its order
    int group = 0;  // the orders of a group are open together
    FIELDS(MergeMastersTaskData, id, npcCompleteTime, recipeIDString, masterScore, activityScore,
           activityScore2, taskStar, headID, group)
};

struct MergeMastersRewardData {
    int level = 0;  // the rank
    std::string rewardString;
    int group = 0;  // the schedule's id
    FIELDS(MergeMastersRewardData, level, rewardString, group)

    std::vector<MergeItemData> Items() const;
};

// How many names of a round come from each region.
struct MergeMastersNPCAreaData {
    int npcNumberUS = 0, npcNumberEU = 0, npcNumberJP = 0, npcNumberKR = 0, npcNumberRU = 0,
        npcNumberTW = 0;
    FIELDS(MergeMastersNPCAreaData, npcNumberUS, npcNumberEU, npcNumberJP, npcNumberKR, npcNumberRU,
           npcNumberTW)
};

// Look-ups answer null for what the table lacks; of rows with one key the first counts.
struct DTMergeMasters {
    std::vector<MergeMastersScheduleData> mergeMastersScheduleData;
    std::vector<MergeMastersNPCData> mergeMastersNPCData;
    std::vector<MergeMastersNPCBehaviourData> mergeMastersNPCBehaviourData;
    std::vector<MergeMastersTaskData> mergeMastersTaskData;
    std::vector<MergeMastersRewardData> mergeMastersRewardData;
    std::vector<MergeMastersNPCAreaData> mergeMastersNPCAreaData;
    FIELDS(DTMergeMasters, mergeMastersScheduleData, mergeMastersNPCData,
           mergeMastersNPCBehaviourData, mergeMastersTaskData, mergeMastersRewardData,
           mergeMastersNPCAreaData)

    const MergeMastersScheduleData* GetCurrSchedule() const;
    const MergeMastersScheduleData* FindSchedule(int id) const;
    const MergeMastersNPCBehaviourData* FindBehaviour(int id) const;
    const MergeMastersTaskData* FindTask(int id) const;
    const MergeMastersRewardData* FindReward(int scheduleID, int rank) const;

    std::vector<int> GetGroupIDs() const;  // as they first occur
    // The task ids of the group at that place of a list, which begins anew after its end. A group
    // that the table lacks gives way to the next one.
    std::vector<int> GetTasksOfGroupAt(const std::vector<int>& groupIDs, int place) const;

    const MergeMastersNPCAreaData* GetRandomAreaData() const;  // never the last of several
    // Empty when the region has too few.
    std::vector<std::string> GetRandomNamesFromArea(const std::string& area, int count) const;
    std::vector<std::string> DrawNames() const;  // those of one mix, shuffled
};

// Every order of the list is as likely as any other.
template <class List>
void ShuffleEvenly(List& list) {
    for (int last = static_cast<int>(list.size()) - 1; last > 0; --last)
        std::swap(list[last], list[Chance::Range(0, last + 1)]);
}
