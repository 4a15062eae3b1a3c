// The merge boards of events: small board, battle, excavation, gate, wish, cake, farm, rebate,
// colossal.
#include "merge/board/ActivityBoards.h"

const std::vector<ActivityBoardKind>& AllActivityBoards() {
    static std::vector<ActivityBoardKind> boards;  // not constant: tests add one
    return boards;
}
