// Reads an event's board from its saved text while the board is closed.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"

namespace SavedBoard {
// A prop that no box, web or cloud holds, unless those were asked for.
struct FreeProp {
    int row = 0, column = 0;
    int attachmentID = 0;                        // what holds it; 0 for nothing
    int propID = 0;                              // 0 for a bubble
    std::optional<MergeItemData> bubbleContent;  // the reward in its bubble
    std::vector<MergeItemData> carried;          // rewards that it has not released yet
};

// A damaged square is logged and skipped; the others count.
std::vector<FreeProp> FreeProps(const std::string& boardText, bool alsoHeld = false);
}  // namespace SavedBoard
