/*
 * Turns gains, spendings and shop purchases into analytics events. The functions for coins,
 * diamonds, energy and cooking boosts differ only in the event's name and share TellAmount, which
 * filters the amount and names the source. Props and shop bars are first checked against the
 * tables below. All events leave through Tell, which does nothing while there is no Firebase
 * component.
 */
#include "services/remote/FirebaseExtension.h"

#include "player/fronts/BoardRecords.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/items/MergeItemData.h"

namespace {
constexpr int toolIDs[] = {102201, 102354, 102255, 102256, 102257, 102258, 102259,
                           102261, 102262, 102263, 102271, 102272, 102273};

// From this row of the shop on.
constexpr int firstToldBar = 6;
// The place in this list is the bar's row less firstToldBar: row 6 is Shop_Buy_EnergyChest and row
// 14 is Shop_Buy_EquipmentChest. An entry put in the middle would shift the names of all rows
// after it.
constexpr const char* barEvents[] = {
    "Shop_Buy_EnergyChest",     "Shop_Buy_CookingBoost", "Shop_Buy_GeneratorTurbo",
    "Shop_Buy_MiniSpeedBoost",  "Shop_Buy_BlueCamera",   "Shop_Buy_Scissors",
    "Shop_Buy_AssistantsChest", "Shop_Buy_ChefsChest",   "Shop_Buy_EquipmentChest",
};

void Tell(const std::string& event, const Json::Object& parameters) {
    if (GameManager::Firebase) GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

std::string NameOf(const std::string& source) {
    return source.empty() ? "Unknown" : source;
}

void TellAmount(const char* event, const std::string& source, int amount) {
    // An empty source with amount 5 is told as Source "Unknown", Num 5.
    if (amount > 0) Tell(event, {{"Source", NameOf(source)}, {"Num", amount}});
}

// Goes by the prop's type on the board and not by its ID, so a new chest of one of these types
// needs no change here.
bool IsChest(int propID) {
    switch (BoardRecords::Get().GetPropType(propID)) {
        case PropType::Box_10:
        case PropType::DynamicBox_14:
        case PropType::ChooseOnFromThreePack_18:
            return true;
        default:
            return false;
    }
}
}  // namespace

void FirebaseExtension::RecordCoinGet(const std::string& source, int amount) {
    TellAmount("Coin_Get", source, amount);
}
void FirebaseExtension::RecordCoinSpend(const std::string& source, int amount) {
    TellAmount("Coin_Spend", source, amount);
}
void FirebaseExtension::RecordDiaGet(const std::string& source, int amount) {
    TellAmount("Diamond_Get", source, amount);
}
void FirebaseExtension::RecordDiaSpend(const std::string& source, int amount) {
    TellAmount("Diamond_Spend", source, amount);
}
void FirebaseExtension::RecordEnergyGet(const std::string& source, int amount) {
    TellAmount("Energy_Get", source, amount);
}
void FirebaseExtension::RecordEnergySpend(const std::string& source, int amount) {
    TellAmount("Energy_Spend", source, amount);
}
void FirebaseExtension::RecordCookingBoostGet(const std::string& source, int amount) {
    TellAmount("CookingBoost_Get", source, amount);
}
void FirebaseExtension::RecordCookingBoostSpend(const std::string& source, int amount) {
    TellAmount("CookingBoost_Spend", source, amount);
}

void FirebaseExtension::RecordPropGet(const std::string& source, const MergeItemData& item) {
    // Other kinds of items stop here, before their ID could be mistaken for that of a prop.
    if (item.itemType != static_cast<int>(MergeItemDataType::MergeProp) || item.itemNum <= 0)
        return;
    const bool isTool =
        std::find(std::begin(toolIDs), std::end(toolIDs), item.itemID) != std::end(toolIDs);
    // The list of tools is asked first, so an ID in it counts as a tool whatever its type, and one
    // item never gives two events.
    if (!isTool && !IsChest(item.itemID)) return;
    Tell(isTool ? "Level_Tools_Get" : "Chest_Get",
         {{"Source", NameOf(source)}, {"ID", item.itemID}, {"Num", item.itemNum}});
}

void FirebaseExtension::RecordNormalBarBuy(int barID, int diamonds) {
    const int place = barID - firstToldBar;
    // Both ends are needed: row 5 gives -1 and row 15 gives 9, just past the nine names. Such rows
    // are ignored.
    if (place >= 0 && place < static_cast<int>(std::size(barEvents)))
        Tell(barEvents[place], {{"DiamondNum", diamonds}});
}
