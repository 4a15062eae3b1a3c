// A long list that keeps only the cells that can be seen: `bind` fills a cell for an index, and
// cells that leave the window are used again. Scrolls the way that its view does.
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"

class RecyclingList : public Component {
public:
    Ref<ScrollView> view;     // the one above it when none is bound
    Ref<SceneObject> sample;  // copied for each cell; hidden itself
    float spacing = 0;
    float spacingAcross = -1;             // between columns; -1: as much as between rows
    float roomBefore = 0, roomAfter = 0;  // free room at the ends
    int columns = 1;                      // of a vertical list; rows of a horizontal one
    void Show(int count, Action<SceneObject&, int> bind);
    void Refresh();  // binds the visible cells again
    // The view's normalised position that puts the cell first, or as near as the end allows;
    // alignment 0.5 puts it in the middle, 1 last.
    Vector2 GetPositionOf(int index, float alignment = 0) const;
    int GetCount() const { return count; }
    SceneObject* GetCell(int index) const;  // none when it is not visible
    void WhenCreated() override;
    void LateInFrame() override;
    FIELDS(RecyclingList, view | MayBeMissing, sample | MayBeMissing, spacing, spacingAcross,
           roomBefore, roomAfter, columns)

private:
    struct Cell {
        Ref<SceneObject> object;
        int index = -1;  // unused
    };
    Vector2 GetStep() const;
    Vector2 GetSpacing() const;
    void SizeContent();
    void Fill();
    void Put(Cell& cell, int index);
    std::vector<Cell> cells;
    Action<SceneObject&, int> bind;
    int count = 0;
};
