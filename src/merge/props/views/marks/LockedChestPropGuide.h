// The bubble over a locked chest that shows the key which it needs. It pops up at a tap, and goes
// by itself or at the next touch. Event boards derive bubbles with further pictures from it.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Transform.h"
#include "ui/widgets/ImageSlot.h"

class LockedChestPropGuide : public Component {
public:
    Ref<Image> keyPropImage;
    Ref<Transform> bubble;  // leaves for the board's front layer when it is first shown
    HAS_FIELDS

    virtual void OnInit(const MergeItemData& key);
    virtual void OnRelease();
    virtual void ResetImage(const MergeItemData& key);

    void ShowBubble();
    void HideBubble();
    bool IsBubbleShowing() const { return bubbleShowing; }

    void EachFrame() override;
    void WhenDestroyed() override { LockedChestPropGuide::OnRelease(); }

private:
    ImageSlot keyPicture;
    bool bubbleShowing = false;
    float bubbleProtectTime = -1;  // the touch that opened it must not close it
};

// The bubble of all boards but the cake event's. The crates of the colossal board need two keys.
class CommonLockedChestPropGuide : public LockedChestPropGuide {
public:
    Ref<Image> keyPropImage2;
    HAS_FIELDS

    void OnInit(const MergeItemData& key) override;
    void OnRelease() override;
    void ResetImage(const MergeItemData& key) override;

private:
    ImageSlot secondPicture;
};
