// The storage's special page, whose slots take one certain generator each, and what the automatic
// recycling then takes off the player's hands.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/Fields.h"

struct MergeStorageSpecialPageData {
    int index = 0;                   // place on the page
    int propID = 0;                  // the only prop that the slot takes
    int requiredSilverPlateNum = 0;  // opens at this wave of orders
    FIELDS(MergeStorageSpecialPageData, index, propID, requiredSilverPlateNum)
};

struct PropRecycleConfig {
    int propID = 0;             // of the page
    int recycleType = 0;        // 1 pays accelerate cards, others pay energy
    std::string recycleConfig;  // what is taken, and what each pays: "101551|1;101552|2"
    FIELDS(PropRecycleConfig, propID, recycleType, recycleConfig)

    // Of two pairs with one prop the first counts.
    std::unordered_map<int, int> RecycleConfigDic() const;
};

struct DTMergeStorageSpecialPage {
    std::vector<MergeStorageSpecialPageData> mergeStorageSpecialPageData;
    std::vector<PropRecycleConfig> propRecycleConfig;
    int storedFirstRequirement = 0;  // older assets have it; the rows say the same
    FIELDS(DTMergeStorageSpecialPage, mergeStorageSpecialPageData, propRecycleConfig,
           storedFirstRequirement | Named("FirstRequiredSilverPlateNum"))

    // Slots in the order of the page. None from its end on.
    const MergeStorageSpecialPageData* GetDataRow(int place) const;
    const std::vector<const MergeStorageSpecialPageData*>& GetAllData() const;
    int FirstRequiredSilverPlateNum() const;  // 0 for an empty page

    const PropRecycleConfig* GetPropRecycleConfig(int propID) const;
    // The recycling begins with the greatest. Props that pay cards come last; -1 for props that
    // have no slot.
    int GetPropIndex(int propID) const;

private:
    mutable std::vector<const MergeStorageSpecialPageData*> sorted;
};
