/*
 * Runs the rules of a board event with an enemy: it starts and ends editions, queues the props
 * that wait to be put on the board, counts down hit points phase by phase and works out what a
 * player is still owed. The state lives in the model's Data, which the base class is given too.
 * Damage only lowers the hit points and gathers placeholders; TryEnterNextPhase then has to be
 * called to queue the gift and move on. Past the last phase no row is found, and that is what
 * counts as beaten.
 */
#include "events/battleboard/BattleBoardActivityManager.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardTables.h"
#include "events/kit/board/Settlement.h"
#include "framework/core/GameManager.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Skins.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergePropData.h"

namespace {
using Manager = BattleBoardActivityManager;

constexpr EditionTraits BattleBoard{
    .board = MergeComponentType::BattleBoard_3,
    .boardForm = "BattleBoardActivityBoard",
    .openEndMenu = "BattleBoardActivityOpenEndMenu",
    .rewardMenu = "BattleBoardActivityRewardMenu",
    .tutorial = "BattleBoardActivityTutorial",
    .rewardSource = "BattleBoard_FinalReward",
    .queueChanged = CommonEventType::BattleBoardActivityNewPropNumChange,
    .packChanged = CommonEventType::BattleBoardActivityBuyStatusChange,
    .setSkin = GameUtility::SetBattleboardActivityNameDic};

constexpr const char* BuiltInCosts =
    "7|1|5;8|1|10;9|1|8;14|2|10;16|2|20;18|2|16;28|3|20;32|3|40;32|3|40;36|3|32;56|4|10;64|4|20;72|"
    "4|16";
constexpr int PropsAtStart = 4;
constexpr int FirstOwnProp = 300001, LastOwnProp = 399999;
}  // namespace

Manager::BattleBoardActivityManager()
    : EditionManager(BattleBoard, BattleBoardActivityModel::Instance().Data,
                     BattleBoardActivityModel::Instance()),
      data(BattleBoardActivityModel::Instance().Data) {}

// ---- Editions

const EditionRow* Manager::FindRow(int activityID) const {
    const auto* table = TableOf<DTBattleBoardActivitySchedule>();
    return table ? FindEdition(table->scheduleData, activityID) : nullptr;
}

const EditionRow* Manager::FindCurrentRow() const {
    const auto* table = TableOf<DTBattleBoardActivitySchedule>();
    return table ? FindCurrentEdition(table->scheduleData) : nullptr;
}

const BattleBoardScheduleInfo* Manager::RecentScheduleInfo() const {
    // The cast holds because FindRow and FindCurrentRow, through which the base class gets its
    // rows, both pick from the battle board's own schedule table.
    return static_cast<const BattleBoardScheduleInfo*>(RecentOrRecordedInfo());
}

std::vector<ActivityBoardKind::Cell> Manager::FirstCells() const {
    const auto* table = TableOf<DTBattleBoardActivityLevelInit>();
    return table ? CellsOf(table->activityLevelInitData1) : std::vector<ActivityBoardKind::Cell>();
}

void Manager::OnStart(const EditionRow& edition) {
    data.ClearPackMarks();
    // StartPhase looks its row up by infoID, so infoID has to be set first.
    data.infoID = RecentScheduleInfo()->infoID;
    StartPhase(1);
    // Index 0 makes the next call return the fixed first cost, 14 energy for a level 2 prop, so 14
    // is also what remains to be spent. The index then goes to 1, as one cost is drawn.
    data.energyIndex = 0;
    data.nextEnergyTotalAndAmount = GetNextEnergyCostVector2Int();
    data.restEnergyToGetANewProp = data.nextEnergyTotalAndAmount.x;
    data.energyIndex = 1;
    data.waitingPropIdList.assign(PropsAtStart, edition.basePropID);
    GameManager::Firebase->RecordMessageByEvent("DateBattle_Open",
                                                {{"ActivityID", data.activityID}});
}

void Manager::OnEnd() {
    // The queue and the pending drops are emptied here, so GetActivityNotClaimedRewardList has to
    // be asked before. hasBoughtPack is left as it is, and NormalPackCode still goes by it in a
    // later edition.
    data.infoID = -1;
    data.phaseID = data.recentHP = data.maxHP = data.rewardIndex = data.energyIndex = 0;
    data.nextEnergyTotalAndAmount = {};
    data.pendingHitRewardIDLsit.clear();
    data.waitingPropIdList.clear();
}

// ---- Waiting props

Vector2Int Manager::GetNextEnergyCostVector2Int() const {
    // Index 0 gives 14 energy for level 2, 1 and 2 give 28 for level 3, and from 3 on the cost is
    // drawn. Nothing is stored here: the caller has to hand the result and the new index to the
    // setters.
    if (data.energyIndex == 0) return {14, 2};
    if (data.energyIndex <= 2) return {28, 3};
    const EditionRow* edition = RecentActivityInfo();
    const EnergyCost cost = EnergyCost::Draw(edition ? edition->energyCostString : BuiltInCosts);
    return {cost.energy, cost.level};
}

void Manager::SetNextEnergyTotalAndAmount(Vector2Int costAndLevel) {
    data.nextEnergyTotalAndAmount = costAndLevel;
    Save();
}

void Manager::SetEnergyIndex(int costsDrawn) {
    data.energyIndex = costsDrawn;
    Save();
}

void Manager::SetRestEnergyToGetANewProp(int energy) {
    data.restEnergyToGetANewProp = energy;
    Save();
}

void Manager::AddActivityBoardNewPropToListTail(int propID, int times) {
    // insert takes an unsigned count, in which a negative number would become a huge one; the
    // lower bound of 0 prevents that.
    data.waitingPropIdList.insert(data.waitingPropIdList.end(),
                                  std::clamp(times, 0, MostPropsAtOnce), propID);
    Save();
}

void Manager::AddActivityBoardNewProp_DefaultID(int times) {
    if (RecentActivityInfo())
        AddActivityBoardNewPropToListTail(RecentScheduleInfo()->MainPropFirstID(), times);
}

void Manager::AddActivityBoardNewPropToListFront(int propID) {
    data.waitingPropIdList.insert(data.waitingPropIdList.begin(), propID);
    Save();
}

bool Manager::TakeWaiting(int propID) {
    const auto found = std::ranges::find(data.waitingPropIdList, propID);
    if (found == data.waitingPropIdList.end()) return false;
    data.waitingPropIdList.erase(found);
    Save();
    return true;
}

int Manager::GetNewPropNum() {
    return static_cast<int>(data.waitingPropIdList.size());
}

std::optional<MergeItemData> Manager::GetFirstNewProp() {
    if (data.waitingPropIdList.empty()) return std::nullopt;
    return MergeItemData::FromSinglePropID(data.waitingPropIdList.front());
}

void Manager::RemoveFirstNewProp() {
    // The first match for the front id is the front itself, so exactly that entry goes, even when
    // equal props wait behind it.
    if (!data.waitingPropIdList.empty()) TakeWaiting(data.waitingPropIdList.front());
}

// ---- The enemy

int Manager::PhaseID() const {
    return data.phaseID;
}

const BattleBoardActivityInfo* Manager::Phase() const {
    const auto* table = TableOf<DTBattleBoardActivityInfo>();
    // Phase 8, which follows the last one, gives null without a lookup, and IsBeaten reads that as
    // the end of the battle. A missing row has the same effect.
    return table && data.phaseID <= MAX_PHASE ? table->GetActivityInfo(data.infoID, data.phaseID)
                                              : nullptr;
}

bool Manager::IsBeaten() const {
    return !Phase();
}

void Manager::StartPhase(int phaseID) {
    data.phaseID = phaseID;
    data.recentHP = data.maxHP = Phase() ? Phase()->totalHP : -1;
    data.rewardIndex = 0;
    data.everShowEnterAnim = false;

    FirebaseComponent& analytics = *GameManager::Firebase;
    // After phase 7 this runs with 8: the completion is reported, and then a stage message with 8
    // as well.
    if (IsBeaten())
        analytics.RecordMessageByEvent("DateBattle_Completed", {{"ActivityID", data.activityID}});
    // Days are counted from 1: 30 hours after the start one full day has passed, so DayNum is 2.
    const std::int64_t elapsed =
        TimeUtil::GetRecentTimeStampInSeconds() - RecentScheduleInfo()->StartMomentTimeStamp();
    analytics.RecordMessageByEvent(
        "DateBattle_Stage",
        {{"StageNum", phaseID},
         {"ActivityID", data.activityID},
         {"DayNum", static_cast<int>(elapsed / TimeUtil::SECONDS_PER_DAY) + 1}});
}

bool Manager::TakeEnterAnim() {
    Save();
    return !std::exchange(data.everShowEnterAnim, true);
}

void Manager::DealDamage(int damage) {
    if (IsBeaten()) return;
    data.recentHP = std::max(data.recentHP - damage, 0);
    // Those of the hit before may still be dropping.
    AddAll(data.pendingHitRewardIDLsit, Phase()->PlaceholdersOfHit(data.rewardIndex++));
    Save();
}

std::vector<int> Manager::GetPendingHitRewardList() {
    Save();
    return std::exchange(data.pendingHitRewardIDLsit, {});
}

bool Manager::IsPhaseWon() const {
    // A phase without a row has -1 hit points and would pass the first test; IsBeaten keeps it
    // out.
    return data.recentHP <= 0 && !IsBeaten() && RecentScheduleInfo();
}

int Manager::GiftOfPhase() const {
    const Rewards& rewards = Phase()->FinalRewardItemDataList();
    return rewards.empty() ? 0 : rewards.front().itemID;
}

std::optional<int> Manager::TryEnterNextPhase() {
    if (!IsPhaseWon()) return std::nullopt;
    // The gift has to be read before StartPhase, after which Phase() is the next one or null.
    const int gift = GiftOfPhase();
    if (gift > 0) AddActivityBoardNewPropToListFront(gift);
    StartPhase(data.phaseID + 1);
    Save();
    return gift;
}

float Manager::GetActivityProgress() const {
    // Counts the finished phases: 0 in phase 1, 3/7 in phase 4, and 1 in phase 8, when the enemy
    // is beaten.
    return static_cast<float>(data.phaseID - 1) / MAX_PHASE;
}

// ---- The pack

int Manager::NormalPackCode() const {
    return data.hasBoughtPack ? 2 : 3;
}

void Manager::NotePack(int taken) {
    // The code is worked out before hasBoughtPack changes. For the first normal pack it is 3; with
    // the mark set first it would come out as 2. The sale offer stays 1 and leaves the mark alone.
    const int code = taken == 2 ? NormalPackCode() : taken;
    data.hasBoughtPack |= code >= 2;
    SetPackEverBought(code);
    if (code < 1 || !RecentScheduleInfo()) return;
    const auto product = static_cast<ProductNameType>(RecentScheduleInfo()->PackOf(code));
    GameManager::Firebase->RecordMessageByEvent("DateBattle_Purchase",
                                                {{"StageNum", data.phaseID},
                                                 {"PackageID", std::string(EnumName(product))},
                                                 {"ActivityID", data.activityID}});
}

Manager::Rewards Manager::FreePackCopy() const {
    const int offer = RecentScheduleInfo() && data.packEverBought > 0
                          ? RecentScheduleInfo()->PackOf(data.packEverBought)
                          : -1;
    const auto* catalogue = offer > 0 ? TableOf<DTShopPackageData>() : nullptr;
    const ShopPackageData* pack =
        catalogue ? catalogue->GetShopPackageData(static_cast<ProductNameType>(offer)) : nullptr;
    Rewards rewards = pack ? pack->GetRewardList() : Rewards();
    std::erase_if(rewards, [](const MergeItemData& item) { return item.IsSmallBoardMergeProp(); });
    return rewards;
}

// The waiting props, and what the last hit has won but not dropped yet.
std::vector<int> Manager::PropsToCome() const {
    std::vector<int> props = data.waitingPropIdList;
    if (const auto* edition = RecentScheduleInfo())
        for (const int placeholder : data.pendingHitRewardIDLsit)
            props.push_back(edition->TranslatePlaceHolderIDToRealMergePropDataID(placeholder));
    // Until TryEnterNextPhase runs, the gift of a won phase is not in the queue and is added here.
    // Afterwards it waits there and the new phase has its own hit points, so it counts once.
    if (IsPhaseWon() && GiftOfPhase() > 0) props.push_back(GiftOfPhase());
    return props;
}

Manager::Rewards Manager::GetActivityNotClaimedRewardList() {
    Settlement owed({.firstOwnID = FirstOwnProp, .lastOwnID = LastOwnProp, .paysAllOnBoard = true});
    owed.AddBoard(data.activityBoardInfoString);
    owed.Add(FreePackCopy());
    const std::vector<int> props = PropsToCome();
    owed.AddProps(props);
    for (const int propID : props) {
        const MergePropData* prop = TableOf<DTMergePropData>()->GetDataRow(propID, true);
        // A prop of this type that still waits has not been merged, so what merging it would give
        // is owed on top of the prop.
        if (!prop || prop->propType != PropType::BattleBoardRewardProp_121) continue;
        for (const MergeItemData& reward : prop->RewardWhenMergeList()) owed.AddCarried(reward);
    }
    return owed.Result();
}
