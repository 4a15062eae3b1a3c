/*
 * Moves one rider along a lane and pops up the chest of a rank beside it. ApplyInfo sets the rider
 * on the observed points and rides to the real ones; PlayAnim then hangs a chest on the lane that
 * holds its rank. Both report through a callback even when nothing moves, because the popup counts
 * these calls to know when to go on. The animations belong to the showing that is passed in.
 */
#include "events/race/screens/RaceActivityV2SingleTrack.h"

#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormShowing.h"

FIELDS_OF_AFTER(RaceActivityV2SingleTrack, RacerBadge, chestAndEffectParentRoot, rankButton,
                yachetProgressRefRectTrans, yachetImg, trailEffectRoot, endTransRef, reachGoalRef,
                bubble)
FIELDS_OF(RaceActivityV2TrackChestAndEffectRoot, chestTrans, chestTrail | MayBeMissing,
          trailStartRef | MayBeMissing, trailEndRef | MayBeMissing,
          finalFinishEffect | MayBeMissing)

Vector2 RaceActivityV2SingleTrack::CalculateYachetImgLocalPosition(int points, int total) const {
    const float x = yachetImg->GetLocalPosition().x;
    // Whoever has the full score stands at the end mark, which has its own place and need not
    // match the top of the road.
    if (points >= total) return {x, endTransRef->GetLocalPosition().y};
    const float part =
        static_cast<float>(std::max(points, 0)) / static_cast<float>(std::max(total, 1));
    // With 30 of 120 points the part is 0.25, so on a road at y 100 with a height of 400 the rider
    // stands at 200. Negative points count as 0, and the divisor is at least 1.
    const Transform& road = *yachetProgressRefRectTrans;
    return {x, road.GetLocalPosition().y + part * road.GetHeight()};
}

void RaceActivityV2SingleTrack::ApplyInfo(const Racer& racer, int total, bool isDecided,
                                          FormShowing& showing, Action<> arrived,
                                          Action<> reachedGoal) {
    rank = racer.rank;
    finishedBeforeAnim = racer.observedPoint >= total;
    finishedAfterAnim = racer.realPoint >= total;
    Apply(racer);
    // Points beyond the goal are not shown: 130 of 120 reads 120.
    bubble->Show(racer.isPlayer, std::min(racer.realPoint, total));
    trailEffectRoot->SetActive(true);
    // While the round is undecided, a rider who reaches the goal in this ride keeps the button
    // until the next filling. In a decided round it is gone from the start.
    rankButton->GetObject().SetActive(!(isDecided ? finishedAfterAnim : finishedBeforeAnim));
    yachetImg->SetLocalPosition(CalculateYachetImgLocalPosition(racer.observedPoint, total));

    if (racer.observedPoint >= racer.realPoint) {
        // A rider without new points still reports after half a second, or the popup's count would
        // never reach zero.
        showing.Own(Sequence(*this).Wait(0.5f).Call(std::move(arrived)));
        return;
    }
    const Vector2 to = CalculateYachetImgLocalPosition(racer.realPoint, total);
    Tween ride = showing.Own(Motion::MoveLocal(*yachetImg, to, 1));
    // The riders set off by rank: the first after 0.1 seconds, the fifth after 0.5.
    ride.Ease(Ease::InOutSine)
        .Delay(0.1f * static_cast<float>(rank))
        .OnComplete(std::move(arrived));
    if (!racer.isPlayer) return;
    everFormedReachGoal = false;
    ride.OnStep(On(this, [=, this] {
        if (yachetImg->GetLocalPosition().y < reachGoalRef->GetLocalPosition().y) return;
        // Many steps lie beyond the goal mark, but the exchange lets only the first of them
        // report. The flag is cleared for each new ride.
        if (!std::exchange(everFormedReachGoal, true)) reachedGoal();
    }));
}

void RaceActivityV2TrackChestAndEffectRoot::Init() {
    chestTrans->SetScale(0);
    // The trail parts are optional as a group: with a chestTrail, its two marks and the finish
    // effect are used unchecked.
    if (!chestTrail) return;
    chestTrail->GetObject().SetActive(false);
    chestTrail->SetLocalPosition(trailStartRef->GetLocalPosition());
    finalFinishEffect->SetActive(false);
}

void RaceActivityV2TrackChestAndEffectRoot::PlayAnim(SceneObject& holder, bool showsChest,
                                                     FormShowing& showing, Action<> done) {
    // The rank may have passed to another rider since the last filling, so the chest changes lanes
    // and is centred there.
    GetObject().SetParent(&holder);
    GetTransform().SetLocalPosition({0, 0});
    if (!showsChest) {
        showing.Own(Sequence(*this).Wait(0.1f).Call(std::move(done)));
        return;
    }
    // The chest reports after 0.6 seconds, 0.3 of them delay. The trail runs beside it and isn't
    // waited for; its effect starts after 0.5, just before.
    showing.Own(Motion::Scale(*chestTrans, 1, 0.3f).Delay(0.3f).Ease(Ease::OutBack))
        .OnComplete(std::move(done));
    if (!chestTrail) return;

    chestTrail->GetObject().SetActive(true);
    Sequence fall(*this);
    fall.Append(Motion::MoveLocal(*chestTrail, trailEndRef->GetLocalPosition(), 0.4f)
                    .Ease(Ease::InOutSine));
    fall.Wait(0.1f).Call(On(this, [this] { Restart(*finalFinishEffect); }));
    showing.Own(fall);
}
