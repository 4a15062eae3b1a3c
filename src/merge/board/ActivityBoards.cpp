#include "merge/board/ActivityBoards.h"

const ActivityBoardKind* FindActivityBoard(MergeComponentType type) {
    for (auto& kind : AllActivityBoards())
        if (kind.type == type) return &kind;
    return nullptr;
}
