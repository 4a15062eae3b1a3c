// Merge routes: which props turn into which. Two equal props become the next one of their route.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/SlotMap.h"
#include "engine/data/Fields.h"
#include "tables/PropType.h"

struct PropMergeData {
    int ID = 0;  // its props' series
    bool IsGeneratorRoute = false;
    std::string PropIdString;   // level 1 first, joined by "|"; empty: by the props' levels
    int SeriesType = 0;         // 1 to 3 count for merge scores
    int IndexForGenerator = 0;  // place in the generator storage; 0 for none
    int IndexForInstrument = 0;
    PropType routeType = PropType::None;  // what most of its props are
    mutable int iconicPropID = 0;         // stands for the series; a reader may find it out
    HAS_FIELDS

    const std::vector<int>& MergeRoute() const { return mergeRoute; }
    // The prop that lies so many levels above it, or below; 0 when the route has none there.
    int GetNeighbour(int propID, int levels) const;

private:
    friend struct DTMergePropMergeData;
    std::vector<int> mergeRoute;
};

struct DTMergePropMergeData {
    std::vector<PropMergeData> propMergeData;
    FIELDS(DTMergePropMergeData, propMergeData)

    // Every series of the prop table has a route, whether the sheet names it or not.
    const std::vector<PropMergeData>& GetAllRoutes();
    // None when there is none.
    const PropMergeData* GetDataRow(int routeID);
    const PropMergeData* GetDataRowContainingTargetPropID(int propID);
    int GetNextRankPropID(int propID);  // -2 for the last of a route, -1 without a route

private:
    struct Series {
        bool isGenerator = false;
        PropType type = PropType::None;
        SlotMap<int, int> propOfLevel;
    };
    void TryPrepare();
    SlotMap<int, Series> CollectSeries() const;
    static void FitRoute(PropMergeData& route, const Series& series);

    bool isDataPrepared = false;
    std::unordered_map<int, std::size_t> routeOfID, routeOfProp;
};
