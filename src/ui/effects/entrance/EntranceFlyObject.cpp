/*
 * Flies a token in an arc to an entrance and makes the entrance bounce. Fly builds the whole
 * flight as one sequence, whose end hides the token and hands over to ShowFlyObjectReachAnim,
 * which tells the listeners. NormalEntranceFlyObject supplies the fading and the count, and its
 * ShowGain sets the count and the listener before it starts the flight.
 */
#include "ui/effects/entrance/EntranceFlyObject.h"

#include "engine/base/Format.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(EntranceFlyObject, body)
FIELDS_OF_AFTER(NormalEntranceFlyObject, EntranceFlyObject, flyImg, flyText)

void EntranceFlyObject::OnReset() {
    Motion::Kill(*body);
    onFlyObjectReach.Clear();
    onAllAnimComplete.Clear();
}

// The token is made transparent before it is activated, so that it doesn't flash up at its start.
// The fade to full then runs beside the sequence and does not wait for `delayTime`.
void EntranceFlyObject::Fly(Vector2 startPos, Vector2 targetPos, Transform* target, float delayTime,
                            bool narrows) {
    constexpr float jumpHeight = 110;
    Transform& token = *body;
    FadeFlyObject(0, 0);
    token.SetLocalPosition(startPos);
    token.GetObject().SetActive(true);
    // It comes from beside the entrances' column, which masks what is outside.
    token.GetObject().FindOrAdd<DrawOrder>().ignoresMasks = true;
    FadeFlyObject(1, 0.4f);

    Sequence flight(token);
    flight.Wait(delayTime)
        .Append(Motion::Scale(token, Vector2(1.07f, 0.93f), 0.13f))
        .Append(Motion::Scale(token, Vector2(0.93f, 1.07f), 0.1f))
        .Append(Motion::Scale(token, 1, 0.1f))
        .Wait(0.1f)
        .Append(Motion::Scale(token, Vector2(1.1f, 0.9f), 0.15f).Ease(Ease::InQuad));
    // The moment of the jump, to which the stretching and shrinking are pinned so that they run
    // during it. With a delay of 0.2 it is 0.2 + 0.13 + 0.1 + 0.1 + 0.1 + 0.15 = 0.78 seconds.
    const float leaves = flight.Duration();
    flight.Append(Motion::JumpLocal(token, targetPos, jumpHeight, 1, 0.3f).Ease(Ease::InOutQuad))
        .Insert(leaves, Motion::Scale(token, Vector2(0.9f, 1.1f), 0.1f));
    if (narrows) flight.Insert(leaves + 0.1f, Motion::Scale(token, 0.4f, 0.2f));
    const Ref<Transform> entrance = target;
    flight.OnComplete(On(this, [=, this] {
        body->GetObject().SetActive(false);
        ShowFlyObjectReachAnim(entrance.Get());
    }));
}

// With a target, onFlyObjectReach runs as the bounce begins and onAllAnimComplete 0.34 seconds
// later. Without one both run at once, onAllAnimComplete first.
void EntranceFlyObject::ShowFlyObjectReachAnim(Transform* target) {
    if (target) {
        Sequence(*target)
            .Append(Motion::Scale(*target, 1.1f, 0.1f))
            .Append(Motion::Scale(*target, 0.92f, 0.12f))
            .Append(Motion::Scale(*target, 1, 0.12f))
            .OnComplete(On(this, [this] {
                onAllAnimComplete();
                // Clears the listeners only after they have run. ShowGain adds one for each
                // flight, which would otherwise run again on the next.
                OnReset();
            }));
    } else {
        onAllAnimComplete();
    }
    onFlyObjectReach();
}

void NormalEntranceFlyObject::OnInit(const std::string&, int num) {
    flyText->GetObject().SetActive(num > 1);
    flyText->SetText(Format("+{0}", num));
}

void NormalEntranceFlyObject::ShowGain(int num, Transform& entrance, Action<> reached) {
    OnInit("", num);
    onFlyObjectReach.Add(std::move(reached));
    ShowFlyToTargetAnim({-250, -20}, {}, &entrance, 0.2f);
}

// Without a duration the values are set at once, which Fly needs for its transparent start.
void NormalEntranceFlyObject::FadeFlyObject(float alpha, float seconds) {
    if (seconds > 0) {
        Motion::Fade(*flyImg, alpha, seconds);
        Motion::Fade(*flyText, alpha, seconds);
        return;
    }
    flyImg->SetColour({1, 1, 1, alpha});
    flyText->SetAlpha(alpha);
}
