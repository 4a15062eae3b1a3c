// A feast's pack: one offer, which unlocks two free bundles; when both are claimed it begins again one
// level higher. While it is not taken it runs in periods of six hours, and its level sinks.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "player/saves/BaseModel.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "tables/schedules/ActivityScheduleData.h"

struct OnePlusTwoPackScheduleData : ActivityScheduleData {
    // With "Model", "Entrance", "MainPanel" and "UnclaimedRewards" it names all that is the feast's.
    std::string panelPrefix;
    int productNameTypeStartFrom = 0;  // the package of level 1
    int unlockKeyIDStartFrom = 0;      // the first of five keys of its own
    int outOfBuild = 0;
    FIELDS_AFTER(OnePlusTwoPackScheduleData, ActivityScheduleData, panelPrefix,
                 productNameTypeStartFrom, unlockKeyIDStartFrom, outOfBuild)
};

struct DTOnePlusTwoPackSchedule {
    std::vector<OnePlusTwoPackScheduleData> onePlusTwoPackScheduleData;
    FIELDS(DTOnePlusTwoPackSchedule, onePlusTwoPackScheduleData)

    const OnePlusTwoPackScheduleData* GetRecentSchedule() const;  // or null
};

struct OnePlusTwoPackModelData : BaseModelData {
    bool paid = false, freeRewards1Claimed = false, freeRewards2Claimed = false;
    int level = 0;  // 1 to 13; 0: not chosen yet
    std::int64_t lastPopupTimestamp = 0, currentEndTimestamp = 0;
    int noPurchasePeriod = 0;
    FIELDS(OnePlusTwoPackModelData, paid, freeRewards1Claimed, freeRewards2Claimed, level,
           lastPopupTimestamp, currentEndTimestamp, noPurchasePeriod)
};

// Each feast has one of its own: see OnePlusTwoPackManager.
class OnePlusTwoPackModel : public RecordModel<OnePlusTwoPackModelData> {
public:
    static constexpr int Levels = 13;
    struct PackInfo {
        ProductNameType productNameType;
        std::vector<MergeItemData> freeRewards1, freeRewards2;
    };

    int Level();  // chooses the lowest that is allowed when there is none
    PackInfo GetPackInfo(const OnePlusTwoPackScheduleData& row);
    // Tells the map, whose button went with the last period.
    void StartNewPeriod(const OnePlusTwoPackScheduleData& row);
    bool IsPeriodOver() const;
    void RecordPopup();
    void PackPaid(int level);  // a key was credited; ignored while the offer is taken
    // The bundles that are unlocked or will be, and not claimed yet.
    std::vector<MergeItemData> GetLeftRewards();
    // Credits and queues the next bundle; false when none is open.
    bool ClaimFreeReward();
    void RefreshPack();  // the next round

protected:
    void Repair(OnePlusTwoPackModelData& data) const override;

private:
    void TryChangeLevel(int level);
    std::vector<MergeItemData> Bundle(int index);
};
