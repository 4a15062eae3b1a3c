// The rules of the prop book: what stands on its tabs, and the gift for each prop that is new.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tables/props/DTLevelGoodsIllustrated.h"

struct MergeItemData;

namespace PropBook {
constexpr int DishesTab = DTLevelGoodsIllustrated::DishesLabel - 1;

// The props of one chain, or the dishes of one instrument.
struct Area {
    std::string titleTerm;
    std::vector<int> propIds;
    bool hasArrows = true;
};
std::vector<Area> AreasOf(int tab);  // tabs count from 0

// The player has had it, and has not opened its gift.
bool IsWaiting(int propId);
bool HasWaiting(int tab);
// Credits the gift and answers it. None when it is not waiting.
std::optional<std::vector<MergeItemData>> Claim(int propId);
// For when no tab has a gift: those that the book cannot show would keep its red dot on for ever.
void ForgetHiddenGifts();

float AreaHeight(int propCount);
float ColumnHeight(int propCount);  // with the gap to the next one
// How far down the first gift is: the top of its area, or else its line. None without a gift.
std::optional<float> DistanceToFirstGift(const std::vector<Area>& areas, bool toAreaTop);
}  // namespace PropBook
