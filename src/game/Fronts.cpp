#include "game/Fronts.h"

#include "merge/board/MergeModel.h"

void InstallFronts() {
    BoardRecords::Install<MergeModel>();
}
