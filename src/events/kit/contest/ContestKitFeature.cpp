#include "events/kit/contest/ContestWidgets.h"
#include "plugins/Feature.h"

// The widgets that the layouts of all contests may name.
void AddContestKit(Feature& kit) {
    kit.Classes<RacerBadge, PointsBubble, MatchingSpinner, ContestFarewell, RandomSkeletonOffset>();
}
