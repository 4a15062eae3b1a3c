// Reads a board's text, prop by prop. MergeComponent.h tells how it is written.
#pragma once

#include <exception>
#include <optional>
#include <string_view>

#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "merge/board/SavedData.h"

// The text of an event's board that was emptied, in contrast to one that was never there.
inline constexpr const char* EmptyBoardText = "__EMPTY_BOARD__";

struct BoardEntry {
    int row = 0, column = 0;
    int propId = 0, attachmentId = 0;
    int levelRestrict = 0;  // only the main board's text has it
    std::optional<PropSavedData> savedData;
};

// Texts come from other devices too: what cannot be read is an error.
BoardEntry ReadBoardEntry(std::string_view text, bool hasLevel);

// A damaged entry, and one that `use` refuses with an error, is logged and left out; the others
// count.
template <class Use>
void ForEachBoardEntry(std::string_view board, bool hasLevel, Use use) {
    for (const std::string_view text : Split(board, '$')) {
        try {
            use(ReadBoardEntry(text, hasLevel));
        } catch (const std::exception& damage) {
            Log::Error("A board's prop \"{0}\" is left out: {1}", text, damage.what());
        }
    }
}
