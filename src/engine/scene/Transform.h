// Position, scale, rotation and size of an object. Local values are in the parent's layout units,
// world values in world units (960 layout units each). Jumps and flights use world units, moves
// within a layout local ones.
#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

class Transform final : public Component {
public:
    // The pivot's position relative to the parent's pivot.
    Vector2 GetLocalPosition() const;
    void SetLocalPosition(Vector2 to);
    Vector2 GetPosition() const;  // world units
    void SetPosition(Vector2 to);

    Vector2 GetScale() const { return scale; }
    void SetScale(Vector2 to);
    void SetScale(float both) { SetScale({both, both}); }
    // Three angles in degrees. Turns about x and y narrow and mirror the picture, as a card that
    // flips.
    Vector3 GetAngles() const { return angles; }
    void SetAngles(Vector3 to);
    void SetRotation(float aboutZ) { SetAngles({angles.x, angles.y, aboutZ}); }
    // False when a rotation about x or y shows the back side.
    bool FacesPlayer() const;
    // Sets position, rotation and scale from a matrix into the parent's space. Rotations about x
    // and y are kept.
    void SetFromMatrix(const Matrix& toParent);

    // The rectangle: its corners are tied to points of the parent's rectangle (anchors from 0 to
    // 1); with both anchors equal the size is its own, otherwise it grows with the parent.
    void SetAnchors(Vector2 min, Vector2 max);
    void SetAnchors(Vector2 both) { SetAnchors(both, both); }
    Vector2 GetAnchorMin() const { return anchorMin; }
    Vector2 GetAnchorMax() const { return anchorMax; }
    Vector2 GetPivot() const { return pivot; }
    void SetPivot(Vector2 to);
    Vector2 GetAnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(Vector2 to);
    Vector2 GetSizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vector2 to);
    // The lower left and upper right corner, relative to their anchors.
    Vector2 GetOffsetMin() const;
    Vector2 GetOffsetMax() const;
    void SetOffsets(Vector2 min, Vector2 max);
    void FillParent() { SetAnchors({0, 0}, {1, 1}), SetOffsets({0, 0}, {0, 0}); }

    Vector2 GetSize() const;  // the resulting size, in local units
    float GetWidth() const { return GetSize().x; }
    float GetHeight() const { return GetSize().y; }
    void SetSize(Vector2 to);  // keeps the anchors
    void SetWidth(float to) { SetSize({to, GetHeight()}); }
    void SetHeight(float to) { SetSize({GetWidth(), to}); }
    Rect GetRect() const;  // relative to the pivot

    // Conversions between local space, world space and the space of another transform.
    Matrix ToWorldMatrix() const;
    Matrix ToParentMatrix() const;
    Vector2 ToWorld(Vector2 local) const { return ToWorldMatrix() * local; }
    Vector2 ToLocal(Vector2 world) const { return ToWorldMatrix().Inverse() * world; }
    Vector2 ToSpaceOf(const Transform& other, Vector2 local) const;
    bool ContainsScreenPoint(Vector2 screenPoint) const;
    // Lower left, upper left, upper right, lower right, in world units.
    void GetWorldCorners(Vector2 corners[4]) const;

    void WhenCopied(const Component& sample) override;

private:
    friend class SceneObject;
    const Transform* GetParent() const;
    // The origin of the anchored position, relative to the parent's pivot.
    Vector2 AnchorPoint() const;
    // Recomputes the size after a change of this transform or of the parent's size.
    void RefreshSize();

    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector2 anchoredPosition, sizeDelta{100, 100};
    Vector2 size{100, 100};
    Vector2 scale{1, 1};
    Vector3 angles;
};
