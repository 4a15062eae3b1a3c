// The table of the rebate event, whose board has six columns.
#pragma once

#include "engine/data/Fields.h"
#include "events/kit/run/BoardEventTable.h"
#include "events/kit/run/ChainEventModel.h"
#include "events/kit/run/EventTables.h"

// Fits the shared board event table to the rebate event, with a layout row that lists one column
// for each of the board's six.
struct RebateActivityLevelInitRow : EventLevelInitRow {
    FIELDS(RebateActivityLevelInitRow, row, column1, column2, column3, column4, column5, column6)
};

struct DTRebateActivity : BoardEventTableOf<ChainEventSchedule, ChainEventConfig,
                                            EventStageRewardInfo, RebateActivityLevelInitRow> {
    // These members come from the base table; Named ties each to its key in the rebate data, so
    // the strings must match that data.
    FIELDS(DTRebateActivity, schedules | Named("rebateActivitySchedules"),
           configs | Named("rebateActivityConfigs"),
           collections | Named("rebateActivityPropCollections"),
           layoutRows | Named("rebateActivityLevelInitRows"),
           itemOverrides | Named("rebateActivityItemOverrides"))
};
