// Packs with cards of promised stars, and when they are on sale.
#pragma once

#include "tables/reading/Cells.h"
#include "tables/schedules/ActivityScheduleData.h"

struct GuaranteeCardScheduleData : ActivityScheduleData {
    std::string randomCardsString;  // stars and weights: "3|10;4|1"
    int outOfBuild = 0;             // not 0: never on sale
    FIELDS_AFTER(GuaranteeCardScheduleData, ActivityScheduleData, randomCardsString, outOfBuild)

    // The stars of the pack's random cards, each drawn by itself.
    std::vector<int> OpenPack(int num) const;

private:
    mutable WeightedIds stars;
};

struct DTGuaranteeCardPackSchedule {
    std::vector<GuaranteeCardScheduleData> guaranteeCardPackScheduleData;
    FIELDS(DTGuaranteeCardPackSchedule, guaranteeCardPackScheduleData)

    // What is on sale now, or none; `nextRefreshTime` is the moment at which that changes.
    const GuaranteeCardScheduleData* GetNowGuaranteePackSchedule(
        std::int64_t& nextRefreshTime) const;
    // The row that gives the stars of a pack's random cards, whatever its dates.
    const GuaranteeCardScheduleData* GetOpenPackTemplate() const {
        return guaranteeCardPackScheduleData.empty() ? nullptr
                                                     : &guaranteeCardPackScheduleData.front();
    }
};
