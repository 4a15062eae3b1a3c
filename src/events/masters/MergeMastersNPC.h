// A rival of the merge masters. It works through the same tasks as the player, in the working
// periods of its behaviour, and catches up with the clock whenever it is asked to.
//
// All that it has done is saved as one text. In data version 1 that is its State; in version 0,
// which only old saves and placeholders have, it is a curve of scores over time.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct DTMergeMasters;

#define MERGE_MASTERS_MODES(X) X(Undecided, 0) X(Normal, 1) X(Easy, 2) X(Hard, 3)
NAMED_ENUM(MergeMastersMode, MERGE_MASTERS_MODES)

// What rivals need to know of their round.
struct RivalsRound {
    const DTMergeMasters& table;
    const std::vector<int>& groupIDList;
    int dataVersion;
    MergeMastersMode mode;
    std::int64_t npcCheckTimestamp, endTimestamp;
};

struct MergeMastersNPC {
    static constexpr std::int64_t Never = std::numeric_limits<std::int64_t>::max();

    struct State {
        std::vector<int> behaviourIDs;  // normal, easy, hard
        int behaviourPhraseIndex = 0;
        int groupFinishNum = 0;
        std::vector<int> currTaskList;  // still to do in its group
        int phraseOffset = 0;           // seconds of the working period that are used
        int score = 0;                  // from `nextUpdateTime` on
        int currScore = 0;
        std::int64_t nextUpdateTime = Never;
        int currBehaviourID = 0;

        // A damaged text gives a rival that keeps what score can be read, and works no more.
        static State Load(const std::string& text);
        std::string Save() const;
    };
    struct Period {
        int timestampDelta = 0;  // after `startTimestamp`
        int score = 0;
    };

    int id = 0;  // its place in the round's list
    int portraitID = 0, portraitFrameID = 0;
    std::string name;
    int currentPeriodIndex = 0;  // version 0
    std::int64_t startTimestamp = 0;
    std::string periodDataString;
    FIELDS(MergeMastersNPC, id, portraitID, portraitFrameID, name, currentPeriodIndex,
           startTimestamp, periodDataString)

    void Update(const RivalsRound& round, std::int64_t time);
    int GetScore(const RivalsRound& round) const;
    int GetCheckTimeScore(std::int64_t checkTime) const;  // version 0
    std::int64_t GetNextUpdateTime(const RivalsRound& round) const;

private:
    std::vector<Period> Periods(bool isEasy) const;
    std::int64_t BeginOf(const Period& period) const;
};
