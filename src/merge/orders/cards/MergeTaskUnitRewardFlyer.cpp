/*
 * Sends a fixed set of icons from one point to a receiver's target, each growing in place and then
 * flying along its own arc. ShowReward first stops what is under way, then starts the icons with
 * rising delays; as all flights last equally long, they land in list order. The first landing
 * reports to the caller, and the last hides the whole object.
 */
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"

#include "engine/base/Chance.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/GameUtility.h"
#include "tables/items/MergeItemData.h"

FIELDS_OF(MergeTaskUnitRewardFlyer, icons)

namespace {
// In world units; up or down, and never flat.
float DrawArcHeight() {
    // A draw of 0.1 gives 0.05 + 0.05 = 0.1, and one near 0 still gives about 0.05 either way.
    const float draw = Chance::Range(-0.1f, 0.1f);
    return draw * 0.5f + (draw < 0 ? -0.05f : 0.05f);
}

Sequence Throw(Transform& icon, Vector2 start, Vector2 end, float delay, float reach) {
    icon.SetPosition(start);
    icon.SetScale(0);
    icon.GetObject().SetActive(true);
    // With a reach of 1.2 and the quadratic ease, part passes 1 after about 0.46 of the 0.5
    // seconds; the clamp holds the icon at the end for the rest.
    const auto move = [&icon, start, end, height = DrawArcHeight()](float part) {
        icon.SetPosition(GameUtility::Parabola(start, end, height, std::min(part, 1.0f)));
    };
    Sequence flight(icon);
    flight.Wait(delay)
        .Append(Motion::Scale(icon, 1, 0.5f).Ease(Ease::OutSine))
        .Append(Motion::Number(icon, 0, reach, 0.5f, On(icon, move)).Ease(Ease::InQuad));
    return flight;
}
}  // namespace

void MergeTaskUnitRewardFlyer::ShowReward(Vector2 startPos, IItemFlyReceiver& receiver,
                                          const MergeItemData& rewardItemData,
                                          Action<> onFinished) {
    Stop();
    if (icons.empty()) return onFinished();
    GetObject().SetActive(true);
    const Vector2 end = receiver.GetItemTargetPos(rewardItemData);
    float delay = 0;
    for (const Ref<Transform>& icon : icons) {
        delay += Chance::Range(0.05f, 0.1f);
        const auto land = [=, this, counter = ReceiverRef(&receiver)] {
            icon->GetObject().SetActive(false);
            // The receiver may be gone by the time an icon lands.
            if (counter) counter->OnFlyHit(rewardItemData);
            if (icon == icons.back()) GetObject().SetActive(false);
            if (icon == icons.front()) onFinished();
        };
        Throw(*icon, startPos, end, delay, Reach()).OnComplete(On(this, land));
    }
}

bool MergeTaskUnitRewardFlyer::IsFlying() const {
    return std::ranges::any_of(icons, [](const auto& icon) { return Motion::IsTweening(*icon); });
}

void MergeTaskUnitRewardFlyer::Stop() {
    for (const Ref<Transform>& icon : icons) {
        Motion::Kill(*icon);
        icon->GetObject().SetActive(false);
    }
    GetObject().SetActive(false);
}
