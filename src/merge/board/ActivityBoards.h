// What an event brings for its merge board. It hands it in with Feature::Board: an
// event that is not in the game has no board.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "framework/events/CommonEventType.h"
#include "merge/board/MergeComponentType.h"
#include "player/ReceiverType.h"
#include "tables/items/MergeItemData.h"

class PropLogic;
class Square;
class SquareGrid;
struct MergeAttachmentData;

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

    // A prop gave this one by itself, such as a stone what lay under it: for collections of finds.
    void (*propFound)(int propId) = nullptr;

    // Props that are collected for points of the event.
    struct Score {
        bool (MergeItemData::*isScore)() const = nullptr;  // of what the prop holds
        // The prop was tapped: its points count, and the event's tutorial goes on.
        void (*collect)(int propId, int points) = nullptr;
        // Then icons fly there, and the first that lands fires this.
        ReceiverType receiver = ReceiverType::None;
        CommonEventType landed = CommonEventType::None;
        // The receiver plays the sound, and hears of the icon by OnFlyHit rather than OnFlyEnd.
        bool isHitByIcons = false;
    };
    Score score;
    // Any prop that holds something was collected.
    void (*rewardCollected)(int propId) = nullptr;
    // A bubble was tapped, and the player has what it held.
    void (*bubblePaid)(const MergeItemData& reward) = nullptr;
    // All its stages are done: what props could be collected for is no longer given.
    bool (*isOver)() = nullptr;

    // A key opened this chest; later its last reward was taken out, and it is about to leave. The
    // latter is also told of other props that give their rewards by taps.
    void (*chestOpened)(int propId) = nullptr;
    void (*chestEmptied)(int propId) = nullptr;
    // The asset that shows over a locked chest which key it takes; the skin's name is added. Without
    // one it is the common asset, which can show the key twice.
    const char* chestKeyHint = nullptr;
    bool chestsShowTwoKeys = false;

    // Whether this key opens the next part of the board; its square is marked then.
    bool (*isKeyOfNextArea)(int propId) = nullptr;
    // That key was tapped.
    void (*openNextArea)(PropLogic& key) = nullptr;
    // A key was tapped that nothing on the board takes now: tells the player why.
    void (*keyFitsNothing)(PropLogic& key) = nullptr;
    // A key came out of a cover or a chest: points out what it opens.
    void (*keyAppeared)(PropLogic& key) = nullptr;
    // A box or cloud broke over this prop, which counts for the event's collection.
    void (*propUncovered)(int propId) = nullptr;

    // The end of its assets' names: each run may have a look of its own.
    std::string (*skin)() = nullptr;
    // The same for the picture of a box, cloud or web.
    std::string (*coverSkin)(const MergeAttachmentData& cover, const Square* square) = nullptr;
    // Webs are drawn over their props; they do not turn them grey.
    bool (*websAreAboveProps)() = nullptr;
    bool (*websLeaveColours)() = nullptr;

    // Touches do nothing while any popup is open.
    bool popupsBlockTouches = false;
    // Whether the tutorial of this board keeps a screen point from being touched. Without one the
    // main board's tutorial is asked.
    bool (*isOutsideGuideHole)(Vector2 screenPoint) = nullptr;
};

const std::vector<ActivityBoardKind>& AllActivityBoards();
// None when the type is no event's board, or the event is not in the game.
const ActivityBoardKind* FindActivityBoard(MergeComponentType type);
// Of the board that is live; none when that is the main board.
const ActivityBoardKind* FindLiveActivityBoard();
