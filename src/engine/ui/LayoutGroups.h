// Places children in rows, columns and grids. Children count with their scale, so that a card that
// opens by its x scale pushes the others aside. Switched off, a group leaves its children in place.
//
// A change marks the group; it is laid out at the end of the frame, or at once by Rebuild().
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

enum class Align { Start, Middle, End };

// What a child asks of a group above it; without one its rectangle's size counts.
class LayoutElement : public Component {
public:
    bool ignored = false;
    Vector2 preferred{-1, -1};  // -1: its own size
    FIELDS(LayoutElement, ignored, preferred)
};

class LayoutGroup : public Component {
public:
    float paddingLeft = 0, paddingRight = 0, paddingTop = 0, paddingBottom = 0;
    Align alignX = Align::Middle, alignY = Align::Middle;
    // Lays out this group, those beneath it first, and the size fitters on the way, now.
    void Rebuild();
    void MarkForRebuild();
    virtual Vector2 GetPreferredSize() const = 0;
    void WhenEnabled() override { MarkForRebuild(); }
    void WhenResized() override { MarkForRebuild(); }
    void LateInFrame() override;
    FIELDS(LayoutGroup, paddingLeft, paddingRight, paddingTop, paddingBottom, alignX, alignY)

protected:
    virtual void Place() = 0;
    std::vector<Transform*> GetPlaced() const;  // active children that are not ignored
    static Vector2 SizeOf(const Transform& child);

private:
    friend class LayoutGroups;
    bool marked = false;
};

class RowGroup : public LayoutGroup {
public:
    bool vertical = false;       // a column, first child on top
    float spacing = 0;
    bool reversed = false;
    bool fillsAcross = false;    // children take the whole height of a row, or width of a column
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

class GridGroup : public LayoutGroup {
public:
    Vector2 cellSize{100, 100}, spacing;
    int columns = 0;             // 0: as many as fit
    Vector2 GetPreferredSize() const override;
    FIELDS_AFTER(GridGroup, LayoutGroup, cellSize, spacing, columns)

protected:
    void Place() override;
};

// Makes its rectangle as large as its text or group likes to be.
class SizeFitter : public Component {
public:
    bool width = true, height = true;
    void Fit();
    void LateInFrame() override { Fit(); }
    FIELDS(SizeFitter, width, height)
};
