/*
 * Owns the rows of a long list, starts and ends the list, and works out where each row stands in
 * the content. Heights are summed from the top, so a row has a place even while it has no object.
 * A change to the rows is followed by RefreshLayout, which needs its order: first the content
 * height, then the window of indexes, then the objects. Without `refreshLayout` the caller can
 * make many changes and pay for one refresh at the end. The scroll position runs from 1 at the top
 * to 0 at the bottom, and the remembered position is what later scrolling is measured against.
 */
#include "ui/widgets/lists/ScrollArea.h"

#include "engine/base/Numbers.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"

FIELDS_OF(ScrollArea, scrollRect, viewport | MayBeMissing, content | MayBeMissing, AreaPaddingTop,
          AreaPaddingBottom, ContentPaddingTop, ContentPaddingBottom, recycleWidth, currentIndex,
          columnCountDelta, centerVerticalDelta)

namespace {
constexpr float FollowSeconds = 0.2f;  // to a row that was added below
}

void ScrollArea::WhenCreated() {
    if (!scrollRect) return;
    // A viewport named by the layout wins, then the one of the scroll view, then the scroll view's
    // own transform.
    if (!viewport)
        viewport = scrollRect->viewport ? scrollRect->viewport : &scrollRect->GetTransform();
    if (!content) content = scrollRect->content;
}

// ---- The life of a list

void ScrollArea::OnInit(const Transform& parent) {
    // The order matters: the area's size decides how much content is hidden, and centring needs
    // that hidden height. The position is set at once, and the target is remembered so that
    // OnUpdate does not take the jump for scrolling. `scrollRect` must be present here.
    AdjustScrollArea(parent);
    CheckContentHeight();
    recycleWidth = std::max(recycleWidth, 0.0f);
    lastVerticalNormalizedPosition = CenterTheTargetColumn(currentIndex, 0);
    RefreshMinMaxIndex();
    RefreshScrollColumnList();
    scrollRect->SetEnabled(true);
    scrollRect->vertical = true;
    isInit = true;
}

void ScrollArea::InitForVariableHeightColumns() {
    CheckContentHeight();
    // A width of 0 turns off the window steps of OnUpdate. No row gets an object yet: the bounds
    // of -1 match no real window, so the first RefreshVisibleColumnsByScrollOffset sees a change
    // and spawns the rows.
    recycleWidth = 0;
    minIndex = maxIndex = -1;
    lastVerticalNormalizedPosition = GetPosition();
    if (scrollRect) {
        scrollRect->SetEnabled(true);
        scrollRect->vertical = true;
    }
    isInit = true;
}

void ScrollArea::OnReset() {
    // From here until the next start, OnUpdate and RefreshVisibleColumnsByScrollOffset do nothing.
    isInit = false;
    if (scrollRect) {
        Motion::Kill(*scrollRect);
        scrollRect->onScroll.Clear();
        scrollRect->SetEnabled(false);
    }
    recycleValue = lastVerticalNormalizedPosition = 0;
    OnSpawnAction.Clear();
    OnUnspawnAction.Clear();
    // The member is empty before the first row is told, so a call back into the list finds no
    // rows. The rows themselves die after the loop.
    for (auto& column : std::exchange(scrollColumnList, {})) column->Unspawn();
}

void ScrollArea::OnRelease() {
    isInit = false;
    for (auto& column : std::exchange(scrollColumnList, {})) column->Release();
}

// ---- Rows

ScrollColumn* ScrollArea::GetColumn(int index) const {
    return index >= 0 && index < Count() ? scrollColumnList[static_cast<std::size_t>(index)].get()
                                         : nullptr;
}

ScrollColumn* ScrollArea::GetColumn(const std::string& columnName) const {
    const auto columns = GetColumns(columnName);
    return columns.empty() ? nullptr : columns.front();
}

std::vector<ScrollColumn*> ScrollArea::GetColumns(const std::string& columnName) const {
    auto columns = GetColumns();
    std::erase_if(columns, [&](auto* column) { return column->ColumnName() != columnName; });
    return columns;
}

std::vector<ScrollColumn*> ScrollArea::GetColumns() const {
    std::vector<ScrollColumn*> columns;
    for (auto& column : scrollColumnList) columns.push_back(column.get());
    return columns;
}

void ScrollArea::RefreshLayout() {
    CheckContentHeight();
    RefreshMinMaxIndex();
    RefreshScrollColumnList();
}

void ScrollArea::Add(int at, std::unique_ptr<ScrollColumn> column, bool refreshLayout) {
    // `at` may equal Count(), which appends. The rows' own `index` is not touched here;
    // RefreshScrollColumnIndex does that when the caller needs it.
    scrollColumnList.insert(scrollColumnList.begin() + at, std::move(column));
    if (refreshLayout) RefreshLayout();
}

void ScrollArea::AddColumnFirst(std::unique_ptr<ScrollColumn> column, bool refreshLayout) {
    Add(0, std::move(column), refreshLayout);
}

void ScrollArea::AddColumnLast(std::unique_ptr<ScrollColumn> column, bool refreshLayout) {
    // Read before the move, which leaves `column` null.
    const float height = column->Height();
    Add(Count(), std::move(column), refreshLayout);
    if (refreshLayout) AutoMoveScrollRect(Count() - 1, height, FollowSeconds);
}

bool ScrollArea::AddColumnAfter(int index, std::unique_ptr<ScrollColumn> column,
                                bool refreshLayout) {
    // The index must name a row that exists, so -1 does not insert at the top. On failure the row
    // passed in is destroyed with the parameter.
    if (!GetColumn(index)) return false;
    const float height = column->Height();
    Add(index + 1, std::move(column), refreshLayout);
    if (refreshLayout) AutoMoveScrollRect(index + 1, height, FollowSeconds);
    return true;
}

bool ScrollArea::RemoveColumnByIndex(int index, bool refreshLayout) {
    if (!GetColumn(index)) return false;
    const auto at = scrollColumnList.begin() + index;
    // Taken out of the list before Release, so the list is already whole if the row calls back.
    // The row lives until the method returns.
    const auto removed = std::move(*at);
    scrollColumnList.erase(at);
    removed->Release();
    if (refreshLayout) RefreshLayout();
    return true;
}

bool ScrollArea::RemoveColumnByID(const std::string& id, bool refreshLayout) {
    // Only the first row with this id is removed.
    for (int i = 0; i < Count(); ++i)
        if (GetColumn(i)->ID() == id) return RemoveColumnByIndex(i, refreshLayout);
    return false;
}

void ScrollArea::ExchangeTwoColumn(int startIndex, int targetIndex, float duration,
                                   EaseCurve ease) {
    ScrollColumn* start = GetColumn(startIndex);
    ScrollColumn* target = GetColumn(targetIndex);
    if (!start || !target || start == target) return;
    if (start->Instance() && target->Instance()) {
        Transform& from = start->Instance()->GetTransform();
        Transform& to = target->Instance()->GetTransform();
        // Kept by value, since the first tween begins to move `from` away from it.
        const Vector2 fromPlace = from.GetLocalPosition();
        Motion::MoveLocal(from, to.GetLocalPosition(), duration).Ease(ease);
        Motion::MoveLocal(to, fromPlace, duration)
            .Ease(ease)
            .OnComplete(
                On(this, [one = Ref<ScrollColumn>(start), other = Ref<ScrollColumn>(target)] {
                    if (one) one->Refresh(false);
                    if (other) other->Refresh(false);
                }));
    }

    // The one that moves stands before the other from now on.
    const auto moved = scrollColumnList.begin() + startIndex;
    const auto before = scrollColumnList.begin() + targetIndex;
    if (startIndex < targetIndex) {
        std::rotate(moved, moved + 1, before);
    } else {
        std::rotate(before, moved, moved + 1);
    }
    std::swap(start->index, target->index);
}

void ScrollArea::RefreshScrollColumnIndex() {
    for (int i = 0; i < Count(); ++i) GetColumn(i)->index = i;
}

void ScrollArea::Refresh() {
    for (ScrollColumn* column : GetColumns()) column->Refresh(false);
}

bool ScrollArea::CheckSpawnComplete() const {
    // An empty list counts as complete.
    return std::all_of(scrollColumnList.begin(), scrollColumnList.end(),
                       [](auto& column) { return column->CheckSpawnComplete(); });
}

// ---- Places

void ScrollArea::AdjustScrollArea(const Transform& parent) {
    const float height = parent.GetHeight();
    // A parent without height would make the anchors below divide by zero. With a height of 2000,
    // 200 above and 100 below, they are 0.05 and 0.9.
    if (height <= 0) return;
    GetTransform().SetAnchors({0, AreaPaddingBottom / height},
                              {1, (height - AreaPaddingTop) / height});
}

void ScrollArea::CheckContentHeight() {
    float height = ContentPaddingTop + ContentPaddingBottom;
    for (auto& column : scrollColumnList) height += column->Height();
    content->SetHeight(height);
    const float hidden = GetHiddenHeight();
    // With rows of 300, content of 3600 and a viewport of 600, 3000 is hidden and one row is 0.1.
    // When all fits it is 0, and OnUpdate stands still.
    recycleValue = hidden > 0 ? recycleWidth / hidden : 0;
    lastVerticalNormalizedPosition = GetPosition();
}

// From the top of the content to the middle of a row.
float ScrollArea::GetCenter(int index) const {
    // The index must be valid. The sum walks all rows above, so the cost grows with the index.
    float top = ContentPaddingTop;
    for (int i = 0; i < index; ++i) top += GetColumn(i)->Height();
    return top + GetColumn(index)->Height() / 2;
}

Vector2 ScrollArea::GetColumnLocalPosition(int index) const {
    // Local y falls downwards. An index before the first row gives the top edge of the rows, one
    // past the last their bottom edge. With a top padding of 50 and rows of 100 and 200, row 1 is
    // at -250.
    if (index < 0) return {0, -ContentPaddingTop};
    if (index >= Count()) return {0, ContentPaddingBottom - content->GetHeight()};
    return {0, -GetCenter(index)};
}

float ScrollArea::GetColumnTopFromContentTop(int index) const {
    return GetColumn(index) ? GetCenter(index) - GetColumn(index)->Height() / 2 : 0;
}

int ScrollArea::FindColumnIndexAtContentOffset(float offsetFromTop) const {
    // An offset on the border of two rows belongs to the upper one. With a top padding of 50 and
    // rows of 100, 200 and 300, offset 160 lies past 150 but not past 350, so the answer is 1.
    // Below the rows it is the last row, and -1 for an empty list.
    float top = ContentPaddingTop;
    for (int i = 0; i < Count(); ++i) {
        if (offsetFromTop <= top) return std::max(i - 1, 0);
        top += GetColumn(i)->Height();
    }
    return Count() - 1;
}

int ScrollArea::GetViewportCenterIndex() const {
    if (recycleWidth <= 0) return 0;
    // From the top of the first row to the middle of the viewport. With rows of 300 and a middle
    // of 750, 2.5 + 0.5 gives 3, the third row.
    const float middle =
        (1 - GetPosition()) * GetHiddenHeight() + viewport->GetHeight() / 2 - ContentPaddingTop;
    return ToInt(RoundHalfEven(middle / recycleWidth + 0.5f));
}
