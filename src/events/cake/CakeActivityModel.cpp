/*
 * Keeps the state of a cake run that the shared staged-event model does not cover: the dog's stage
 * and rewards, the order of the drop queue, and a one-time item correction. The run's schedule and
 * the saved stage together pick a table row for the dog, and that row names the key it waits for.
 * Bringing the key moves the row's rewards into a saved list and advances the stage. Taps then
 * drain the list one prop at a time, and what is still in it counts as owed at settlement.
 */
#include "events/cake/CakeActivityModel.h"

#include <algorithm>
#include <array>

#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/kit/board/Settlement.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "merge/board/MergeComponentType.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"

const BoardEventTraits& CakeActivityModel::EventTraits() {
    // Built on the first call and shared by later ones. The constructor hands this object to the
    // base class, so it has to stay a static and not become a temporary. The shared boost starts
    // at schedule 29, one past the last schedule that BoostRules allows a timed boost, so the two
    // ranges never overlap.
    static const BoardEventTraits traits{
        .name = "Cake",
        .board = MergeComponentType::CakeBoard_7,
        .rows = 7,
        .columns = 7,
        .freedRows = 3,
        .configIDs = &PlayerActivityTier::CakeActivityConfigDictionary,
        .propType = MergeItemDataType::CakeBoardProp,
        .ownProps = {800001, 899999},
        .sideBoardProps = {801101, 900000},
        .itemID = MergeItemData::CAKE_ACTIVITY_ITEM,
        .scoreID = MergeItemData::CAKE_SCORE,
        .claimAllGift = MergeItemData::AccelerateItemData(1),
        .atlas = DynamicAtlasKey::CBAtlas,
        .receiver = ReceiverType::CakeActivityBoardMergeProp,
        .soundPrefix = "SFX_CB_",
        .events = {.stockChanged = CommonEventType::CakeActivityItemNumChange,
                   .collectionChanged = CommonEventType::CakeActivityCollectionStatusChanged,
                   .mainPropGot = CommonEventType::CakeBoardNewMainSeriesPropGot,
                   .scoreChanged = CommonEventType::CakeActivityScoreChange,
                   .scoreHit = CommonEventType::CakeBoardFlyObjectHit,
                   .boostBoxPlaced = CommonEventType::CakeActivityBoostRewardManuallyInit},
        .previewPopup = {ProcessType::CakeActivityPreviewPopup, 1361},
        .startPopup = {ProcessType::CakeActivityStartPopup, 1360},
        .endPopup = {ProcessType::CakeActivityEndPopup, 1362},
        .chestPanel = RewardPanelType::CakeActivityChestRewardPanel,
        .boostPanel = RewardPanelType::CakeActivityBoostRewardPanel,
        .sharedBoost = {1, 8005, LastScheduleWithTimedBoost + 1},
        .analytics = "Key",
        .milestones = {{801409, "deputy9"}}};
    return traits;
}

const DTCakeActivity& CakeActivityModel::Table() const {
    // Returned by reference, so CurrentDogInfo and the boost report can read the table without a
    // null check.
    return TableOrEmpty<DTCakeActivity>();
}

void CakeActivityModel::OnStart(const PlayerActivityTier& tier) {
    StagedEventModel::OnStart(tier);
    // The dog starts over with the run, and rewards left from the run before are dropped here.
    // itemNumBugFixed is not reset, because that correction is made once per save and not once per
    // run.
    Data.dogStage = 1;
    Data.dogPropNYGRL.clear();
    Data.flushAfterMoveDownFlag = false;
    Data.propsEverWatchedDesc.clear();
}

void CakeActivityModel::AddOwed(Settlement& owed, const Rewards& ofBook) const {
    // Rewards of a dog that was unlocked but not tapped empty exist only in this list, so without
    // this line the settlement would miss them. The list itself is left as it is.
    owed.AddProps(Data.dogPropNYGRL);
    StagedEventModel::AddOwed(owed, ofBook);
}

TimedBoost::Rules CakeActivityModel::BoostRules() const {
    return {.schedules = {1, LastScheduleWithTimedBoost},
            .isEnabled = OwnSchedule() && OwnSchedule()->EnableActivityBoost(),
            .isStrict = true};
}

void CakeActivityModel::SortQueue() {
    // The copy lets the method save only when the order really changed.
    const std::vector<int> before = Data.propInBubbleList;
    const int dog[] = {DogID()};
    // The order of the two lifts matters: the dog is lifted last so that it ends up ahead of the
    // converters.
    Queue().LiftAll(converterPropIDs);
    Queue().LiftLowest(dog);
    if (Data.propInBubbleList != before) Save();
}

bool CakeActivityModel::IsKeyOfCurrentStep(int propID) const {
    const EventUnlockInfo* step = CurrentUnlockInfo();
    // Without an unlock row for the current step no prop counts as its key.
    return step && step->unlockByProp == propID;
}

// ---- The dog

int CakeActivityModel::DogID() const {
    // Gives 0 when there is no schedule.
    return OwnSchedule() ? OwnSchedule()->dogID : 0;
}

const CakeActivityDogInfo* CakeActivityModel::CurrentDogInfo() const {
    // A row must match both the schedule's version and the saved stage, and the first match wins:
    // version 2 at stage 3 takes the row (2, 3) and ignores (1, 3). Null means there is no
    // schedule or no row for this stage, and callers then treat the dog as waiting for nothing.
    if (const CakeActivitySchedule* schedule = OwnSchedule())
        for (const CakeActivityDogInfo& row : Table().cakeActivityDogInfos)
            if (row.dogInfoVersion == schedule->dogInfoVersion && row.stage == Data.dogStage)
                return &row;
    return nullptr;
}

int CakeActivityModel::DogKeyID() const {
    const CakeActivityDogInfo* dog = CurrentDogInfo();
    return dog ? dog->keyID : -1;
}

void CakeActivityModel::UnlockDog() {
    const CakeActivityDogInfo* dog = CurrentDogInfo();
    // Without a row nothing is changed or saved.
    if (!dog) return;
    AddAll(Data.dogPropNYGRL, dog->RewardsInt());
    // From here on DogKeyID names the key of the next stage, although the rewards of this one are
    // still waiting. Code that asks for the key should therefore look at DogUnlocked first.
    Data.dogStage = dog->nextStage;
    Save();
}

int CakeActivityModel::DogPropNYGRLPop() {
    if (Data.dogPropNYGRL.empty()) return -1;
    const int propID = Data.dogPropNYGRL.front();
    Data.dogPropNYGRL.erase(Data.dogPropNYGRL.begin());
    // The prop has left the save before the caller gets it, so the caller must put it on the board
    // or in a queue.
    Save();
    return propID;
}

// ---- Repair and diagnosis

void CakeActivityModel::TryFixItemNumBug() {
    constexpr int FaultySchedule = 9;
    constexpr std::array ItemsByStage{0, 5, 25, 55, 110, 190, 295, 425};
    if (Data.itemNumBugFixed) return;
    // A negative stage turns into a huge number here and fails the size check below, so the table
    // is not read out of range.
    const auto stage = static_cast<std::size_t>(Data.stage);
    // The amount is looked up by the stage reached: stage 3 adds 55 items. Stages past the end of
    // the table add nothing.
    if (Data.recentScheduleID == FaultySchedule && stage < ItemsByStage.size())
        Data.itemNum = AddSaturated(Data.itemNum, ItemsByStage[stage]);
    // Set on both paths, so a save that had nothing to correct is not looked at again either.
    Change(Data.itemNumBugFixed, true);
}

void CakeActivityModel::DebugPrintActivityBoostConditions() {
    CakeActivityModel& cake = Instance();
    const TimedBoost boost = cake.Boost();
    std::vector<TimedBoost::Condition> conditions = boost.StartConditions();
    std::string report = "========== CakeActivity Boost Conditions ==========\n";
    // Computed before the extra conditions are appended, so "can start" covers the boost's own
    // start conditions and not the lines added below.
    report += Format("can start: {0}, ActivityBoostAvailable: {1}, BoostPoped: {2}\n",
                     std::ranges::all_of(conditions, &TimedBoost::Condition::holds),
                     boost.ActivityBoostAvailable(), boost.IsPoped());
    conditions.push_back({"the run has begun", cake.Data.activityStartTimeStamp > 0,
                          std::to_string(cake.Data.activityStartTimeStamp)});
    conditions.push_back({"the run has a boost config",
                          cake.Table().GetBoostConfig(cake.Data.currBoostConfigID) != nullptr,
                          std::to_string(cake.Data.currBoostConfigID)});
    conditions.push_back({"the step has an unlock row", cake.CurrentUnlockInfo() != nullptr});
    conditions.push_back({"the reward is still to be won", !cake.Data.boostRewardAlreadyClaimed});
    for (const std::string form : {"CakeActivityBoostPanel", "CakeActivityBoostRewardPanel"})
        conditions.push_back({form, AssetAddressUtils::IsReadyToLoad(form + cake.CurrentSuffix())});
    for (const auto& [name, holds, values] : conditions)
        report += Format("[{0}] {1}{2}{3}\n", holds ? "PASS" : "FAIL", name,
                         values.empty() ? "" : ": ", values);
    report += Format("now {0}\n==========", TimeUtil::GetRecentTimeStampInSeconds());
    Log::Write(GameFrameworkLogLevel::Info, report);
}
