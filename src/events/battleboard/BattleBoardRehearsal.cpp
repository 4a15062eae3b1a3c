/*
 * Fills the battle board's three tables with sample rows and works its enemy directly, so that the
 * event can be tried out. The tables have to come first, as the manager finds its edition, phases
 * and first cells in them. Hits and drops then act on the open board and do nothing without one.
 */
#include "events/battleboard/BattleBoardRehearsal.h"

#include "events/battleboard/BattleBoardActivityEnemy.h"
#include "events/battleboard/BattleBoardScreens.h"
#include "events/battleboard/BattleBoardTables.h"
#include "events/kit/edition/EditionFlows.h"
#include "framework/core/GameManager.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"

namespace {
template <class Table>
void Give(Table table) {
    GameManager::DataTable->CreateDataTable<Table>().SetData(std::move(table));
}

BattleBoardScheduleInfo Edition() {
    BattleBoardScheduleInfo edition;
    edition.activityID = edition.infoID = 1;
    edition.previewStartDay = edition.startDay = edition.packStartDay = "2026/1/1";
    edition.endDay = "2036/1/1";
    edition.mainPropSeriesID = 2001;
    // Lies between 300001 and 399999, the range that the manager gives a settlement as the event's
    // own props.
    edition.basePropID = 301001;
    edition.rewardPropGroupASeriesID = 1050;  // coins
    edition.rewardPropGroupBSeriesID = 1051;  // energy
    edition.energyCostString = "14|2|1";
    edition.onePlusOneSalePackID = static_cast<int>(ProductNameType::DateBattleSale2025);
    edition.onePlusOneNormalPackID_High = static_cast<int>(ProductNameType::DateBattlePack2025);
    edition.onePlusOneNormalPackID_Low =
        static_cast<int>(ProductNameType::DateBattlePack2025_Small);
    return edition;
}

DTBattleBoardActivityInfo Phases() {
    DTBattleBoardActivityInfo table;
    for (int phase = 1; phase <= BattleBoardActivityManager::MAX_PHASE; ++phase) {
        BattleBoardActivityInfo& row = table.battleBoardInfoData.emplace_back();
        // Has to equal the edition's infoID, by which the manager looks up its phases.
        row.scheduleID = 1;
        row.phaseID = phase;
        // Gives 30 hit points in phase 1, 60 in phase 2, and so on up to 210 in phase 7.
        row.totalHP = 30 * phase;
        row.finalRewardString = "2|100521|1";
        row.phaseRewardString = "11;1_21";
    }
    return table;
}

DTBattleBoardActivityLevelInit FirstBoard() {
    BattleActivityLevelInitData row;
    row.Column1 = row.Column7 = "301003/2002";
    row.Column4 = "301001/2002";
    return {{row}};
}

BattleBoardActivityEnemy* Enemy() {
    auto* board = GameManager::UI->GetUIForm<BattleBoardActivityBoard>();
    // A form that is found but not live counts as no board, so the callers get null and do
    // nothing.
    return board && board->IsLive() ? board->enemy.Get() : nullptr;
}
}  // namespace

void BattleBoardRehearsal::GiveTables() {
    // The schedule table stands for all three, so a second call changes nothing.
    if (!GameManager::DataTable || TableOf<DTBattleBoardActivitySchedule>()) return;
    Give(DTBattleBoardActivitySchedule{{Edition()}});
    Give(Phases());
    Give(FirstBoard());
}

void BattleBoardRehearsal::Start() {
    GiveTables();
    EditionFlows::ShowNoticeOrEnter(BattleBoardActivityManager::Instance());
}

bool BattleBoardRehearsal::Hit(int damage) {
    BattleBoardActivityEnemy* enemy = Enemy();
    return enemy && enemy->Attack(damage);
}

void BattleBoardRehearsal::DropPlaceholders() {
    if (auto* enemy = Enemy()) enemy->SpawnHitRewards(std::vector{11, 12, 21});
}

void BattleBoardRehearsal::DropProps() {
    if (auto* enemy = Enemy())
        enemy->SpawnHitRewards(std::vector{MergeItemData::FromSinglePropID(301002),
                                           MergeItemData::FromSinglePropID(301003)});
}
