// An order beside the main line, which pays in points of the feature that hands it out.
#pragma once

#include <string>

struct SideOrder {
    int id = 0;
    std::string recipeIDString;
    int points = 0;
    int activityScore = 0;
    int activityScore2 = 0;
    int taskStar = 0;
    int headID = 0;
};
