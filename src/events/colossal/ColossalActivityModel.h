// The colossal event: a board of ten rows with chests to unlock, which moves on once, when the
// twelfth prop of the main series is made.
#pragma once

#include "engine/data/Fields.h"
#include "events/colossal/DTColossalActivity.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/ChainEventModel.h"
#include "player/saves/BaseModel.h"
#include "tables/tiers/DTPlayerActivityTier.h"

struct ColossalActivityModelData : ChainRunData {
    bool boardMoved = false;
    FIELDS_AFTER(ColossalActivityModelData, ChainRunData, boardMoved)
};

class ColossalActivityModel : public BaseModel<ColossalActivityModel, ColossalActivityModelData>,
                              public ChainEventModel {
public:
    static constexpr int MoveRows = 4;
    static constexpr int FirstChest = 1101301, LastChest = 1101305;

    static const BoardEventTraits& EventTraits();
    ColossalActivityModel() : ChainEventModel(EventTraits(), Data, *this) {}

    const DTColossalActivity& Table() const override;
    int CurrentTopRow() const override;
    void SetCurrentTopRow(int row) override;
    // The move is earned, has not been made, and the table has its rows; a missing row is logged.
    bool IsMoveDue() const;

protected:
    void Repair(ColossalActivityModelData& record) const override { record.Repair(); }
    void OnStart(const PlayerActivityTier& tier) override;
    void OnPropGot(int propID) override;
    int RowsToCome() const override { return IsMoveEarned() ? MoveRows : 0; }

private:
    bool IsMoveEarned() const;  // and has not been made
};
