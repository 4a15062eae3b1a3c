// The portraits and frames that a player can wear.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

struct UserPortraitData {
    int id = 0;
    int Type = 0;  // 1 a portrait, 2 a frame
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
};
