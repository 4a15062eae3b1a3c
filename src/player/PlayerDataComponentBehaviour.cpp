// What the player did today and since the first day, and what was offered: all of it is kept by
// PlayerBehaviorModel.
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "services/remote/FirebaseComponent.h"

namespace {
PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}
}  // namespace

// ---- Daily records

bool PlayerDataComponent::GetEverWatchedIntroMovie() const {
    return Records().GetEverWatchedIntroMovie();
}
void PlayerDataComponent::RecordEverWatchedIntroMovie(bool watched) {
    Records().RecordEverWatchedIntroMovie(watched);
}
bool PlayerDataComponent::IsEffectiveDisplayRate() const {
    return Records().IsEffectiveDisplayRate();
}
void PlayerDataComponent::RecordEffectiveRate() {
    Records().RecordEffectiveRate();
}
bool PlayerDataComponent::NeedPopLogin() {
    return Records().NeedPopLogin();
}
void PlayerDataComponent::RecordLogin(std::int64_t now) {
    Records().RecordLogin(now);
}
int PlayerDataComponent::GetAccumulatedLoginDays() const {
    return Records().GetAccumulatedLoginDays();
}
int PlayerDataComponent::GetContinuousLoginDays() const {
    return Records().GetContinuousLoginDays();
}
bool PlayerDataComponent::GetTodayHavePopedDailySignIn() const {
    return Records().GetTodayHavePopedDailySignIn();
}
void PlayerDataComponent::RecordTodayHavePopedDailySignIn() {
    Records().RecordTodayHavePopedDailySignIn();
}
int PlayerDataComponent::GetTodayEnterMainMenuTimes() const {
    return Records().GetTodayEnterMainMenuTimes();
}
void PlayerDataComponent::SetTodayEnterMainMenuTimes(int times) {
    Records().SetTodayEnterMainMenuTimes(times);
}
bool PlayerDataComponent::GetReturnPlayerFlag() const {
    return Records().GetReturnPlayerFlag();
}
void PlayerDataComponent::SetReturnPlayerFlag(bool isBack) {
    Records().SetReturnPlayerFlag(isBack);
}

// ---- The board's shop

int PlayerDataComponent::GetDailyPropArea1BuyTimes(int slot) {
    return Records().GetDailyPropArea1BuyTimes(slot);
}
int PlayerDataComponent::GetDailyPropArea2BuyTimes(int slot) {
    return Records().GetDailyPropArea2BuyTimes(slot);
}
bool PlayerDataComponent::FreeDailyPropAvailable() {
    return Records().FreeDailyPropAvailable();
}
const std::vector<int>& PlayerDataComponent::GetDailyPropArea1IDArray() {
    return Records().GetDailyPropArea1IDArray();
}
const std::vector<int>& PlayerDataComponent::GetDailyPropArea2IDArray() {
    return Records().GetDailyPropArea2IDArray();
}
void PlayerDataComponent::RecordDailyPropBuy(int area, int slot) {
    Records().RecordDailyPropBuy(area, slot);
}
int PlayerDataComponent::GetManualRefreshArea2Times() const {
    return Records().GetManualRefreshArea2Times();
}
void PlayerDataComponent::AddManualRefreshArea2Times() {
    Records().AddManualRefreshArea2Times();
}
void PlayerDataComponent::ManualRefreshArea2PropIDArray() {
    Records().ManualRefreshArea2PropIDArray();
}
int PlayerDataComponent::GetNormalBarBuyTimes(int id) const {
    return Records().GetNormalBarBuyTimes(id);
}
void PlayerDataComponent::AddNormalBarBuyTimes(int id) {
    Records().AddNormalBarBuyTimes(id);
}

// ---- Energy that was bought, and offers of it

int PlayerDataComponent::GetTodayBuyEnergyTimes() const {
    return Records().GetTodayBuyEnergyTimes();
}
void PlayerDataComponent::AddTodayBuyEnergyTimes() {
    Records().AddTodayBuyEnergyTimes();
}
int PlayerDataComponent::GetTodayEndlessEnergyRewardIndex() const {
    return Records().GetTodayEndlessEnergyRewardIndex();
}
void PlayerDataComponent::AddTodayEndlessEnergyRewardIndex() {
    Records().AddTodayEndlessEnergyRewardIndex();
}
bool PlayerDataComponent::GetTodayUseEndlessRewardPanel() const {
    return Records().GetTodayUseEndlessRewardPanel();
}
bool PlayerDataComponent::RecentHasPopEnergyEmptyPack(std::int64_t now) const {
    return Records().RecentHasPopEnergyEmptyPack(now);
}
std::int64_t PlayerDataComponent::GetLastPopEnergyEmptyPackPopupTimeStamp() const {
    return Records().GetLastPopEnergyEmptyPackPopupTimeStamp();
}
void PlayerDataComponent::SetPopEnergyEmptyPackTimeStamp(std::int64_t now) {
    Records().SetPopEnergyEmptyPackTimeStamp(now);
}
std::int64_t PlayerDataComponent::GetEnergyEmptyPackPopupCoolDownOverTimeStamp() const {
    return Records().GetEnergyEmptyPackPopupCoolDownOverTimeStamp();
}
void PlayerDataComponent::SetEnergyEmptyPackPopupCoolDownOverTimeStamp(std::int64_t end) {
    Records().SetEnergyEmptyPackPopupCoolDownOverTimeStamp(end);
}
bool PlayerDataComponent::GetTodayHaveJumpToShopFreePack() const {
    return Records().GetTodayHaveJumpToShopFreePack();
}
void PlayerDataComponent::SetTodayHaveJumpToShopFreePack(bool jumped) {
    Records().SetTodayHaveJumpToShopFreePack(jumped);
}
bool PlayerDataComponent::GetTodayHaveTriggerMoreEnergyPack() const {
    return Records().GetTodayHaveTriggerMoreEnergyPack();
}
void PlayerDataComponent::TriggerMoreEnergyPack(std::int64_t now) {
    Records().TriggerMoreEnergyPack(now);
}

// ---- Task pass

int PlayerDataComponent::GetTaskPassRewardGroupID() {
    return Records().GetTaskPassRewardGroupID();
}
int PlayerDataComponent::GetTaskPassAnimLevel() {
    return Records().GetTaskPassAnimLevel();
}
void PlayerDataComponent::SetTaskPassAnimLevel(int level) {
    Records().SetTaskPassAnimLevel(level);
}
int PlayerDataComponent::GetTaskPassLevel() {
    return Records().GetTaskPassLevel();
}
int PlayerDataComponent::GetTaskPassPoint() {
    return Records().GetTaskPassPoint();
}
void PlayerDataComponent::AddTaskPassPoint(int points) {
    Records().AddTaskPassPoint(points);
}
void PlayerDataComponent::TrySyncTaskPassPoint() {
    Records().TrySyncTaskPassPoint();
}
bool PlayerDataComponent::GetTaskPassHasPurchaseBP() {
    return Records().GetTaskPassHasPurchaseBP();
}
void PlayerDataComponent::SetTaskPassHasPurchaseBP(bool on) {
    Records().SetTaskPassHasPurchaseBP(on);
}
bool PlayerDataComponent::GetTaskPassHasPurchaseSuperBP() {
    return Records().GetTaskPassHasPurchaseSuperBP();
}
void PlayerDataComponent::SetTaskPassHasPurchaseSuperBP(bool on) {
    Records().SetTaskPassHasPurchaseSuperBP(on);
}
bool PlayerDataComponent::GetTargetTPLevelRewardClaimed(int level) {
    return Records().GetTargetTPLevelRewardClaimed(level);
}
void PlayerDataComponent::SetTPRewardIsClaimed(int level) {
    Records().SetTPRewardIsClaimed(level);
}
bool PlayerDataComponent::GetTargetTPPremiuimLevelRewardClaimed(int level) {
    return Records().GetTargetTPPremiuimLevelRewardClaimed(level);
}
void PlayerDataComponent::SetTPPremiumRewardIsClaimed(int level) {
    Records().SetTPPremiumRewardIsClaimed(level);
}
const std::vector<int>& PlayerDataComponent::GetRecentTaskIDList() {
    return Records().GetRecentTaskIDList();
}
int PlayerDataComponent::GetTaskIDProgress(int taskID) {
    return Records().GetTaskIDProgress(taskID);
}
void PlayerDataComponent::AddTPTaskIDProgress(int taskType, int progress,
                                              std::vector<int>& affected) {
    Records().AddTPTaskTypeProgress(taskType, progress, affected);
}
bool PlayerDataComponent::GetTaskPassIsOpen() {
    return Records().GetTaskPassIsOpen();
}
std::int64_t PlayerDataComponent::GetTaskPassEndTimestampInSecond() const {
    return Records().GetTaskPassEndTimestampInSecond();
}
bool PlayerDataComponent::GetTaskPassShouldEnd() const {
    return Records().GetTaskPassShouldEnd();
}
void PlayerDataComponent::EndTaskPass() {
    if (GameManager::Firebase)
        GameManager::Firebase->RecordMessageByEvent(
            "TaskPass_Completed", {{"TaskNum", GetTaskPassLevel()},
                                   {"PeriodsID", Records().Data.TaskPassData.taskPassPeriodID}});
    Records().EndTaskPass();
}
bool PlayerDataComponent::GetIsTaskPassOpenMenuShown() const {
    return Records().Data.TaskPassData.isTaskPassOpenMenuShown;
}
void PlayerDataComponent::SetIsTaskPassOpenMenuShown(bool shown) {
    Records().Data.TaskPassData.isTaskPassOpenMenuShown = shown;
    Records().SaveToLocal();
}
bool PlayerDataComponent::GetIsTaskPassEveryDayTaskShown() const {
    return Records().Data.TaskPassData.isTaskPassEveryDayTaskShown;
}
void PlayerDataComponent::SetIsTaskPassEveryDayTaskShown(bool shown) {
    Records().Data.TaskPassData.isTaskPassEveryDayTaskShown = shown;
    Records().SaveToLocal();
}

// ---- Bubbles

int PlayerDataComponent::GetBubbleCountSinceFirstBubbleSpawn() {
    return Records().GetBubbleCountSinceFirstBubbleSpawn();
}
void PlayerDataComponent::RecordBubbleGenerated() {
    Records().RecordBubbleGenerated();
}
int PlayerDataComponent::GetCoinCountSinceFirstCoin() {
    return Records().GetCoinCountSinceFirstCoin();
}
void PlayerDataComponent::RecordCoinCreatedFromBubble() {
    Records().RecordCoinCreatedFromBubble();
}
int PlayerDataComponent::GetTodayBubbleAdsBuyNum() const {
    return Records().GetTodayBubbleAdsBuyNum();
}
void PlayerDataComponent::RecordBubbleTodayAdsBuy() {
    Records().RecordBubbleTodayAdsBuy();
}
std::int64_t PlayerDataComponent::GetLastAdsBoxBubbleSpawnTimeStamp() const {
    return Records().GetLastAdsBoxBubbleSpawnTimeStamp();
}
void PlayerDataComponent::SetLastAdsBoxBubbleSpawnTimeStamp(std::int64_t now) {
    Records().SetLastAdsBoxBubbleSpawnTimeStamp(now);
}
int PlayerDataComponent::GetAccumulatedBoxBubbleMergeTimes() const {
    return Records().GetAccumulatedBoxBubbleMergeTimes();
}
void PlayerDataComponent::SetAccumulatedBoxBubbleMergeTimes(int times) {
    Records().SetAccumulatedBoxBubbleMergeTimes(times);
}
void PlayerDataComponent::RecordDiaSpentToBuyBubble(int num) {
    Records().RecordDiaSpentToBuyBubble(num);
}
void PlayerDataComponent::RecordRVWatchedToBuyBubble() {
    Records().RecordRVWatchedToBuyBubble();
}
void PlayerDataComponent::RecordDiaSpentToBuyAdsBoxBubble(int num) {
    Records().RecordDiaSpentToBuyAdsBoxBubble(num);
}
void PlayerDataComponent::RecordRVWatchedToBuyAdsBoxBubble() {
    Records().RecordRVWatchedToBuyAdsBoxBubble();
}

// ---- Packs and gifts

std::int64_t PlayerDataComponent::GetPlayerReachLv5TimeStamp() const {
    return Records().GetPlayerReachLv5TimeStamp();
}
void PlayerDataComponent::RecordPlayerReachLv5TimeStamp() {
    Records().RecordPlayerReachLv5TimeStamp();
}
bool PlayerDataComponent::NeedToShowWelcomePack() const {
    return Records().NeedToShowWelcomePack();
}
bool PlayerDataComponent::NeedToShowWelcomePackPart2() const {
    return Records().NeedToShowWelcomePackPart2();
}
bool PlayerDataComponent::WelcomePackPart1Finished() const {
    return Records().WelcomePackPart1Finished();
}
std::int64_t PlayerDataComponent::GetWelcomePart2PackStartTime() {
    return Records().GetWelcomePart2PackStartTime();
}
ProductNameType PlayerDataComponent::GetWelcomePart2PackType() {
    return Records().GetWelcomePart2PackType();
}
bool PlayerDataComponent::GetWelcomePackHaveEverPopUp() const {
    return Records().GetWelcomePackHaveEverPopUp();
}
bool PlayerDataComponent::GetWelcomePackHaveEverPopUp_NoDia() const {
    return Records().GetWelcomePackHaveEverPopUp_NoDia();
}
bool PlayerDataComponent::GetPart2PackEverPopUp() const {
    return Records().GetPart2PackEverPopUp();
}
bool PlayerDataComponent::GetPart2PackEverPopUp_NoDia() const {
    return Records().GetPart2PackEverPopUp_NoDia();
}
void PlayerDataComponent::RecordWelcomePackHaveEverPopUp() {
    Records().RecordWelcomePackHaveEverPopUp();
}
void PlayerDataComponent::RecordWelcomePackHaveEverPopUp_NoDia() {
    Records().RecordWelcomePackHaveEverPopUp_NoDia();
}
void PlayerDataComponent::RecordWelcomPackEverBought() {
    Records().RecordWelcomPackEverBought();
}
void PlayerDataComponent::RecordWelcomePack2EverBought() {
    Records().RecordWelcomePack2EverBought();
}
void PlayerDataComponent::RecordPart2PackEverPopUp() {
    Records().RecordPart2PackEverPopUp();
}
void PlayerDataComponent::RecordPart2PackEverPopUp_NoDia() {
    Records().RecordPart2PackEverPopUp_NoDia();
}
void PlayerDataComponent::RecordSeasonalPackEverPopUp() {
    Records().RecordSeasonalPackEverPopUp();
}
void PlayerDataComponent::RecordSeasonalPackEverPopUp_NoDia() {
    Records().RecordSeasonalPackEverPopUp_NoDia();
}
const std::vector<int>& PlayerDataComponent::GetEasterEggOptionalGiftPool() const {
    return Records().GetEasterEggOptionalGiftPool();
}
int PlayerDataComponent::GetEasterEggOptionalGiftReward(int index) const {
    return Records().GetEasterEggOptionalGiftReward(index);
}
int PlayerDataComponent::GetEasterEggOptionalGiftLevel() const {
    return Records().GetEasterEggOptionalGiftLevel();
}
void PlayerDataComponent::RecordEasterEggOptionalGiftFirstStrike(std::int64_t now) {
    Records().RecordEasterEggOptionalGiftFirstStrike(now);
}
void PlayerDataComponent::RecordEasterEggOptionalGiftSecondStrike() {
    Records().RecordEasterEggOptionalGiftSecondStrike();
}
void PlayerDataComponent::RecordEasterEggOptionalGiftOpened(int index) {
    Records().RecordEasterEggOptionalGiftOpened(index);
}
void PlayerDataComponent::RecordEasterEggOptionalGiftBought() {
    Records().RecordEasterEggOptionalGiftBought();
}
void PlayerDataComponent::SetBlackFridayPackEverBought(int status) {
    Records().SetBlackFridayPackEverBought(status);
    GameManager::Event->Fire(CommonEventType::BlackFridayBuyStatusChange);
}
int PlayerDataComponent::GetMidsummerChainPackStatus() const {
    return Records().GetMidsummerChainPackStatus();
}
void PlayerDataComponent::RecordMidsummerChainPackBought() {
    Records().RecordMidsummerChainPackBought();
}
void PlayerDataComponent::ResetMidsummerChainPack() {
    Records().ResetMidsummerChainPack();
}
bool PlayerDataComponent::GetDiamondExtraCardPackPoped() const {
    return Records().GetDiamondExtraCardPackPoped();
}
void PlayerDataComponent::RecordDiamondExtraCardPackPoped() {
    Records().RecordDiamondExtraCardPackPoped();
}
