/*
 * Takes an item icon from the object pool, flies it to its target and gives it back. Start spawns
 * and dresses the icon, then Fly builds one sequence of hop or rise, rest and way. The callback
 * `landed` hangs on the end of that sequence, or runs directly when there is no layer to fly on.
 */
#include "events/kit/board/CopyFlight.h"

#include <cmath>
#include <memory>

#include "engine/base/Chance.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/GameManager.h"
#include "merge/props/PropsManager.h"
#include "tables/items/MergeItemData.h"
#include "ui/flights/FlyReward.h"

namespace {
constexpr const char* IconName = "DefaultFlyReward";  // of the asset and of its pool

void Fly(const CopyFlight& flight, FlyReward& icon, const Ref<Transform>& target,
         const Action<>& landed) {
    Transform& body = icon.GetTransform();
    if (flight.shakes) Motion::PunchScale(*icon.body, {-0.4f, -0.4f}, 0.3f, 6);
    Sequence way(body);
    if (flight.bursts) {
        const float angle = Chance::Range(0.0f, 360.0f);
        const Vector2 hop =
            Vector2(std::sin(angle), std::cos(angle)) * Chance::Range(50.0f, 100.0f);
        // Relative: the hop is added to the place where the icon was spawned.
        way.Append(Motion::MoveLocal(body, hop, 0.15f).Relative().Ease(Ease::OutQuart));
    } else if (flight.rise != 0) {
        way.Append(Motion::MoveLocal(body, {0, flight.rise}, 0.2f).Relative().Ease(Ease::OutQuart));
    }

    const Ref<FlyReward> flying = &icon;
    // Shared, because the step function reads it on the way while the call after the rest rewrites
    // it.
    const auto start = std::make_shared<Vector2>(body.GetPosition());
    // Measured before the hop. Without a target the distance is 0, which gives 0.2 s.
    const float seconds = flight.seconds > 0 ? flight.seconds
                                             : CopyFlight::SecondsFor(
                                                   *start, target ? target->GetPosition() : *start);
    // Blends toward the target's present position, so a moving target is still met at part 1. If
    // the target is gone, the icon stays where it is.
    const auto step = [=](float part) {
        if (target)
            flying->GetTransform().SetPosition(Between(*start, target->GetPosition(), part));
    };
    // The way begins where the hop ended, not at the spawn point, or the icon would jump back.
    way.Wait(flight.rest).Call(Always([=] { *start = flying->GetTransform().GetPosition(); }));
    way.Append(Motion::Number(body, 0, 1, seconds, Always(step)).Ease(Ease::InSine));
    if (flight.endScale > 0) way.Join(Motion::Scale(body, flight.endScale, seconds));
    // The icon may be gone by now, but `landed` must run all the same. Scale and glow are undone
    // before the object returns to the pool, for its next user.
    way.OnKilled(Always([=] {
        if (flying) {
            flying->HideRewardBgEffect();
            flying->OnReset();
            flying->GetTransform().SetScale(1);
            GameManager::ObjectPool->Unspawn(IconName, flying->GetObject());
        }
        landed();
    }));
}
}  // namespace

// A distance of 4 units takes 0.2 + 0.15 * 4 = 0.8 s.
float CopyFlight::SecondsFor(Vector2 from, Vector2 to) {
    return 0.2f + 0.15f * (to - from).Length();
}

void CopyFlight::Start(const MergeItemData& item, Vector2 from, Ref<Transform> target,
                       Action<> landed) const {
    SceneObject* layer = PropsManager::EffectLayer();
    if (!layer) return landed();
    const auto ready = [flight = *this, item, target, landed](SceneObject& made) {
        FlyReward& icon = *made.Find<FlyReward>();
        made.SetActive(true);
        made.GetTransform().SetScale(flight.startScale);
        icon.OnInit(item, 1, true, nullptr);
        icon.body->SetScale(1);
        icon.HideAmountText();
        if (flight.glows) {
            icon.ShowRewardBgEffect();
        } else {
            icon.HideRewardBgEffect();
        }
        Fly(flight, icon, target, landed);
    };
    // `landed` is passed once more for a spawn that fails, so that the caller is not left waiting.
    GameManager::ObjectPool->Spawn(IconName, IconName, from, layer, Always(ready), landed);
}
