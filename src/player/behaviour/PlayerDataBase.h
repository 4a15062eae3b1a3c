// A part of the player's behaviour record: one theme, with what it forgets each day and with each
// new version of the game.
#pragma once

#include <vector>

#include "player/saves/BaseModel.h"

struct PlayerDataBase : BaseModelData {
    virtual ~PlayerDataBase() = default;
    // Once when the game runs in another version than before.
    virtual void IsRefreshDataByVersion() {}
    // Once each game day.
    virtual void IsRefreshDataByNewDay() {}
    // Gives back the lists of fixed length that a save from elsewhere may lack.
    virtual void Repair() {}
    FIELDS(PlayerDataBase)

protected:
    PlayerDataBase() = default;
    PlayerDataBase(const PlayerDataBase&) = default;
    PlayerDataBase& operator=(const PlayerDataBase&) = default;
};
