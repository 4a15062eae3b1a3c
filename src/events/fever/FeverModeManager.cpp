/*
 * Runs the fever as a small state machine whose state, counters and time stamps live in the
 * FeverModeModel record. Spent energy turns a challenge into a fever; orders and paid waves lead
 * to the relay; Update ends a period when its time is up. Changes of state go through
 * SetRecentFeverMode, which first credits cooking dishes with the time they gained. AimAt then
 * notes which generators and instruments serve the chosen orders, and the board's questions are
 * answered from those lists.
 */
#include "events/fever/FeverModeManager.h"

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/OrderWaveTables.h"
#include "merge/orders/OrderWaves.h"
#include "merge/props/PropsManager.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/popups/FormChain.h"

using enum FeverModeEnum;

namespace {
// The target for a wave that has no usable one in the table.
constexpr int UsualTarget = 100;

// The record, marked for saving.
FeverModeModelData& Changed() {
    FeverModeModel::Instance().SaveToLocal();
    return FeverModeModel::Instance().Data;
}

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// Picks the stamp by the current state, and any state but the burning relay gets the fever's own.
// The answer has a meaning only while something burns.
std::int64_t& PeriodStartIn(FeverModeModelData& data) {
    return data.recentFeverMode == InFeverRelayMode ? data.enterFeverRelayModeTimeStamp
                                                    : data.enterFeverModeTimeStamp;
}

void ReportStart(const std::string& event) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    GameManager::Firebase->RecordMessageByEvent(
        event, {{"singlewave", player.GetOrderSingleWaveRewardIndex()},
                {"playerlevel", player.GetLevel()}});
}

// The generators and the series of instruments that some props come from.
struct Producers {
    std::vector<int> generators, instrumentSeries, visited;

    void AnalyzeTargetPropGeneratorAndInstrument(int propID) {
        // Marked before its sources are followed, so props that come from one another end the
        // recursion, and one shared by several orders is looked up once.
        if (Contains(visited, propID)) return;
        visited.push_back(propID);
        const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(propID);
        if (!prop) return;
        // Below 1 the prop comes from source props; otherwise it is cooked, and its recipe names
        // the instrument and the materials to follow in turn.
        if (prop->ProductionType < 1) return AddSources(*prop);
        const auto* recipe = TableOf<DTMergeLevelGoodsCooking>()->GetDataRowFromProductID(propID);
        if (!recipe) return;
        AddOnce(instrumentSeries, recipe->instrumentType);
        for (int material : recipe->MaterialIDList())
            AnalyzeTargetPropGeneratorAndInstrument(material);
    }

    void AddSources(const MergePropData& prop) {
        for (int id : prop.SourceIntList()) {
            const MergePropData* source = TableOf<DTMergePropData>()->GetDataRow(id);
            if (!source) continue;
            // A generator ends the trail. A source that turns into another prop is no generator
            // itself, so its own origin is followed.
            if (source->propType == PropType::Generator_2) AddOnce(generators, id);
            if (source->propType == PropType::ChangeToOtherProp_3)
                AnalyzeTargetPropGeneratorAndInstrument(id);
        }
    }
};

// The open order that stands leftmost in the bar; -1 without any.
int ChooseRelayOrder() {
    // The bar's sequence may still name orders that are no longer open, so each is checked.
    // Without a board, or without a match, the first open order is taken.
    const std::vector<int>& open = GameManager::MergeTask->GetCurrentMergeTaskIds();
    if (const PropsManager* board = PropsManager::Instance.Get())
        for (int id : board->GetTaskIDSequenceList())
            if (Contains(open, id)) return id;
    return open.empty() ? -1 : open.front();
}
}  // namespace

bool FeverModeManager::FunctionIsOn() {
    return ABTestManager::PlayerIsIAPScheme() ||
           ABTestManager::UseFeverModeAndGeneratorCDV2Experiment();
}

void FeverModeManager::Tell(FeverEventType type) {
    GameManager::Event->Fire(FeverModeEventArgs{type});
}

std::int64_t FeverModeManager::GetFeverModeEndTimeStamp() const {
    return Record().enterFeverModeTimeStamp + FEVER_MODE_DURATION_IN_SECONDS;
}

std::int64_t FeverModeManager::GetFeverRelayModeEndTimeStamp() const {
    return Record().enterFeverRelayModeTimeStamp + FEVER_RELAY_MODE_DURATION_IN_SECONDS;
}

// While nothing burns, the answer is the end of this week, for a waiting relay as well as for a
// challenge.
std::int64_t FeverModeManager::GetDeadline() const {
    if (RecentFeverMode() == InFeverMode) return GetFeverModeEndTimeStamp();
    if (RecentFeverMode() == InFeverRelayMode) return GetFeverRelayModeEndTimeStamp();
    return TimeUtil::GetThisWeekWeekendTimestamp();
}

bool FeverModeManager::IsChallenging() const {
    return RecentFeverMode() == ChallengingFeverMode ||
           RecentFeverMode() == ChallengingFeverRelayMode;
}

bool FeverModeManager::IsBurning() const {
    return RecentFeverMode() == InFeverMode || RecentFeverMode() == InFeverRelayMode;
}

// Reads the model directly because PeriodStartIn wants a record it may change; nothing is marked
// for saving.
std::int64_t FeverModeManager::PeriodStart() const {
    return PeriodStartIn(FeverModeModel::Instance().Data);
}

// ---- From state to state

void FeverModeManager::SetRecentFeverMode(FeverModeEnum mode) {
    // Entering the same state again skips the crediting of dishes too; OnFinishMainLineTask has to
    // do that by itself.
    if (mode == RecentFeverMode()) return;
    // Must come before the state changes: it asks whether a period is burning and when it began,
    // and both answers depend on the old state.
    KeepCookedTime();
    Changed().recentFeverMode = mode;
    // Any of them lights the relay: one that is gone after a restart was served just before it.
    if (mode == ChallengingFeverRelayMode)
        for (int id : GameManager::MergeTask->GetCurrentMergeTaskIds())
            AddOnce(Changed().relatedTaskIDList, id);
}

// The period ends: dishes begin earlier by what they gained in it. In one that a clock ahead has
// begun they gained nothing.
void FeverModeManager::KeepCookedTime() {
    // Also returns for a period that began this very second, which has gained nothing yet.
    if (!IsBurning() || PeriodStart() >= Now()) return;
    GameManager::Merge->ManipulateStartCookingTime_WhenExitFeverMode(
        PeriodStart(), Now(), Record().relatedCookingInstrumentList);
}

void FeverModeManager::OnNewWave() {
    if (RecentFeverMode() == InFeverMode) return EnterChallengingFeverRelayMode();
    EnterChallengingFeverMode();
}

void FeverModeManager::EnterChallengingFeverMode() {
    if (!FunctionIsOn()) return;
    SetRecentFeverMode(ChallengingFeverMode);
    const int wave = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
    const OrderSingleWaveReward* row = OrderWaves::FindWave(wave);
    // A row with a target below 1 counts as having none, and UsualTarget stands in for it.
    const bool hasTarget = row && row->energyNeededForFeverMode >= 1;
    // The merge masters' orders come after the last wave, which is no fault of the table.
    const bool isAfterTheLast =
        OrderWaves::FindWave(wave - 1) || MergeMastersFront::Get().MergeMastersRound();
    // A row without a target is reported in any case, a missing row only if it is not expected. If
    // the last row is 30, wave 31 finds row 30 before it and starts silently with a target of 100.
    if (!hasTarget && (row || !isAfterTheLast))
        Log::Error("Cannot find SingleWave Index {0} or energyNeeded == 0", wave);
    // Reset even when a challenge was already running, so a new wave does not inherit energy from
    // the one before.
    Changed().accumulatedEnergyConsumed = 0;
    Changed().targetEnergyConsumToEnterFeverMode =
        hasTarget ? row->energyNeededForFeverMode : UsualTarget;
    Tell(FeverEventType::FeverModeChange);
}

void FeverModeManager::EnterChallengingFeverRelayMode() {
    if (!FunctionIsOn()) return;
    SetRecentFeverMode(ChallengingFeverRelayMode);
    Tell(FeverEventType::FeverModeChange);
}

void FeverModeManager::UseEnergy(int value) {
    // Energy counts in the challenge alone; a waiting relay is lit by an order instead.
    if (!FunctionIsOn() || RecentFeverMode() != ChallengingFeverMode) return;
    // A reference into the record, so the sum below is stored at once. Adding with saturation
    // keeps a huge total from wrapping round to a negative one.
    int& counted = Changed().accumulatedEnergyConsumed;
    counted = AddSaturated(counted, value);
    Tell(FeverEventType::AccumulatedStaminaValueChange);
    if (counted < Record().targetEnergyConsumToEnterFeverMode) return;
    // The surplus is not carried over: 95 spent plus 10 gives 105 of 100, the fever starts and the
    // 5 are dropped. The event above has already gone out with 105, so the bar can show itself
    // full.
    counted = 0;
    EnterFeverMode();
}

void FeverModeManager::EnterFeverMode(Action<> afterPanel) {
    // The caller may wait for afterPanel to end its step, so it is called even when no fever
    // starts.
    if (!FunctionIsOn()) return afterPanel();
    // Comes before the new stamp and before AimAt, because the dishes of a relay that ends here
    // are credited by its old start and its old instruments.
    SetRecentFeverMode(InFeverMode);
    FeverModeModelData& data = Changed();
    data.thisSingleWaveEnterFeverModeTimes =
        AddSaturated(data.thisSingleWaveEnterFeverModeTimes, 1);
    data.enterFeverModeTimeStamp = Now();
    ReportStart("EnterFeverMode");
    AimAt(GameManager::MergeTask->GetCurrentMergeTaskIds());
    // The panel fires FeverModeChange when its flames arrive; this is for when it fails to show.
    FormChain::ShowThen("FeverModeStartPanel", Always([afterPanel] {
                            Tell(FeverEventType::FeverModeChange);
                            afterPanel();
                        }));
}

// Fires no event itself. When CheckRelay shows a panel, it tells FeverModeChange after that panel
// is done.
void FeverModeManager::EnterFeverRelayMode() {
    if (!FunctionIsOn()) return;
    SetRecentFeverMode(InFeverRelayMode);
    FeverModeModelData& data = Changed();
    data.thisSingleWaveEnterFeverRelayModeTimes =
        AddSaturated(data.thisSingleWaveEnterFeverRelayModeTimes, 1);
    data.enterFeverRelayModeTimeStamp = Now();
    ReportStart("EnterFeverRelayMode");
    // The relay aims at a single order, where the fever takes all open ones. With no order open
    // the -1 is stored as it is, and AimAt finds no producers for it.
    AimAt({ChooseRelayOrder()});
}

void FeverModeManager::OnFinishMainLineTask() {
    const FeverModeEnum mode = RecentFeverMode();
    if (!FunctionIsOn() || (mode != ChallengingFeverRelayMode && mode != InFeverRelayMode)) return;
    // A relay that burns already is entered again in the same state, where SetRecentFeverMode does
    // nothing. Without this line its new stamp would wipe out the time that dishes gained so far.
    // For a waiting relay it has no effect.
    KeepCookedTime();
    EnterFeverRelayMode();
}

void FeverModeManager::Update() {
    if (!IsBurning() || !FunctionIsOn()) return;
    if (PeriodStart() > Now()) {  // a clock that was ahead must not prolong it
        // The start moves back to the present, so the period lasts at most its full length from
        // now.
        PeriodStartIn(Changed()) = Now();
        Tell(FeverEventType::FeverModeChange);
    }
    // The second of the deadline itself still belongs to the period.
    if (GetDeadline() >= Now()) return;
    // The wave's last order was served in time. When the wave is paid, the relay follows.
    if (RecentFeverMode() == InFeverMode && OrderWaves::Instance().PredictOrderSingleWaveReward())
        return;
    // A relay whose time ran out waits for the next order if two or more are open. With fewer, or
    // after a plain fever, the state becomes None.
    const bool relayGoesOn = RecentFeverMode() == InFeverRelayMode &&
                             GameManager::MergeTask->GetCurrentMergeTaskCount() >= 2;
    SetRecentFeverMode(relayGoesOn ? ChallengingFeverRelayMode : None);
    Tell(FeverEventType::FeverModeChange);
}

void FeverModeManager::TryResetChallengingFeverMode() {
    if (!FunctionIsOn()) return;
    // The state and the target stay; only the progress of the old week is lost.
    if (RecentFeverMode() == ChallengingFeverMode) Changed().accumulatedEnergyConsumed = 0;
    // A waiting relay, too, now counts down to the new week's end.
    Tell(FeverEventType::FeverModeChange);
}

void FeverModeManager::OnWavePaid(int wave) {
    FeverModeModelData& data = Changed();
    if (FunctionIsOn()) {
        // Reported before the counts are cleared below, or the message would show two zeros.
        GameManager::Firebase->RecordMessageByEvent(
            "SingleWave_Completed_FeverInfo",
            {{"SingleWaveNum", wave},
             {"FeverModeTriggeredTimes", data.thisSingleWaveEnterFeverModeTimes},
             {"FeverRelayModeTriggeredTimes", data.thisSingleWaveEnterFeverRelayModeTimes}});
    }
    data.thisSingleWaveEnterFeverModeTimes = data.thisSingleWaveEnterFeverRelayModeTimes = 0;
    // A following wave of another size gets no challenge here, since the relay and the checks
    // reckon with OrdersOfAWave.
    const OrderSingleWaveReward* next = OrderWaves::FindWave(wave + 1);
    // After the last one the merge masters give out the orders, and as many.
    if (!next || next->orderNum == OrdersOfAWave) OnNewWave();
}

void FeverModeManager::Debug_ExitFeverMode() {
    SetRecentFeverMode(None);
    Tell(FeverEventType::FeverModeChange);
}

// ---- What it works on

void FeverModeManager::AimAt(const std::vector<int>& orderIDs) {
    // One collector for all the orders, so a producer that several of them need is listed once.
    Producers producers;
    for (int id : orderIDs) {
        // Ids of 0 or below, such as the -1 of ChooseRelayOrder, are not looked up but still land
        // in relatedTaskIDList.
        const MergeTaskData* order = id > 0 ? GameManager::MergeTask->GetRow(id) : nullptr;
        if (!order) continue;
        for (const MergeItemData& wanted : order->RecipeItemDataList())
            producers.AnalyzeTargetPropGeneratorAndInstrument(wanted.itemID);
    }
    FeverModeModelData& data = Changed();
    data.relatedTaskIDList = orderIDs;
    data.relatedGeneratorList = producers.generators;
    // The other two lists are replaced by assignment, but this one is filled by appending and
    // would otherwise keep the instruments of the last aim. A series brings in the props of its
    // whole merge route, so an instrument counts at whichever level the player owns it.
    data.relatedCookingInstrumentList.clear();
    for (int series : producers.instrumentSeries)
        if (const PropMergeData* route = TableOf<DTMergePropMergeData>()->GetDataRow(series))
            AddAll(data.relatedCookingInstrumentList, route->MergeRoute());
}

bool FeverModeManager::TargetTaskIsRelated(int orderID) const {
    return Contains(Record().relatedTaskIDList, orderID);
}

bool FeverModeManager::TargetGeneratorIsRelated(int propID) const {
    return Contains(Record().relatedGeneratorList, propID);
}

bool FeverModeManager::TargetCookingInstrumentIsRelated(int propID) const {
    return Contains(Record().relatedCookingInstrumentList, propID);
}

// The lists outlive the period, so IsBurning has to be asked as well; without it old targets would
// go on counting after the fever.
bool FeverModeManager::IsFeverModeTarget(const MergePropData& prop) const {
    return IsBurning() && (prop.propType == PropType::Generator_2 || prop.IsCookingInstrument()) &&
           (TargetGeneratorIsRelated(prop.ID) || TargetCookingInstrumentIsRelated(prop.ID));
}

std::int64_t FeverModeManager::GetPassedCookingTimeApplyingFeverMode(std::int64_t start,
                                                                     std::int64_t now,
                                                                     int instrumentID) const {
    // Adds to the real time the extra that the fever gave. A dish begun 60 s before the fever, 40
    // s into it, has 100 s behind it; if Speed were 3, that would count as 100 + 2 * 40 = 180 s.
    // The period is reckoned up to now and not to its deadline, so a fever that Update lets run on
    // keeps its speed.
    constexpr int Speed = FEVER_MODE_INSTRUMENT_SPEED_MULTIPLIER;
    if (!IsBurning() || !FunctionIsOn() || !TargetCookingInstrumentIsRelated(instrumentID))
        return now - start;
    // A dish begun during the period has spent its whole time in it. For an older one the overlap
    // starts with the period, and it is held at 0 if that start lies ahead of the clock.
    const std::int64_t inFever =
        PeriodStart() < start ? now - start : std::max<std::int64_t>(now - PeriodStart(), 0);
    // Keeps the quick clock moving within a second.
    const int tick =
        ToInt(static_cast<float>(TimeUtil::GetRecentTimeStamp_FractionalPart()) * Speed);
    return now - start + (Speed - 1) * inFever + tick;
}
