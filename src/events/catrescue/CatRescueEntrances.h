// The two ways into the cat rescue's menu: from the map and from the order bar.
#pragma once

#include "events/catrescue/CatRescueActivityModel.h"
#include "events/kit/ladder/LadderBarUnit.h"
#include "events/kit/ladder/LadderEntrance.h"

class CatRescueActivityMapTopEntrance : public LadderEntrance {
    const LadderEvent& Event() const override { return CatRescueActivityModel::Instance(); }
};

class CatRescueActivityMergeBarUnit : public LadderBarUnit {
    const LadderEvent& Event() const override { return CatRescueActivityModel::Instance(); }
};
