// The two ways into the canoe trip's menu: from the map and from the order bar.
#pragma once

#include "events/jungle/JungleActivityModel.h"
#include "events/kit/ladder/LadderBarUnit.h"
#include "events/kit/ladder/LadderEntrance.h"

class JungleActivityMapTopEntrance : public LadderEntrance {
    const LadderEvent& Event() const override { return JungleActivityModel::Instance(); }
};

class JungleActivityMergeBarUnit : public LadderBarUnit {
    const LadderEvent& Event() const override { return JungleActivityModel::Instance(); }
};
