// More room for who fills the storage: offered at most once in twelve hours, unless it was taken.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "merge/fronts/StoragePack.h"
#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"

struct StoragePackInfo {
    int groupID = 0;          // the tier
    int shopPackVersion = 0;  // 1 or 2
    ProductNameType shopPackageID = ProductNameType::None;
    int availableTimeInMins = 0;
    std::string moreValueString;
    FIELDS(StoragePackInfo, groupID, shopPackVersion, shopPackageID, availableTimeInMins,
           moreValueString)
};

struct DTStoragePack {
    std::vector<StoragePackInfo> storagePackInfo;
    FIELDS(DTStoragePack, storagePackInfo)

    const StoragePackInfo* GetStoragePackInfo(
        int groupID) const;  // of the player's version, or null
};

struct StoragePackModelData : BaseModelData {
    int groupID = 0;  // 0 before the first offer
    std::int64_t packEndTimeStamp = 0, nextPackCanTriggeredTimeStamp = 0;
    bool alreadyBought = false;
    bool needToPop = false;
    FIELDS(StoragePackModelData, groupID, packEndTimeStamp, nextPackCanTriggeredTimeStamp,
           alreadyBought, needToPop)
};

class StoragePackModel : public BaseModel<StoragePackModel, StoragePackModelData>,
                         public StoragePack {
public:
    // Without a row for the next tier nothing changes.
    void TryToTriggerStoragePack() override;
    bool ShowEntrance() const override;
    std::int64_t GetPackEndTimeStamp() const override { return Data.packEndTimeStamp; }
    void ShowPopUp() override;
    void PopUpIfDue() override;
    void MarkPackBought();
    const StoragePackInfo* GetOffer() const;  // or null
};
