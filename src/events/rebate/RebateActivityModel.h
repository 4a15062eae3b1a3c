// The rebate event: a board of boxes that stands still, on which merges pay back coins and energy.
#pragma once

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/ChainEventModel.h"
#include "events/rebate/DTRebateActivity.h"
#include "player/saves/BaseModel.h"

struct RebateActivityModelData : ChainRunData {
    FIELDS_AFTER(RebateActivityModelData, ChainRunData)
};

class RebateActivityModel : public BaseModel<RebateActivityModel, RebateActivityModelData>,
                            public ChainEventModel {
public:
    static const BoardEventTraits& EventTraits();
    RebateActivityModel() : ChainEventModel(EventTraits(), Data, *this) {}

    const DTRebateActivity& Table() const override;

protected:
    void Repair(RebateActivityModelData& record) const override { record.Repair(); }
};
