// A long list that keeps only the cells that can be seen: `bind` fills a cell for an index, and
// cells that leave the window are used again.
#pragma once

#include "engine/ui/ScrollView.h"

class RecyclingList : public Component {
public:
    Ref<ScrollView> view;
    Ref<SceneObject> sample;     // copied for each cell; hidden itself
    float spacing = 0;
    int columns = 1;
    void Show(int count, Action<SceneObject&, int> bind);
    void Refresh();              // binds the visible cells again
    void ScrollTo(int index);
    SceneObject* GetCell(int index) const;  // none when it is not visible
    void WhenCreated() override;
    void LateInFrame() override;
    FIELDS(RecyclingList, view, sample, spacing, columns)

private:
    void Fill();
    struct Cell {
        Ref<SceneObject> object;
        int index = -1;
    };
    std::vector<Cell> cells;
    Action<SceneObject&, int> bind;
    int count = 0;
};
