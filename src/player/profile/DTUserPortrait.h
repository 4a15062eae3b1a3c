// The portraits and frames that a player can wear.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct UserPortraitData {
    static constexpr int Portrait = 1, Frame = 2;
    int id = 0;
    int Type = 0;
    std::string PicName;
    // 0: free from the start; the decoration step that unlocks it; below 0: only as a reward.
    int UnlockByDecorateItem = 0;
    std::string UnlockDescription;
    std::string ReplaceReward;
    FIELDS(UserPortraitData, id, Type, PicName, UnlockByDecorateItem, UnlockDescription,
           ReplaceReward)
};

struct DTUserPortrait {
    static constexpr int defaultPortriatFrame = 200001;
    std::vector<UserPortraitData> userPortraitData;
    FIELDS(DTUserPortrait, userPortraitData)

    const UserPortraitData* GetDataRow(int id) const {
        for (auto& row : userPortraitData)
            if (row.id == id) return &row;
        return nullptr;
    }
    // Whether the player may wear it.
    static bool IsUnlocked(const UserPortraitData& row);
    // What the player may choose from, then what can still be unlocked by decorating. Rewards that
    // were not won are left out.
    std::vector<const UserPortraitData*> GetAllDataOfType(int type) const;

    // For made-up rivals. Without enough portraits the last one repeats.
    std::vector<int> GetRandomDistinctPortraitIDs(int count) const;
    // Half of them wear one of the two plain frames.
    std::vector<int> GetRandomFrameIDsWithSpecialWeight(int count) const;
};
