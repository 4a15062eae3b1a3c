// A present that cannot be refused. A figure brings it; at the event "effect" of its first clip the
// confetti flies, and then words, items and the one button appear.
#pragma once

#include <string>
#include <vector>

#include "tables/items/MergeItemData.h"
#include "ui/effects/TimedEffect.h"
#include "ui/popups/Popup.h"

class GroupAlpha;
class Particles;
class SimpleItemSlot;
class Skeleton;

class GiftPopup : public Popup {
public:
    Ref<DelayButton> confirmButton;
    std::vector<Ref<SimpleItemSlot>> itemSlots;
    // Each of these may be missing from the layout.
    Ref<Skeleton> skeleton;
    Ref<Particles> colourStripParticle, firecrackParticle1, firecrackParticle2;
    Ref<GroupAlpha> contentCanvasGroup;
    std::string skeletonIntroAnimationName = "active";
    std::string skeletonIdleAnimationName = "idle";
    std::string skeletonRewardEventName = "effect";
    HAS_FIELDS

    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

protected:
    virtual std::vector<MergeItemData> Rewards() const = 0;
    virtual void WriteGreeting() = 0;
    // Marks the gift as taken, credits it and presents it.
    virtual void Claim(const std::vector<MergeItemData>& rewards, Action<> presented) = 0;

private:
    void OnOpen(const Value& userData) final;
    void BringGift();
    void Celebrate();
    void FireAfter(float seconds, const Ref<Particles>& firecracker);
    void ShowContent(float fadeSeconds);
    void OnClaimButtonClicked();

    std::vector<MergeItemData> rewardList;
    TimedEffect colourStrips;
};
