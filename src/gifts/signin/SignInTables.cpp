/*
 * Looks up sign-in rewards by a search through the rows, and answers null where no row fits; a row
 * that is found still belongs to its table.
 */
#include "gifts/signin/SignInTables.h"

#include <algorithm>

const SignInDailyData* DTSignInDaily::GetData(int day) const {
    const auto found = std::ranges::find(signInDailyData, day, &SignInDailyData::Day);
    return found == signInDailyData.end() ? nullptr : &*found;
}

const SignInAccumulatedData* DTSignInAccumulated::GetData(int day) const {
    const auto found = std::ranges::find(signInAccumulatedData, day, &SignInAccumulatedData::Day);
    return found == signInAccumulatedData.end() ? nullptr : &*found;
}

const SignInAccumulatedData* DTSignInAccumulated::GetDataByDayIndex(int index) const {
    // Counts boxes from 0, not days: with three rows, 2 is the last valid index.
    if (index < 0 || index >= std::ssize(signInAccumulatedData)) return nullptr;
    return &signInAccumulatedData[static_cast<std::size_t>(index)];
}
