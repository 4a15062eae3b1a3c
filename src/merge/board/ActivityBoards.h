// What an event brings for its merge board. It hands it in with Feature::Board: an
// event that is not in the game has no board.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "merge/board/MergeComponentType.h"
#include "tables/items/MergeItemData.h"

class PropLogic;
class SquareGrid;

struct ActivityBoardKind {
    MergeComponentType type = MergeComponentType::None;
    // The board's text in the event's model. Empty: the next time it is opened, the board is new.
    std::string (*read)() = nullptr;
    void (*write)(const std::string& saved) = nullptr;

    struct Cell {
        int row = 0, column = 0;
        int propId = 0, attachmentId = 0;
    };
    // The props of a new board, from the event's tables.
    std::vector<Cell> (*firstCells)(const SquareGrid& squares) = nullptr;
    // Reward props of a new board know at once what they hold.
    bool firstPropsHoldRewards = false;
    // A new board is saved as soon as it stands; otherwise with its first change.
    bool savesFirstBoard = true;

    // The player got this prop: for the event's collection.
    void (*propAppeared)(int propId) = nullptr;

    // Two of these are about to merge. Returns why they must not, as a hint's term, or nothing.
    std::string (*refuseMerge)(int propId) = nullptr;
    // They became this one.
    void (*merged)(int newPropId) = nullptr;
    // What merging the prop brings now, in place of what its row says.
    std::optional<std::vector<MergeItemData>> (*mergeRewards)(int propId) = nullptr;

    // The player found this prop in a chest or under a stone: for collections of finds.
    void (*propFound)(int propId) = nullptr;
    // A prop that holds points was collected: they count, and the event's tutorial goes on.
    void (*collectScore)(int propId, int points) = nullptr;
    // Any other prop that holds something was collected.
    void (*rewardCollected)(int propId) = nullptr;
    // A bubble was tapped, and the player has what it held.
    void (*bubblePaid)(const MergeItemData& reward) = nullptr;
    // All its stages are done: what props could be collected for is no longer given.
    bool (*isOver)() = nullptr;
    // The chest that analytics wants to hear of when it is empty.
    bool (*isLastTreasure)(int propId) = nullptr;

    // Whether this key opens the next part of the board; its square is marked then.
    bool (*isKeyOfNextArea)(int propId) = nullptr;

    // A box or cloud broke over this prop, which counts for the event's collection.
    void (*propUncovered)(int propId) = nullptr;
    // The same for a key, which points out what it opens.
    void (*keyUncovered)(PropLogic& key) = nullptr;

    // The end of its assets' names: each run may have a look of its own.
    std::string (*skin)() = nullptr;
    // How many rows have gone by, where the board moves on.
    int (*topRow)() = nullptr;
    // Webs are drawn over their props; they do not turn them grey.
    bool (*websAreAboveProps)() = nullptr;
    bool (*websLeaveColours)() = nullptr;

    // Whether the tutorial of this board keeps a screen point from being touched. Without one the
    // main board's tutorial is asked.
    bool (*isOutsideGuideHole)(Vector2 screenPoint) = nullptr;
};

const std::vector<ActivityBoardKind>& AllActivityBoards();
// None when the type is no event's board, or the event is not in the game.
const ActivityBoardKind* FindActivityBoard(MergeComponentType type);
