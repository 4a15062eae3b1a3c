/*
 * Gives a long list its full scrolling length while only the lines in the window have objects.
 * Show stores the count and `bind`, sizes the content and binds anew; Fill then runs in each late
 * step, works out which indices are in sight, frees the cells outside and hands them to Put for
 * the missing indices. Cells are kept for reuse and merely hidden when there are too many. Sizing
 * and filling do nothing until view, content and sample are there.
 */
#include "engine/ui/RecyclingList.h"

#include "engine/base/Guard.h"

void RecyclingList::WhenCreated() {
    if (!view) view = GetObject().FindAbove<ScrollView>();
    if (sample) sample->SetActive(false);
}

void RecyclingList::Show(int newCount, Action<SceneObject&, int> newBind) {
    count = std::max(newCount, 0);
    bind = std::move(newBind);
    SizeContent();
    Refresh();
}

void RecyclingList::Refresh() {
    // Without an index every cell counts as free, so Fill binds each visible index again but
    // reuses the objects.
    for (Cell& cell : cells) cell.index = -1;
    Fill();
}

void RecyclingList::LateInFrame() {
    Fill();
}

SceneObject* RecyclingList::GetCell(int index) const {
    // Free cells carry -1, so a negative index must be turned away or it would find one of them.
    for (const Cell& cell : cells)
        if (cell.index == index && index >= 0) return cell.object.Get();
    return nullptr;
}

// Needs view, content and sample to be set.
Vector2 RecyclingList::GetPositionOf(int index, float alignment) const {
    const int line = std::clamp(index, 0, std::max(count - 1, 0)) / std::max(columns, 1);
    const Transform& window = view->viewport ? *view->viewport : view->GetTransform();
    const Vector2 seen = window.GetSize(), hidden = view->content->GetSize() - seen;
    const Vector2 away = Vector2(roomBefore, roomBefore) + GetStep() * static_cast<float>(line) -
                         (seen - sample->GetTransform().GetSize()) * alignment;
    const auto part = [](float moved, float of) {
        return of > 0 ? std::clamp(moved / of, 0.0f, 1.0f) : 0;
    };
    return view->vertical ? Vector2(0, 1 - part(away.y, hidden.y))
                          : Vector2(part(away.x, hidden.x), 1);
}

// From one cell to the next, across and down.
Vector2 RecyclingList::GetStep() const {
    return sample->GetTransform().GetSize() + GetSpacing();
}

Vector2 RecyclingList::GetSpacing() const {
    const float across = spacingAcross < 0 ? spacing : spacingAcross;
    return view->vertical ? Vector2(across, spacing) : Vector2(spacing, across);
}

void RecyclingList::SizeContent() {
    if (!view || !view->content || !sample) return;
    // Rounds up, so 10 cells in 3 columns take 4 lines.
    const int lines = (count + std::max(columns, 1) - 1) / std::max(columns, 1);
    // The gap after the last line is taken off. For an empty list this can fall below zero, hence
    // the limits further down.
    const Vector2 length = GetStep() * static_cast<float>(lines) - GetSpacing() +
                           Vector2(roomBefore + roomAfter, roomBefore + roomAfter);
    // The content grows away from its first cell.
    Transform& content = *view->content;
    // Resizing would shift the normalised place, so it is read before and restored after.
    // Restoring it also ends a glide.
    const Vector2 place = view->GetNormalized();
    if (view->vertical) {
        content.SetHeight(std::max(length.y, 0.0f));
    } else {
        content.SetWidth(std::max(length.x, 0.0f));
    }
    view->SetNormalized(place);
}

void RecyclingList::Fill() {
    if (!view || !view->content || !sample) return;
    const Transform& content = *view->content;
    const Transform& window = view->viewport ? *view->viewport : view->GetTransform();
    const Rect seen = window.GetRect(), whole = content.GetRect();
    // The window's corners are brought into the content's space, where the cells are laid out.
    const Vector2 upperLeft = window.ToSpaceOf(content, {seen.x, seen.Top()});
    const Vector2 lowerRight = window.ToSpaceOf(content, {seen.Right(), seen.y});
    const Vector2 step = GetStep();
    const float top = whole.Top() - roomBefore, left = whole.x + roomBefore;  // of the first cell
    const float begin =
        view->vertical ? (top - upperLeft.y) / step.y : (upperLeft.x - left) / step.x;
    const float end =
        view->vertical ? (top - lowerRight.y) / step.y : (lowerRight.x - left) / step.x;
    const int lines = std::max(columns, 1);
    const auto clamped = [&](float line) {
        return static_cast<int>(std::clamp(line, 0.0f, static_cast<float>(count)));
    };
    const int first = std::min(clamped(std::floor(begin + 0.001f)) * lines, count);
    const int last = std::min(clamped(std::ceil(end - 0.001f)) * lines, count);  // not included

    std::vector<std::size_t> free;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        Cell& cell = cells[i];
        // A cell still in sight keeps its object and is not bound again; one whose object is gone
        // is freed and gets a new copy in Put.
        if (cell.index >= first && cell.index < last && cell.object) continue;
        cell.index = -1;
        free.push_back(i);
    }
    for (int index = first; index < last; ++index) {
        if (GetCell(index)) continue;
        if (free.empty()) {
            // Positions are stored rather than pointers, since growing `cells` may move its
            // elements.
            free.push_back(cells.size());
            cells.emplace_back();
        }
        Put(cells[free.back()], index);
        free.pop_back();
    }
    // Hidden only after the filling, so a cell that is reused at once is not switched off and on.
    for (std::size_t i : free)
        if (cells[i].object) cells[i].object->SetActive(false);
}

void RecyclingList::Put(Cell& cell, int index) {
    cell.index = index;
    SceneObject& content = view->content->GetObject();
    if (!cell.object) cell.object = &sample->Copy(&content);
    SceneObject& object = *cell.object;
    const int lines = std::max(columns, 1);
    const int line = index / lines, side = index % lines;
    const Vector2 cellNumber = view->vertical
                                   ? Vector2(static_cast<float>(side), static_cast<float>(line))
                                   : Vector2(static_cast<float>(line), static_cast<float>(side));
    const Vector2 room = view->vertical ? Vector2(0, roomBefore) : Vector2(roomBefore, 0);
    const Vector2 away = room + cellNumber * GetStep();
    Transform& place = object.GetTransform();
    const Rect whole = view->content->GetRect();
    const Vector2 size = place.GetSize(), pivot = place.GetPivot();
    // The block of columns stands in the middle across the way of scrolling.
    const Vector2 block = GetStep() * static_cast<float>(lines) - GetSpacing();
    // Three columns of 100 with gaps of 10 make a block of 320, which in a width of 500 leaves a
    // margin of 90.
    const Vector2 margin = view->vertical ? Vector2((whole.width - block.x) / 2, 0)
                                          : Vector2(0, (whole.height - block.y) / 2);
    place.SetLocalPosition({whole.x + margin.x + away.x + size.x * pivot.x,
                            whole.Top() - margin.y - away.y - size.y * (1 - pivot.y)});
    object.SetActive(true);
    Safely(GetName(), [&] { bind(object, index); });
}
