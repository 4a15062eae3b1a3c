// Changes single values of the loaded tables from afar, without a new version of the game. The last
// list of changes that came for this version is kept, so that it also counts without a network.
//
// A list joins its changes by "Δ", and a change its eight parts by "δ":
//
//   DTMergePlayerLevelδmergePlayerLevelDataδMergePlayerLevelDataδlevelδ3δexpNeededToLevelUpδ40δ0
//
// names a table, its list of rows, their class, the member that is the key, the key, the member to
// change and its new value; the last part is 0 for a number, anything else for a text.
#pragma once

#include "player/saves/BaseModel.h"

struct DataOverriderData : BaseModelData {
    int overriderVersion = -1;  // the game's Version3 for which the list came
    std::string operationString;
    FIELDS(DataOverriderData, overriderVersion | KeepsDefault, operationString | NullWhenEmpty)
};

class DataOverriderModel : public BaseModel<DataOverriderModel, DataOverriderData> {
public:
    // Once a run, when all tables are there: looks for a new list, then applies the one it has.
    void TryOverrideData();
    // Takes the list that is there for the developer console; whether there was one.
    bool GetDebugOnlineOverrider() { return Receive("DebugDataOverrider"); }
    // A change that fits no table is logged, and the others still count.
    void AnalyzeAndOperate();

private:
    bool Receive(const std::string& remoteKey);
};
