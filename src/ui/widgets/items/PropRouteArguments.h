// What the pages that explain a prop (MergeRouteMenu, ActivityMergeRouteMenu) are opened with.
#pragma once

#include <string>

struct PropRouteArguments {
    int propID = 0;
    bool fromTaskUnit = false;  // by an order card
    bool operator==(const PropRouteArguments&) const = default;
};

// Such a page that shows, as the card did, how many the player has of how many.
class ITaskPropCountForm {
public:
    virtual ~ITaskPropCountForm() = default;
    virtual void SetTaskPropCountText(const std::string& count) = 0;
};
