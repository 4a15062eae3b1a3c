// Tells analytics what the player gains and spends, and where.
//
//   FirebaseExtension::RecordCoinSpend("Decorate", price);
//
// An amount of 0 or less is not told; a source without a name is "Unknown".
#pragma once

#include <string>

struct MergeItemData;

namespace FirebaseExtension {
void RecordCoinGet(const std::string& source, int amount);
void RecordCoinSpend(const std::string& source, int amount);
void RecordDiaGet(const std::string& source, int amount);
void RecordDiaSpend(const std::string& source, int amount);
void RecordEnergyGet(const std::string& source, int amount);
void RecordEnergySpend(const std::string& source, int amount);
void RecordCookingBoostGet(const std::string& source, int amount);
void RecordCookingBoostSpend(const std::string& source, int amount);
// Tools and chests; other props are too many to be told.
void RecordPropGet(const std::string& source, const MergeItemData& item);
// A purchase from the fixed bars of the board's shop, by the bar's row.
void RecordNormalBarBuy(int barID, int diamonds);
}  // namespace FirebaseExtension
