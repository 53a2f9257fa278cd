#pragma once
#include "engine/scene_object.h"

// A scene object with a rectangle, placed by anchors in its parent's rectangle. All controls are based on it.
// An anchor is a point in the parent's rectangle: (0, 0) is its lower left corner and (1, 1) its upper right.
// If both anchors are equal, the rectangle keeps its size; otherwise it stretches with its parent.
class RectObject : public SceneObject {
public:
    static RectObject& Create(std::string name, SceneObject* parent = nullptr);

    const Vector2& AnchorMin() const { return anchorMin_; }
    const Vector2& AnchorMax() const { return anchorMax_; }
    void SetAnchors(const Vector2& min, const Vector2& max);
    const Vector2& Pivot() const { return pivot_; }   // the point of the rectangle that is at Position()
    void SetPivot(const Vector2& pivot);
    // The pivot's position, relative to the anchors.
    const Vector2& AnchoredPosition() const { return anchored_; }
    void SetAnchoredPosition(const Vector2& position);
    // How much larger the rectangle is than the space between its anchors.
    const Vector2& SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(const Vector2& delta);
    // The offset of the lower left corner from its anchor, and of the upper right one.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsets(const Vector2& min, const Vector2& max);
    void SetSize(int axis, float size);   // keeps the anchors; axis 0 is x

    void Fill() {   // covers the whole parent
        SetAnchors({0, 0}, {1, 1});
        SetOffsets({0, 0}, {0, 0});
    }

    const Vector2& Size() const { return size_; }
    // The rectangle around the pivot.
    Rect Area() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
    // The corners in the world: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    Vector3 Position() const override;
    void SetPosition(const Vector3& position) override;
    void OnParentRectChanged() override { Place(); }

private:
    const RectObject* ParentRect() const;
    Vector2 AnchorPoint() const;   // the pivot's anchor, in the parent's coordinates
    void Place();                  // called after anything but the position has changed

    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vector2 anchored_, sizeDelta_{100, 100}, size_{100, 100};
};
