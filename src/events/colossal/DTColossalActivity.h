// The table of the colossal event.
#pragma once

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/ChainEventModel.h"

struct DTColossalActivity : BoardEventTableOf<ChainEventSchedule, ChainEventConfig> {
    // The lists themselves are inherited; only their names in the data are given here. Those names
    // must match the data's keys, or the lists will not be filled.
    FIELDS(DTColossalActivity, schedules | Named("colossalActivitySchedules"),
           configs | Named("colossalActivityConfigs"),
           collections | Named("colossalActivityPropCollections"),
           layoutRows | Named("colossalActivityLevelInitRows"),
           itemOverrides | Named("colossalActivityItemOverrides"))
};
