/*
 * Shows one prize of the board and plays its states. OnInit fills one of two layouts by the number
 * of items, and SetCollected puts on the resting look at once. PlayPassAnim and PlayCollectedAnim
 * both drive bgSkeleton; the latter ends in SetCollected before it reports back.
 */
#include "events/rockparty/RockPartyRewardPoolSlot.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/draws/RockPartyItemSlot.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/flights/receivers/PunchGate.h"

FIELDS_OF(RockPartyRewardPoolSlot, oneItemSlots, twoItemSlots, itemGroup, bgSkeleton, collectedMark)

void RockPartyRewardPoolSlot::OnInit(const std::vector<MergeItemData>& items) {
    if (items.empty() || items.size() > 2)
        Log::Error("RockPartyRewardPoolSlot error : cant support {0} items", items.size());
    // Both layouts are filled on each call, the unfitting one with this empty list. With 0 or 3
    // items the error is logged and both get nothing.
    const std::vector<MergeItemData> none;
    RockPartyItemSlot::ShowPrize(oneItemSlots, items.size() == 1 ? items : none,
                                 RockPartyItemSlot::Place::Prize);
    RockPartyItemSlot::ShowPrize(twoItemSlots, items.size() == 2 ? items : none,
                                 RockPartyItemSlot::Place::Prize);
}

void RockPartyRewardPoolSlot::SetCollected(bool collected) {
    bgSkeleton->GetObject().SetActive(!collected);
    itemGroup->alpha = collected ? 0.5f : 1;
    collectedMark->SetActive(collected);
    bgSkeleton->PlayClip("idle", true);
}

void RockPartyRewardPoolSlot::PlayPassAnim(float timeScale) {
    bgSkeleton->SetSpeed(timeScale);
    SoundExtension::PlayAudio("SFX_RockParty_Spin");
    PlayThenLoop(*bgSkeleton, "acitve", "idle");
}

void RockPartyRewardPoolSlot::PlayCollectedAnim(Particles& effect, Action<> onComplete) {
    Motion::Scale(*this, 0.8f, 0.1f).Delay(0.1f).Loops(2, Loop::Yoyo);
    SoundExtension::PlayAudio("SFX_shopBuySuccess");
    effect.GetTransform().SetPosition(GetTransform().GetPosition());
    PlayEffect(&effect);
    // PlayPassAnim may have left another speed on the same skeleton.
    bgSkeleton->SetSpeed(1);
    // The callback keeps its own copy of onComplete, as it runs after this call has returned. The
    // slot already looks collected when the caller hears of it.
    bgSkeleton->PlayClip("stop").OnComplete(On(this, [=, this] {
        SetCollected(true);
        onComplete();
    }));
}

void RockPartyRewardPoolSlot::OnRelease() {
    for (auto& slot : oneItemSlots) slot->OnRelease();
    for (auto& slot : twoItemSlots) slot->OnRelease();
}
