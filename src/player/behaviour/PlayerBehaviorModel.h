// Reads and changes what the game remembers of how the player plays. Lower floors reach it as
// BehaviourRecords, most features through GameManager::PlayerData, which has the same operations.
//
// Sources by chapter: PlayerBehaviorModel.cpp (days and versions), ...Shop.cpp, ...TaskPass.cpp,
// ...Login.cpp (sign-in, welcome packs), ...Gifts.cpp, ...Ads.cpp (bubbles, rewarded ads, payers).
#pragma once

#include "player/behaviour/PlayerBehaviorModelData.h"
#include "player/fronts/BehaviourRecords.h"

// The state lives in Data, split by chapter into LoginData, ShopData, TaskPassData, BubbleData and
// others. The inline setters mostly write through Change, and counters through Add, which itself
// ends in Change. A getter that is not const may alter Data before it answers, so calling one is
// not a mere look. Methods marked override can be reached through a base class; the others need
// this class itself.
class PlayerBehaviorModel : public BaseModel<PlayerBehaviorModel, PlayerBehaviorModelData>,
                            public BehaviourRecords {
public:
    // ---- Days and versions

    void Refresh() override;
    bool IsDateTrusted() const override;
    // Learns from afar which versions are too old: "1.2.0|1.1.5", the first to be warned of, the
    // second to be refused.
    void TryUpdateRemoteVersionInfo() override;
    // Takes the same text as the remote setting, so a warning or refusal can be tried without
    // Firebase. TryUpdateRemoteVersionInfo ends here as well, so both ways follow the same rules.
    void Debug_SetVersionInfo(const std::string& versions);
    void PrintVersionInfo() const;
    // 0 means no update is called for, 1 that the player is to be warned, 2 that the version is
    // refused. It is also 0 while either limit or the app's own version is unknown.
    int GetForceUpdateState() const override;

    bool GetEverWatchedIntroMovie() const override { return Data.LevelData.everWatchedIntroMovie; }
    // Takes a value, so the mark can be removed again as well as set.
    void RecordEverWatchedIntroMovie(bool watched) override {
        Change(Data.LevelData.everWatchedIntroMovie, watched);
    }
    bool IsEffectiveDisplayRate() const { return Data.RateData.IfHaveEffectiveRate; }
    // Takes no argument: it can set the mark but not clear it.
    void RecordEffectiveRate() override { Change(Data.RateData.IfHaveEffectiveRate, true); }
    // How often a version may ask for stars.
    static int OneVersionOpenRateCount();
    bool GetRemoteAddressableCacheCleaned() const override {
        return Data.remoteAddressableCacheCleaned;
    }
    void SetRemoteAddressableCacheCleaned() override {
        Change(Data.remoteAddressableCacheCleaned, true);
    }

    // ---- The board's shop: what is due is renewed first

    int GetDailyPropArea1BuyTimes(int slotIndex);
    int GetDailyPropArea2BuyTimes(int slotIndex);
    const std::vector<int>& GetDailyPropArea1IDArray();
    const std::vector<int>& GetDailyPropArea2IDArray();
    // Slot 0 of area 1 is the free one, and it is available while its count is 0. The question
    // goes through the getter, not straight to ShopData, so that a renewal that is due comes
    // before the answer.
    bool FreeDailyPropAvailable() override { return GetDailyPropArea1BuyTimes(0) == 0; }
    void RecordDailyPropBuy(int areaID, int slotID);
    // Reads the count as it stands and renews nothing, which is why it can be const while the
    // readers of the two areas are not.
    int GetManualRefreshArea2Times() const { return Data.ShopData.manualRefreshArea2Times; }
    // This counts a refresh and draws no new goods; ManualRefreshArea2PropIDArray is the call for
    // those.
    void AddManualRefreshArea2Times() { Add(Data.ShopData.manualRefreshArea2Times); }
    void ManualRefreshArea2PropIDArray();
    int GetNormalBarBuyTimes(int id) const;
    void AddNormalBarBuyTimes(int id);

    // ---- Energy that was bought, and offers of it

    int GetTodayBuyEnergyTimes() const override { return Data.ShopData.todyaBuyEnergyTimes; }
    void AddTodayBuyEnergyTimes() override { Add(Data.ShopData.todyaBuyEnergyTimes); }
    int GetTodayEndlessEnergyRewardIndex() const override {
        return Data.ShopData.todayEndlessEnergyRewardIndex;
    }
    // Moves on by one with no upper limit here, so whoever looks up a reward by this index must
    // check it against the number of rewards.
    void AddTodayEndlessEnergyRewardIndex() { Add(Data.ShopData.todayEndlessEnergyRewardIndex); }
    bool GetTodayUseEndlessRewardPanel() const override {
        return Data.ShopData.todayUseEndlessRewardPanel;
    }
    bool RecentHasPopEnergyEmptyPack(std::int64_t now) const override;
    std::int64_t GetLastPopEnergyEmptyPackPopupTimeStamp() const {
        return Data.ShopData.lastPopEnergyEmptyPackPopupTimeStamp;
    }
    // Notes when the pack was last shown. The end of its cooldown is a separate field that this
    // call leaves alone.
    void SetPopEnergyEmptyPackTimeStamp(std::int64_t now) override {
        Change(Data.ShopData.lastPopEnergyEmptyPackPopupTimeStamp, now);
    }
    std::int64_t GetEnergyEmptyPackPopupCoolDownOverTimeStamp() const {
        return Data.ShopData.energyEmptyPackPopupCoolDownOverTimeStamp;
    }
    // Expects the moment the wait is over, not its length: an offer at 1000 with a wait of 600
    // seconds is stored as 1600.
    void SetEnergyEmptyPackPopupCoolDownOverTimeStamp(std::int64_t end) override {
        Change(Data.ShopData.energyEmptyPackPopupCoolDownOverTimeStamp, end);
    }
    // The generator pack's last offer; Unix seconds.
    std::int64_t GetTurboPackEndTimeStamp() const { return Data.ShopData.turboPackEndTimeStamp; }
    // The end is stored as given and stays after it has passed, so a caller has to compare it with
    // the present time; a value other than 0 does not mean that the offer still runs.
    void SetTurboPackEndTimeStamp(std::int64_t end) {
        Change(Data.ShopData.turboPackEndTimeStamp, end);
    }
    bool GetTodayHaveJumpToShopFreePack() const override {
        return Data.ShopData.todayHaveJumpToShopFreePack;
    }
    void SetTodayHaveJumpToShopFreePack(bool jumped) override {
        Change(Data.ShopData.todayHaveJumpToShopFreePack, jumped);
    }
    bool GetTodayHaveTriggerMoreEnergyPack() const override {
        return Data.ShopData.todayHaveTriggerMoreEnergyPack;
    }
    void TriggerMoreEnergyPack(std::int64_t now) override;
    std::int64_t GetLastTimeUseUpAllBehaviourList() const override {
        return Data.activityPackData.lastTimeUseUpAllBehaviourListTimeStamp;
    }
    void SetLastTimeUseUpAllBehaviourList(std::int64_t now) override {
        Change(Data.activityPackData.lastTimeUseUpAllBehaviourListTimeStamp, now);
    }

    // ---- Task pass: the day's quests are drawn first where they are still missing

    bool CheckTaskPassShouldOpen();  // opens it if it is time; whether it did
    void ResumeTaskPass();           // where only a wrong date had ended it
    bool
    CheckNeedToPopPurchase();  // the pass is to be offered again, two levels after the last time
    int GetTaskPassRewardGroupID();
    // SetTaskPassAnimLevel changes this number alone, so it can differ from GetTaskPassLevel. Like
    // its neighbours it reads through TaskPass(), which may first draw quests and so cannot be
    // const.
    int GetTaskPassAnimLevel() { return TaskPass().taskPassAnimLevel; }
    int GetTaskPassLevel() { return TaskPass().taskPassLevel; }
    int GetTaskPassPoint() { return TaskPass().newTaskPassPoint; }  // toward the next level
    // The two purchases are separate flags, and setting one leaves the other as it was. To learn
    // whether the player bought either pass, ask for both.
    bool GetTaskPassHasPurchaseBP() { return TaskPass().hasPurchaseBP; }
    bool GetTaskPassHasPurchaseSuperBP() { return TaskPass().hasPurchaseSuperBP; }
    bool GetTargetTPLevelRewardClaimed(int level);
    bool GetTargetTPPremiuimLevelRewardClaimed(int level);
    // The reference leads to the stored list itself. Copy it if the numbers must stay the same
    // across calls that may draw new quests.
    const std::vector<int>& GetRecentTaskIDList() { return TaskPass().recentTaskIDList; }
    int GetTaskIDProgress(int taskID);
    bool GetTaskPassIsOpen() { return TaskPass().isOpen; }
    // Reads the field directly and not through TaskPass(), so asking for the end draws no quests.
    std::int64_t GetTaskPassEndTimestampInSecond() const {
        return Data.TaskPassData.endTimeStampInSecond;
    }
    bool GetTaskPassShouldEnd() const;
    void SetTaskPassAnimLevel(int level) { Change(Data.TaskPassData.taskPassAnimLevel, level); }
    void AddTaskPassPoint(int points);  // raises the level, too, when they suffice
    void SetTaskPassHasPurchaseBP(bool on) { Change(Data.TaskPassData.hasPurchaseBP, on); }
    void SetTaskPassHasPurchaseSuperBP(bool on) {
        Change(Data.TaskPassData.hasPurchaseSuperBP, on);
    }
    void SetTPRewardIsClaimed(int level);
    void SetTPPremiumRewardIsClaimed(int level);
    // For all quests of a type; `affected` is left as it was while no pass runs.
    void AddTPTaskTypeProgress(int taskType, int progress, std::vector<int>& affected);
    // Clears the open flag and nothing else: level, points, purchases and end time remain in Data.
    // Code that shows or rewards them has to ask GetTaskPassIsOpen, as leftover values do not
    // prove that a pass runs.
    void EndTaskPass() { Change(Data.TaskPassData.isOpen, false); }
    // Counts points that were earned when ten of today's were one.
    void TrySyncTaskPassPoint();
    void DEBUG_UpdateAllTaskPassTaskProgress(int progress);

    // ---- Days in the game

    int GetAccumulatedLoginDays() const { return Data.LoginData.accumulatedLoginDays; }
    int GetContinuousLoginDays() const { return Data.LoginData.continuousLoginDays; }
    bool NeedPopLogin();                 // today's sign-in was not claimed
    void RecordLogin(std::int64_t now);  // it was
    bool GetTodayHavePopedDailySignIn() const { return Data.LoginData.todayHavePopedDailySignIn; }
    // Written straight into Data, without Change or SaveToLocal, so this call does not itself ask
    // for a save. Its neighbours do otherwise; keep the difference in mind when copying one of
    // them.
    void RecordTodayHavePopedDailySignIn() { Data.LoginData.todayHavePopedDailySignIn = true; }
    int GetTodayEnterMainMenuTimes() const { return Data.LoginData.todayEnterMainMenuTimes; }
    // Replaces the count, where AddTodayEnterMainMenuTimes raises it by one. The new day's reset
    // puts it back to 0.
    void SetTodayEnterMainMenuTimes(int times) {
        Change(Data.LoginData.todayEnterMainMenuTimes, times);
    }
    void AddTodayEnterMainMenuTimes() override { Add(Data.LoginData.todayEnterMainMenuTimes); }
    // The field is a number in the save, and 1 alone counts as yes: a stored 2 would read as no.
    // SetReturnPlayerFlag writes 1 or 0.
    bool GetReturnPlayerFlag() const { return Data.LoginData.returnPlayerFlag == 1; }
    void SetReturnPlayerFlag(bool isBack) override {
        Change(Data.LoginData.returnPlayerFlag, isBack ? 1 : 0);
    }

    // ---- Welcome packs: the first for two days from level 5 on, then the second, which changes

    std::int64_t GetPlayerReachLv5TimeStamp() const {
        return Data.LoginData.playerReachLv5TimeStamp;
    }
    void RecordPlayerReachLv5TimeStamp();  // once
    bool NeedToShowWelcomePack() const;
    bool WelcomePackPart1Finished() const;
    bool NeedToShowWelcomePackPart2() const;
    std::int64_t GetWelcomePart2PackStartTime();
    ProductNameType GetWelcomePart2PackType();
    void RefreshPart2Pack();  // takes the next one, by how far the orders have come

    // Each variant has its own mark: a player who has seen the _NoDia offer still counts as not
    // having seen this one, and the other way round. Record the variant that was really on the
    // screen.
    bool GetWelcomePackHaveEverPopUp() const { return Data.LoginData.welcomePackHaveEverPopUp; }
    bool GetWelcomePackHaveEverPopUp_NoDia() const {
        return Data.LoginData.welcomePackHaveEverPopUp_NoDia;
    }
    bool GetPart2PackEverPopUp() const { return Data.LoginData.part2PackEverPopUp; }
    bool GetPart2PackEverPopUp_NoDia() const { return Data.LoginData.part2PackEverPopUp_NoDia; }
    void RecordWelcomePackHaveEverPopUp() { Change(Data.LoginData.welcomePackHaveEverPopUp, true); }
    void RecordWelcomePackHaveEverPopUp_NoDia() {
        Change(Data.LoginData.welcomePackHaveEverPopUp_NoDia, true);
    }
    // The first and the second pack are marked separately, so buying one says nothing about the
    // other. Neither mark is touched by the new day's reset.
    void RecordWelcomPackEverBought() { Change(Data.LoginData.welcomPackEverBought, true); }
    void RecordWelcomePack2EverBought() { Change(Data.LoginData.welcomePack2EverBought, true); }
    void RecordPart2PackEverPopUp() { Change(Data.LoginData.part2PackEverPopUp, true); }
    void RecordPart2PackEverPopUp_NoDia() { Change(Data.LoginData.part2PackEverPopUp_NoDia, true); }

    // ---- Seasonal packs

    bool GetSeasonalPackEverPopUp() const { return Data.LoginData.recentSeasonalPackEverPopUp; }
    bool GetSeasonalPackEverPopUp_NoDia() const {
        return Data.LoginData.recentSeasonalPackEverPopUp_NoDia;
    }
    // This mark outlives the day, as the reset does not clear it.
    void RecordSeasonalPackEverPopUp() { Change(Data.LoginData.recentSeasonalPackEverPopUp, true); }
    void RecordSeasonalPackEverPopUp_NoDia() {
        Change(Data.LoginData.recentSeasonalPackEverPopUp_NoDia, true);
    }
    bool GetDiamondExtraCardPackPoped() const { return Data.LoginData.diamondExtraCardPackPoped; }
    // The new day's reset clears this mark, so it holds the offer back for the day and not for
    // good, unlike the seasonal marks above.
    void RecordDiamondExtraCardPackPoped() {
        Change(Data.LoginData.diamondExtraCardPackPoped, true);
    }
    int GetMidsummerChainPackStatus() const { return Data.LoginData.midsummerChainPackStatus; }
    // The status is a count of purchases since the last reset: three purchases in a row take it
    // from 0 to 3. No upper limit is kept here.
    void RecordMidsummerChainPackBought() { Add(Data.LoginData.midsummerChainPackStatus); }
    void ResetMidsummerChainPack() { Change(Data.LoginData.midsummerChainPackStatus, 0); }

    // ---- Easter's gift boxes: one is free, the others open with an offer. Two runs follow each
    // other.

    std::int64_t GetEasterEggStartTimeStamp() const;
    std::int64_t GetEasterEggEndTimeStamp() const;
    // Easter and Christmas share this enum. It describes the whole offer, while GiftBox in
    // MergePlayerLoginData describes a single box, and the numbers do not match: 1 is OfferNow
    // here but Opened there.
    enum class GiftStatus { Nothing = 0, OfferNow = 1, Offered = 2, OfferAgain = 3, Over = 4 };
    // Over: boxes that could still be opened are to be handed out.
    GiftStatus GetEasterEggOptionalGiftStatus() const;
    // One GiftBox state for each box. Repair keeps the pool at three entries, so after loading the
    // positions 0, 1 and 2 exist. The reference shows later changes, too.
    const std::vector<int>& GetEasterEggOptionalGiftPool() const {
        return Data.LoginData.easterEggOptionalGiftPool;
    }
    // The rewards lie in a second pool beside the states, and the same index means the same box in
    // both.
    int GetEasterEggOptionalGiftReward(int index) const;
    int GetEasterEggOptionalGiftLevel() const { return Data.LoginData.easterEggOptionalGiftLevel; }
    void RecordEasterEggOptionalGiftFirstStrike(std::int64_t now);
    void RecordEasterEggOptionalGiftSecondStrike();
    void RecordEasterEggOptionalGiftOpened(int index);
    void RecordEasterEggOptionalGiftBought();
    // Both runs use one set of pools, one level and one strike time in Data, so what the first
    // leaves behind is what the second finds unless it is cleared in between.
    void CheckEasterEggFirstPartFinish();

    // ---- The gift boxes of Christmas 2024: Easter's rules, in one run.

    GiftStatus GetChristmasOptionalGiftStatus() const;
    // Christmas has pools, level and strike time of its own, so opening its boxes does not disturb
    // Easter's.
    const std::vector<int>& GetChristmasOptionalGiftPool() const {
        return Data.LoginData.christmasOptionalGiftPool;
    }
    std::int64_t GetChristmasOptionalGiftEndTime() const;
    int GetChristmasOptionalGiftReward(int index) const;
    int GetChristmasOptionalGiftLevel() const { return Data.LoginData.christmasOptionalGiftLevel; }
    void RecordChristmasOptionalGiftFirstStrike(std::int64_t now);
    void RecordChristmasOptionalGiftSecondStrike();
    void RecordChristmasOptionalGiftOpened(int index);
    void RecordChristmasOptionalGiftBought();

    // ---- Flags of packs that no screen offers today.

    int GetBlackFridayPackEverBought() const { return Data.LoginData.blackFridayPackEverBought; }
    // The field is a number in spite of its name, and any value is stored unchanged. The daily
    // reset leaves it alone but clears havePopBlackFridayPack.
    void SetBlackFridayPackEverBought(int value) {
        Change(Data.LoginData.blackFridayPackEverBought, value);
    }
    bool GetHavePopBlackFridayPack() const { return Data.LoginData.havePopBlackFridayPack; }
    void SetHavePopBlackFridayPack(bool value) {
        Change(Data.LoginData.havePopBlackFridayPack, value);
    }
    bool GetShoppingPackPoped() const { return Data.LoginData.shoppingPackPoped; }
    // Set for the day: the daily reset clears it, and the pack then counts as not yet shown.
    void RecordShoppingPackPoped() { Change(Data.LoginData.shoppingPackPoped, true); }
    bool GetMidsummerChainPackPoped() const { return Data.LoginData.midsummerChainPackPoped; }
    // This mark goes with the day, but midsummerChainPackStatus stays, so a new day does not take
    // the player back to the start of the chain.
    void RecordMidsummerChainPackPoped() { Change(Data.LoginData.midsummerChainPackPoped, true); }
    std::int64_t GetLastPopActivityPackTimeStamp() const {
        return Data.ShopData.lastPopActivityPackTimeStamp;
    }
    void SetLastPopActivityPackTimeStamp(std::int64_t value) {
        Change(Data.ShopData.lastPopActivityPackTimeStamp, value);
    }
    // Takes no time from the caller, unlike RecentHasPopEnergyEmptyPack, which is told what now
    // is.
    bool RecentHasPopActivityPack() const;  // within the last two hours
    int GetTodayActivityPackShowTimes() const {
        return Data.activityPackData.TodayActivityPackShowTimes;
    }
    // Stores the number it is given and does not add. To count one more showing, pass
    // GetTodayActivityPackShowTimes() + 1; passing 1 twice leaves the count at 1.
    void RecordTodayActivityPackShowTimes(int value) {
        Change(Data.activityPackData.TodayActivityPackShowTimes, value);
    }
    bool GetEverBoughtSpecialOfferPack() const {
        return Data.activityPackData.everBoughtSpecialOfferPack;
    }
    void RecordEverBoughtSpecialOfferPack(bool value) {
        Change(Data.activityPackData.everBoughtSpecialOfferPack, value);
    }
    bool GetEverFocusedOnEventBGItemInChangeImagePanel() const {
        return Data.activityPackData.everFocusedOnEventBGItemInChangeImagePanel;
    }
    void RecordEverFocusedOnEventBGItemInChangeImagePanel(bool value) {
        Change(Data.activityPackData.everFocusedOnEventBGItemInChangeImagePanel, value);
    }
    bool GetEverFocusedOnFirstTileItemInChangeImagePanel() const {
        return Data.activityPackData.everFocusedOnFirstTileItemInChangeImagePanel;
    }
    void RecordEverFocusedOnFirstTileItemInChangeImagePanel(bool value) {
        Change(Data.activityPackData.everFocusedOnFirstTileItemInChangeImagePanel, value);
    }
    int GetDailyPackAreaBuyTimes(int slotIndex);
    void RecordDailyPackBuy(int slotIndex);
    int GetGameToMapCountByDay() const { return Data.LevelData.GameToMapCountByDay; }
    void RecordGameToMapCountByDay() { Add(Data.LevelData.GameToMapCountByDay); }
    // True from the first recorded return to the map until the second. Call
    // RecordGameToMapCountByDay before asking: the count is 0 before the first return and gives
    // false, 1 gives true, 2 gives false again.
    bool IsFirstGameToMapByDay() const { return GetGameToMapCountByDay() == 1; }

    // ---- Energy since the first day

    void RecordAccumulatedStaminaConsumed(int num) override {
        Add(Data.LoginData.accumulatedStaminaConsumed, num);
    }
    void RecordNaturalStaminaRecover(int num) override {
        Add(Data.LoginData.naturalStaminaRecover, num);
    }
    void RecordRewardStamina(int num) override { Add(Data.LoginData.rewardStamina, num); }
    void RecordCollectableStamina(int num) override { Add(Data.LoginData.collectableStamina, num); }
    void RecordBubbleBreakStamina(int num) override { Add(Data.LoginData.bubbleBreakStamina, num); }
    // Sets the five totals directly and saves once at the end, in place of a separate Change for
    // each. A new total has to join the chain, or it would keep its old sum beside the fresh ones.
    void ResetStaminaStatistics() {
        MergePlayerLoginData& energy = Data.LoginData;
        energy.accumulatedStaminaConsumed = energy.naturalStaminaRecover = energy.rewardStamina =
            energy.collectableStamina = energy.bubbleBreakStamina = 0;
        SaveToLocal();
    }

    // ---- Bubbles

    static int GetBubbleCountLimitInterval() { return 1800; }  // seconds
    int GetBubbleCountSinceFirstBubbleSpawn() override;        // within that time
    // Raises the count and does not look at the clock. The limit in time belongs to
    // GetBubbleCountSinceFirstBubbleSpawn, which is not const, so read the count through that.
    void RecordBubbleGenerated() override { Add(Data.BubbleData.bubbleCountSinceFirstBubbleSpawn); }
    int GetCoinCountSinceFirstCoin() override;  // within an hour
    // Counts one coin per call, whatever the coin is worth, and leaves the hour to
    // GetCoinCountSinceFirstCoin.
    void RecordCoinCreatedFromBubble() override { Add(Data.BubbleData.coinCountSinceFirstCoin); }
    int GetTodayBubbleAdsBuyNum() const override { return Data.BubbleData.todayBubbleAdsBuyNum; }
    void RecordBubbleTodayAdsBuy() override { Add(Data.BubbleData.todayBubbleAdsBuyNum); }
    std::int64_t GetLastAdsBoxBubbleSpawnTimeStamp() const override {
        return Data.BubbleData.lastAdsBoxBubbleSpawnTimeStamp;
    }
    void SetLastAdsBoxBubbleSpawnTimeStamp(std::int64_t now) override {
        Change(Data.BubbleData.lastAdsBoxBubbleSpawnTimeStamp, now);
    }
    int GetAccumulatedBoxBubbleMergeTimes() const override {
        return Data.BubbleData.accumulatedBoxBubbleMergeTimes;
    }
    // Writes the number itself, so a caller can raise it or put it back to 0; nothing is added
    // here.
    void SetAccumulatedBoxBubbleMergeTimes(int times) override {
        Change(Data.BubbleData.accumulatedBoxBubbleMergeTimes, times);
    }
    // Adds the price and not the purchase: 20 and then 30 make 50. RecordRVWatchedToBuyBubble
    // beside it goes up by one for each ad.
    void RecordDiaSpentToBuyBubble(int num) { Add(Data.BubbleData.totalDiaSpentToBuyBubble, num); }
    void RecordRVWatchedToBuyBubble() { Add(Data.BubbleData.totalRVWatchedToBuyBubble); }
    // These bubbles have totals of their own. Record a purchase here or in
    // RecordDiaSpentToBuyBubble, not in both, or it counts twice.
    void RecordDiaSpentToBuyAdsBoxBubble(int num) {
        Add(Data.BubbleData.totalDiaSpentToBuyAdsBoxBubble, num);
    }
    void RecordRVWatchedToBuyAdsBoxBubble() {
        Add(Data.BubbleData.totalRVWatchedToBuyAdsBoxBubble);
    }

    // ---- Rewarded ads and the ads event

    int GetRVTimes(int RVType) const;
    void RecordRVTimes(int RVType);
    std::int64_t GetLastAdsActivityTimeStamp() const {
        return Data.RVData.lastAdsActivityTimeStamp;
    }
    void SetLastAdsActivityTimeStamp(std::int64_t now) {
        Change(Data.RVData.lastAdsActivityTimeStamp, now);
    }
    int GetAdsActivityClaimedIndex() const { return Data.RVData.adsActivityClaimedIndex; }
    void SetAdsActivityClaimedIndex(int index) {
        Change(Data.RVData.adsActivityClaimedIndex, index);
    }
    std::int64_t GetLastAdsActivityAutoPopTimeStamp() const {
        return Data.RVData.lastAdsActivityAutoPopTimeStamp;
    }
    // A different moment from SetLastAdsActivityTimeStamp; setting one does not move the other.
    void SetLastAdsActivityAutoPopTimeStamp(std::int64_t now) {
        Change(Data.RVData.lastAdsActivityAutoPopTimeStamp, now);
    }
    int GetAdsActivityClaimChance() const { return Data.RVData.adsActivityClaimChance; }
    void AddAdsActivityClaimChance() { Add(Data.RVData.adsActivityClaimChance); }
    // Writes the new total, while AddAdsActivityClaimChance gives one more. To use up one of five,
    // pass 4; passing 0 takes them all away.
    void SetAdsActivityClaimChance(int keys) { Change(Data.RVData.adsActivityClaimChance, keys); }

    // ---- When the player began to pay, which decides how many ads there are

    void RecordTopUpTime(std::int64_t now);           // the first one counts
    void RecordFirstMidRTopUpTime(std::int64_t now);  // likewise, for larger sums
    int GetDayNumPassedSinceFirstTopUp();
    int GetDayNumPassedSinceFirstMidRTopUp() const;
    // Settles, once, when a player of earlier versions first paid a larger sum.
    void MigrateRVLimitPaidTierMidRTimeStampIfNeeded();
    void TrySendRVLimitPaidTierSmallREvent();

protected:
    // Works on the data it is handed, not on the member Data, and is const, so it must not rely on
    // this model's current state. The limits are kept in the data types, next to the fields they
    // concern: a new field that needs one gets it there.
    void Repair(PlayerBehaviorModelData& data) const override { data.Repair(); }

private:
    // The way to the shop's data that renews what is due. Reading Data.ShopData directly gives the
    // values as they stand, which suits const getters but can show goods or counts from before the
    // renewal.
    PlayerShopData& Shop();
    // The same for the pass: quests still missing are drawn before the reference is returned.
    // Setters above write to Data.TaskPassData directly and so draw nothing.
    PlayerTaskPassData& TaskPass();
    // The count must be a field inside Data, since it is changed in place and stored through
    // Change. A plain sum of two ints would be undefined on overflow, hence AddSaturated.
    void Add(int& count, int num = 1);
};
