/*
 * Builds the merge routes from two sources, the route sheet and the prop table, and answers
 * questions about them. The public methods of the table first call TryPrepare, which does its work
 * once. It parses the sheet's routes, gathers the props by series, fits or adds a route for each
 * series, and then fills the two lookup maps. The maps hold positions in propMergeData, so rows
 * must not be removed or reordered afterwards.
 */
#include "tables/props/DTMergePropMergeData.h"

#include "framework/core/Log.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/reading/Cells.h"

// mergeRoute is not among the fields, because TryPrepare derives it.
FIELDS_OF(PropMergeData, ID, IsGeneratorRoute, PropIdString, SeriesType, IndexForGenerator,
          IndexForInstrument, routeType | Named("RouteType"), iconicPropID | Named("IconicPropID"))

namespace {
// The kind with the greatest weight gives a route its own.
int PropTypeToTypeWeight(PropType type) {
    // Only the order of the weights matters. Kinds without a case rank at -1, even below None.
    switch (type) {
        case PropType::None:
            return 0;
        case PropType::DefaultProp_1:
            return 10;
        case PropType::ChangeToOtherProp_3:
        case PropType::OneTimeCookingInstrument_13:
            return 1;
        case PropType::Generator_2:
        case PropType::AutoGenerator_5:
        case PropType::CookingInstrument_8:
            return 1000;
        case PropType::Box_10:
            return 900;
        case PropType::CollectaleProp_9:
        case PropType::AddTimesProp_15:
        case PropType::Scissors_16:
        case PropType::Duiplicate_23:
        case PropType::SingleAccelerator_24:
            return 1100;
        case PropType::DynamicBox_14:
        case PropType::ChooseOnFromThreePack_18:
            return 1200;
        case PropType::BattleBoardRewardProp_121:
            return 2000;
        default:
            return -1;
    }
}
}  // namespace

int PropMergeData::GetNeighbour(int propID, int levels) const {
    // In a route 11, 12, 13, one level above 12 is place 2, so 13; two levels above is place 3,
    // past the end, so 0. An unknown prop also gives 0, whatever place comes to.
    const auto found = std::ranges::find(mergeRoute, propID);
    const auto place = found - mergeRoute.begin() + levels;
    const bool isThere = found != mergeRoute.end() && place >= 0 && place < std::ssize(mergeRoute);
    return isThere ? mergeRoute[static_cast<std::size_t>(place)] : 0;
}

const std::vector<PropMergeData>& DTMergePropMergeData::GetAllRoutes() {
    TryPrepare();
    return propMergeData;
}

const PropMergeData* DTMergePropMergeData::GetDataRow(int routeID) {
    TryPrepare();
    const auto found = routeOfID.find(routeID);
    return found == routeOfID.end() ? nullptr : &propMergeData[found->second];
}

const PropMergeData* DTMergePropMergeData::GetDataRowContainingTargetPropID(int propID) {
    TryPrepare();
    const auto found = routeOfProp.find(propID);
    return found == routeOfProp.end() ? nullptr : &propMergeData[found->second];
}

int DTMergePropMergeData::GetNextRankPropID(int propID) {
    TryPrepare();
    // Goes through the routes in table order and answers from the first that holds the prop. With
    // a route 11, 12, 13, prop 12 gives 13, 13 gives -2, and a prop in no route gives -1.
    for (auto& route : propMergeData) {
        const auto place = std::ranges::find(route.mergeRoute, propID);
        if (place == route.mergeRoute.end()) continue;
        return place + 1 == route.mergeRoute.end() ? -2 : *(place + 1);
    }
    return -1;
}

SlotMap<int, DTMergePropMergeData::Series> DTMergePropMergeData::CollectSeries() const {
    SlotMap<int, Series> all;
    const DTMergePropData* props = TableOf<DTMergePropData>();
    // Without the prop table there are no series, and the routes stay as the sheet has them.
    if (!props) return all;
    for (auto& prop : props->mergePropData) {
        if (prop.Series < 1 || prop.skip > 0) continue;
        // Must be asked before the next line, which creates the entry.
        const bool isNew = !all.contains(prop.Series);
        Series& series = all[prop.Series];
        series.isGenerator |= prop.IsGenerator() || prop.propType == PropType::CookingInstrument_8;
        // The first prop sets the kind even if its weight is -1; after that an equal or greater
        // weight replaces it, so the later prop wins a tie. A series with DefaultProp_1 (10) and
        // Generator_2 (1000) becomes Generator_2.
        if (isNew || PropTypeToTypeWeight(prop.propType) >= PropTypeToTypeWeight(series.type))
            series.type = prop.propType;
        // The first prop of a level keeps it; a second one is logged and does not count towards
        // the length of the route.
        if (const int* other = series.propOfLevel.Find(prop.Level)) {
            Log::Error("EpicFail PrepareData Duplicate MergeSeries-Level anotherID = {0} ID = {1}",
                       *other, prop.ID);
        } else {
            series.propOfLevel[prop.Level] = prop.ID;
        }
    }
    return all;
}

// A route that the sheet names whole keeps its own order.
void DTMergePropMergeData::FitRoute(PropMergeData& route, const Series& series) {
    const int levels = static_cast<int>(series.propOfLevel.size());
    // Only the lengths are compared. A sheet route with another number of props is thrown away and
    // rebuilt by level.
    if (static_cast<int>(route.mergeRoute.size()) == levels) return;
    route.mergeRoute.clear();
    for (int level = 1; level <= levels; ++level) {
        const int* prop = series.propOfLevel.Find(level);
        // Levels must run from 1 without a gap. With levels 1, 2 and 4 the count is 3, level 3 is
        // missing, and the route ends after its first two props.
        if (!prop)
            return Log::Error("Unexpected series {0} not continuous missing Level {1}", route.ID,
                              level);
        route.mergeRoute.push_back(*prop);
    }
}

void DTMergePropMergeData::TryPrepare() {
    // The flag is set before the work, so later calls return at once and pointers to routes are
    // not upset by new insertions.
    if (std::exchange(isDataPrepared, true)) return;
    for (auto& route : propMergeData)
        route.mergeRoute =
            Cells::Ints(route.PropIdString, {"PropMergeData", route.ID, "PropIdString"}, '|');
    for (auto& [id, series] : CollectSeries()) {
        // Searched anew for each series, since an insertion can move the whole vector and make
        // older iterators invalid.
        auto route = std::ranges::find(propMergeData, id, &PropMergeData::ID);
        if (route == propMergeData.end()) {
            route = propMergeData.insert(route, PropMergeData());
            route->ID = id;
            // Only added routes take this from their props; a route from the sheet keeps its own
            // value, while routeType below is replaced for both.
            route->IsGeneratorRoute = series.isGenerator;
        }
        FitRoute(*route, series);
        route->routeType = series.type;
    }
    // Runs after the last insertion and after all routes are fitted, so the maps see the final
    // props. A prop that stands in two routes is found under the later one.
    for (std::size_t place = 0; place < propMergeData.size(); ++place) {
        routeOfID[propMergeData[place].ID] = place;
        for (const int prop : propMergeData[place].mergeRoute) routeOfProp[prop] = place;
    }
}
