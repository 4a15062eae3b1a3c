// One task of the board pass: what it asks, how far it is, and its free and its paid reward.
#pragma once

#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class DelayButton;
class EasyProgressBar;
class GroupAlpha;
class LocalizedText;
class Skeleton;
class Text;
class UISingleItem;
struct PassTask;

// The free or the paid reward of a task: out of reach, on a claim button, or taken.
class PassRewardCell : public Component {
public:
    Ref<UISingleItem> rewardItem, rewardItemOnBtn;
    Ref<GroupAlpha> rewardItemCG;
    Ref<SceneObject> claimedMark;
    Ref<DelayButton> claimBtn;
    HAS_FIELDS

    void OnInit(const MergeItemData& reward, Action<> claim);
    void Show(bool isComplete, bool isClaimed);
    void OnRelease();
};

class SmallBoardPassTaskUnit : public Component {
public:
    Ref<LocalizedText> taskContentLocale;
    Ref<Text> progressText;
    Ref<Image> taskContentImage;
    Ref<EasyProgressBar> progressBar;
    Ref<PassRewardCell> freeReward, paidReward;
    Ref<Skeleton> lockSkeleton;
    Ref<DelayButton> unfinishedButton;
    HAS_FIELDS

    // `claimed` hears of each reward that is taken.
    void OnInit(const PassTask& task, Action<SmallBoardPassTaskUnit&> claimed);
    void OnRelease();
    // Something can be taken here now.
    bool Available() const;
    void ClaimReward(bool free);
    // The pass was bought.
    void LockOff();

private:
    void ShowGoal(const PassTask& task);
    void ShowHint(const char* term) const;

    int taskIDCache = -1;
    ImageSlot goalPicture;
    Action<SmallBoardPassTaskUnit&> onClaimed;
};
