// Finds the model of a feast. Each feast has a class of its own, which differs only in where it is saved.
#pragma once

#include "tables/items/MergeItemData.h"

class Feature;
class OnePlusTwoPackModel;
struct OnePlusTwoPackScheduleData;

namespace OnePlusTwoPackManager {
// By the row's prefix, from a closed list; null, with an error, for a prefix that it lacks.
OnePlusTwoPackModel* RelatedOnePlusTwoPackModel(const OnePlusTwoPackScheduleData& row);
OnePlusTwoPackModel* GetRecentOnePlusTwoPackModel();  // null while no feast runs
OnePlusTwoPackModel& GeneralModel();                  // belongs to no feast
// A general key marks the running feast's pack taken, a feast's own key that feast's.
bool IsOnePlusTwoPackKey(const MergeItemData& item);
void CreditKey(const MergeItemData& key);
// Those that travel with a whole save.
void AddModels(Feature& pack);
}  // namespace OnePlusTwoPackManager
