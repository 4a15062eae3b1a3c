#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/effects/book/Book.h"

FIELDS_OF(AutoFlip, ControledBook | MayBeMissing, PageFlipTime, AnimationFramesCount, AutoStartFlip,
          Mode, DelayBeforeStarting, TimeBetweenPages)

void AutoFlip::WhenCreated() {
    if (!ControledBook) ControledBook = GetObject().Find<Book>();
}

void AutoFlip::WhenStarted() {
    if (AutoStartFlip) StartFlipping();
}

bool AutoFlip::HasPage(FlipMode mode) const {
    const int page = ControledBook->GetCurrentPage();
    return mode == FlipMode::RightToLeft ? page < ControledBook->TotalPageCount() : page >= 1;
}

// The corner flies in a parabola from one side to the other.
Vector2 AutoFlip::PointAt(FlipMode mode, float part) const {
    const Vector2 reach = ControledBook->GetCurl().EndBottomRight() * 0.9f;
    const float x = mode == FlipMode::RightToLeft ? 1 - 2 * part : 2 * part - 1;
    return {x * reach.x, x * x * reach.y};
}

bool AutoFlip::Lift(FlipMode mode) {
    if (isFlipping || !HasPage(mode)) return false;
    isFlipping = true;
    ControledBook->DragPageToPoint(mode, PointAt(mode, 0));
    return true;
}

void AutoFlip::Land(Action<> turned) {
    const Action<> end = On(this, [=, this] {
        isFlipping = false;
        turned();
    });
    // A book that was hidden meanwhile has laid its page down, and would never answer.
    if (!ControledBook->IsPageLifted()) return end();
    ControledBook->ReleasePage(end);
}

void AutoFlip::Flip(FlipMode mode, Action<> turned) {
    if (!Lift(mode)) return;
    const auto move = [=, this](float part) {
        if (ControledBook->IsPageLifted()) ControledBook->MoveCorner(PointAt(mode, part));
    };
    Motion::Number(*this, 0, 1, PageFlipTime, On(this, move))
        .Ease(Ease::Linear)
        .OnComplete(On(this, [=, this] { Land(turned); }));
}

void AutoFlip::FlipInSteps(FlipMode mode) {
    if (IsActive() && Lift(mode)) Start(Steps(mode));
}

Routine AutoFlip::Steps(FlipMode mode) {
    // With fewer steps the corner would not get over the binding.
    const float steps = static_cast<float>(std::max(AnimationFramesCount, 3));
    for (float step = 0; step < steps && ControledBook->IsPageLifted(); ++step) {
        ControledBook->MoveCorner(PointAt(mode, step / steps));
        co_await Seconds(PageFlipTime / steps);
    }
    Land({});
}

Routine AutoFlip::FlipToEnd() {
    co_await Seconds(DelayBeforeStarting);
    while (HasPage(Mode)) {
        FlipInSteps(Mode);
        co_await Seconds(TimeBetweenPages);
        // There is one sheet: the next page waits for it.
        while (isFlipping) co_await NextFrame();
    }
}
