// The tombola's one-plus-one pack: the offer on the left unlocks the free part on the right.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class DelayButton;
class GroupAlpha;
class SceneObject;
class SimpleItemSlot;
class Skeleton;
class Text;

class LotteryWheelPackPanel : public Popup {
public:
    Ref<Skeleton> bgSkeleton, lockSkeletonOnFreeRewardButton;
    std::vector<Ref<SimpleItemSlot>> itemSlotsLeft, itemSlotsRight;
    Ref<SceneObject> noFreePartMark;
    Ref<DelayButton> purchaseButton, claimFreeRewardButton, claimFreeRewardButton_Locked;
    Ref<Text> priceText;
    Ref<GroupAlpha> cgLeft, cgRight;
    HAS_FIELDS

    void OnShowInit() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;

private:
    void ShowButtons(bool isPurchased);
    void OnGranted();
    void OpenLock();
    void ClaimFreePart();
};
