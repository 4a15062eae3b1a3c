// A list of many equal cells, one of which may be chosen. Cells exist only where they are seen.
//
//   view->ShowCell = On(this, &Chooser::Fill);          a cell and its index
//   view->OnCellClicked(On(this, &Chooser::Choose));
//   view->UpdateData(ids);
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"
#include "engine/data/Fields.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

class RecyclingList;

// Where in the view a cell comes to stand.
#define CELL_ALIGNMENTS(X) X(Upper, 0) X(Middle, 1) X(Lower, 2)
NAMED_ENUM(Alignment, CELL_ALIGNMENTS)

class LoopScrollView : public Component {
public:
    Ref<RecyclingList> list;
    HAS_FIELDS
    Action<SceneObject&, int> ShowCell;

    void UpdateData(std::vector<int> items);
    int DataCount() const { return static_cast<int>(items.size()); }
    int GetItem(int index) const { return items.at(static_cast<std::size_t>(index)); }
    // Cells are clicked through the button on them.
    void OnCellClicked(Action<int> clicked) { onCellClicked = std::move(clicked); }

    int SelectedIndex() const { return selectedIndex; }  // -1: none
    void UpdateSelection(int index);
    // Choose a cell and bring it into view.
    void ScrollTo(int index, float duration, EaseCurve ease = {},
                  Alignment alignment = Alignment::Middle);
    void JumpTo(int index, Alignment alignment = Alignment::Middle);

    // Room above, below and between the cells.
    void SetRoom(float paddingTop, float paddingBottom, Vector2 spacing);

private:
    void Bind(SceneObject& cell, int index);
    std::vector<int> items;
    int selectedIndex = -1;
    Action<int> onCellClicked;
};

// The same with several cells side by side: as many as the columns of its list.
class GridScrollView : public LoopScrollView {};
