/*
 * Moves a scroll view from page to page by a constant speed worked out when a snap begins.
 * EachFrame notices the start and end of a drag, picks the page to snap to and moves the view
 * until Arrive makes the target page the current one. Positions are parts of the whole scroll way,
 * from 0 to 1, and a speed of 0 means that no snap is running.
 */
#include "ui/widgets/lists/PageScroller.h"

#include "engine/base/Numbers.h"
#include "engine/frame/Clock.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "framework/steps/TaskComponent.h"

void PageScroller::WhenCreated() {
    scrollRect = GetObject().FindBeneath<ScrollView>(true);
    if (!scrollRect) return;
    scrollRect->GetObject().FindOrAdd<PointerRelay>().click.Add(On(this, [this] {
        if (GameManager::Task)
            GameManager::Task->AddDelayTriggerTask(0, On(this, &PageScroller::Click));
    }));
}

const Transform& PageScroller::GetView() const {
    return scrollRect->viewport ? *scrollRect->viewport : scrollRect->GetTransform();
}

SceneObject& PageScroller::GetContent() const {
    return scrollRect->content->GetObject();
}

int PageScroller::GetPageCount() const {
    const float view = GetView().GetWidth();
    if (view <= 0) return 0;
    // A content of 3000 in a view of 1000 has three pages and so 2 steps, which puts page 1 at
    // 0.5.
    return std::max(ToInt(RoundHalfEven(scrollRect->content->GetWidth() / view)) - 1, 0);
}

float PageScroller::GetTargetPagePosition(int page) const {
    const int steps = GetPageCount();
    return steps > 0 ? static_cast<float>(page) / static_cast<float>(steps) : 0;
}

float PageScroller::GetPosition() const {
    return scrollRect->GetNormalized().x;
}

void PageScroller::SetPage(int index) {
    moveSpeed = 0;  // or a snap under way would move on to its own page
    scrollRect->SetNormalized({GetTargetPagePosition(index), 1});
    targetPage = index;
    Arrive();
}

void PageScroller::ScrollToPage(int page) {
    targetPosition = GetTargetPagePosition(page);
    targetPage = page;
    // In parts of the scroll way per second: from 0.2 to 0.5 in 0.3 seconds is a speed of 1. The
    // lower bound keeps a duration of zero from dividing by zero.
    moveSpeed = (targetPosition - GetPosition()) / std::max(snapDuration, 0.001f);
    // A drag too short to turn the page glides back without a start being told.
    if (page == currentPage) return;
    OnPageChangeStarted(currentPage, page);
    if (moveSpeed == 0) Arrive();  // it was dragged all the way
}

void PageScroller::Arrive() {
    const int from = std::exchange(currentPage, targetPage);
    OnPageChangeEnded(from, currentPage);
}

void PageScroller::EachFrame() {
    if (!scrollRect) return;
    if (scrollRect->IsDragged() != isDragged) {
        isDragged = !isDragged;
        if (isDragged) {
            BeginDrag();
        } else {
            EndDrag();
        }
    }
    // Comes after the check for a drag, so that BeginDrag and EndDrag still find the position from
    // before it.
    if (!isDragged) startPosition = GetPosition();
    if (moveSpeed == 0) return;
    const float moved = GetPosition() + moveSpeed * Clock::Delta();
    const bool isThere = moveSpeed > 0 ? moved >= targetPosition : moved <= targetPosition;
    scrollRect->SetNormalized({isThere ? targetPosition : moved, 1});
    if (!isThere) return;
    // Stopped before the listeners are told, or a scroll that one of them starts would be
    // cancelled here.
    moveSpeed = 0;
    Arrive();
}

void PageScroller::BeginDrag() {
    moveSpeed = 0;
    // A snap caught by the finger counts as finished, so the start already told gets its end.
    if (currentPage != targetPage) Arrive();
}

void PageScroller::EndDrag() {
    const float position = GetPosition(), base = GetTargetPagePosition(currentPage);
    // With three pages and 0.1 this is 0.05: from page 1 at 0.5, a drag must end beyond 0.55 or
    // below 0.45. It must also end on that side of where it began. However long it is, it turns
    // one page at most.
    const float least = GetTargetPagePosition(1) * minDeltaDrag;
    int page = currentPage;
    if (position > startPosition && position > base + least) {
        ++page;
    } else if (position <= startPosition && position < base - least) {
        --page;
    }
    // The view can be pulled a little beyond its ends.
    ScrollToPage(std::clamp(page, 0, GetPageCount()));
}

void PageScroller::Click() {
    if (moveSpeed == 0 && !isDragged) onClick();
}
