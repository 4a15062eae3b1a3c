// One showing of rewards, from the load of its panel to the landing of the last icon. The next one
// may begin before this one has ended; each ends only what is its own.
//
// Its caller hears of it in any case: without a panel, without icons, or when something hangs, it
// ends all the same, and the counters show what the player owns.
#pragma once

#include "engine/base/Action.h"
#include "framework/assets/ResourceManager.h"
#include "player/RewardPanelType.h"
#include "player/items/PendingItemPool.h"
#include "tables/items/MergeItemData.h"
#include "ui/MaskToken.h"

class RewardArea;
class RewardManager;
class RewardPanel;

class RewardPresentation : public Living {
public:
    struct Wishes {
        RewardPanelType panelType = RewardPanelType::None;
        bool autoGetReward = false;
        Action<> onGetRewardComplete, onStartGetReward, onCreatePanelSuccess;
        Action<> doubleReward;  // credits the rewards once more, after an ad
    };
    RewardPresentation(RewardManager& manager, Wishes wishes, std::vector<MergeItemData> rewards)
        : manager(manager), wishes(std::move(wishes)), rewards(std::move(rewards)) {}

    void Begin();
    void Update(float elapsed);
    // The next showing begins: rewards that are seen already are claimed, all others go along with
    // it. The caller need not wait any longer.
    void MakeWay();
    // Without a word to its caller.
    void Drop();
    void Double();

    bool IsOver() const { return stage == Stage::Over; }
    bool IsLoaded() const;
    bool IsSeen() const { return stage != Stage::Loading; }
    bool IsClaimed() const { return stage >= Stage::Claimed; }
    const std::vector<MergeItemData>& GetRewards() const { return rewards; }
    RewardPanel* GetPanel() const { return panel.Get(); }

private:
    enum class Stage { Loading, Shown, Claimed, Over };
    std::string PanelName() const;
    void OnPanelLoaded(SceneObject& object);
    void Prepare();
    void Show();
    void OnShown();
    void Claim();
    void Fly();
    void End();
    void GiveUp(const std::string& why);
    void Release();

    RewardManager& manager;
    Wishes wishes;
    std::vector<MergeItemData> rewards;
    std::vector<PendingItemPool::Unseen> unseen;  // until the icons take off
    Stage stage = Stage::Loading;
    float waited = 0;  // in this stage
    bool claimIsDue = false, isFlying = false;
    MaskToken loadingMask;
    AssetHandle panelHandle;
    Ref<RewardPanel> panel;
    Ref<RewardArea> area;
    Ref<SceneObject> ownArea;  // where the panel brings none
};
