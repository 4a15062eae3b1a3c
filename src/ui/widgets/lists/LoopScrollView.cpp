/*
 * Ties a recycling list to a vector of ids and one selected index. The list calls Bind for the
 * cells it needs, and Bind hands them to ShowCell, which has to be set before UpdateData. The
 * selection is a position and not an id, so it stays at its index when the data change.
 */
#include "ui/widgets/lists/LoopScrollView.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/RecyclingList.h"

FIELDS_OF(LoopScrollView, list)

namespace {
// Upper, Middle and Lower give 0, 0.5 and 1.
float PartOf(Alignment alignment) {
    return static_cast<float>(alignment) / 2;
}
}  // namespace

void LoopScrollView::UpdateData(std::vector<int> to) {
    items = std::move(to);
    list->Show(DataCount(), On(this, &LoopScrollView::Bind));
}

void LoopScrollView::Bind(SceneObject& cell, int index) {
    if (auto* button = cell.FindBeneath<Button>())
        button->Bind(On(this, [=, this] { onCellClicked(index); }));
    ShowCell(cell, index);
}

void LoopScrollView::UpdateSelection(int index) {
    if (index == selectedIndex) return;
    selectedIndex = index;
    list->Refresh();
}

void LoopScrollView::ScrollTo(int index, float duration, EaseCurve ease, Alignment alignment) {
    UpdateSelection(index);
    // A scroll still under way would go on pulling the view towards its old goal.
    Motion::Kill(*list->view);
    Motion::Scroll(*list->view, list->GetPositionOf(index, PartOf(alignment)), duration)
        .Ease(std::move(ease));
}

void LoopScrollView::JumpTo(int index, Alignment alignment) {
    UpdateSelection(index);
    Motion::Kill(*list->view);
    list->view->SetNormalized(list->GetPositionOf(index, PartOf(alignment)));
}

void LoopScrollView::SetRoom(float paddingTop, float paddingBottom, Vector2 spacing) {
    list->roomBefore = paddingTop;
    list->roomAfter = paddingBottom;
    list->spacing = spacing.y;
    list->spacingAcross = spacing.x;
    // The items pass through the parameter and back; the call is there to lay out the same data
    // with the new room.
    UpdateData(std::move(items));
}
