// Icons that show the picture of any item. It is out of sight until it is loaded; one that cannot
// be loaded counts as shown.
//
//   DefaultFlyReward     straight to its place, with its count
//   OnlyImageFlyReward   in an arc, without one; may show itself somewhere first
//   SimpleFlyReward      in an arc, showing whatever its layout shows
#pragma once

#include "ui/flights/FlyReward.h"
#include "ui/widgets/ImageSlot.h"

class Particles;
class Text;

class DefaultFlyReward : public FlyReward {
public:
    Ref<Image> rewardImage;
    Ref<Text> numText;
    Ref<SceneObject> rewardBgEffect;  // the glow of a reward panel
    Ref<Particles> doubleEffect;
    HAS_FIELDS

    bool mute = false;  // lands without a sound; for this use only

    std::string Name() const override { return "DefaultFlyReward"; }
    void OnInit(const MergeItemData& item, int rewardTypeCount, bool autoGetReward,
                RewardArea* rewardArea) override;
    void OnShow(const Action<>& shown = {}) override;
    void OnHide(const Action<>& hidden = {}) override;
    void OnReset() override;
    void OnRelease() override;
    void DoubleRefreshAmountText() override;
    void RefreshAmountText() override;
    void ShowAmountText() override;
    void HideAmountText() override;
    void ShowRewardBgEffect() override;
    void HideRewardBgEffect() override;
    bool CheckInitCompleted() const override { return picture.IsDone(); }

    // Loads the item's picture, in the size and place that suit a reward.
    void InitRewardImage();
    void SetRewardImagePerfectSize();

protected:
    Routine Fly(std::shared_ptr<Landing> landing) override;

private:
    ImageSlot picture;
};

// In an arc to a receiver, which may move meanwhile.
class ArcFlyReward : public FlyReward {
public:
    void OnShow(const Action<>& shown = {}) override;

protected:
    Routine Fly(std::shared_ptr<Landing> landing) override;
    // Shows itself somewhere before it leaves.
    virtual Ref<Transform> DisplayPlace() const { return {}; }
};

class OnlyImageFlyReward : public ArcFlyReward {
public:
    Ref<Image> rewardImage;
    Ref<Transform> displayPosRef;
    HAS_FIELDS

    // 1: shows itself at displayPosRef first. Set it after OnInit.
    int flyAnimType = 0;

    std::string Name() const override { return "OnlyImageFlyReward"; }
    void OnInit(const MergeItemData& item, int rewardTypeCount, bool autoGetReward,
                RewardArea* rewardArea) override;
    void OnReset() override;
    void OnRelease() override;
    bool CheckInitCompleted() const override { return picture.IsDone(); }
    // Runs once the picture is there, at once if it is. A new use forgets it.
    void WhenImageReady(Action<> ready);

protected:
    Ref<Transform> DisplayPlace() const override;

private:
    ImageSlot picture;
    ActionList imageReadyCallback;
};

class SimpleFlyReward : public ArcFlyReward {
public:
    std::string overRideName = "SimpleFlyReward";  // several layouts share the kind
    HAS_FIELDS
    std::string Name() const override { return overRideName; }
};
