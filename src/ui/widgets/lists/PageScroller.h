// Turns a horizontal scroll view into pages that snap into place.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class ScrollView;

class PageScroller : public Component {
public:
    float minDeltaDrag = 0.1f;  // the part of a page that a drag must pass to turn it
    float snapDuration = 0.3f;
    FIELDS(PageScroller, minDeltaDrag, snapDuration)
    // From one page to another, counted from 0.
    Listeners<int, int> OnPageChangeStarted, OnPageChangeEnded;

    // The number of steps between the first and the last page.
    int GetPageCount() const;
    // The scroll position of a page: 0 left, 1 right.
    float GetTargetPagePosition(int page) const;
    int GetCurrentPage() const { return currentPage; }
    const Transform& GetView() const;
    SceneObject& GetContent() const;

    void SetPage(int index);  // at once
    void ScrollToPage(int page);
    // A tap on the pages while they are at rest.
    void RegisterOnClick(Action<> action) { onClick = std::move(action); }

    void WhenCreated() override;
    void EachFrame() override;

private:
    float GetPosition() const;
    void BeginDrag();
    void EndDrag();
    void Arrive();
    void Click();

    Ref<ScrollView> scrollRect;  // on it or beneath it
    int currentPage = 0, targetPage = 0;
    float startPosition = 0;  // before a drag, whose first frame may hold its whole way
    float targetPosition = 0;
    float moveSpeed = 0;  // 0: at rest
    bool isDragged = false;
    Action<> onClick;
};
