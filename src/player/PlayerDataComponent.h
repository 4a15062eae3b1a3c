// GameManager::PlayerData: the facade through which features read and change the player's saved
// state. The state itself is in the saved models.
//
// New code calls this class where it has the operation. Otherwise it calls the model that keeps the
// state, such as PlayerBehaviorModel, or the model's front where that stands in a higher layer. Add
// nothing here that only forwards.
//
// It also drives the save: it checks for a new game day, writes all changed models at the end of
// each frame, and syncs with the cloud at intervals and as the player leaves.
//
// Its sources are chapters, PlayerDataComponent....cpp: running, Purse (currencies and level),
// Profile (settings and portraits), Board (orders, storage, waiting props), Map (tutorial,
// decoration), Ads (payments), Behaviour (daily records, shop, task pass, bubbles, packs), and in
// rewards/ StarBoxes (star boxes, a finished area).
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/DateTime.h"
#include "engine/base/SlotMap.h"
#include "engine/base/SlotSet.h"
#include "framework/core/GameManager.h"

class PropSavedData;
struct MergeItemData;
enum class ProductNameType : std::int32_t;

class PlayerDataComponent : public GameFrameworkComponent {
public:
    void TakeSlot() override { GameManager::Take(GameManager::PlayerData, this); }
    void WhenCreated() override;
    void EachFrame() override;

    // ---- Running

    // Brings the records up to the present day. Called at the start and after a save import;
    // nothing is written before the first call.
    void Init();
    // Runs what each feature does when a new game day begins (Feature::OnNewDay).
    void NewDayEvent();
    void RefreshPlayerBehavior();
    std::string Debug_Get_accumulatedTimeForAutoSave() const;  // to the next cloud sync: "09:59"

    // Direct access to the preference store. Reading a date returns whether one is stored; dates
    // start in 2000.
    std::string GetString(const std::string& key, const std::string& fallback = "") const;
    void SetString(const std::string& key, const std::string& text);
    bool GetDateTime(const std::string& key, DateTime& date) const;
    void SetDateTime(const std::string& key, DateTime date);

    // ---- Currencies

    // The amounts that the player owns. Rules use these.
    int GetCoinNum() const;
    int GetDiamondNum() const;
    int GetEnergy() const;
    int GetMurmelCoin() const;
    // The amounts that the counters display. They lag behind while reward icons fly.
    int GetCurCoin() const;
    int GetCurDiamond() const;
    int GetCurEnergy() const;
    int GetCurMurmelCoin() const;

    // Return true when the amount was paid, and update the counters. An amount of 0 or less is
    // refused.
    bool UseCoin(int num);
    bool UseDiamond(int num);
    bool UseEnergy(int num);
    bool UseMurmelCoin(int num);

    // The caller updates the counters. With `skipTask` no quest counts the coins.
    void AddCoin(int num, bool skipTask = false);
    void AddDiamond(int num);
    enum class EnergySource { Other = 0, Recovery = 1, Reward = 2, Collected = 3, Bubble = 4 };
    void AddEnergy(int num, EnergySource source);
    void AddMurmelCoin(int num);
    // Credit at once, but the counters follow only at SyncAllItemData: for rewards that are still
    // being presented.
    void AddAdditionalCoin(int num);
    void AddAdditionalDiamond(int num);
    void AddAdditionalEnergy(int num);
    void AddAdditionalMurmelCoin(int num);
    // Ends a reward presentation: pending currencies, experience and props are added to the
    // display. A caller that still presents something may keep the counters or the props back.
    void SyncAllItemData(bool sendExpAndItemEvent = true,
                         bool syncExtraAdditionalPropAndSendEvent = true);

    int GetAccelerateItem() const;
    void SetAccelerateItem(int num);
    // Reports the player's first lack of diamonds, once.
    void RecordMessageForFirstDiamondNotEnough();

    // ---- Payments and ads

    // One purchase makes a paying player. Rewarded ads stay available.
    bool IsRemoveAds() const;
    void SetIsRemoveAds(bool on);
    bool IsUseMytarget() const;  // kept for a client of ads that the game does not have
    void SetIsUseMytarget(bool on);
    float GetIapValue2() const;  // the total spent, in dollars
    void SetIapValue2(float total);
    // Called after a paid offer was taken and the total was raised.
    void RecordIAP(std::int64_t time, float price);
    bool GetEverRecordFirstCharge() const;
    void SetEverRecordFirstCharge(bool on);

    // ---- Experience and level

    int GetExp() const;
    void SetExp(int exp);
    void AddAdditionalExp(int num);
    int GetLevel() const;  // computed from the experience
    // The level that the player has been shown. All other rules use this one.
    int GetAnimLevel() const;
    void SetAnimLevel(int level);
    void ExpandStorageCapacityByLevel();

    bool HaveLevelRewardToClaim() const;
    bool GetTargetLevelRewardIsClaimed(int level) const;
    void SetTargetLevelRewardIsClaimed(int level);
    bool GetTargetBPAreaIsBought(int startLevel) const;
    void SetTargetBPAreaIsBought(int startLevel);
    bool GetTargetLevelBPRewardIsClaimed(int level) const;
    void SetTargetLevelBPRewardIsClaimed(int level);
    int GetObservedBoxBreakLv() const;
    void SetObservedBoxBreakLv(int level);

    // ---- Profile and settings

    DateTime GetFirstDateTime() const;  // of the first login
    std::string GetPlayerName();        // "User007" until one is set
    void SetPlayerName(const std::string& name);
    bool GetRecordSetPlayerName() const;  // the name was set by the player or by a sign-in
    void RecordSetPlayerName();
    void SetPlayerNameByLogin(const std::string& displayName);  // unless one was set before
    int GetHeadPortrait();
    void SetHeadPortrait(int id);
    int GetHeadPortraitFrame();
    void SetHeadPortraitFrame(int id);
    bool UnlockPortraitIDContains(int id) const;
    bool PortraitRedPointIDContains(int id) const;
    void AddUnlockedPortraitID(int id);
    void RemoveAllPortraitRedPointIDOfType(int type);

    // Red dots: the first two are also on while a new portrait was not looked at.
    bool GetIsShowSettingRedPoint() const;
    void SetIsShowSettingRedPoint(bool on);
    bool GetIsShowHeadPortraitRedPoint() const;
    void SetIsShowHeadPortraitRedPoint(bool on);
    bool GetIsShowChangeImageRedPoint() const;
    void SetIsShowChangeImageRedPoint(bool on);
    bool GetIsShowChangeImageToggleRedPoint() const;
    void SetIsShowChangeImageToggleRedPoint(bool on);

    std::string GetLanguage() const;  // the name of a Language; empty before the first start
    void SetLanguage(const std::string& language);
    bool GetNewPlayer() const;
    void SetNewPlayer(bool on);
    bool GetHasOpenDebug() const;
    void SetHasOpenDebug(bool on);
    bool GetMusicMuted() const;
    void SetMusicMuted(bool on);
    bool GetAudioMuted() const;
    void SetAudioMuted(bool on);
    bool GetShakeMuted() const;
    void SetShakeMuted(bool on);
    bool GetIsHintDisabled() const;
    void SetIsHintDisabled(bool on);
    bool GetKidMode() const;
    void SetKidMode(bool on);
    int GetMusic() const;
    void SetMusic(int index);
    static constexpr const char* BGMBoard = "BGM_Board";
    static constexpr const char* BGM_Murmel = "BGM_Murmel";

    // ---- Orders and board

    bool ShowShopEntrance() const;              // after certain orders
    int GetOrderSingleWaveRewardIndex() const;  // the number of the order wave: the player's stage
    int GetOrderSingleWaveRewardProgress() const;
    int GetOrderMultiWaveRewardProgress() const;
    void SetOrderSingleWaveRewardIndexAndProgress(int index, int progress);
    void AddOrderMultiWaveRewardProgress();
    void ResetOrderMultiWaveRewardProgress();
    std::string GetCurrentMergeTaskIds() const;
    void SetCurrentMergeTaskIds(const std::string& ids);
    std::string GetFinishedMergeTaskIds() const;
    void SetFinishedMergeTaskIds(const std::string& ids);
    DateTime GetSavedEnergyDateTime()
        const;  // when recovery began; the minimum date when it is not running
    void SetSavedEnergyDateTime(DateTime start);
    int GetForceGenerateID(int seriesID);
    std::string GetSavedPropDistributedMap() const;
    void SetSavedPropDistributedMap(const std::string& map);
    void SetThreeNotificationTimeStamp(std::int64_t generator, std::int64_t cooking,
                                       std::int64_t chestOpen);
    bool GetEverShowedPleaseEnableNotificationMenu() const;
    void SetEverShowedPleaseEnableNotificationMenu(bool shown);

    // ---- Props that wait to be placed on the board

    bool CheckHasAdditionalPropId() const;
    std::vector<int> GetAllAdditionalPropIds() const;
    SlotSet<int> GetAllAdditionalPropIDHashset() const;
    std::vector<int> GetSortedWaitingPropList(std::vector<int>& counts) const;
    void AddAdditionalPropIdFirst(int propId);
    // Credits the prop now; it joins the queue at SyncAllItemData or when its icon lands.
    void AddExtraAdditionalPropID(int propId);
    void SyncSpecificExtraAdditionalPropID(const MergeItemData& item);
    void RemoveFirstPropWithID(int propId);
    void InitWaitingPropIdList();

    // ---- Storage

    bool TestSaveToStorageSpecialPage(int propID) const;
    std::vector<int> GetStorageIDList() const;  // 0 for an empty slot
    std::vector<std::string> GetStorageSaveDataList() const;
    int GetStorageRecentNum() const;
    int GetStorageCapacity() const;
    SlotSet<int> GetStorageSpecialPagePropIDSet() const;
    int GetDiaUnlockStorageSlotNum() const;
    int GetLevelUnlockStorageSlotNum() const;
    int GetNeedAnimateStorageSlotNum() const;
    void SavePropSaveDataOfTargetIndexBackToString(int index);
    void MarkLevelAndItemUnlockSlotAnimated();
    void AddPropToStorage(const PropSavedData& prop);
    bool SaveStorageSaveData(const std::vector<PropSavedData>& slots, int startIndex);
    void RemovePropFromStorage(int index);
    void ExpandStorageCapacityByDia();
    void ExpandStorageCapacityByItem();

    // ---- Prop book

    bool ShowIllustrationRedPoint() const;
    bool CheckPropHasGenerated(int propID) const;
    bool CheckPropHasClaimedIllustrationReward(int propID) const;
    bool SetPropHasGenerated(int propID);
    void ClearAllPropHasGeneratedIDList();
    bool SetPropHasClaimedIllustrationRewardList(int propID);
    void Debug_ResetAllIllustrationRewardClaimState();

    // ---- Tutorial, stories, decoration

    bool GetTargetGuideIsFinished(int guideID) const;
    void SetTargetGuideFinished(int guideID);
    void RestartTargetGuide(int guideID);
    bool GetTargetStoryIsFinished(int storyID) const;
    void SetTargetStoryIDFinished(int storyID);

    int GetDecorationAreaID() const;
    bool CheckTargetAreaIsComplete(int areaID) const;
    bool GetTargetAreaGetReward(int areaID) const;
    std::vector<std::string> GetNeedDownNameList(bool isContainNext, int addIndex) const;
    std::vector<std::string> GetNeedDownloadByMenu() const;
    bool GetInAreaCompleteAnim() const;
    void SetInAreaCompleteAnim(bool on);
    void AddStarTreasureBoxProgress();
    // After a decoration step: opens the star box if it is full, then goes on with the level-up.
    void CheckStarTreasureBoxRewardAndAreaFinished();
    // After many steps at once: all full boxes in one panel, which does not wait for the player.
    void CheckStarTreasureBoxRewardAndAreaFinished_OneClick();

    // What may follow a decoration step or an order: the level-up, then the end of the area.
    void CheckAndPopupRoyalPassMainMenu();
    void CheckNeedDecorationAreaFinishedAnim();

    // ---- Daily records

    bool GetEverWatchedIntroMovie() const;
    void RecordEverWatchedIntroMovie(bool watched);
    bool IsEffectiveDisplayRate() const;  // five stars in this version
    void RecordEffectiveRate();
    bool NeedPopLogin();                 // today's sign-in was not claimed
    void RecordLogin(std::int64_t now);  // marks today's sign-in as claimed
    int GetAccumulatedLoginDays() const;
    int GetContinuousLoginDays() const;
    bool GetTodayHavePopedDailySignIn() const;
    void RecordTodayHavePopedDailySignIn();
    int GetTodayEnterMainMenuTimes() const;
    void SetTodayEnterMainMenuTimes(int times);
    bool GetReturnPlayerFlag() const;  // back after more than six days
    void SetReturnPlayerFlag(bool isBack);

    // ---- The board's shop: two areas of props, the first renewed each day, the second more often

    int GetDailyPropArea1BuyTimes(int slot);
    int GetDailyPropArea2BuyTimes(int slot);
    bool FreeDailyPropAvailable();
    const std::vector<int>& GetDailyPropArea1IDArray();
    const std::vector<int>& GetDailyPropArea2IDArray();
    void RecordDailyPropBuy(int area, int slot);
    int GetManualRefreshArea2Times() const;
    void AddManualRefreshArea2Times();
    void ManualRefreshArea2PropIDArray();
    int GetNormalBarBuyTimes(int id) const;
    void AddNormalBarBuyTimes(int id);

    // ---- Energy that was bought, and offers of it

    int GetTodayBuyEnergyTimes() const;
    void AddTodayBuyEnergyTimes();
    int GetTodayEndlessEnergyRewardIndex() const;
    void AddTodayEndlessEnergyRewardIndex();
    bool GetTodayUseEndlessRewardPanel() const;
    bool RecentHasPopEnergyEmptyPack(std::int64_t now) const;
    std::int64_t GetLastPopEnergyEmptyPackPopupTimeStamp() const;
    void SetPopEnergyEmptyPackTimeStamp(std::int64_t now);
    std::int64_t GetEnergyEmptyPackPopupCoolDownOverTimeStamp() const;
    void SetEnergyEmptyPackPopupCoolDownOverTimeStamp(std::int64_t end);
    bool GetTodayHaveJumpToShopFreePack() const;
    void SetTodayHaveJumpToShopFreePack(bool jumped);
    bool GetTodayHaveTriggerMoreEnergyPack() const;
    void TriggerMoreEnergyPack(std::int64_t now);

    // ---- Task pass

    int GetTaskPassRewardGroupID();
    int GetTaskPassAnimLevel();  // the level last shown to the player
    void SetTaskPassAnimLevel(int level);
    int GetTaskPassLevel();
    int GetTaskPassPoint();  // toward the next level
    void AddTaskPassPoint(int points);
    void TrySyncTaskPassPoint();
    bool GetTaskPassHasPurchaseBP();
    void SetTaskPassHasPurchaseBP(bool on);
    bool GetTaskPassHasPurchaseSuperBP();
    void SetTaskPassHasPurchaseSuperBP(bool on);
    bool GetTargetTPLevelRewardClaimed(int level);
    void SetTPRewardIsClaimed(int level);
    bool GetTargetTPPremiuimLevelRewardClaimed(int level);
    void SetTPPremiumRewardIsClaimed(int level);
    const std::vector<int>& GetRecentTaskIDList();
    int GetTaskIDProgress(int taskID);
    void AddTPTaskIDProgress(int taskType, int progress, std::vector<int>& affected);
    bool GetTaskPassIsOpen();
    std::int64_t GetTaskPassEndTimestampInSecond() const;
    bool GetTaskPassShouldEnd() const;
    void EndTaskPass();
    bool GetIsTaskPassOpenMenuShown() const;
    void SetIsTaskPassOpenMenuShown(bool shown);
    bool GetIsTaskPassEveryDayTaskShown() const;
    void SetIsTaskPassEveryDayTaskShown(bool shown);

    // ---- Bubbles

    int GetBubbleCountSinceFirstBubbleSpawn();
    void RecordBubbleGenerated();
    int GetCoinCountSinceFirstCoin();
    void RecordCoinCreatedFromBubble();
    int GetTodayBubbleAdsBuyNum() const;
    void RecordBubbleTodayAdsBuy();
    std::int64_t GetLastAdsBoxBubbleSpawnTimeStamp() const;
    void SetLastAdsBoxBubbleSpawnTimeStamp(std::int64_t now);
    int GetAccumulatedBoxBubbleMergeTimes() const;
    void SetAccumulatedBoxBubbleMergeTimes(int times);
    void RecordDiaSpentToBuyBubble(int num);
    void RecordRVWatchedToBuyBubble();
    void RecordDiaSpentToBuyAdsBoxBubble(int num);
    void RecordRVWatchedToBuyAdsBoxBubble();

    // ---- Packs and gifts: what was shown and taken

    std::int64_t GetPlayerReachLv5TimeStamp() const;
    void RecordPlayerReachLv5TimeStamp();
    bool NeedToShowWelcomePack() const;
    bool NeedToShowWelcomePackPart2() const;
    bool WelcomePackPart1Finished() const;
    std::int64_t GetWelcomePart2PackStartTime();
    ProductNameType GetWelcomePart2PackType();
    bool GetWelcomePackHaveEverPopUp() const;
    bool GetWelcomePackHaveEverPopUp_NoDia() const;
    bool GetPart2PackEverPopUp() const;
    bool GetPart2PackEverPopUp_NoDia() const;
    void RecordWelcomePackHaveEverPopUp();
    void RecordWelcomePackHaveEverPopUp_NoDia();
    void RecordWelcomPackEverBought();
    void RecordWelcomePack2EverBought();
    void RecordPart2PackEverPopUp();
    void RecordPart2PackEverPopUp_NoDia();
    void RecordSeasonalPackEverPopUp();
    void RecordSeasonalPackEverPopUp_NoDia();
    const std::vector<int>& GetEasterEggOptionalGiftPool() const;
    int GetEasterEggOptionalGiftReward(int index) const;
    int GetEasterEggOptionalGiftLevel() const;
    void RecordEasterEggOptionalGiftFirstStrike(std::int64_t now);
    void RecordEasterEggOptionalGiftSecondStrike();
    void RecordEasterEggOptionalGiftOpened(int index);
    void RecordEasterEggOptionalGiftBought();
    void SetBlackFridayPackEverBought(int status);  // and fires BlackFridayBuyStatusChange
    int GetMidsummerChainPackStatus() const;
    void RecordMidsummerChainPackBought();
    void ResetMidsummerChainPack();
    bool GetDiamondExtraCardPackPoped() const;
    void RecordDiamondExtraCardPackPoped();

private:
    void Save();
    void OnLeaving();  // the game is put aside, or ends
    void CheckHeartBeat(double seconds);
    void CheckAutoSave(double seconds);

    bool isInit = false;
    double accumulatedTimeForAutoSave = 0;
};
