/*
 * Flies a pooled picture from one point to another and then calls `hit`. Without an effect layer
 * `hit` runs at once; after a flight the object goes back to its pool first.
 */
#include "events/battleboard/BattleBoardFlyWeapon.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "merge/props/PropsManager.h"

namespace {
constexpr const char* Asset = "BattleBoardActivityFlyWeapon";
constexpr const char* Pool = "FlyBBWeaponPool";
}  // namespace

void BattleBoardFlyWeapon::ShowBBTokenFlyAnim(Vector2 from, Vector2 enemy, Action<> hit) {
    SceneObject* layer = PropsManager::EffectLayer();
    if (!layer) return hit();
    const auto fly = [=](SceneObject& made) { made.Find<BattleBoardFlyWeapon>()->Fly(enemy, hit); };
    GameManager::ObjectPool->Spawn(Asset, Pool, from, layer, Always(fly), hit);
}

void BattleBoardFlyWeapon::Fly(Vector2 enemy, Action<> hit) {
    GetObject().SetActive(true);
    GetTransform().SetScale(0.6f);
    // The spin (0.2 + 0.65) and the jump (0.35 + 0.5) both end at 0.85 seconds, so it stops
    // turning as it lands.
    Sequence(*this)
        .Append(Motion::Scale(*this, 1.1f, 0.15f))
        .Append(Motion::Scale(*this, 1, 0.15f))
        .Insert(0.2f, Motion::Rotate(*this, 720, 0.65f, Turn::Full))
        .Insert(0.35f, Motion::Jump(*this, enemy, -0.5f, 1, 0.5f).Ease(Ease::Linear))
        .OnKilled(Always([self = Ref<BattleBoardFlyWeapon>(this), hit] {
            // The object may be gone by the time the sequence is killed; `hit` is still due.
            if (self) GameManager::ObjectPool->Unspawn(Pool, self->GetObject());
            hit();
        }));
}
