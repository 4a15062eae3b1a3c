// The rewards at the end of one line of the card: a free one, and one that the stage's pack unlocks.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Skeleton;
class UISingleItem;
struct MergeItemData;

class WC26FlipBingoLineRewardItem : public Component {
public:
    Ref<UISingleItem> rewardItem;
    Ref<SceneObject> checkMark, claimedMask;
    Ref<Image> hightLightMarkImg;
    Ref<Skeleton> lockSkeleton;  // only pack items have one
    HAS_FIELDS

    // Shows the first of them; hides the item when there is none.
    void Bind(const std::vector<MergeItemData>& rewards);
    void OnRelease();
    bool IsShown() const;
    void SetClaimed(bool claimed);
    void PlayLineHighlightPulse();
    // Unlocking leaves a lock alone that is springing open.
    void ApplyPackLocked(bool locked);
    void PlayUnlockAnim(float delay, Action<> onComplete);

private:
    bool isUnlocking = false;
};

class WC26FlipBingoLineRewardSlot : public Component {
public:
    Ref<WC26FlipBingoLineRewardItem> freeReward, packReward;
    HAS_FIELDS
    int lineId = 0;

    // With the rewards of the model's current stage.
    void Bind();
    // With `deferClaimVisual` a paid line looks unpaid, until PlayLineHighlight.
    void RefreshClaimedState(bool deferClaimVisual);
    void PlayLineHighlight();
};
