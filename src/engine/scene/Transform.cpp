/*
 * Works out places, sizes and matrices from anchors, pivot, anchored position, size delta, scale
 * and angles. Positions and matrices are computed anew up the chain of parents at each call, so
 * their setters just store values. The size alone is kept, so a change of anchors or size delta
 * must go through RefreshSize, which also passes it down to the children.
 */
#include "engine/scene/Transform.h"

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr float Radians = 0.017453292519943295f;

// The flat picture of a turn about z, then x, then y.
Matrix TurnMatrix(Vector3 angles) {
    if (angles == Vector3()) return {};
    const float sz = std::sin(angles.z * Radians), cz = std::cos(angles.z * Radians);
    if (angles.x == 0 && angles.y == 0) return {cz, sz, -sz, cz, 0, 0};
    const float sx = std::sin(angles.x * Radians), cx = std::cos(angles.x * Radians);
    const float sy = std::sin(angles.y * Radians), cy = std::cos(angles.y * Radians);
    // Depth is dropped, so a turn about y by 60 degrees halves the width (cos 60 = 0.5), and one
    // by 180 gives -1, the mirrored picture.
    return {cz * cy + sz * sx * sy, sz * cx, -sz * cy + cz * sx * sy, cz * cx, 0, 0};
}

// The tolerance is relative for values above 1 and absolute below, so that comparing with 0 still
// works.
bool IsNear(float a, float b) {
    return std::fabs(a - b) <= 1e-5f * std::max(1.0f, std::fabs(b));
}
}  // namespace

const Transform* Transform::GetParent() const {
    const SceneObject* above = GetObject().GetParent();
    return above ? &above->GetTransform() : nullptr;
}

Vector2 Transform::AnchorPoint() const {
    const Transform* parent = GetParent();
    if (!parent) return {};
    // The pivot picks a point between the two anchors. In a parent 200 wide with pivot 0.5,
    // anchors 0 and 1 and an own pivot of 0.25 give 200 * (0.25 - 0.5) = -50.
    return parent->size * (anchorMin + (anchorMax - anchorMin) * pivot - parent->pivot);
}

Vector2 Transform::GetLocalPosition() const {
    return AnchorPoint() + anchoredPosition;
}
void Transform::SetLocalPosition(Vector2 to) {
    anchoredPosition = to - AnchorPoint();
}

Vector2 Transform::GetPosition() const {
    const Transform* parent = GetParent();
    return parent ? parent->ToWorld(GetLocalPosition()) : GetLocalPosition();
}

void Transform::SetPosition(Vector2 to) {
    const Transform* parent = GetParent();
    SetLocalPosition(parent ? parent->ToLocal(to) : to);
}

void Transform::SetScale(Vector2 to) {
    scale = to;
}
void Transform::SetAngles(Vector3 to) {
    angles = to;
}

bool Transform::FacesPlayer() const {
    // The product has the sign of the turn's determinant. Two back sides make a front: a card
    // turned by 180 degrees in a parent turned by 180 faces the player.
    const float side = std::cos(angles.x * Radians) * std::cos(angles.y * Radians);
    const Transform* parent = GetParent();
    return (side >= 0) == (!parent || parent->FacesPlayer());
}

void Transform::SetFromMatrix(const Matrix& toParent) {
    // The position is set before the early return below, so it is taken over even when the rest
    // cannot be read.
    SetLocalPosition({toParent.tx, toParent.ty});
    // The turns about x and y are kept, so they are taken out of the matrix first.
    const Matrix tilt = TurnMatrix({angles.x, angles.y, 0});
    if (std::fabs(tilt.Determinant()) < 1e-4f) return;  // seen from the edge: nothing to read off
    // What remains is the turn about z and the scale, since TurnMatrix applies z first.
    const Matrix flat = tilt.Inverse() * toParent;
    // A negative x scale cannot be told from half a turn with the y scale negated, so the present
    // sign of x decides. A scale of (-1, 1) thus reads back as itself and not as (1, -1) turned by
    // 180 degrees.
    const float mirrored = scale.x < 0 ? -1.0f : 1.0f;
    const float width = std::sqrt(flat.a * flat.a + flat.b * flat.b);
    const Vector2 newScale{width * mirrored, width > 0 ? flat.Determinant() / width * mirrored : 0};
    const float turn = std::atan2(flat.b * mirrored, flat.a * mirrored) / Radians;
    // Rounding errors of a plain change of parents shall not creep into scales and angles.
    if (!IsNear(newScale.x, scale.x)) scale.x = newScale.x;
    if (!IsNear(newScale.y, scale.y)) scale.y = newScale.y;
    // Compares around the circle: 270 and -90 are the same turn, so a stored 270 stays.
    if (std::fabs(std::remainder(turn - angles.z, 360.0f)) > 1e-3f) angles.z = turn;
}

void Transform::SetAnchors(Vector2 min, Vector2 max) {
    anchorMin = min;
    anchorMax = max;
    RefreshSize();
}

void Transform::SetPivot(Vector2 to) {
    // The anchored position is kept, so the rectangle shifts around the pivot; its size does not
    // depend on the pivot.
    pivot = to;
}
void Transform::SetAnchoredPosition(Vector2 to) {
    anchoredPosition = to;
}

void Transform::SetSizeDelta(Vector2 to) {
    sizeDelta = to;
    RefreshSize();
}

Vector2 Transform::GetOffsetMin() const {
    return anchoredPosition - sizeDelta * pivot;
}
Vector2 Transform::GetOffsetMax() const {
    return anchoredPosition + sizeDelta * (Vector2(1, 1) - pivot);
}

void Transform::SetOffsets(Vector2 min, Vector2 max) {
    // Reverses the two getters above: offsets -40 and 60 with pivot 0.5 give position 10 and size
    // delta 100.
    anchoredPosition = min + (max - min) * pivot;
    SetSizeDelta(max - min);
}

Vector2 Transform::GetSize() const {
    return size;
}
void Transform::SetSize(Vector2 to) {
    // Only the difference goes into the delta, as the anchors' share of the size stays. Stretched
    // across a parent of 300 with delta -20 the size is 280; asking for 250 makes the delta -50.
    SetSizeDelta(sizeDelta + to - size);
}
Rect Transform::GetRect() const {
    return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};
}

void Transform::RefreshSize() {
    const Transform* parent = GetParent();
    const Vector2 now = (parent ? parent->size * (anchorMax - anchorMin) : Vector2()) + sizeDelta;
    // An unchanged size calls no hooks and goes no further down the tree.
    if (now == size) return;
    // Stored before the hooks and children run, since both may read it.
    size = now;
    const SceneObject& self = GetObject();
    // Counts by index and asks for the size each time, because a hook may add components and so
    // move the vector's storage.
    for (std::size_t i = 0; i < self.components.size(); ++i) {
        Component& each = *self.components[i];
        if (each.created) each.Call(&Component::WhenResized, "WhenResized");
    }
    for (std::size_t i = 0; i < self.children.size(); ++i) {
        Transform& child = self.children[i]->GetTransform();
        // With equal anchors the parent's size is multiplied by zero, so such a child keeps its
        // size.
        if (child.anchorMin != child.anchorMax) child.RefreshSize();
    }
}

Matrix Transform::ToParentMatrix() const {
    Matrix place = TurnMatrix(angles);
    // Scaling the columns applies the scale before the turn, along the object's own axes.
    place.a *= scale.x;
    place.b *= scale.x;
    place.c *= scale.y;
    place.d *= scale.y;
    const Vector2 at = GetLocalPosition();
    place.tx = at.x;
    place.ty = at.y;
    return place;
}

Matrix Transform::ToWorldMatrix() const {
    const Transform* parent = GetParent();
    return parent ? parent->ToWorldMatrix() * ToParentMatrix() : ToParentMatrix();
}

// By way of the nearest common parent: going through world units would cost precision.
Vector2 Transform::ToSpaceOf(const Transform& other, Vector2 local) const {
    // Both transforms must be in one tree, or the climb runs past the root to null. IsAbove counts
    // the object itself, so nothing is climbed when `other` lies beneath this one.
    const Transform* common = this;
    while (!common->GetObject().IsAbove(other.GetObject())) {
        local = common->ToParentMatrix() * local;
        common = common->GetParent();
    }
    // Gathers the way from `other` up to the common parent; each higher matrix goes on the left,
    // and the inverse leads back down.
    Matrix down;
    for (const Transform* each = &other; each != common; each = each->GetParent())
        down = each->ToParentMatrix() * down;
    return down.Inverse() * local;
}

bool Transform::ContainsScreenPoint(Vector2 screenPoint) const {
    const Matrix toWorld = ToWorldMatrix();
    return toWorld.Determinant() != 0 &&
           GetRect().Contains(toWorld.Inverse() * Screen::ToWorld(screenPoint));
}

void Transform::GetWorldCorners(Vector2 corners[4]) const {
    const Matrix toWorld = ToWorldMatrix();
    const Rect rect = GetRect();
    corners[0] = toWorld * Vector2(rect.x, rect.y);
    corners[1] = toWorld * Vector2(rect.x, rect.Top());
    corners[2] = toWorld * Vector2(rect.Right(), rect.Top());
    corners[3] = toWorld * Vector2(rect.Right(), rect.y);
}

void Transform::WhenCopied(const Component& sample) {
    const auto& from = static_cast<const Transform&>(sample);
    anchorMin = from.anchorMin;
    anchorMax = from.anchorMax;
    pivot = from.pivot;
    anchoredPosition = from.anchoredPosition;
    scale = from.scale;
    angles = from.angles;
    // Comes last, because it computes the size from the anchors set above. The size is not copied,
    // as the new parent may be of another size.
    SetSizeDelta(from.sizeDelta);
}
