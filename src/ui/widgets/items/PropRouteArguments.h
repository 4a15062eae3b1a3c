// What the pages that explain a prop (MergeRouteMenu, ActivityMergeRouteMenu) are opened with.
#pragma once

struct PropRouteArguments {
    int propID = 0;
    bool fromTaskUnit = false;  // by an order card
    bool operator==(const PropRouteArguments&) const = default;
};
