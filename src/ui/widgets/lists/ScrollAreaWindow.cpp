// Which rows have objects, and scrolling.
#include "engine/base/Numbers.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "ui/widgets/lists/ScrollArea.h"

float ScrollArea::GetPosition() const {
    // Without a scroll view the list counts as standing at the top.
    return scrollRect ? scrollRect->GetNormalized().y : 1;
}

float ScrollArea::GetHiddenHeight() const {
    return std::max(content->GetHeight() - viewport->GetHeight(), 0.0f);
}

void ScrollArea::RefreshMinMaxIndex() {
    const int count = Count();
    // Starts from `currentIndex`, not from the scroll position. With a viewport of 1000, rows of
    // 300 and a delta of 4, 4 rows fit and 8 may have objects. Of 40 rows, index 2 then gives 0 to
    // 6, index 12 gives 8 to 16 and index 38 gives 34 to 39. In a short list the bounds can lie
    // outside the rows, which RefreshScrollColumnList tolerates.
    minIndex = 0;
    maxIndex = count - 1;
    minColumnCount = maxColumnCount = count;
    if (recycleWidth <= 0) return;
    const int fitting = ToInt(std::ceil(viewport->GetHeight() / recycleWidth));
    minColumnCount = fitting;
    maxColumnCount = fitting + columnCountDelta;
    if (currentIndex <= fitting / 2) {
        maxIndex = fitting + columnCountDelta / 2;
    } else if (currentIndex + fitting / 2 >= count) {
        minIndex = count - fitting - columnCountDelta / 2;
    } else {
        minIndex = currentIndex - maxColumnCount / 2;
        maxIndex = currentIndex + maxColumnCount / 2;
    }
}

void ScrollArea::RefreshScrollColumnList() {
    std::vector<Ref<ScrollColumn>> columns;  // who is told may change the list
    for (auto& column : scrollColumnList) columns.emplace_back(column.get());
    int i = -1;
    for (const auto& column : columns) {
        // Counted before the check, so a row that died during the loop does not shift the indexes
        // of those after it.
        ++i;
        if (!column) continue;
        if (i < minIndex || i > maxIndex) {
            column->Unspawn();
            OnUnspawnAction();
        } else {
            // Spawn may answer later, so the row is held by Ref. It also answers for a row that
            // has its object already, which is how kept rows move to their new places.
            column->Spawn(On(this, [this, column] {
                if (column) Place(*column);
            }));
        }
    }
}

// The list may have changed while the object was on its way.
void ScrollArea::Place(const ScrollColumn& column) {
    // The place is looked up now and not when Spawn was called. A row that has left the list, or
    // has no object, is passed over.
    const auto columns = GetColumns();
    const auto at = std::find(columns.begin(), columns.end(), &column);
    SceneObject* object = column.Instance();
    if (at == columns.end() || !object) return;
    object->GetTransform().SetLocalPosition(
        GetColumnLocalPosition(static_cast<int>(at - columns.begin())));
    object->SetActive(true);
    OnSpawnAction();
}

// The remembered position follows the view in steps of whole rows.
void ScrollArea::OnUpdate(float, float) {
    if (!isInit || recycleWidth <= 0 || recycleValue <= 0) return;
    const float moved = lastVerticalNormalizedPosition - GetPosition();
    // Positive when the view goes down. Less than one row of movement leaves the window as it is.
    if (moved < recycleValue && moved >= -recycleValue) return;
    // Only whole rows are taken off, so the rest counts towards the next step. With 0.05 for a row
    // and 0.12 moved, 2.4 rounds to 2 and 0.02 remains.
    lastVerticalNormalizedPosition -=
        recycleValue * static_cast<float>(RoundHalfEven(moved / recycleValue));
    // The centre counts from 1 and the bounds from 0, hence the -1.
    const int center = GetViewportCenterIndex(), half = maxColumnCount / 2;
    minIndex = std::max(center - 1 - half, 0);
    maxIndex = std::min(center - 1 + half, Count());
    RefreshScrollColumnList();
}

void ScrollArea::RefreshVisibleColumnsByScrollOffset(float extraBuffer) {
    if (!isInit || scrollColumnList.empty()) return;
    const float top = GetHiddenHeight() * (1 - GetPosition());
    const float height = viewport->GetHeight();
    int first = -1, last = -1;
    float rowTop = ContentPaddingTop;
    for (int i = 0; i < Count(); ++i) {
        const float rowBottom = rowTop + GetColumn(i)->Height();
        // Rows that touch the buffered view count too. The heights are summed along the way, so
        // rows may differ.
        if (rowBottom >= top - extraBuffer && rowTop <= top + height + extraBuffer) {
            if (first < 0) first = i;
            last = i;
        }
        rowTop = rowBottom;
    }
    int spare = columnCountDelta < 2 ? 1 : columnCountDelta;
    if (first < 0) {  // only padding is seen
        first = last = FindColumnIndexAtContentOffset(top + height / 2);
        spare =
            recycleWidth > 0 ? std::max(maxColumnCount / 2, 1) : std::max(columnCountDelta + 1, 2);
    }
    const int from = std::max(first - spare, 0), to = std::min(last + spare, Count() - 1);
    // Called while scrolling, this spares the walk over all rows as long as the window is the
    // same.
    if (from != minIndex || to != maxIndex) {
        minIndex = from;
        maxIndex = to;
        RefreshScrollColumnList();
    }
    SyncLastScrollPosition();
}

void ScrollArea::SyncLastScrollPosition() {
    if (scrollRect) lastVerticalNormalizedPosition = GetPosition();
}

// Also while the player must not scroll.
void ScrollArea::SetPosition(float position) {
    // The axis is opened for the moment of the write and then put back, since MoveTo closes it
    // during its tween.
    const bool wasVertical = std::exchange(scrollRect->vertical, true);
    scrollRect->SetNormalized({0, position});
    scrollRect->vertical = wasVertical;
}

void ScrollArea::MoveTo(float position, float duration, EaseCurve ease) {
    // The old tween must go before `vertical` is closed: its OnKilled opens the axis again and
    // would undo that.
    Motion::Kill(*scrollRect);
    if (duration <= 0) return SetPosition(position);
    scrollRect->vertical = false;
    Motion::Number(*scrollRect, GetPosition(), position, duration,
                   On(this, &ScrollArea::SetPosition))
        .Ease(std::move(ease))
        .OnKilled(On(this, [this] { scrollRect->vertical = true; }));
}

float ScrollArea::CenterTheTargetColumn(int index, float duration, EaseCurve ease) {
    const float hidden = GetHiddenHeight();
    // Counts with `recycleWidth`, so it suits rows of one height. With rows of 300, no padding, a
    // viewport of 600 and 3000 hidden, index 5 has its middle at 1650, which gives 1 - 1350 / 3000
    // = 0.55. Index 0 would give 1.05 and is clamped to 1.
    const float middle = ContentPaddingTop + (static_cast<float>(index) + 0.5f) * recycleWidth;
    const float away = hidden > 0 ? (middle - viewport->GetHeight() / 2) / hidden : 0;
    const float position = std::clamp(centerVerticalDelta + 1 - away, 0.0f, 1.0f);
    MoveTo(position, duration, std::move(ease));
    // The target, even while the tween is still on its way there.
    return position;
}

void ScrollArea::AutoMoveScrollRect(int index, float columnHeight, float duration) {
    const float hidden = GetHiddenHeight();
    // No move when all fits, when the view is at the bottom, or when the row is not far enough
    // below the middle. The centre counts from 1 and `index` from 0, so the row right below the
    // middle one does not move the list.
    if (hidden <= 0 || GetViewportCenterIndex() >= index || GetPosition() <= 0) return;
    MoveTo(GetPosition() - columnHeight / hidden, duration, {});
}
