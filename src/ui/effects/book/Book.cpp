/*
 * Turns the pages of a book by moving one corner of a sheet, from which the fold, two masks, the
 * back of the sheet and its shadow are placed. A turn runs from DragPageToPoint through any number
 * of MoveCorner calls to ReleasePage, which lets Settle carry the corner to a side and then counts
 * the pages. Fingers and AutoFlip share this path; `followsFinger` tells them apart. LayDown
 * restores the resting layout before and after each turn. Points are in the book's own space, with
 * the binding at x = 0.
 */
#include "ui/effects/book/Book.h"

#include <numbers>
#include <sstream>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/RectMask.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(Book, bookPages, background, interactable, enableShadowEffect, ClippingPlane,
          NextPageClip, Shadow, ShadowLTR, Left, Right, LeftNext, RightNext)

namespace {
constexpr float Degree = std::numbers::pi_v<float> / 180;

// Changes the parent without moving the part on screen.
void PutInto(Image& part, const Transform& parent) {
    part.GetObject().SetParent(&parent.GetObject(), Keep::WorldPlace);
}

void Show(Image& part, bool on) {
    part.GetObject().SetActive(on);
}
}  // namespace

// The parts of a turn. Backward is the mirror of forward.
struct Book::Sheet {
    Image& back;      // seen once the sheet folds over
    Image& front;     // what still lies
    Image& revealed;  // the page beneath
    Image& resting;   // on the other side
    Image& shadow;
    Vector2 from, to;  // where the corner rests before and after
    int step;          // from a page to the next one beneath
    bool isForward;
};

// Depends on `mode`, which therefore has to be set before the call.
Book::Sheet Book::GetSheet() const {
    const Vector2 left = curl.EndBottomLeft(), right = curl.EndBottomRight();
    if (mode == FlipMode::RightToLeft)
        return {*Right, *Left, *RightNext, *LeftNext, *Shadow, right, left, 1, true};
    return {*Left, *Right, *LeftNext, *RightNext, *ShadowLTR, left, right, -1, false};
}

// ---- Pages

void Book::WhenStarted() {
    // Pages handed over before the start win over the layout's list.
    if (pages.empty()) {
        std::istringstream words(bookPages);
        std::vector<PicturePtr> found;
        for (std::string address; words >> address;) found.push_back(Pictures::Find(address));
        pages = std::move(found);
    }
    if (!background.empty()) nothing = Pictures::Find(background);

    const Vector2 size = GetTransform().GetSize();
    const float width = size.x / 2, height = size.y;
    curl = PageCurl(size);
    // The masks are three pages high so that they still cover the sheet when they tilt.
    NextPageClip->SetSize({width, 3 * height});
    ClippingPlane->SetSize({2 * width + height, 3 * height});
    ClippingPlane->GetObject().FindOrAdd<RectMask>();
    NextPageClip->GetObject().FindOrAdd<RectMask>();
    // The pivot sits half a page width above the lower end, and the page's diagonal fits above it.
    // For a page of 400 by 600 the height is 200 + 721 = 921 and the pivot lies at 0.217.
    const float shadowHeight = width / 2 + std::hypot(width, height);
    for (Image* shadow : {Shadow.Get(), ShadowLTR.Get()}) {
        shadow->GetTransform().SetSize({width, shadowHeight});
        shadow->GetTransform().SetPivot(
            {shadow == Shadow.Get() ? 1.0f : 0.0f, width / 2 / shadowHeight});
    }
    // The shadow lies on the sheet alone.
    for (Image* face : {Left.Get(), Right.Get()}) face->GetObject().FindOrAdd<RectMask>();
    for (Image* page : {Left.Get(), Right.Get(), LeftNext.Get(), RightNext.Get()}) {
        page->GetTransform().SetAnchors({0.5f, 0.5f});
        page->GetTransform().SetPivot({0, 0});
        page->GetTransform().SetSize({width, height});
    }
    // Needs the sizes and `curl` from above.
    LayDown();
    if (interactable) ListenToFingers();
}

void Book::SetPages(std::vector<PicturePtr> to) {
    pages = std::move(to);
    UpdateSprites();
}

void Book::SetRecentPage(int page) {
    currentPage = page;
    UpdateSprites();
}

// Indices outside the list give `nothing`, which callers rely on at both covers.
PicturePtr Book::PageAt(int page) const {
    return page >= 0 && page < TotalPageCount() ? pages[static_cast<std::size_t>(page)] : nothing;
}

void Book::UpdateSprites() {
    // `currentPage` is the index of the right-hand page: 2 shows pages 1 and 2. At 0 the left side
    // is empty, at the total count the right one.
    LeftNext->SetPicture(PageAt(currentPage - 1));
    RightNext->SetPicture(PageAt(currentPage));
}

// ---- Turning

void Book::DragPageToPoint(FlipMode to, Vector2 point) {
    const bool isForward = to == FlipMode::RightToLeft;
    if (isForward ? currentPage >= TotalPageCount() : currentPage < 1) return;
    LayDown();
    pageDragging = true;
    mode = to;
    const Sheet sheet = GetSheet();
    // Forward from 2, the front is page 2, the back 3 and the revealed one 4. Backward, they are
    // 1, 0 and -1, the last being `nothing`.
    const int lifted = isForward ? currentPage : currentPage - 1;
    sheet.front.SetPicture(PageAt(lifted));
    sheet.back.SetPicture(PageAt(lifted + sheet.step));
    sheet.revealed.SetPicture(PageAt(lifted + 2 * sheet.step));

    // The masks end at the fold, the back hangs on its outer corner.
    ClippingPlane->SetPivot({isForward ? 1.0f : 0.0f, 0.35f});
    NextPageClip->SetPivot({isForward ? 0.0f : 1.0f, 0.12f});
    sheet.front.GetTransform().SetLocalPosition(sheet.revealed.GetTransform().GetLocalPosition());
    sheet.back.GetTransform().SetPivot({isForward ? 0.0f : 1.0f, 0});
    Show(sheet.front, true);
    Show(sheet.back, true);
    Show(sheet.shadow, enableShadowEffect);
    sheet.resting.GetObject().SetFirstSibling();
    MoveCorner(point);
}

void Book::MoveCorner(Vector2 point) {
    const Sheet sheet = GetSheet();
    const Transform& panel = GetTransform();
    // `follow` keeps the point as asked for, `corner` what the paper allows. Later steps go on
    // from `follow`.
    follow = point;
    corner = curl.Constrain(point);
    const PageCurl::Fold fold = curl.FindFold(corner, sheet.from);
    // A fold has no direction, so angles 180 apart are the same: -80 becomes 100, and the masks
    // turn by 10 degrees.
    const float half = std::fmod(fold.angle + 360, 180.0f);  // the direction that points upward
    const float turn = half - 90;

    // What lies still must not move along with the masks.
    PutInto(sheet.front, panel);
    // Both pages leave the masks before these are placed and return afterwards, keeping their
    // place on screen.
    PutInto(sheet.revealed, panel);
    Place(*ClippingPlane, fold.foot, turn);
    Place(*NextPageClip, fold.foot, turn);
    PutInto(sheet.revealed, *NextPageClip);
    PutInto(sheet.front, *ClippingPlane);
    // First among its siblings, the front is drawn beneath the back.
    sheet.front.GetObject().SetFirstSibling();

    PutInto(sheet.back, *ClippingPlane);
    const Vector2 edge = fold.foot - corner;
    const float along = std::atan2(edge.y, edge.x) / Degree;
    // The lower edge of the back runs from the corner to the foot of the fold. Forward, the pivot
    // is the lower left and the edge points along the part's x axis; backward it is the lower
    // right and points the other way, hence the 180.
    Place(sheet.back.GetTransform(), corner, sheet.isForward ? along : along - 180);
    PutInto(sheet.shadow, *ClippingPlane);
    Place(sheet.shadow.GetTransform(), fold.foot, turn);
    PutInto(sheet.shadow, sheet.back.GetTransform());
}

// Goes from the book to the world and into the parent's space, so the result is the same under a
// turned mask.
void Book::Place(Transform& part, Vector2 point, float degrees) const {
    const float c = std::cos(degrees * Degree), s = std::sin(degrees * Degree);
    const Matrix inBook{c, s, -s, c, point.x, point.y};
    const Transform& parent = part.GetObject().GetParent()->GetTransform();
    part.SetFromMatrix(parent.ToWorldMatrix().Inverse() * GetTransform().ToWorldMatrix() * inBook);
}

void Book::ReleasePage(Action<> settled) {
    // Without a lifted page nothing happens, and `settled` is not called.
    if (!std::exchange(pageDragging, false)) return;
    const Sheet sheet = GetSheet();
    const bool fallsBack = (corner - sheet.from).Length() < (corner - sheet.to).Length();
    // One sheet has two sides, so a turn moves `currentPage` by 2. The count changes before
    // LayDown, which picks the pictures by it; the callbacks come last and find the book at rest.
    const auto end = [=, this, step = 2 * sheet.step] {
        if (!fallsBack) currentPage += step;
        LayDown();
        if (!fallsBack) OnFlip();
        settled();
    };
    Settle(fallsBack ? sheet.from : sheet.to, On(this, end));
}

void Book::Settle(Vector2 rest, Action<> settled) {
    constexpr float seconds = 0.1f;
    // MoveCorner updates `follow`, so each step covers a part of what remains: at 0.5 half of it,
    // at 1 all of it.
    const auto step = [=, this](float part) { MoveCorner(Between(follow, rest, part)); };
    Motion::Number(*this, 0, 1, seconds, On(this, step))
        .Ease(Ease::Linear)
        .OnComplete(std::move(settled));
}

void Book::LayDown() {
    // A settling tween left running would move the parts that are laid down here.
    Motion::Kill(*this);
    const Transform& panel = GetTransform();
    for (Image* part : {LeftNext.Get(), RightNext.Get(), Left.Get(), Right.Get(), Shadow.Get(),
                        ShadowLTR.Get()}) {
        PutInto(*part, panel);
        part->GetTransform().SetRotation(0);
        Show(*part, part == LeftNext.Get() || part == RightNext.Get());
    }
    // A backward turn leaves the back's pivot at the lower right.
    for (Image* page : {Left.Get(), Right.Get()}) page->GetTransform().SetPivot({0, 0});
    LeftNext->GetTransform().SetLocalPosition(curl.EndBottomLeft());
    RightNext->GetTransform().SetLocalPosition({0, curl.EndBottomLeft().y});
    NextPageClip->GetObject().SetLastSibling();
    ClippingPlane->GetObject().SetLastSibling();
    UpdateSprites();
}

// ---- Fingers

void Book::ListenToFingers() {
    for (Image* page : {LeftNext.Get(), RightNext.Get()}) {
        auto& ears = page->GetObject().FindOrAdd<PointerRelay>();
        const FlipMode turns =
            page == RightNext.Get() ? FlipMode::RightToLeft : FlipMode::LeftToRight;
        ears.down.Add(On(this, [=, this](PointerEvent&) {
            // `interactable` is asked at each press, so it can be switched off after the start.
            if (!interactable || pageDragging) return;
            followsFinger = true;
            DragPageToPoint(turns,
                            GetTransform().ToLocal(Screen::ToWorld(Input::PointerPosition())));
        }));
        ears.up.Add(On(this, [this](PointerEvent&) {
            // Ends only a drag that a finger began, not one by AutoFlip. If the press lifted no
            // page, ReleasePage does nothing.
            if (std::exchange(followsFinger, false)) ReleasePage({});
        }));
    }
}

void Book::EachFrame() {
    if (!pageDragging || !followsFinger) return;
    const Vector2 finger = GetTransform().ToLocal(Screen::ToWorld(Input::PointerPosition()));
    // Covers a sixth of the remaining way per frame at 60 frames a second; the cap keeps a frame
    // longer than 0.1 s from overshooting.
    MoveCorner(Between(follow, finger, std::min(10 * Clock::Delta(), 1.0f)));
}

void Book::WhenDisabled() {
    // The lifted page falls back uncounted, without OnFlip.
    if (std::exchange(pageDragging, false)) LayDown();
    followsFinger = false;
}
