/*
 * Keeps the saved state of a single boost and moves it from start through its steps to success or
 * failure. An end time of 0 means that no boost is waiting to be settled; the config id and steps
 * outlive the end, so that the panel can still show a won boost. Success and failure both pass
 * through EndAndRest, which sets the cooldown and saves. Statuses are told only after the data is
 * changed, because listeners read the model again.
 */
#include "events/boardboost/SmallBoardBoostV2Model.h"

#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/RepairBounds.h"
#include "plugins/BoardBehaviours.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF(SmallBoardBoostV2ModelData, currentEndTimeStamp, todayTriggerChance, coolDownDic,
          currentConfigID, lastStepShown, currstep)

namespace {
constexpr int MostSteps = 2;

void TellStatus(Values arguments) {
    GameManager::Event->FireNow(CommonEventType::SmallBoardBoostV2StatusChange,
                                std::move(arguments));
}

Json::Object Describe(const SmallBoardBoostV2Config& config) {
    return {{"Singlewave", GameManager::PlayerData->GetOrderSingleWaveRewardIndex()},
            {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()},
            {"configID", config.configID}};
}

void RecordGoalCompleted(const char* event, const SmallBoardBoostV2Config& config, int level) {
    Json::Object parameters = Describe(config);
    parameters.push_back({"PropID", config.PropOfLevel(level)});
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}
}  // namespace

std::optional<SmallBoardBoostV2Status> SmallBoardBoostV2Status::Of(const CommonEventArgs& event) {
    if (event.Type != CommonEventType::SmallBoardBoostV2StatusChange) return std::nullopt;
    SmallBoardBoostV2Status status;
    const Values& told = event.UserDatas;
    // A start sends no values, a failure only its result, and a success its result and the place
    // of the merge, so each is read only if it is there.
    if (!told.empty()) status.result = told[0].Or(SmallBoardBoostV2Result::Fail);
    if (told.size() > 1) status.place = told[1].Or(Ref<Transform>());
    return status;
}

void SmallBoardBoostV2Model::Repair(SmallBoardBoostV2ModelData& data) const {
    data.currentEndTimeStamp = BoundedMoment(data.currentEndTimeStamp);
    data.todayTriggerChance = std::clamp(data.todayTriggerChance, 0, DailyChance);
    // Saved steps are held to 0 to 2, the range that the panel has slots for; a stored 7 becomes
    // 2.
    data.currstep = std::clamp(data.currstep, 0, MostSteps);
    data.lastStepShown = std::clamp(data.lastStepShown, 0, MostSteps);
}

bool SmallBoardBoostV2Model::IsInBoost() const {
    // The end is exclusive: in the very second of the end time the boost is over, and an end time
    // of 0 counts as not running.
    return TimeUtil::GetRecentTimeStampInSeconds() < Data.currentEndTimeStamp;
}

bool SmallBoardBoostV2Model::IsCoolingDown(int configID) const {
    constexpr std::int64_t LongestRest = TimeUtil::SECONDS_PER_DAY;
    // A config that hasn't ended since the last Reset has no entry, and so isn't cooling down.
    const std::int64_t* until = Data.coolDownDic.Find(configID);
    return until && SecondsUntil(*until, LongestRest) > 0;
}

// Null when the table isn't there or has no row for the saved id. An answer here doesn't mean that
// a boost is running; ask IsInBoost for that.
const SmallBoardBoostV2Config* SmallBoardBoostV2Model::GetCurrConfig() const {
    const auto* table = TableOf<DTSmallBoardBoostV2>();
    return table ? table->GetConfig(Data.currentConfigID) : nullptr;
}

int SmallBoardBoostV2Model::GetCurrTargetPropID() const {
    const auto* config = GetCurrConfig();
    return config ? config->PropOfLevel(config->targetLevel) : -1;
}

int SmallBoardBoostV2Model::GetCurrTriggerPropID() const {
    const auto* config = GetCurrConfig();
    return config ? config->PropOfLevel(config->triggerLevel) : -1;
}

int SmallBoardBoostV2Model::GetCurrTargetPropLevel() const {
    const auto* config = GetCurrConfig();
    return config ? config->targetLevel : -1;
}

void SmallBoardBoostV2Model::StartBoost(int configID) {
    const auto* config = TableOf<DTSmallBoardBoostV2>()->GetConfig(configID);
    if (!config) return;
    Data.currentConfigID = configID;
    Data.currentEndTimeStamp = TimeUtil::GetRecentTimeStampInSeconds() + config->timeLimitInSeconds;
    // A start isn't refused here for want of a chance; the caller checks that. The test only keeps
    // the count from falling below 0.
    if (HasChanceToday()) --Data.todayTriggerChance;
    // Both go back together. A shown step left over from the boost before would make the panel
    // skip the new one's steps.
    Data.lastStepShown = Data.currstep = 0;
    SaveToLocal();
    TellStatus({});
    GameManager::Firebase->RecordMessageByEvent("SmallBroadGiftV2_Open", Describe(*config));
}

void SmallBoardBoostV2Model::OnBoostMerge(const MergedProp& merged, int configGroupID) {
    const auto* config = GetCurrConfig();
    // A merge on another host's board must not move this boost, so the group has to match as well
    // as the chain.
    if (!config || config->groupID != configGroupID) return;
    if (config->mainSeriesID != merged.propData->Series) return;

    // With trigger 5 and target 7, merging two of level 5 makes level 6, which is step 1; merging
    // two of level 6 makes the target and wins.
    const int resultLevel = merged.propData->Level + 1;
    if (resultLevel == config->targetLevel) return OnBoostSuccess(merged, *config);
    const int step = resultLevel - config->triggerLevel;
    // Progress only goes up: a second prop of level 6 is step 1 again and changes nothing, nor
    // does a result above the target.
    if (resultLevel > config->targetLevel || step <= Data.currstep) return;
    Change(Data.currstep, step);
    RecordGoalCompleted("SmallBroadGiftV2_Completed", *config, resultLevel);
}

void SmallBoardBoostV2Model::OnBoostSuccess(const MergedProp& merged,
                                            const SmallBoardBoostV2Config& config) {
    RewardManager::Instance().AddNeedGetReward(config.Reward(), "SmallBoardBoostV2");
    // This has to come before EndAndRest, which saves it. A boost of two steps can be won from
    // step 0 with a prop the player already held; it then jumps to 2 and the panel plays both
    // steps.
    Data.currstep = config.StepCount();
    EndAndRest(config.successCoolDownInSeconds);
    TellStatus({SmallBoardBoostV2Result::Success, merged.place});
    if (std::ranges::any_of(config.Reward(), [](auto& item) { return item.itemNum > 0; }))
        RecordGoalCompleted("SmallBroadGiftV2_TargetCompleted", config, config.targetLevel);
}

void SmallBoardBoostV2Model::OnBoostFail() {
    // Repeated or early calls do nothing: 0 means that the end was already settled, and a running
    // boost can't fail yet.
    if (Data.currentEndTimeStamp == 0 || IsInBoost()) return;
    const auto* config = GetCurrConfig();
    // Even if its config has left the table, the boost is ended, with no rest, so that it doesn't
    // stay unsettled.
    EndAndRest(config ? config->failCoolDownInSeconds : 0);
    TellStatus({SmallBoardBoostV2Result::Fail});
}

void SmallBoardBoostV2Model::EndAndRest(int coolDownSeconds) {
    // The end time is needed here before it is cleared below. For a boost due to end at 1000 with
    // a rest of 300, a win at 700 rests until 1300, which is 600 s from the win.
    Data.coolDownDic[Data.currentConfigID] = Data.currentEndTimeStamp + coolDownSeconds;
    Data.currentEndTimeStamp = 0;
    SaveToLocal();
}

void SmallBoardBoostV2Model::Reset() {
    // This drops the cooldowns, the config id and the steps along with the end time, so a new run
    // begins with nothing of the last one; only the daily chances are then filled up.
    Data = {};
    Data.todayTriggerChance = DailyChance;
    SaveToLocal();
}
