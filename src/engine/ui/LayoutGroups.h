// Places children in rows, columns and grids, and fits rectangles to what they hold.
//
// Groups are laid out at the end of each frame in which something changed that they depend on:
// their size, their children, a child's size. Rebuild() does it at once, so that real sizes can be
// read. Children count with their scale, so that a card that opens by its x scale pushes the others
// aside; but a button that shrinks while it is pressed shall not move its neighbours, so a change
// of scale alone waits for a Rebuild(): call it at each step of such a tween. Switched off, a group
// leaves its children in place.
#pragma once

#include "engine/base/Names.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

#define ALIGNMENTS(X) X(Start, 0) X(Middle, 1) X(End, 2)  // left or top, middle, right or bottom
NAMED_ENUM(Align, ALIGNMENTS)

// What a child asks of a group above it; without one its rectangle's size counts.
class LayoutElement final : public Component {
public:
    bool ignored = false;
    Vector2 preferred{-1, -1};  // -1: its own size
    FIELDS(LayoutElement, ignored, preferred)
};

// What the layout step of a frame visits, inner ones first.
class LayoutPart : public Component {
public:
    // Arranges this object and all beneath it, now.
    void Rebuild();
    // In any case at the end of this frame.
    void MarkForRebuild() { marked = true; }
    void WhenEnabled() override;
    void WhenDisabled() override;

    // For the engine: arranges whatever changed in the scene.
    static void ArrangeScene();

protected:
    // Returns whether there was something to do.
    virtual bool Arrange() = 0;
    bool TakeMark() { return std::exchange(marked, false); }

private:
    bool marked = true;
};

class LayoutGroup : public LayoutPart {
public:
    float paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
    Align alignX = Align::Middle, alignY = Align::Middle;
    virtual Vector2 GetPreferredSize() const = 0;
    FIELDS(LayoutGroup, paddingLeft, paddingRight, paddingTop, paddingBottom, alignX, alignY)

protected:
    virtual void Place() = 0;
    bool Arrange() override;
    std::vector<Transform*> GetPlaced() const;  // active children that are not ignored
    static Vector2 SizeOf(const Transform& child);
    Rect GetInside() const;  // the own rectangle without the padding
    Vector2 Padded(Vector2 inside) const;

private:
    std::vector<const void*> placedChildren;  // as they were when they were placed last
    std::vector<Vector2> placedSizes;
};

class RowGroup : public LayoutGroup {
public:
    bool vertical = false;  // a column, first child on top
    float spacing = 0;
    bool reversed = false;
    bool fillsAcross = false;  // children take the whole height of a row, or width of a column
    Vector2 GetPreferredSize() const override;
    FIELDS_AFTER(RowGroup, LayoutGroup, vertical, spacing, reversed, fillsAcross)

protected:
    void Place() override;
};
class HorizontalGroup : public RowGroup {};
class VerticalGroup : public RowGroup {
public:
    VerticalGroup() { vertical = true; }
};

// Cells of one size, row by row from the upper left.
class GridGroup : public LayoutGroup {
public:
    Vector2 cellSize{100, 100}, spacing;
    int columns = 0;  // 0: as many as fit
    Vector2 GetPreferredSize() const override;
    FIELDS_AFTER(GridGroup, LayoutGroup, cellSize, spacing, columns)

protected:
    void Place() override;

private:
    int CountColumns() const;
};

// Makes its rectangle as large as its text, picture or group likes to be.
class SizeFitter : public LayoutPart {
public:
    bool width = true, height = true;
    void Fit() { Arrange(); }
    FIELDS(SizeFitter, width, height)

protected:
    bool Arrange() override;
};
