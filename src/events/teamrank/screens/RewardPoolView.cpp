/*
 * Shows the reward pool's number and plays its growth. ResetRewardText sets the number at once,
 * while PlayRewardChangeAnim counts from the number shown last to the model's present one and
 * sends nine pooled icons across, with touches blocked until the end. cachedRewardNumber links the
 * two, so the model's number must have risen since it was last shown for the count to go up.
 */
#include "events/teamrank/screens/RewardPoolView.h"

#include "engine/base/Chance.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/teamrank/WC26RankModel.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/sound/SoundExtension.h"
#include "ui/flights/RotateIcon.h"
#include "ui/forms/FormShowing.h"

FIELDS_OF(RewardPoolView, topPlayerRewardText, rewardChangeFlyAnimTargetPosRef, punchEffect,
          moreRewardBG)

namespace {
constexpr const char* IconPool = "RotateEnergy";
constexpr int IconCount = 9;
constexpr float SmallIcon = 0.45f, LargeIcon = 0.7f;

Vector2 Scatter(int icon) {
    // Four columns, from -0.06 to 0.06 in steps of 0.04, with a random height, so that the icons
    // do not all start from one point.
    return {static_cast<float>(icon % 4) * 0.04f - 0.06f, Chance::Range(0.0f, 0.12f)};
}
}  // namespace

void RewardPoolView::ResetRewardText() {
    const WC26RankModel& model = WC26RankModel::Instance();
    ShowNumber(model.LocalRewardNumber());
    moreRewardBG->SetActive(cachedRewardNumber > model.RankData()->defaultRewardNumber);
    HideEffect(punchEffect.Get());
}

void RewardPoolView::ShowNumber(std::int64_t number) {
    cachedRewardNumber = number;
    topPlayerRewardText->SetText(std::to_string(number));
}

void RewardPoolView::PlayRewardChangeAnim(FormShowing& showing, SceneObject& layer, Vector2 from,
                                          Action<> played) {
    constexpr auto mask = GlobalMaskReason::WC26RankRewardChangeAnim;
    moreRewardBG->SetActive(true);
    showing.Mask(mask);

    const std::int64_t target = WC26RankModel::Instance().LocalRewardNumber();
    const auto gain = static_cast<double>(target - cachedRewardNumber);
    // partLeft runs from 1 to 0, so the last step lands exactly on the target. From 1000 to 1500,
    // a partLeft of 0.4 shows 1500 - 200 = 1300. `gain` is worked out beforehand because
    // ShowNumber overwrites cachedRewardNumber.
    const auto count = [=, this](float partLeft) {
        ShowNumber(target - static_cast<std::int64_t>(gain * partLeft));
    };
    // The first icon starts at 0.12 seconds and lands about 1.04 later, just before the count
    // begins.
    showing.Own(Motion::Number(*this, 1, 0, 1, On(this, count)).Delay(1.2f));

    Sequence show(*this);
    for (int icon = 0; icon < IconCount; ++icon) {
        const auto fly = [=, this](SceneObject& energy) { Fly(energy, from + Scatter(icon)); };
        show.Wait(0.12f).Call(On(showing, [this, fly, &layer] {
            GameManager::ObjectPool->Spawn(IconPool, IconPool, {}, &layer, On(this, fly));
        }));
    }
    // Nine waits of 0.12 make 1.08 seconds, so touches return at 3.48, after the last icon has
    // landed at about 2.12.
    show.Wait(2.4f).Call(On(showing, [&showing, played] {
        showing.Unmask(mask);
        played();
    }));
    showing.Own(show);
}

// It fades in and drops a little, then rushes to the pool.
void RewardPoolView::Fly(SceneObject& energy, Vector2 from) {
    RotateIcon& icon = *energy.Find<RotateIcon>();
    Skeleton& graphic = *icon.skeletonGraphic;
    Transform& target = *rewardChangeFlyAnimTargetPosRef;
    icon.GetTransform().SetPosition(from);
    icon.OnShow();
    // A pooled icon may still look as its last flight left it.
    graphic.SetAlpha(0);
    graphic.GetTransform().SetScale(SmallIcon);

    Sequence(icon)
        .Insert(0, Motion::Fade(graphic, 1, 0.5f))
        .Insert(0, Motion::Scale(graphic.GetTransform(), LargeIcon, 0.4f))
        .Insert(0.04f, Motion::MoveY(icon, from.y - 0.3f, 0.3f).Ease(Ease::OutSine))
        .Insert(0.54f, Motion::Move(icon, target.GetPosition(), 0.5f).Ease(Ease::InCubic))
        .Insert(0.59f, Motion::Scale(graphic.GetTransform(), SmallIcon, 0.4f))
        .Call(On(this, [this, &icon, &target] {
            punch.Punch(target, punchEffect.Get());
            SoundExtension::PlayAudio("SFX_COIN_Hit");
            icon.OnHide();
            GameManager::ObjectPool->Unspawn(IconPool, icon.GetObject());
        }));
}
