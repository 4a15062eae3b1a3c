/*
 * Moves the content of the order bar with a single tween and keeps the one answer owed for it. The
 * math functions turn a span within the row into a content x, which is clamped before it is used
 * as a goal. A new scroll replaces the running one unless priority forbids it, and Finish closes a
 * scroll whether it arrived or was cancelled. Dragging is switched off while the tween runs.
 */
#include "merge/ui/orderbar/scrolling/MergeTopBarScrollController.h"

#include <algorithm>
#include <stdexcept>

#include "engine/ui/ScrollView.h"

using namespace MergeTopBarScrollMath;

namespace {
constexpr float Unnoticeable = 0.01f;  // layout units
}

RowSpan RowSpan::Of(const Transform& container) {
    // The rect's x is added because the position is that of the pivot: position 500 with a rect
    // from -100 and width 200 gives a span from 400 to 600.
    const Rect own = container.GetRect();
    return {container.GetLocalPosition().x + own.x, own.width};
}

float MergeTopBarScrollMath::ClampContentX(float targetX, float contentWidth, float viewportWidth) {
    if (contentWidth < 0) throw std::out_of_range("contentWidth");
    if (viewportWidth < 0) throw std::out_of_range("viewportWidth");
    // Content 1500 wide in a viewport of 1000 may stand from -500 to 0, so -700 becomes -500. The
    // inner min keeps the lower bound at or below 0, as std::clamp requires; narrower content
    // stays at 0.
    return std::clamp(targetX, std::min(0.0f, viewportWidth - contentWidth), 0.0f);
}

// For an item at 800, 200 wide, in a viewport of 1000, Left with padding 50 gives -750 and Center
// gives -400. Center ignores the padding, and the result is not clamped.
float MergeTopBarScrollMath::CalculateTargetX(RowSpan item, float viewportWidth,
                                              MergeTopBarScrollAlignment alignment,
                                              float edgePadding) {
    switch (alignment) {
        case MergeTopBarScrollAlignment::Left:
            return edgePadding - item.left;
        case MergeTopBarScrollAlignment::Center:
            return (viewportWidth - item.width) / 2 - item.left;
        case MergeTopBarScrollAlignment::Right:
            return viewportWidth - edgePadding - item.Right();
    }
    throw std::out_of_range("alignment");
}

float MergeTopBarScrollMath::RevealX(RowSpan card, float spacing, float rowWidth,
                                     float rightPadding, float viewportWidth) {
    const float start = card.left - spacing;
    // With a row of 2000, a viewport of 1000 and spacing 20, a card at 600 gives -580. A card at
    // 1500, 200 wide, has too little after it and gives -720.
    if (viewportWidth <= rowWidth - start) return -start;
    if (rowWidth - rightPadding < viewportWidth) return 0;
    return -std::max(0.0f, card.Right() + spacing - viewportWidth);
}

MergeTopBarScrollController::MergeTopBarScrollController(ScrollView& view,
                                                         Question<bool()> canEnableInteraction)
    : view(&view), canEnableInteraction(std::move(canEnableInteraction)) {}

MergeTopBarScrollController::Answer MergeTopBarScrollController::Dispose() {
    // Taken out before CancelActive, which would otherwise answer it on the spot.
    Answer owed = std::exchange(callback, {});
    CancelActive();
    view->LetGo();
    return owed;
}

bool MergeTopBarScrollController::ScrollToContentX(float targetX, const ScrollPace& pace,
                                                   Answer answer) {
    // The priority flag counts only while the tween runs, so a stale one refuses nothing.
    if (IsScrolling() && isHighPriority && !pace.highPriority) {
        answer(true);
        return false;
    }
    tween.Kill();
    const Answer replaced = std::exchange(callback, std::move(answer));
    isHighPriority = pace.highPriority;
    view->LetGo();
    const float from = GetContentX(), to = Clamp(targetX);
    // The goal is already clamped, so a wish beyond the end of a row that stands there arrives at
    // once.
    if (pace.seconds <= 0 || std::fabs(to - from) < Unnoticeable) {
        SetContentX(to);
        Finish(false);
    } else {
        tween = Motion::Number(*view, from, to, pace.seconds,
                               On(this, &MergeTopBarScrollController::SetContentX))
                    .Ease(pace.ease)
                    .OnComplete(On(this, [this] { Finish(false); }));
        RefreshInteractionState();
    }
    // The replaced answer comes last, when the new scroll is fully set up, since its owner may ask
    // for another scroll from inside it.
    replaced(true);
    return true;
}

bool MergeTopBarScrollController::ScrollToRect(const Transform* container, Alignment alignment,
                                               float edgePadding, const ScrollPace& pace,
                                               Answer answer) {
    if (container)
        return ScrollToContentX(GetTargetX(*container, alignment, edgePadding), pace, answer);
    answer(true);
    return false;
}

void MergeTopBarScrollController::CancelActive() {
    tween.Kill();
    Finish(true);
}

void MergeTopBarScrollController::Finish(bool interrupted) {
    // Cleared first, because RefreshInteractionState reads it. The callback is likewise emptied
    // before it is called, so a scroll begun inside it keeps its own answer.
    tween = {};
    RefreshInteractionState();
    std::exchange(callback, {})(interrupted);
}

void MergeTopBarScrollController::RefreshInteractionState() {
    view->horizontal = !IsScrolling() && (!canEnableInteraction || canEnableInteraction());
}

float MergeTopBarScrollController::GetViewportWidth() const {
    return view->viewport ? view->viewport->GetWidth() : view->GetTransform().GetWidth();
}

float MergeTopBarScrollController::GetContentX() const {
    return view->content->GetAnchoredPosition().x;
}

// Does not clamp, so a swinging pace can carry the row past its ends on the way.
void MergeTopBarScrollController::SetContentX(float x) {
    view->content->SetAnchoredPosition({x, view->content->GetAnchoredPosition().y});
}

float MergeTopBarScrollController::Clamp(float x) const {
    return ClampContentX(x, view->content->GetWidth(), GetViewportWidth());
}

float MergeTopBarScrollController::GetTargetX(const Transform& container, Alignment alignment,
                                              float edgePadding) const {
    return Clamp(
        CalculateTargetX(RowSpan::Of(container), GetViewportWidth(), alignment, edgePadding));
}

bool MergeTopBarScrollController::Shows(RowSpan span) const {
    // At x -300 a viewport of 1000 shows 300 to 1300.
    const float left = -GetContentX();
    return span.left >= left - Unnoticeable &&
           span.Right() <= left + GetViewportWidth() + Unnoticeable;
}

bool MergeTopBarScrollController::ShowsPart(RowSpan span) const {
    const float left = -GetContentX();
    // The comparisons are strict: a span that merely touches an edge is not in view.
    return span.Right() > left && span.left < left + GetViewportWidth();
}
