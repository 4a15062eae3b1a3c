/*
 * Plays out a reward in two delayed tasks that do not wait for each other: one sends a pooled box
 * from the order's card to the board, the other makes the prop appear. They meet only through the
 * time constants, so a change to the box's animation has to be matched there. The box itself runs
 * from Fly into Open.
 */
#include "events/cooking/CookingManiaFlyReward.h"

#include "engine/base/Format.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"
#include "events/kit/draws/PropGift.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "rewards/RewardManager.h"
#include "ui/effects/UIEasyAnim.h"

FIELDS_OF(CookingManiaFlyReward, boxSkeleton, particles)

namespace {
constexpr const char* Asset = "CookingManiaFlyReward";  // and its pool
constexpr float StartDelay = 0.9f;                      // the order's props fly to its card first
// The prop appears 0.45 + 0.75 = 1.2 s after the box sets out, just behind the burst at 1.1 s. The
// box goes back to its pool after 5 s.
constexpr float FlightSeconds = 0.45f, OpeningSeconds = 0.75f, BoxLifeSeconds = 5;

void SendBox(int orderId, int stage, Vector2 target) {
    // Without a card or a board no box flies, but the task that shows the prop runs all the same.
    auto* onCard = CookingManiaMergeTaskRewardRoot::Find(orderId);
    if (!onCard || !PropsManager::Instance) return;
    // The card's own box vanishes as the flying one starts from its place.
    onCard->HideAtOnce();
    GameManager::ObjectPool->SpawnWithRecycle(
        Asset, Asset, BoxLifeSeconds, onCard->GetTransform().GetPosition(),
        PropsManager::EffectLayer(), Always([=](SceneObject& box) {
            box.Find<CookingManiaFlyReward>()->Fly(stage, target, FlightSeconds);
        }));
}

void Reveal(const PropGift& gift) {
    constexpr float Drop = 20, Seconds = 0.3f;
    // Read before gift.Reveal(), so that only a prop which was hidden until this moment drops in.
    // One that has no view is revealed without the motion.
    const bool isHidden = gift.prop->GetMovementState() == PropMovementState::Hidden;
    gift.Reveal();
    if (!isHidden || !gift.prop->GetProp()) return;
    Transform& view = gift.prop->GetProp()->GetTransform();
    const Vector2 place = view.GetLocalPosition();
    // A view that belongs at y 100 starts at 120 with scale 0, then falls to 100 while it grows to
    // full size.
    view.SetLocalPosition(place + Vector2(0, Drop));
    view.SetScale(0);
    Motion::MoveLocalY(view, place.y, Seconds);
    Motion::Scale(view, 1, Seconds).Ease(Ease::OutBack);
}
}  // namespace

void CookingManiaFlyReward::Deliver(const Values& reward) {
    const int orderId = reward.at(0).Or(0), propId = reward.at(2).Or(0);
    const auto prop = reward.at(1).Or(Ref<PropLogic>());
    const bool isOnBoard = static_cast<bool>(prop);
    // A prop that is not on the board has no square of its own, so its box flies to square (4, 3)
    // and the prop leaves from there.
    const Square* square = isOnBoard ? prop->GetSquare() : GameManager::Merge->GetSquare(4, 3);
    if (!square) return;
    const Vector2 target = square->GetTransform().GetPosition();
    // Taken now and not when the box starts, since the stage can change during the delay. With
    // stage 2 reached but its popup still pending, the box is that of stage 1.
    const int stage = CookingManiaActivityModel::Instance().GetRewardStage();

    GameManager::Task->AddDelayTriggerTask(StartDelay,
                                           Always([=] { SendBox(orderId, stage, target); }));
    GameManager::Task->AddDelayTriggerTask(
        StartDelay + FlightSeconds + OpeningSeconds, Always([=] {
            // isOnBoard was settled at delivery, so a board prop whose reference has become null
            // by now is not sent beside the board instead.
            if (prop) Reveal({propId, prop});
            if (!isOnBoard)
                RewardManager::Instance().SimpleFlyMergePropToAdditionalPropUnit(
                    propId, target, "CookingManiaReward");
        }));
}

void CookingManiaFlyReward::Fly(int stage, Vector2 target, float seconds) {
    // A box from the pool still carries the state of its last flight: Open has hidden the skeleton
    // and left a burst switched on.
    GetTransform().SetScale(1);
    for (const auto& burst : particles) burst->GetObject().SetActive(false);
    boxSkeleton->GetObject().SetActive(true);
    boxSkeleton->GetTransform().SetScale(0.4f);
    boxSkeleton->SetSkin(Format("box{0}", stage));
    boxSkeleton->PlayClip("idle", true);
    SoundExtension::PlayAudio("SE_CookingMania_BoxFly");
    // The flight takes 0.45 s, the pause 0.1 s and the two pulses 0.15 s each, so Open comes 0.85
    // s after the start.
    Sequence(*this)
        .Append(UIEasyAnim::CreateArcMoveTweenConvex(GetTransform(), target, seconds, 0.2f, 0.4f)
                    .Ease(Ease::InSine))
        .Join(Motion::Scale(*boxSkeleton, 0.6f, seconds))
        .Wait(0.1f)
        .Append(Motion::Scale(*boxSkeleton, 0.72f, 0.15f))
        .Append(Motion::Scale(*boxSkeleton, 0.56f, 0.15f))
        .Call(On(this, [=, this] { Open(stage); }));
}

void CookingManiaFlyReward::Open(int stage) {
    SoundExtension::PlayAudio("SE_CookingMania_BoxOpen");
    boxSkeleton->PlayClip("open2").OnComplete(
        On(this, [this] { boxSkeleton->GetObject().SetActive(false); }));
    Sequence(*this).Wait(0.25f).Call(On(this, [=, this] {
        // Counting starts at 1 to match the stages: stage 2 switches on the second burst and
        // switches off the others.
        for (int i = 1; const auto& burst : particles) burst->GetObject().SetActive(i++ == stage);
    }));
}
