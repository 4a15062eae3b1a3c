// Props that are gone from the tables: a new version of the game has dropped them, or lacks them by
// mistake, or the player has gone back to an older one. They must take no place on the board and in the
// storage; and once a version has them again, they wait to be put on the board.
#pragma once

#include <vector>

#include "player/saves/BaseModel.h"

struct SetAsidePropsModelData : BaseModelData {
    std::vector<int> propIds;
    FIELDS(SetAsidePropsModelData, propIds)
};

class SetAsidePropsModel : public BaseModel<SetAsidePropsModel, SetAsidePropsModelData> {
public:
    // Looks through the main board, the storage and the waiting props. Needs the tables, and comes
    // before the board is opened.
    void Update();
};
