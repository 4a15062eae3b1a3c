// The card of one of the three days: claimed, today's, or still locked.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class Graphic;
class Image;
class SimpleItemSlot;
class Skeleton;

class ReturningPlayerPanelDayProp : public Component {
public:
    Ref<Image> blueBackImage, redBackImage;  // unlocked, locked
    std::vector<Ref<Graphic>> graphicToChangeColor;
    Colour normalTextColor, grayTextColor;
    Ref<Skeleton> lockSkeleton;
    Ref<Image> greenCheckImage;
    Ref<DelayButton> claimBtn;
    std::vector<Ref<SimpleItemSlot>> itemSlotList;
    HAS_FIELDS

    void Init(int claimedCount, int dayIndex, Action<> claim);
    void PlayLockUnlockAnimOnTodayState();
    void AnimateFromTodayStateToClaimedState();
    void AnimateFromLockedToUnlocked();
    void OnRelease();

private:
    // Greys the pictures and counts, or gives them their colours back.
    void Tint(bool isClaimed, float seconds);
};
