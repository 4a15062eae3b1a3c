/*
 * Builds one tween sequence per token: a wait at scale 0, then either a straight run or a hop
 * followed by a bow. The token's transform carries the position, while the picture's swells and
 * shrinks alongside.
 */
#include "events/kit/orderbar/MergeTokenFlight.h"

#include <numbers>

#include "engine/base/Chance.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"

namespace {
constexpr float SecondsPerDelayStep = 0.1f;
constexpr float HopSeconds = 0.4f, BowSeconds = 0.5f, StraightSeconds = 0.8f;
constexpr float ShortestHop = 0.05f, LongestHop = 0.1f, StrongestBow = 0.1f;  // world units
constexpr float SwellScale = 1.1f, SwellSeconds = 0.35f;
constexpr float ShrinkScale = 0.6f, ShrinkSeconds = 0.4f;
}  // namespace

void MergeTokenFlight::Start(Transform& token, Transform& picture, Action<> landed) const {
    const Vector2 direction = Chance::InCircle().Normalized();
    // The absolute value turns every direction upward: with the default lift, (0.6, -0.8) becomes
    // (0.6, 1.1).
    const Vector2 hop{direction.x, std::fabs(direction.y) + lift};
    const Vector2 top = from + hop * Chance::Range(ShortestHop, LongestHop);
    const float strength = Chance::Range(0.0f, StrongestBow) * (delayStep % 2 == 1 ? 1.0f : -1.0f);
    const auto follow = [&token, target = target](Vector2 start, float bow) {
        // The target's position is read at each step, so the token also reaches a target that
        // moves. Without a target the token keeps its place while the tween runs on.
        return On(&token, [=, &token](float time) {
            if (target) token.SetPosition(PointOnBow(start, target->GetPosition(), bow, time));
        });
    };

    token.SetPosition(from);
    token.SetScale(0);
    picture.SetScale(1);
    Sequence flight(token);
    flight.Wait(static_cast<float>(delayStep) * SecondsPerDelayStep).Call(On(&token, [&token] {
        token.SetScale(1);
    }));
    if (isStraight) {
        flight
            .Append(
                Motion::Number(token, 0, 1, StraightSeconds, follow(from, 0)).Ease(Ease::Linear))
            .Join(Motion::Scale(picture, SwellScale, SwellSeconds).Ease(Ease::InOutSine))
            .OnComplete(std::move(landed));
        return;
    }
    // The hop ends at `top`, and the bow has to start from the same point, or the token would
    // jump.
    flight.Append(Motion::Move(token, top, HopSeconds).Ease(Ease::OutQuart))
        .Join(Motion::Scale(picture, SwellScale, SwellSeconds).Ease(Ease::InOutSine))
        .Append(Motion::Number(token, 0, 1, BowSeconds, follow(top, strength)).Ease(Ease::Linear))
        .Join(Motion::Scale(picture, ShrinkScale, ShrinkSeconds).Ease(Ease::InSine))
        .OnComplete(std::move(landed));
}

Vector2 MergeTokenFlight::PointOnBow(Vector2 start, Vector2 end, float strength, float time) {
    // Runs from 0 to 1 with a slow start: at time 0.5 the progress is only about 0.15.
    const float sine = std::sin(time * time * std::numbers::pi_v<float> / 2);
    const float progress = sine * sine;
    const Vector2 way = end - start;
    // At right angles to the way. Its factor below is 0 at both ends, so the bow meets start and
    // target exactly.
    const Vector2 side = Vector2(way.y, -way.x).Normalized();
    return start + way * progress + side * (progress * (1 - progress) * strength);
}
