// Icons of currencies. In a panel they show a big picture with its amount; when they are claimed it
// bursts into small turning ones, which fly to the counter one after another and carry a share
// each, while the amount rises and fades.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/flights/FlyReward.h"
#include "ui/flights/RotateIcon.h"

class Image;
class Particles;
class Text;

// What tells the kinds apart.
struct BurstKind {
    const char* name;                     // of the icon, its layout and its pool
    const char* smallIcon;                // likewise
    int most = 7;                         // small icons
    bool always = false;                  // always the most, also for small amounts
    void (*landed)(int share) = nullptr;  // tells the counters
    bool tellsCaller = true;              // runs the flight's completion
    bool onlyBigInPanels = false;         // flies without a big picture elsewhere
    bool looseDouble = false;             // a doubled amount reads "x 30"
    float smallScale = 0.35f;             // of a small icon on its way
};

class BurstFlight : public FlyReward {
public:
    explicit BurstFlight(const BurstKind& kind) : kind(kind) {}
    Ref<Image> rewardImage;
    Ref<Text> numText;   // "x50"
    Ref<Text> fadeText;  // "+50", which rises
    Ref<SceneObject> rewardBgEffect;
    Ref<Transform> resourceBody;  // the big picture
    Ref<Particles> doubleEffect;
    HAS_FIELDS

    std::string Name() const override { return kind.name; }
    void OnInit(const MergeItemData& item, int rewardTypeCount, bool autoGetReward,
                RewardArea* rewardArea) override;
    void OnShow(const Action<>& shown = {}) override;
    void OnHide(const Action<>& hidden = {}) override;
    void OnReset() override;
    void OnRelease() override;
    void DoubleRefreshAmountText() override;
    void RefreshAmountText() override;
    void HideAmountText() override;
    void ShowRewardBgEffect() override;
    void HideRewardBgEffect() override;

    int SmallIconCount(int amount) const;
    // What each of `count` small icons carries; the last one takes the rest.
    static int ShareOf(int amount, int count, int index);

protected:
    Routine Fly(std::shared_ptr<Landing> landing) override;
    // The big picture goes; answers how long the small ones wait for that.
    virtual float Burst();

private:
    void CallSmallIcons(int count);
    void GiveBackSmallIcons();
    void RaiseAmount();
    static constexpr float Interval = 0.04f;  // seconds from one small icon to the next
    void SendOff(int index, int count, const std::shared_ptr<Landing>& landing);

    const BurstKind& kind;
    Tween amountAppears;
    std::vector<Ref<RotateIcon>> smallIcons;
    int awaited = 0;  // asked of the pool, and neither here nor failed
};
