/*
 * Decides which energy multiplier the player may use and what a tap yields with it. The level
 * unlocks up to 4, and a temporary period lends twice the unlocked value; the choice, the period's
 * end, its target and the last start are kept in MergeModel. CheckEnergyMultiplierVaild brings
 * that state back in line after a period has run out. For a tap, the drawn prop is lifted along
 * its merge chain in exchange for the extra energy, or replaced by one that completes a pair on
 * the board.
 */
#include "events/multienergy/MultiEnergyManager.h"

#include "engine/base/SlotSet.h"
#include "events/kit/ProgressReport.h"
#include "events/multienergy/MultiEnergyBehaviours.h"
#include "events/multienergy/MultiEnergyWeakHintMenu.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "services/experiments/ABTestManager.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr std::int64_t FreeSeconds = 1800, PaidSeconds = 900, SecondsBetweenFreeStarts = 5400;
constexpr int HighestMultiplier = 8, MaxLift = 4;
constexpr int ConversionPropID = 100035;  // the multiplier lifts no prop beyond this one

// What differs between the periods that lend 2, 4 and 8.
struct PeriodRow {
    int energyNeeded;
    const char* report;
};
PeriodRow PeriodOf(int target) {
    if (target == 8) return {400, "Energy_Reach_400_8x"};
    if (target == 4) return {300, "Energy_Reach_300_4x"};
    return {200, "Energy_Reach_200_2x"};
}

MergeModel& Model() {
    return MergeModel::Instance();
}
int ShownLevel() {
    return GameManager::PlayerData->GetAnimLevel();
}
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
}  // namespace

int MultiEnergyManager::Multiplier2AvailableLevel() {
    return ABTestManager::RemoteConfig_multiEnergyx2ToLv12_250815() > 1 ? 12 : 15;
}

int MultiEnergyManager::Multiplier4AvailableLevel() {
    return ABTestManager::RemoteConfig_multiEnergyx4ToLowerLevel_251223() >= 3
               ? GameConfig::UnlockMultiplier4Level_3
               : GameConfig::UnlockMultiplier4Level_1;
}

// ---- The multiplier

int MultiEnergyManager::GetEnergyMultiplier() const {
    return Model().GetEnergyMultiplier();
}

void MultiEnergyManager::SetEnergyMultiplier(int multiplier) {
    Model().SetEnergyMultiplier(multiplier);
}

// The result is 1, 2 or 4; a multiplier of 8 comes from a temporary period alone.
int MultiEnergyManager::GetHighestUnlockedMultiplier() const {
    if (ShownLevel() >= Multiplier4AvailableLevel()) return 4;
    return ShownLevel() >= Multiplier2AvailableLevel() ? 2 : 1;
}

bool MultiEnergyManager::IsUnlocked(int multiplier) const {
    return (multiplier == 1 || multiplier == 2 || multiplier == 4) &&
           multiplier <= GetHighestUnlockedMultiplier();
}

bool MultiEnergyManager::ManuallyChangeMultiplier() {
    // With 2 unlocked and 4 lent, taps go 1, 2, 4 and back to 1, since 8 is neither unlocked nor
    // lent.
    const int doubled = std::clamp(GetEnergyMultiplier(), 1, HighestMultiplier) * 2;
    SetEnergyMultiplier(IsUnlocked(doubled) || doubled == GetLentMultiplier() ? doubled : 1);
    return GetHighestUnlockedMultiplier() > 1 || GetLentMultiplier() > 1;
}

void MultiEnergyManager::CheckEnergyMultiplierVaild() {
    // The saved start moves with the end. One that a wrong clock set would keep free periods away.
    if (WrongClock::HasOpened(Model().GetLastFreeTempMultiEnergyStartTimestamp())) {
        Model().SetTempMultiEnergyEndTimestamp(0);
        Model().SetLastFreeTempMultiEnergyStartTimestamp(0);
    }
    // When a period that lent 4 is over and the level unlocks 2, a leftover 4 falls back to 2.
    // While a period runs, the multiplier is left as it is.
    if (!TempMultiEnergyEnabled() && !IsUnlocked(GetEnergyMultiplier()))
        SetEnergyMultiplier(GetHighestUnlockedMultiplier());
}

void MultiEnergyManager::ShowWeakHint() {
    GameManager::UI->ShowUIForm<MultiEnergyWeakHintMenu>(
        On(this, [this](MultiEnergyWeakHintMenu& hint) { hint.ShowHint(GetEnergyMultiplier()); }));
}

// ---- The temporary period

bool MultiEnergyManager::TempMultiEnergyEnabled() const {
    return Now() < GetTempMultiEnergyEndTimestamp();
}

std::int64_t MultiEnergyManager::GetTempMultiEnergyEndTimestamp() const {
    return Model().GetTempMultiEnergyEndTimestamp();
}

// This follows the present level, while GetLentMultiplier reads the target saved at the start, so
// a level gained during a period does not change what is lent.
int MultiEnergyManager::GetTempMultiEnergyTarget() const {
    return GetHighestUnlockedMultiplier() * 2;
}

int MultiEnergyManager::GetLentMultiplier() const {
    return TempMultiEnergyEnabled() ? Model().GetTempMultiEnergyTarget() : 1;
}

bool MultiEnergyManager::TempMultiEnergyShouldOpen() const {
    return ShownLevel() >= TempMultiEnergyAvailableLevel &&
           Now() - SecondsBetweenFreeStarts >= Model().GetLastFreeTempMultiEnergyStartTimestamp() &&
           GameManager::PlayerData->GetEnergy() >=
               PeriodOf(GetTempMultiEnergyTarget()).energyNeeded;
}

void MultiEnergyManager::StartTempMultiEnergy(bool fromBuyEnergy) {
    // Comes first, because an end set by a wrong clock would otherwise be extended below.
    CheckEnergyMultiplierVaild();
    const int target = GetTempMultiEnergyTarget();
    // Bought energy does not lend 8; GetMultiplierOfBoughtEnergy gives 1 in that case to match.
    if (fromBuyEnergy && target == HighestMultiplier) return;

    // A running period is extended, not replaced. With 600 seconds left, a purchase moves the end
    // to 1500 seconds from now and the saved start to 300 seconds ago. As free starts lie 5400
    // seconds apart, the next one is possible 3600 seconds after the end.
    const std::int64_t end = std::max(GetTempMultiEnergyEndTimestamp(), Now()) +
                             (fromBuyEnergy ? PaidSeconds : FreeSeconds);
    Model().SetTempMultiEnergyEndTimestamp(end);
    Model().SetLastFreeTempMultiEnergyStartTimestamp(end - FreeSeconds);
    Model().SetTempMultiEnergyTarget(target);
    // Extending a period can leave the multiplier unchanged, so the event is fired here to let the
    // button pick up the new end.
    if (target == GetEnergyMultiplier()) {
        GameManager::Event->Fire(MultiEnergyChangeEventArgs{});
    } else {
        SetEnergyMultiplier(target);
        if (fromBuyEnergy)
            GameManager::Task->AddDelayTriggerTask(1, On(this, &MultiEnergyManager::ShowWeakHint));
    }
    ReportWithLevel(PeriodOf(target).report, "SingleWave");
}

void MultiEnergyManager::OnTempMultiEnergyEnd() {
    constexpr std::int64_t Margin = 2;  // a countdown may report its end early
    // If the countdown reports one second early, the end moves from a second ahead to a second
    // ago, and TempMultiEnergyEnabled is false for the checks that follow.
    Model().SetTempMultiEnergyEndTimestamp(GetTempMultiEnergyEndTimestamp() - Margin);
    // The player may have stepped down to an unlocked multiplier during the period. It is kept,
    // and the event just tells the button that the period is over.
    if (IsUnlocked(GetEnergyMultiplier())) {
        GameManager::Event->Fire(MultiEnergyChangeEventArgs{});
    } else {
        SetEnergyMultiplier(GetHighestUnlockedMultiplier());
    }
}

int MultiEnergyManager::GetMultiplierOfBoughtEnergy() const {
    const int target = GetTempMultiEnergyTarget();
    return ShownLevel() >= TempMultiEnergyAvailableLevel && target < HighestMultiplier ? target : 1;
}

void MultiEnergyManager::OnEnergyBought() {
    if (ShownLevel() >= TempMultiEnergyAvailableLevel) StartTempMultiEnergy(true);
}

void MultiEnergyManager::PopupStartMenu() {
    MultiEnergyStartMenuPopupBehaviour().MainBoardPopup();
}

// ---- A tap

int MultiEnergyManager::GetNextPropID(int propId) {
    return TableOf<DTMergePropMergeData>()->GetNextRankPropID(propId);
}

MultiEnergyGenerateOffset MultiEnergyManager::GetMultiEnergyPropIDTransformResult(
    int drawnPropId) const {
    PropsIngrediantManager& ingredients = PropsIngrediantManager::Instance();
    const int multiplier = GetEnergyMultiplier();
    int prop = drawnPropId, steps = 0;
    // A step up the chain doubles the energy it stands for: with multiplier 8 the prop climbs up
    // to three steps. It stops earlier at a needed prop or at the end of the chain; after one
    // step, 8 - 2 = 6 energy is returned.
    while (steps < MaxLift && 1 << steps < multiplier && prop != ConversionPropID) {
        const bool isNeeded = ingredients.IsSufficientKeyProp(prop) && !ingredients.SkipWater(prop);
        if (isNeeded || GetNextPropID(prop) < 1) break;
        prop = GetNextPropID(prop);
        ++steps;
    }
    const MultiEnergyGenerateOffset lifted{multiplier - (1 << steps), steps, prop};
    // Energy left over means that the climb was cut short, and that result stands. After a full
    // climb, or at ConversionPropID, a partner on the board is preferred.
    if (lifted.energyReturn > 0 && prop != ConversionPropID) return lifted;
    return FindPartnerOnBoard(drawnPropId).value_or(lifted);
}

std::optional<MultiEnergyGenerateOffset> MultiEnergyManager::FindPartnerOnBoard(
    int drawnPropId) const {
    const PropsIngrediantManager& ingredients = PropsIngrediantManager::Instance();
    const SlotSet<int> ordered = ingredients.GetAllPropsAssociateWithTask();
    const PropsIngrediantManager::PropCounts onBoard = ingredients.GetAllPropNumOnBoard();
    const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(drawnPropId, true);
    // A prop without a table row counts as level 1.
    const int level = row ? row->Level : 1, multiplier = GetEnergyMultiplier();

    int prop = drawnPropId;
    for (int steps = 0; steps < MaxLift && prop > 0 && prop != ConversionPropID; ++steps) {
        // A prop of level n stands for 2 to the power n - 1. With multiplier 4 and a drawn prop of
        // level 1, levels 1 and 2 are tried and level 3 ends the search. With multiplier 1 it ends
        // at once, so a plain tap keeps its drawn prop.
        if (std::ldexp(1.0, level - 1 + steps) >= multiplier) break;
        const int* count = onBoard.Find(prop);
        // An odd count means that one prop lacks a partner: with 3 on the board, the new one makes
        // a second pair. Props that tasks ask for are passed over, as are those not on the board.
        if (count && *count % 2 == 1 && !ordered.contains(prop))
            return MultiEnergyGenerateOffset{multiplier - (1 << steps), steps, prop};
        prop = GetNextPropID(prop);
    }
    return std::nullopt;
}
