/*
 * Builds the tweens that take one picture to its target: the hop, the rest, then the way. When the
 * way begins, it notes where the picture is and asks for the target; each step then places the
 * picture on a parabola between the two. A fixed target is wrapped in a function that repeats it.
 */
#include "ui/flights/IconFlight.h"

#include <numbers>

#include "engine/base/Chance.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Transform.h"
#include "framework/util/GameUtility.h"

namespace {
struct Way {
    Vector2 from, to;
};

Vector2 SomeDirection() {
    const float angle = Chance::Range(0.0f, 2 * std::numbers::pi_v<float>);
    return {std::cos(angle), std::sin(angle)};
}
}  // namespace

Sequence IconFlight::Start(Transform& icon, Action<Vector2&> target, Action<> landed) const {
    Sequence flight(icon);
    if (hop > 0) {
        const Vector2 aside = icon.GetLocalPosition() + SomeDirection() * hop;
        flight.Append(Motion::MoveLocal(icon, aside, hopSeconds).Ease(Ease::OutQuart));
    }
    if (rest > 0) flight.Wait(rest);
    const auto way = std::make_shared<Way>();
    const auto aim = [=, &icon] {
        // Read only now, since the hop has moved the icon; a target function that writes nothing
        // leaves it in place.
        way->from = way->to = icon.GetPosition();
        target(way->to);
    };
    const auto move = [=, &icon, height = arc, asksAgain = follows](float part) {
        // Only the end of the curve moves; its start stays.
        if (asksAgain) target(way->to);
        icon.SetPosition(GameUtility::Parabola(way->from, way->to, height, part));
    };
    flight.Append(
        Motion::Number(icon, 0, 1, seconds, On(icon, move)).Ease(ease).OnStart(On(icon, aim)));
    if (endScale > 0) flight.Join(Motion::Scale(icon, endScale, seconds).Ease(ease));
    flight.OnKilled(std::move(landed));
    return flight;
}

Sequence IconFlight::Start(Transform& icon, Vector2 target, Action<> landed) const {
    return Start(icon, Always([=](Vector2& to) { to = target; }), std::move(landed));
}
