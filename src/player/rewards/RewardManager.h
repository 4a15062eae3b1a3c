// Every reward of the game goes through here. It belongs to the player as soon as it is credited;
// then a panel presents it and its icon flies to the counter that shows it. Whatever becomes of the
// showing, nothing is lost.
//
//   RewardManager& rewards = RewardManager::Instance();
//   rewards.AddNeedGetReward(box.rewards, "DecorationStarBox");
//   rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, false, On(this, &Box::Close));
//
// Sources by chapter: RewardCrediting.cpp, RewardShowing.cpp, RewardReceivers.cpp (where icons
// land), RewardFlights.cpp (icons without a panel).
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/core/ComponentSingleton.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "player/items/MergeItemData.h"
#include "tables/ProductNameType.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/fronts/RewardFront.h"

class FlyReward;
class RewardPanel;
class RewardPresentation;
class SimpleTopResourceBar;

class RewardManager : public ComponentSingleton<RewardManager>, public RewardFront {
public:
    RewardManager();
    ~RewardManager() override;
    void WhenCreated() override;
    void EachFrame() override;

    // ---- Crediting. `source` tells analytics where a reward comes from.

    // Credits and queues to be shown. In a list each reward stands for itself: one that fails is
    // logged, and the others are still credited.
    void AddNeedGetReward(const std::vector<MergeItemData>& rewards, const std::string& source);
    void AddNeedGetReward(const MergeItemData& reward, const std::string& source);
    void AddNeedGetReward(ProductNameType product);  // what a bought package holds
    // Credits alone.
    void AddRewardsWithoutAnim(const std::vector<MergeItemData>& rewards,
                               const std::string& source);
    void AddRewardWithoutAnim(const MergeItemData& reward, const std::string& source) override;
    void AddRewardWithoutAnim(const MergeItemData& reward, const std::string& source,
                              bool isSyncData);
    // Queues alone, for what a feature has credited itself.
    void AddAlreadyGrantedRewardPresentation(const MergeItemData& reward);
    // What each item does for its owner (CreditEffects.h). Counters are told at
    // once with `isSyncData`, otherwise when the shown reward is claimed.
    void SaveRewardData(const MergeItemData& reward, const std::string& source, bool isSyncData);
    int NeedGetRewardCount() const { return static_cast<int>(needGetRewardsList.size()); }

    // ---- Showing

    // Presents all that is queued. Without a panel the icons fly by themselves. Automatic: the
    // panel does not wait for the player. The actions run once the icons have landed, when they
    // start, and when the panel is there; each runs also when the panel cannot be shown. False,
    // with `onGetRewardComplete` run at once, when nothing is queued.
    bool ShowNeedGetRewards(RewardPanelType panelType, bool autoGetReward = false,
                            Action<> onGetRewardComplete = {}, Action<> onStartGetReward = {},
                            Action<> onCreatePanelSuccess = {}, bool mute = false);
    void ShowNeedGetRewards(RewardPanelType panelType, Action<> taken) override {
        ShowNeedGetRewards(panelType, false, std::move(taken));
    }
    // Run once when the next panel begins to show; take an action out when nothing was shown.
    ActionList onRewardPanelStartShow;
    // Before an automatic claim, in seconds. For the next showing only.
    float AutoGetRewardDelayTime = DefaultAutoGetRewardDelayTime;
    // While set, panels leave what is behind them bright.
    bool ForceHideRewardPanelBg = false;

    RewardPanel* CurrentRewardPanel() const;
    int GettingRewardCount() const;  // rewards that are being shown
    // Everything that the current showing needs has arrived.
    bool CheckLoadComplete() const;
    bool IsBusy() const override { return CurrentRewardPanel() || !CheckLoadComplete(); }
    bool IsPanelShown() const override { return CurrentRewardPanel(); }
    bool BlocksBoard() const;  // it takes no touches meanwhile

    // A feature offers to double its reward for an ad: the action credits it once more.
    void RegisterDoubleRewardAction(Action<> action) { doubleRewardAction = std::move(action); }
    void ClearDoubleRewardAction() { doubleRewardAction = nullptr; }
    void DoubleReward();

    // Ends all showings without a word to their callers. What was credited stays.
    void OnReset();

    // ---- Where icons land

    void RegisterItemFlyReceiver(IItemFlyReceiver& receiver) override;
    void UnregisterItemFlyReceiver(IItemFlyReceiver& receiver) override;
    void RegisterDefaultItemFlyReceiver(IItemFlyReceiver& receiver) override;
    void UnregisterDefaultItemFlyReceiver(IItemFlyReceiver& receiver) override;
    static ::ReceiverType ReceiverTypeOf(const MergeItemData& item);
    // None when nobody can receive it. Counters that are out of sight slide in.
    IItemFlyReceiver* GetReceiverByItemType(const MergeItemData& item);
    IItemFlyReceiver* GetLastItemReceiverByType(::ReceiverType type);
    IItemFlyReceiver* FindIItemFlyReceiverInDefaultReceiverList(::ReceiverType type) const;

    // Counters above all screens, for icons that would have nowhere to land.
    void PrepareSimpleTopResourceBar();
    void HideSimpleTopResourceBar();

    // ---- Icons without a panel. Positions are world points, one for each reward; a tag can hide
    // its icons while they fly.

    // To the props that wait beside the board.
    void SimpleFlyMergePropToAdditionalPropUnit(
        int propID, Vector2 start, const std::string& tag, int flyAnimType = 0,
        const std::string& assetName = "OnlyImageFlyReward");
    void FlyPropToGeneratorStorage(int propID, Vector2 start, float delay);
    void SimpleFlyDefaultReward(const std::vector<MergeItemData>& rewards,
                                const std::vector<Vector2>& starts, const std::string& tag,
                                float scaleRatio = 1);
    void FlyIcon(const MergeItemData& reward, Transform& from) override;
    // Upward and away, to no receiver.
    void SimpleFlyDefaultReward_UpAndFadeOut(const std::vector<MergeItemData>& rewards,
                                             const std::vector<Vector2>& starts,
                                             const std::string& tag);
    void HideSimpleFlyRewardWithTag(const std::string& tag);
    // Takes the icon back after so many seconds.
    void AddFlyRewardInfo(FlyReward& flyReward, float lifeTime, const std::string& tag);

private:
    friend class RewardPresentation;
    static constexpr float DefaultAutoGetRewardDelayTime = 0.2f;
    struct FlyRewardInfo {
        Ref<FlyReward> flyReward;
        float restLifeTime;
        std::string tag;
    };
    RewardPresentation* Current() const;
    // A showing that had a completion begins with a clean table.
    void ForgetQueue();
    void SpawnFlyReward(const std::string& name, Vector2 start, Action<FlyReward&> ready);
    void UpdateFlyRewards(float elapsed);

    std::vector<MergeItemData> needGetRewardsList;
    // The last one is current; earlier ones only let their icons land.
    std::vector<std::unique_ptr<RewardPresentation>> presentations;
    Action<> doubleRewardAction;
    std::vector<ReceiverRef> itemFlyReceivers, defaultItemFlyReceivers;
    Ref<SimpleTopResourceBar> simpleTopResourceBar;
    bool isBarLoading = false;
    std::vector<FlyRewardInfo> allFlyRewardInfoList;
};
