/*
 * Answers what the dress-up offers next by holding the rows of its table against the saved
 * progress, and moves that progress on. A chapter passes through Buy for each step,
 * CheckDressUpChapterFinish for the chest, AdvanceDataToNextArea to open the next one and
 * StartArea when the player begins it. Each stage relies on what the one before has saved. Rows
 * are handed out as pointers into the table, and some checks compare those addresses.
 */
#include "story/dressup/MurmelDressUpModel.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/GameEvents.h"
#include "map/decoration/DecorationModel.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/items/LazyItems.h"

namespace {
constexpr int LastArea = GameConfig::MaxMurmelDressUpArea;
constexpr const char* LastDayOfFormerPeriod = "2026/1/9";
}  // namespace

std::vector<MergeItemData> DressUpAreaData::RewardList() const {
    return ItemsOf(rewardString);
}

std::vector<MergeItemData> DressUpStepData::RewardItemDataList() const {
    return ItemsOf(rewardString);
}

void MurmelDressUpModel::Repair(MurmelDressUpModelData& data) const {
    // The newest chapter is repaired first because it is the upper bound of the other. If LastArea
    // is 2, a save with 5 and 4 becomes 2 and 2.
    data.recentAreaID = std::clamp(data.recentAreaID, 1, LastArea);
    data.operatingAreaID = std::clamp(data.operatingAreaID, 0, data.recentAreaID);
}

void MurmelDressUpModel::Report(const std::string& event, const std::string& idName, int id) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    Json::Object parameters{{"Singlewave", player.GetOrderSingleWaveRewardIndex()},
                            {"PlayerLevel", player.GetAnimLevel()}};
    if (!idName.empty()) parameters.emplace_back(idName, id);
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

// ---- Chapters

const DressUpAreaData* MurmelDressUpModel::GetDressUpArea(int areaID) {
    if (const auto* table = TableOf<DTMurmelDressUp>())
        for (const DressUpAreaData& area : table->dressupAreaData)
            if (area.ID == areaID) return &area;
    return nullptr;
}

std::string MurmelDressUpModel::GetAreaNameById(int areaID) {
    return "DressUpArea_" + std::to_string(areaID);
}

std::vector<std::string> MurmelDressUpModel::GetNeedDownloadByMenu() {
    std::vector<std::string> layouts;
    for (int areaID = 1; areaID <= LastArea; ++areaID) layouts.push_back(GetAreaNameById(areaID));
    return layouts;
}

int MurmelDressUpModel::GetDressUpOperatingAreaID() const {
    return Data.operatingAreaID > 0 ? Data.operatingAreaID : Data.recentAreaID;
}

void MurmelDressUpModel::StartArea(int areaID) {
    // Read through the getter, which turns 0 into the newest chapter. A first StartArea(1) thus
    // changes the field from 0 to 1 but fires no event, as the chapter on show stays the same.
    const int before = GetDressUpOperatingAreaID();
    Change(Data.finishedAreaStoryIntro, areaID);
    Change(Data.operatingAreaID, std::min(areaID, Data.recentAreaID));
    if (Data.operatingAreaID != before)
        GameManager::Event->Fire(ChangeMurmelAreaEventArgs{Data.operatingAreaID});
}

bool MurmelDressUpModel::CheckTargetAreaIsComplete(int areaID) const {
    const Steps steps = GetDressUpSteps(areaID);
    // Without rows both lists would be equal, and a missing table would make each chapter complete
    // and its chest due.
    return !steps.empty() && BoughtSteps(areaID) == steps;
}

bool MurmelDressUpModel::GetTargetAreaGetReward(int areaID) const {
    return Contains(Data.areaGetRewardList, areaID);
}

void MurmelDressUpModel::SetTargetAreaGetReward(int areaID, bool isPaid) {
    // Erased first, so that a chapter is never listed twice.
    std::erase(Data.areaGetRewardList, areaID);
    if (isPaid) Data.areaGetRewardList.push_back(areaID);
    SaveToLocal();
}

void MurmelDressUpModel::CheckDressUpChapterFinish(Action<bool> checked) {
    const DressUpAreaData* area = GetDressUpArea(Data.recentAreaID);
    if (!area || !CheckTargetAreaIsComplete(area->ID) || GetTargetAreaGetReward(area->ID))
        return checked(false);
    // Marked as paid and saved before anything is credited, so that another call while the panel
    // is open hears false and does not pay again.
    SetTargetAreaGetReward(area->ID, true);
    RewardManager& rewards = RewardManager::Instance();
    const auto credit = [area] {
        RewardManager::Instance().AddNeedGetReward(area->RewardList(), "DressUpStarBox");
    };
    credit();
    // Doubling runs the same credit a second time, so the chest is added once more. It has to be
    // registered before the panel is shown.
    rewards.RegisterDoubleRewardAction(Always(credit));
    rewards.ShowNeedGetRewards(RewardPanelType::MurmelDressUpChestRewardPanel,
                               Always([checked] { checked(true); }));
}

bool MurmelDressUpModel::AdvanceDataToNextArea() {
    if (Data.recentAreaID >= LastArea || !GetTargetAreaGetReward(Data.recentAreaID)) return false;
    Report("Dressup_ChapterCompleted", "ChapterID", Data.recentAreaID);
    // From 1 the newest chapter becomes 2, while the one being dressed is set to the old value, 1.
    // All steps of that chapter are bought, so no next step is offered until StartArea moves on.
    Data.operatingAreaID = Data.recentAreaID++;  // until the player starts the new one
    Data.needToShowDressUpChangeAreaAnim = true;
    SaveToLocal();
    GameManager::Event->Fire(ChangeDecorationAreaEventArgs{Data.recentAreaID});
    return true;
}

void MurmelDressUpModel::ResetProgress() {
    ClearPlayerPref();
    ClearData();
}

// ---- Steps

auto MurmelDressUpModel::GetDressUpSteps(int areaID) -> Steps {
    Steps steps;
    if (const auto* table = TableOf<DTMurmelDressUp>())
        for (const DressUpStepData& step : table->dressupStepData)
            if (step.areaID == areaID) steps.push_back(&step);
    return steps;
}

const DressUpStepData* MurmelDressUpModel::GetDressUpStep(int stepID) {
    if (const auto* table = TableOf<DTMurmelDressUp>())
        for (const DressUpStepData& step : table->dressupStepData)
            if (step.ID == stepID) return &step;
    Log::Error("GetDressUpStep failed inputID {0}", stepID);
    return nullptr;
}

const DressUpStepData* MurmelDressUpModel::GetTargetDecorationItem(int areaID, int position) {
    const Steps steps = GetDressUpSteps(areaID);
    return position >= 0 && position < std::ssize(steps) ? steps[position] : nullptr;
}

bool MurmelDressUpModel::GetTargetDecorationItemIsUnlocked(const DressUpStepData& step) const {
    // With step 3 bought last, step 4 that requires 3 is unlocked, step 5 that requires 4 is not,
    // and step 3 itself no longer is.
    return step.ID > Data.finishedDressUpStepID && step.requireID <= Data.finishedDressUpStepID;
}

auto MurmelDressUpModel::BoughtSteps(int areaID) const -> Steps {
    Steps steps = GetDressUpSteps(areaID);
    std::erase_if(steps, [this](auto* step) { return step->ID > Data.finishedDressUpStepID; });
    return steps;
}

const DressUpStepData* MurmelDressUpModel::GetNextDressUpStepDataInRecentArea() const {
    // Takes the first unbought row in table order. The rows of a chapter must rise by ID, since
    // buying one marks each lower ID as bought too.
    for (const DressUpStepData* step : GetDressUpSteps(GetDressUpOperatingAreaID()))
        if (step->ID > Data.finishedDressUpStepID) return step;
    return nullptr;
}

int MurmelDressUpModel::GetCanFinishStepNum() const {
    std::vector<int> prices;
    for (const DressUpStepData* step : GetDressUpSteps(GetDressUpOperatingAreaID()))
        if (step->ID > Data.finishedDressUpStepID) prices.push_back(step->tokenCost);
    return CountAffordable(prices, GameManager::PlayerData->GetMurmelCoin());
}

bool MurmelDressUpModel::Buy(const DressUpStepData& step) {
    // Compares addresses, so the caller must pass the table's own row and not a copy. A second
    // call for the same step is refused, because the next step has moved on by then.
    if (&step != GetNextDressUpStepDataInRecentArea()) return false;
    // The coins go first, and progress moves only if they could be spent. A free step skips the
    // payment.
    if (step.tokenCost > 0 && !GameManager::PlayerData->UseMurmelCoin(step.tokenCost)) return false;
    Change(Data.finishedDressUpStepID, step.ID);
    Report("Dressup_TaskCompleted", "TaskID", step.ID);
    return true;
}

// ---- The end of the former period

std::int64_t MurmelDressUpModel::GetFormerMurmelEndTimeStamp() {
    return TimeUtil::ParseConfigTimeStringOfYMDAsEndDay(LastDayOfFormerPeriod);
}

bool MurmelDressUpModel::IsFormerPeriodOver() {
    return TimeUtil::GetRecentTimeStampInSeconds() >= GetFormerMurmelEndTimeStamp();
}

void MurmelDressUpModel::InitIsNewPlayerFlag() {
    // Runs once per save, as the exchange sets the flag and returns its former value. Someone at
    // level 1 before the period's end is therefore not taken for a new player later. For a new
    // player the notice is marked as already shown.
    if (std::exchange(Data.hasFinished251209Init, true)) return;
    if (GameManager::PlayerData->GetAnimLevel() == 1 && IsFormerPeriodOver())
        Data.isNewPlayerAfterFormerMurmelEnd = Data.hasPopedNotifyOrCompensationPanel = true;
    SaveToLocal();
}
