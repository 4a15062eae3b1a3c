// The tables of the two challenges: schedules with an offer and a group of milestones for each
// spending tier, and the milestones.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/reading/DayWindow.h"

// What the schedule rows of both challenges have in common. GetScheduleDataFromID searches by
// scheduleID, and an id below 1 would read as no challenge once it is on record.
struct ChallengeSchedule {
    int scheduleID = 0;
    std::string startDay, endDay;
    FIELDS(ChallengeSchedule, scheduleID, startDay, endDay)

    std::int64_t StartMomentTimeStamp() const { return start.BeginOf(startDay); }
    // Runs to the end of endDay, while the start is the beginning of startDay, so both named days
    // belong to the challenge.
    std::int64_t EndMomentTimeStamp() const { return end.EndOf(endDay); }

private:
    DayMoment start, end;
};

// The offer and the milestone group that belong together for one spending tier.
struct ChallengeTier {
    int packID, taskGroupID;
};

// A row with an id of 100 or more is personal: its challenge runs on the player's own days.
struct ECScheduleData : ChallengeSchedule {
    int taskGroupID1 = 0, taskGroupID2 = 0, taskGroupID3 = 0, taskGroupID4 = 0, taskGroupID5 = 0,
        taskGroupID6 = 0, taskGroupID7 = 0;
    int packID1 = 0, packID2 = 0, packID3 = 0, packID4 = 0, packID5 = 0, packID6 = 0, packID7 = 0;
    FIELDS_AFTER(ECScheduleData, ChallengeSchedule, taskGroupID1, taskGroupID2, taskGroupID3,
                 taskGroupID4, taskGroupID5, taskGroupID6, taskGroupID7, packID1, packID2, packID3,
                 packID4, packID5, packID6, packID7)

    std::vector<ChallengeTier> Tiers() const {
        // The position is the number from ChooseTier, so the order must stay. Position 0 is for
        // players who never took an offer, and a streak of 2 leads to position 3, which is packID4
        // with taskGroupID4. A longest streak of 5 reaches position 6, the last one here.
        return {{packID1, taskGroupID1}, {packID2, taskGroupID2}, {packID3, taskGroupID3},
                {packID4, taskGroupID4}, {packID5, taskGroupID5}, {packID6, taskGroupID6},
                {packID7, taskGroupID7}};
    }
};

// One milestone; the rows that share a taskGroupID form a track. A taskID must not repeat within a
// group, since both rows would share one claim bit.
struct ECTaskGroupData {
    int taskGroupID = 0;
    int taskID = 0;  // 0 to 30
    // Counted from the start of the challenge, not from the milestone before: goals of 100 and 250
    // are both reached at 250 coins.
    int coinToCollect = 0;
    int scoreToCollect = 0;  // among the merge masters
    std::string rewardString;
    // From 1 on, an unclaimed reward earns a last popup even when the offer was not taken.
    int needToRemindLastChance = 0;
    FIELDS(ECTaskGroupData, taskGroupID, taskID, coinToCollect, scoreToCollect, rewardString,
           needToRemindLastChance)
};

struct DTEnergyChallenge {
    std::vector<ECScheduleData> ecScheduleData;
    std::vector<ECTaskGroupData> ecTaskGroupData;
    FIELDS(DTEnergyChallenge, ecScheduleData, ecTaskGroupData)
};

struct CCScheduleData : ChallengeSchedule {
    int taskGroupID1 = 0, taskGroupID2 = 0, taskGroupID3 = 0, taskGroupID4 = 0;
    int packID1 = 0, packID2 = 0, packID3 = 0, packID4 = 0;
    FIELDS_AFTER(CCScheduleData, ChallengeSchedule, taskGroupID1, taskGroupID2, taskGroupID3,
                 taskGroupID4, packID1, packID2, packID3, packID4)

    std::vector<ChallengeTier> Tiers() const {
        // Four tiers, so the longest streak of this challenge must not exceed 3, or ChooseTier
        // would point past the end.
        return {{packID1, taskGroupID1},
                {packID2, taskGroupID2},
                {packID3, taskGroupID3},
                {packID4, taskGroupID4}};
    }
};

struct CCTaskGroupData {
    int taskGroupID = 0;
    int taskID = 0;  // 0 to 30
    int cardStar = 0;
    int cardToCollect = 0;
    std::string rewardString;
    int needToRemindLastChance = 0;
    float progressForSort = 0;  // only a part of the row's format
    FIELDS(CCTaskGroupData, taskGroupID, taskID, cardStar, cardToCollect, rewardString,
           needToRemindLastChance, progressForSort)
};

struct DTPackChallenge {
    std::vector<CCScheduleData> ccScheduleData;
    std::vector<CCTaskGroupData> ccTaskGroupData;
    FIELDS(DTPackChallenge, ccScheduleData, ccTaskGroupData)
};

// Null when no row has that id.
template <class Row>
const Row* GetScheduleDataFromID(const std::vector<Row>& rows, int id) {
    // With duplicate ids the first row wins. The pointer leads into the given vector and lasts
    // only as long as its rows stay in place.
    const auto found = std::ranges::find(rows, id, &Row::scheduleID);
    return found == rows.end() ? nullptr : &*found;
}
