/*
 * Throws all icons of a chest out of one point at the same moment. OnShow waits `delayTime`, then
 * Spill puts each icon on `startPos`, hands it to ShootOut with its place, and reports back by a
 * timer rather than by the motions. Where an icon settles is up to the virtual
 * GetRewardLocalPosition.
 */
#include "rewards/panels/ChestRewardArea.h"

#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "rewards/panels/ChestScreens.h"
#include "ui/flights/FlyReward.h"

FIELDS_OF(ChestRewardArea, startPos, delayTime, deltaY)
FIELDS_OF_AFTER(DecorationChestRewardArea, ChestRewardArea, areaParent | MayBeMissing)

namespace {
constexpr float GrowTime = 0.15f, FlightTime = 0.2f, SettleTime = 0.2f;
constexpr float Overshoot = 35;
// Covers the 0.2 s out and 0.2 s back of ShootOut, with 0.2 s to spare; it has to stay longer than
// both together.
constexpr float SpillTime = 0.6f;

// Past its place and back to it.
void ShootOut(Transform& icon, Vector2 target) {
    const Vector2 scale = icon.GetScale();
    icon.SetScale(scale * 0.1f);
    Motion::Scale(icon, scale, GrowTime);
    const Vector2 way = target - icon.GetLocalPosition();
    // From (0, 0) to (0, 200) the icon first flies to (0, 235). One that is at its place already
    // gets no overshoot, as its length would divide by zero.
    const Vector2 beyond = way.Length() < 0.00001f ? Vector2() : way * (Overshoot / way.Length());
    Motion::MoveLocal(icon, target + beyond, FlightTime).OnComplete(On(&icon, [&icon, target] {
        Motion::MoveLocal(icon, target, SettleTime);
    }));
}
}  // namespace

void ChestRewardArea::OnShow(Action<> shown, float callbackOffset) {
    GameManager::Task->AddDelayTriggerTask(delayTime,
                                           On(&use, [=, this] { Spill(shown, callbackOffset); }));
}

void ChestRewardArea::Spill(const Action<>& shown, float callbackOffset) {
    for (int i = 0; const auto& icon : Icons()) {
        icon->GetTransform().SetPosition(startPos->GetPosition());
        icon->GetObject().SetActive(true);
        ShootOut(icon->GetTransform(), GetRewardLocalPosition(i++));
    }
    GameManager::Task->AddDelayTriggerTask(SpillTime + callbackOffset,
                                           On(&use, [shown] { shown(); }));
}

Vector2 ChestRewardArea::GetRewardLocalPosition(int index) const {
    return RewardArea::GetRewardLocalPosition(index) + Vector2(0, deltaY);
}

Vector2 DecorationChestRewardArea::GetRewardLocalPosition(int index) const {
    // Three icons need at least three children of `areaParent`, and three places within the third;
    // otherwise the usual arrangement above the chest is taken.
    const int count = IconCount();
    const bool hasPlaces = areaParent && areaParent->GetObject().ChildCount() >= count;
    const SceneObject* places = hasPlaces ? &areaParent->GetObject().GetChild(count - 1) : nullptr;
    if (!places || places->ChildCount() < count)
        return ChestRewardArea::GetRewardLocalPosition(index);
    return places->GetChild(index).GetTransform().GetLocalPosition();
}
