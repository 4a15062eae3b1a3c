#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/effects/book/Book.h"

FIELDS_OF(AutoFlip, ControledBook | MayBeMissing, PageFlipTime)

void AutoFlip::WhenCreated() {
    if (!ControledBook) ControledBook = GetObject().Find<Book>();
}

// The corner flies in a parabola from one side to the other.
void AutoFlip::Flip(FlipMode mode, Action<> turned) {
    Book& book = *ControledBook;
    const bool isForward = mode == FlipMode::RightToLeft;
    if (isFlipping ||
        (isForward ? book.GetCurrentPage() >= book.TotalPageCount() : book.GetCurrentPage() < 1))
        return;
    isFlipping = true;
    const Vector2 reach = book.GetCurl().EndBottomRight() * 0.9f;
    const auto pointAt = [=](float part) {
        const float x = isForward ? 1 - 2 * part : 2 * part - 1;
        return Vector2(x * reach.x, x * x * reach.y);
    };
    book.DragPageToPoint(mode, pointAt(0));
    const auto move = [=, &book](float part) { book.MoveCorner(pointAt(part)); };
    const auto land = [=, this] {
        ControledBook->ReleasePage(On(this, [=, this] {
            isFlipping = false;
            turned();
        }));
    };
    Motion::Number(*this, 0, 1, PageFlipTime, On(book, move))
        .Ease(Ease::Linear)
        .OnComplete(On(this, land));
}
