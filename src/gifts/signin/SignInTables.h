// What signing in pays: each of the seven days of the calendar, and some of thirty days in all.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "tables/items/MergeItemData.h"

struct SignInDailyData {
    int Day = 0;               // 1 to 7
    std::string rewardString;  // only its first item counts
    FIELDS(SignInDailyData, Day, rewardString)
};

struct DTSignInDaily {
    std::vector<SignInDailyData> signInDailyData;
    FIELDS(DTSignInDaily, signInDailyData)

    const SignInDailyData* GetData(int day) const;
};

struct SignInAccumulatedData {
    int Day = 0;  // the count of signed days that pays it
    std::string rewardString;
    FIELDS(SignInAccumulatedData, Day, rewardString)
};

struct DTSignInAccumulated {
    std::vector<SignInAccumulatedData> signInAccumulatedData;  // in the order of the boxes
    FIELDS(DTSignInAccumulated, signInAccumulatedData)

    const SignInAccumulatedData* GetData(int day) const;
    const SignInAccumulatedData* GetDataByDayIndex(int index) const;
};
