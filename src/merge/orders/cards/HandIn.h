// Which props an order takes, and from where: from the board first, then from the storage, then out
// of instruments that do not cook, those on the board before the stored ones.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

class MergeTopBar;
class PropLogic;

struct HandIn {
    enum class From { Board, Storage, Instrument, StoredInstrument };
    From from = From::Board;
    int propId = 0;
    Ref<PropLogic> prop;  // on the board: itself, or the instrument that holds it
    int slot = -1;        // in the storage: its own, or the instrument's

    // Fewer when the player has not so many.
    static std::vector<HandIn> Find(int propId, int count);

    // The player no longer has it, and the next save says so. A prop of the board has left its
    // square, but lives on so that it can fly: whoever shows that releases it.
    void Take() const;
    // Finds and takes; logs an error when the player has not so many.
    static std::vector<HandIn> TakeAll(int propId, int count);
    // Shows the way of what was taken to a point of the world.
    void Fly(MergeTopBar& bar, Vector2 to, Action<> arrived) const;
};
