// Credits and presents every reward of the game. A reward belongs to the player as soon as it is
// credited; then a panel presents it and its icon flies to its counter. An interrupted presentation
// loses nothing.
//
//   RewardManager& rewards = RewardManager::Instance();
//   rewards.AddNeedGetReward(box.rewards, "DecorationStarBox");
//   rewards.ShowNeedGetRewards(RewardPanelType::DefaultRewardPanel, false, On(this, &Box::Close));
//
// Its sources are chapters, RewardManager....cpp: Crediting, Showing, Receivers (where icons land),
// Flights (icons without a panel).
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/core/ComponentSingleton.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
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

    // Credits rewards and queues them for presentation. An item that fails is logged, and the
    // others are still credited.
    void AddNeedGetReward(const std::vector<MergeItemData>& rewards, const std::string& source);
    void AddNeedGetReward(const MergeItemData& reward, const std::string& source);
    void AddNeedGetReward(ProductNameType product);  // what a bought package holds
    // Credits without a presentation.
    void AddRewardsWithoutAnim(const std::vector<MergeItemData>& rewards,
                               const std::string& source);
    void AddRewardWithoutAnim(const MergeItemData& reward, const std::string& source) override;
    void AddRewardWithoutAnim(const MergeItemData& reward, const std::string& source,
                              bool isSyncData);
    // Queues a presentation without crediting, for a reward that the feature has credited itself.
    void AddAlreadyGrantedRewardPresentation(const MergeItemData& reward);
    // Applies the item's credit effect (CreditEffects.h). Counters update at once with
    // `isSyncData`, otherwise when the presented reward is claimed.
    void SaveRewardData(const MergeItemData& reward, const std::string& source, bool isSyncData);
    int NeedGetRewardCount() const { return static_cast<int>(needGetRewardsList.size()); }
    const std::vector<MergeItemData>& GetQueuedRewards() const { return needGetRewardsList; }

    // ---- Showing

    // Presents all queued rewards. With the panel type None the icons fly at once; with
    // `autoGetReward` the panel does not wait for a tap. The callbacks run when the icons have
    // landed, when they take off, and when the panel exists; each runs even if the panel fails to
    // load. With an empty queue it runs `onGetRewardComplete` at once and returns false.
    bool ShowNeedGetRewards(RewardPanelType panelType, bool autoGetReward = false,
                            Action<> onGetRewardComplete = {}, Action<> onStartGetReward = {},
                            Action<> onCreatePanelSuccess = {}, bool mute = false);
    void ShowNeedGetRewards(RewardPanelType panelType, Action<> taken) override {
        ShowNeedGetRewards(panelType, false, std::move(taken));
    }
    // Run once when the next panel begins to show. Remove an action again if nothing was shown.
    ActionList onRewardPanelStartShow;
    // Before an automatic claim, in seconds. For the next showing only.
    float AutoGetRewardDelayTime = DefaultAutoGetRewardDelayTime;
    // While set, panels do not dim the background.
    bool ForceHideRewardPanelBg = false;

    RewardPanel* CurrentRewardPanel() const;
    int GettingRewardCount() const;  // rewards that are being shown
    // Whether all assets of the current presentation are loaded.
    bool CheckLoadComplete() const;
    bool IsBusy() const override { return CurrentRewardPanel() || !CheckLoadComplete(); }
    bool IsPanelShown() const override { return CurrentRewardPanel(); }
    // Boards ignore touches meanwhile: a finger on the panel would move what lies beneath.
    bool BlocksBoard() const;

    // A feature offers to double its reward for an ad: the action credits it once more. It belongs
    // to the next showing, and is gone with that.
    void RegisterDoubleRewardAction(Action<> action) { doubleRewardAction = std::move(action); }
    void ClearDoubleRewardAction() { doubleRewardAction = nullptr; }
    void DoubleReward();

    // Ends all presentations without running their callbacks. Credited rewards stay.
    void OnReset();

    // ---- Where icons land

    void RegisterItemFlyReceiver(IItemFlyReceiver& receiver) override;
    void UnregisterItemFlyReceiver(IItemFlyReceiver& receiver) override;
    void RegisterDefaultItemFlyReceiver(IItemFlyReceiver& receiver) override;
    void UnregisterDefaultItemFlyReceiver(IItemFlyReceiver& receiver) override;
    static ::ReceiverType ReceiverTypeOf(const MergeItemData& item);
    // Returns null when there is no receiver. Hidden counters slide in.
    IItemFlyReceiver* GetReceiverByItemType(const MergeItemData& item);
    IItemFlyReceiver* GetLastItemReceiverByType(::ReceiverType type);
    IItemFlyReceiver* FindIItemFlyReceiverInDefaultReceiverList(::ReceiverType type) const;

    // Counters above all screens, for icons that would have nowhere to land.
    void PrepareSimpleTopResourceBar();
    void HideSimpleTopResourceBar();

    // ---- Icons without a panel. Positions are world points, one for each reward; a tag can hide
    // its icons while they fly.

    // Flies to the queue of waiting props beside the board.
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
    // Returns the icon to its pool after `lifeTime` seconds.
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
    // Clears the queue and the one-time settings after a presentation.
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
