/*
 * Finds an event's board by type, given or taken from RecentType; the pointer leads into the
 * shared list.
 */
#include "merge/board/ActivityBoards.h"

#include "merge/board/MergeComponent.h"

const ActivityBoardKind* FindActivityBoard(MergeComponentType type) {
    for (auto& kind : AllActivityBoards())
        if (kind.type == type) return &kind;
    return nullptr;
}

const ActivityBoardKind* FindLiveActivityBoard() {
    return FindActivityBoard(GameManager::Merge->RecentType);
}
