// One level in the list of a pass: the free reward on the left, the premium one on the right, and
// between them the road that fills when the level is reached.
#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Slider.h"
#include "offers/passes/columns/PooledColumn.h"
#include "tables/items/MergeItemData.h"

class DelayButton;
class ItemRow;
class Particles;
class SceneObject;
class Skeleton;
class Slider;
class Text;
class Transform;

class PassLevelColumn : public PassListColumn {
public:
    static constexpr float Height = 280;

    Ref<Text> indexText, indexText_Reached;
    Ref<Slider> processSlider;
    Ref<SceneObject> lastIndexGO;  // the end of the road, on the first level
    Ref<Transform> reachedMark;
    Ref<Particles> leftReachedEffect, reachedEffect, rightReachedEffect;
    Ref<Skeleton> lockSkeleton;  // over the premium reward
    Ref<ItemRow> leftItems, rightItems;
    // A tap on a reward's card claims it, too.
    Ref<DelayButton> leftRewardButton, rightRewardButton;
    Ref<DelayButton> leftRewardClaimButton, rightRewardClaimButton;
    Ref<SceneObject> leftGetImg, rightGetImg;
    Ref<SceneObject> rightCanClaimOrCanActivateEffect;  // optional; until the reward is claimed
    // Of the rewards' counts.
    Colour normalLeftTextColor, claimedLeftTextColor, normalRightTextColor, claimedRightTextColor;
    HAS_FIELDS

    float RefreshLayout(bool skipAnim) override;
    void OnRelease() override;
    bool CanClaim(bool premium) const {
        return IsReached() && (!premium || IsBought()) && !IsClaimed(premium);
    }

protected:
    void Fill(int number, bool isFirst, const std::vector<MergeItemData>& free,
              const std::vector<MergeItemData>& premium);

    virtual bool IsReached() const = 0;
    virtual bool IsBought() const = 0;
    virtual bool IsClaimed(bool premium) const = 0;
    virtual bool IsMenuBusy() const = 0;
    virtual void Claim(bool premium) = 0;
    virtual float ReachSeconds()
        const = 0;  // until the buttons of a level that was just reached come

private:
    void OnClaimClicked(bool premium);
    void PlayReached();
    void ShowClaimState(bool skipAnim);

    Tween reaching;
};

// Shows a lock that is shut, or lets it spring open.
void ShowPassLock(Skeleton& lock, bool isOpen, bool skipAnim);
// The same for a lock on a button, which is grey until then.
void ShowButtonLock(DelayButton& button, Skeleton& lock, bool isOpen, bool skipAnim);
