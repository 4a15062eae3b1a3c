/*
 * Turns the saved text of a board into a plain list of props without loading the board. The
 * entries come from ForEachBoardEntry, and the rewards inside a prop are split from a text of
 * their own.
 */
#include "events/kit/board/SavedBoard.h"

#include <algorithm>

#include "merge/board/BoardText.h"
#include "merge/board/PropKeys.h"

namespace {
constexpr std::string_view BetweenRewards = ";;";

std::vector<MergeItemData> ReadRewards(std::string_view text) {
    std::vector<MergeItemData> rewards;
    while (!text.empty()) {
        // Without a separator the rest of the text is the last reward. Empty pieces are skipped:
        // "a;;;;b" gives a and b.
        const std::size_t end = std::min(text.find(BetweenRewards), text.size());
        if (end > 0) rewards.push_back(MergeItemData::FromSaveDataString(text.substr(0, end)));
        text.remove_prefix(std::min(end + BetweenRewards.size(), text.size()));
    }
    return rewards;
}
}  // namespace

std::vector<SavedBoard::FreeProp> SavedBoard::FreeProps(const std::string& boardText,
                                                        bool alsoHeld) {
    std::vector<FreeProp> props;
    if (boardText == EmptyBoardText) return props;
    ForEachBoardEntry(boardText, false, [&](const BoardEntry& entry) {
        // Negative ids are dropped even when held props are asked for.
        if ((entry.attachmentId != 0 && !alsoHeld) || entry.propId < 0) return;
        FreeProp& prop = props.emplace_back();
        prop.row = entry.row;
        prop.column = entry.column;
        prop.attachmentID = entry.attachmentId;
        prop.propID = entry.propId;
        // The prop is already in the list here, so one without saved data still counts, with no
        // bubble and nothing carried.
        if (!entry.savedData) return;
        if (entry.savedData->HasData(PropKeys::BubbleReward))
            prop.bubbleContent =
                MergeItemData::FromSaveDataString(entry.savedData->GetData(PropKeys::BubbleReward));
        prop.carried = ReadRewards(entry.savedData->GetData(PropKeys::HeldRewards));
    });
    return props;
}
