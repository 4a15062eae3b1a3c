// The table of an event with a board, as the kit reads it. An event derives its table from
// BoardEventTableOf and lists the sheets that it has, under their own names. An id without a row
// gives null or an empty list; of two rows with one id the first counts.
#pragma once

#include <vector>

#include "events/kit/run/EventTables.h"
#include "tables/DataTableComponent.h"
#include "tables/reading/DayWindow.h"

class BoardEventTable {
public:
    virtual ~BoardEventTable() = default;

    std::vector<EventPropCollection> collections;
    std::vector<EventUnlockInfo> unlockInfos;
    std::vector<EventMainPropWeight> mainPropWeights;
    std::vector<EventItemOverride> itemOverrides;
    std::vector<EventBoostSchedule> boostSchedules;

    const EventSchedule* GetSchedule(int scheduleID) const;
    // The first row that runs now; `edges` says whether its first second counts.
    const EventSchedule* GetCurrentActivitySchedule(bool previewIncluded, Edges edges) const;
    const EventConfig* GetConfig(int configID) const;
    std::vector<const EventPropCollection*> GetCollections(int collectionID) const;
    std::vector<const EventStageRewardInfo*> GetStageRewardInfos(int infoID) const;
    std::vector<const EventUnlockInfo*> GetUnlockInfos(int infoID) const;
    const EventLevelInitRow* GetLevelInitRow(int row) const;
    const EventItemOverride* GetItemOverride(int itemOverrideID, int propID) const;
    const EventBoostConfig* GetBoostConfig(int configID) const;
    const EventBoostSchedule* GetBoostSchedule(int scheduleID) const;
    const EventBoostSchedule* GetCurrentBoostSchedule() const;

protected:
    // A sheet whose row class is the event's own, seen as rows of the kit.
    template <class Row>
    struct Sheet {
        template <class OwnRow>
        Sheet(const std::vector<OwnRow>& rows)
            : count(rows.size()),
              own(rows.data()),
              at([](const void* first, std::size_t i) -> const Row* {
                  return static_cast<const OwnRow*>(first) + i;
              }) {}

        const Row* operator[](std::size_t i) const { return at(own, i); }
        std::size_t size() const { return count; }

    private:
        std::size_t count;
        const void* own;
        const Row* (*at)(const void*, std::size_t);
    };

    virtual Sheet<EventSchedule> Schedules() const = 0;
    virtual Sheet<EventConfig> Configs() const = 0;
    virtual Sheet<EventStageRewardInfo> Stages() const = 0;
    virtual Sheet<EventLevelInitRow> LayoutRows() const = 0;
    virtual Sheet<EventBoostConfig> BoostConfigs() const = 0;

private:
    template <class Row>
    static std::vector<const Row*> RowsWith(Sheet<Row> rows, int Row::*key, int id);
    template <class Row>
    static const Row* FirstWith(Sheet<Row> rows, int Row::*key, int id);
};

template <class Schedule, class Config = EventConfig, class Stage = EventStageRewardInfo,
          class LayoutRow = EventLevelInitRow, class BoostConfig = EventBoostConfig>
class BoardEventTableOf : public BoardEventTable {
public:
    std::vector<Schedule> schedules;
    std::vector<Config> configs;
    std::vector<Stage> stages;
    std::vector<LayoutRow> layoutRows;
    std::vector<BoostConfig> boostConfigs;

protected:
    Sheet<EventSchedule> Schedules() const override { return schedules; }
    Sheet<EventConfig> Configs() const override { return configs; }
    Sheet<EventStageRewardInfo> Stages() const override { return stages; }
    Sheet<EventLevelInitRow> LayoutRows() const override { return layoutRows; }
    Sheet<EventBoostConfig> BoostConfigs() const override { return boostConfigs; }
};
