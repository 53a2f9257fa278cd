/*
 * Lays out rectangles relative to their parents. The anchors are fractions of the parent's area,
 * `sizeDelta_` is added to the space between them, and `anchored_` is the distance from the anchor
 * point to the pivot. Setters that can change the size go through Place, which computes it again
 * and informs the children. Without a parent that is a RectObject, the anchors have no effect.
 */
#include "engine/rect_object.h"
#include "engine/engine.h"

RectObject& RectObject::Create(std::string name, SceneObject* parent) {
    auto object = make<RectObject>();
    object->SetName(std::move(name));
    object->SetParent(parent ? parent : &Engine::Get().Root(), false);
    return *object;
}

const RectObject* RectObject::ParentRect() const { return dynamic_cast<const RectObject*>(Parent()); }

Vector2 RectObject::AnchorPoint() const {
    const RectObject* parent = ParentRect();
    if (!parent) return {0, 0};
    const Rect area = parent->Area();
    // The pivot picks a point between the two anchors: with an area from -100 to 100, anchors 0.25
    // and 0.75 and pivot 0, it is -100 + 200 * 0.25 = -50.
    const auto along = [](float min, float size, float from, float to, float pivot) {
        return min + size * (from + (to - from) * pivot);
    };
    return {along(area.x, area.w, anchorMin_.x, anchorMax_.x, pivot_.x),
            along(area.y, area.h, anchorMin_.y, anchorMax_.y, pivot_.y)};
}

void RectObject::Place() {
    const RectObject* parent = ParentRect();
    const Vector2 space = parent ? parent->size_ : Vector2{0, 0};
    // With anchors 0 and 1 in a parent 200 wide, a delta of -20 gives 180.
    const Vector2 size{(anchorMax_.x - anchorMin_.x) * space.x + sizeDelta_.x,
                       (anchorMax_.y - anchorMin_.y) * space.y + sizeDelta_.y};
    const bool resized = size != size_;
    size_ = size;
    MarkMoved();
    // Children are told even if the size is the same, but components only if it has changed.
    for (std::size_t i = 0; i < ChildCount(); ++i) Child(i).OnParentRectChanged();
    if (resized) Tell(&Component::WhenResized);
}

void RectObject::SetAnchors(const Vector2& min, const Vector2& max) {
    if (min == anchorMin_ && max == anchorMax_) return;
    anchorMin_ = min;
    anchorMax_ = max;
    Place();
}

void RectObject::SetPivot(const Vector2& pivot) {
    if (pivot == pivot_) return;
    pivot_ = pivot;
    Place();
    Tell(&Component::WhenResized);   // its content has a new position relative to the pivot
}

// The position doesn't affect the size, so Place isn't needed.
void RectObject::SetAnchoredPosition(const Vector2& position) {
    if (position == anchored_) return;
    anchored_ = position;
    MarkMoved();
}

void RectObject::SetSizeDelta(const Vector2& delta) {
    if (delta == sizeDelta_) return;
    sizeDelta_ = delta;
    Place();
}

// With position 10, delta 40 and pivot 0.5, the offsets are -10 and 30.
Vector2 RectObject::OffsetMin() const {
    return {anchored_.x - sizeDelta_.x * pivot_.x, anchored_.y - sizeDelta_.y * pivot_.y};
}

Vector2 RectObject::OffsetMax() const {
    return {anchored_.x + sizeDelta_.x * (1 - pivot_.x), anchored_.y + sizeDelta_.y * (1 - pivot_.y)};
}

void RectObject::SetOffsets(const Vector2& min, const Vector2& max) {
    // The size comes first because the position is computed from the new `sizeDelta_`. Offsets of
    // -10 and 30 give a delta of 40, then a position of 10.
    SetSizeDelta(max - min);
    SetAnchoredPosition({min.x + sizeDelta_.x * pivot_.x, min.y + sizeDelta_.y * pivot_.y});
}

// Reverses the sum in Place: to be 150 wide between anchors 0 and 1 of a parent 200 wide, the
// delta is -50. Any axis but 0 means the height.
void RectObject::SetSize(int axis, float size) {
    const RectObject* parent = ParentRect();
    Vector2 delta = sizeDelta_;
    if (axis == 0)
        delta.x = size - (parent ? parent->size_.x * (anchorMax_.x - anchorMin_.x) : 0);
    else
        delta.y = size - (parent ? parent->size_.y * (anchorMax_.y - anchorMin_.y) : 0);
    SetSizeDelta(delta);
}

std::array<Vector3, 4> RectObject::WorldCorners() const {
    const Rect a = Area();
    const Matrix4& world = ToWorld();
    // Goes around the rectangle from its minimum corner, along y first.
    return {world.Point({a.x, a.y, 0}), world.Point({a.x, a.y + a.h, 0}),
            world.Point({a.x + a.w, a.y + a.h, 0}), world.Point({a.x + a.w, a.y, 0})};
}

Vector3 RectObject::Position() const {
    const Vector2 anchor = AnchorPoint();
    return {anchor.x + anchored_.x, anchor.y + anchored_.y, SceneObject::Position().z};
}

void RectObject::SetPosition(const Vector3& position) {
    const Vector2 anchor = AnchorPoint();
    anchored_ = {position.x - anchor.x, position.y - anchor.y};
    // The base class keeps only z, since x and y come from the anchors and `anchored_`.
    SceneObject::SetPosition({0, 0, position.z});
}
