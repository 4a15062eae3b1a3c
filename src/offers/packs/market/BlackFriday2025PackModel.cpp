/*
 * Keeps the progress of a seasonal offer whose phases advance as the player uses energy.
 * RecentScheduleData is the centre: it finds the row of the current run and starts or ends a run
 * on the way, so even questions such as ShowEntrance can change and save the data. The tiers are
 * fixed when a run starts, and the packages and thresholds are looked up by them. UseEnergy moves
 * the phase on and asks for a popup, while the observed values stay behind until
 * ObserveEnergyAndPhase brings them level.
 */
#include "offers/packs/market/BlackFriday2025PackModel.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/reading/DayWindow.h"

namespace {
const DTBlackFriday2025Pack& Table() {
    return *TableOf<DTBlackFriday2025Pack>();
}

// Of each tier the package of the first phase.
TierLadder Tiers() {
    const auto first = Offers::TableVersion() == 1 ? ProductNameType::BF_ShopV1_Tier1_Phase1
                                                   : ProductNameType::BF_ShopV2V3_Tier1_Phase1;
    std::vector<ProductNameType> packages;
    // Tiers lie 10 apart in the product enum, so the four are first, first + 10, first + 20 and
    // first + 30. Renumbering the enum would break this.
    for (int tier = 0; tier < 4; ++tier)
        packages.push_back(static_cast<ProductNameType>(static_cast<int>(first) + 10 * tier));
    return TierLadder(packages);
}
}  // namespace

int BlackFridayTaskInfo::GetTargetPhaseIDNeedEnergy(int phase) const {
    const int needs[] = {finishPhase1NeedEnergy, finishPhase2NeedEnergy, finishPhase3NeedEnergy,
                         finishPhase4NeedEnergy};
    // Phases count from 1. The -1 for a phase outside the list ends the loop in UseEnergy.
    return phase >= 1 && phase <= std::ssize(needs) ? needs[phase - 1] : -1;
}

void BlackFriday2025PackModel::Repair(BlackFridayPackModelData& data) const {
    if (data.scheduleID < 1) return;
    data.packTierID = std::clamp(data.packTierID, 1, 4);
    data.phaseID = std::clamp(data.phaseID, 1, MaxPhase);
    // Comes after phaseID has been repaired, because that is its upper bound: a phase of 3 with an
    // observed 7 gives 3.
    data.observedPhaseID = std::clamp(data.observedPhaseID, 1, data.phaseID);
}

const ActivityScheduleData* BlackFriday2025PackModel::RecentScheduleData() {
    if (Offers::ShownLevel() < GameConfig::UnlockBlackFriday2025Level) return nullptr;
    const auto& rows = Table().blackFridaySchedule;
    if (Data.scheduleID > 0) {
        // A saved run is found by its id and not by the date, so one that has ended is still
        // returned. IsOver depends on that.
        const auto* row =
            Offers::FirstRow(rows, [&](auto& each) { return each.ID == Data.scheduleID; });
        // A run that lies ahead was opened by a clock that was ahead. Where something was reached it
        // stays, since it may be the clock of today that is behind.
        const bool isUntouched = Data.phaseID == 1 && !Data.everBought;
        if (row && (row->StartMomentTimeStamp() <= Offers::Now() || !isUntouched)) return row;
        // Reached when the row has left the table or the run is an untouched one that lies ahead.
        // The search by date below may then start another.
        EndActivity();
    }
    const ActivityScheduleData* row = DayWindow::Last(rows, Offers::Now(), Edges::Both);
    if (row) StartActivity(row->ID);
    return row;
}

void BlackFriday2025PackModel::StartActivity(int scheduleID) {
    // Must read everBought before it is cleared below. A purchase in the last run raises the tier
    // by one, from 2 to 3 for example, within the ladder's bounds.
    Data.packTierID = Tiers().Clamp(Data.packTierID + (Data.everBought ? 1 : 0));
    Data.taskTierID = Offers::ActivityTier();
    Data.scheduleID = scheduleID;
    Data.phaseID = Data.observedPhaseID = 1;
    Data.accumulatedUsedEnergy = Data.observedUsedEnergy = 0;
    Data.everBought = false;
    Data.needToPopNextTime = true;
    SaveToLocal();
}

void BlackFriday2025PackModel::EndActivity() {
    // The tier and everBought are left alone, since the next StartActivity needs them to choose
    // its tier.
    Data.scheduleID = 0;
    Data.needToPopNextTime = false;
    SaveToLocal();
}

std::int64_t BlackFriday2025PackModel::EndTime() {
    const ActivityScheduleData* row = RecentScheduleData();
    return row ? row->EndMomentTimeStamp() : 0;
}

bool BlackFriday2025PackModel::ShowEntrance() {
    const ActivityScheduleData* row = RecentScheduleData();
    // The dates are checked again because RecentScheduleData can return a run that has ended.
    return row && DayWindow::Runs(*row, Offers::Now(), Edges::Both) && !Data.everBought;
}

bool BlackFriday2025PackModel::IsOver() {
    // The end itself still belongs to the run: with an end of 5000, it is over from 5001.
    return RecentScheduleData() && EndTime() < Offers::Now();
}

const BlackFridayPackInfo* BlackFriday2025PackModel::GetPackInfo(int phase) const {
    return Offers::FirstRow(Table().blackFridayPackInfo, [&](auto& row) {
        return row.shopPackVersion == Offers::TableVersion() && row.tierID == Data.packTierID &&
               row.phaseID == phase;
    });
}

ProductNameType BlackFriday2025PackModel::GetPackage(int phase) const {
    const BlackFridayPackInfo* info = GetPackInfo(phase);
    if (!info) return ProductNameType::None;
    // The override replaces the product only where the phase has a row, so a missing phase still
    // gives None.
    return OVERRIDE_PACKID >= 1 ? static_cast<ProductNameType>(OVERRIDE_PACKID) : info->Product();
}

int BlackFriday2025PackModel::GetThreshold(int phase) const {
    const auto* task = Offers::FirstRow(Table().blackFridayTaskInfo,
                                        [&](auto& row) { return row.tierID == Data.taskTierID; });
    return task ? task->GetTargetPhaseIDNeedEnergy(phase) : -1;
}

void BlackFriday2025PackModel::UseEnergy(int amount) {
    if (!RecentScheduleData()) return;
    Data.needToFlyEnergyNum = AddSaturated(Data.needToFlyEnergyNum, amount);
    Data.accumulatedUsedEnergy = AddSaturated(Data.accumulatedUsedEnergy, amount);
    // What is left over counts towards the next phase, and one call can pass several. With needs
    // of 50 and 80, an amount of 140 leaves 90 in phase 2 and then 10 in phase 3.
    for (int need = GetThreshold(Data.phaseID); need > 0 && Data.accumulatedUsedEnergy >= need;
         need = GetThreshold(++Data.phaseID)) {
        Data.accumulatedUsedEnergy -= need;
        SetNeedToPopNextTime(true);
    }
    SaveToLocal();
}

void BlackFriday2025PackModel::ObserveEnergyAndPhase() {
    Change(Data.observedPhaseID, Data.phaseID);
    Change(Data.observedUsedEnergy, Data.accumulatedUsedEnergy);
}

void BlackFriday2025PackModel::SetNeedToPopNextTime(bool isDue) {
    // Without this return the event would fire again for each phase passed, though nothing had
    // changed.
    if (Data.needToPopNextTime == isDue) return;
    Change(Data.needToPopNextTime, isDue);
    GameManager::Event->Fire(CommonEventType::BlackFriday2025NeedToPopValueChange);
}

int BlackFriday2025PackModel::TakeEnergyToFly() {
    const int energy = Data.needToFlyEnergyNum;
    // Cleared as it is read, so the same energy is not handed out for a second flight.
    Change(Data.needToFlyEnergyNum, 0);
    return energy;
}

void BlackFriday2025PackModel::MarkBought() {
    // Set before the event, so that listeners who ask ShowEntrance already get false. The run
    // itself goes on.
    Change(Data.everBought, true);
    GameManager::Event->Fire(CommonEventType::BlackFriday2025EntranceVisibilityChange);
}
