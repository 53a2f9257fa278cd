#pragma once
#include "engine/scene_object.h"

// A scene object with a rectangle, placed by anchors in its parent's: what every control stands on.
// An anchor is a point of the parent's rectangle, (0, 0) at its lower left and (1, 1) at its upper right.
// With both anchors equal the rectangle keeps its size; apart, it stretches with its parent.
class RectObject : public SceneObject {
public:
    static RectObject& Create(std::string name, SceneObject* parent = nullptr);

    const Vector2& AnchorMin() const { return anchorMin_; }
    const Vector2& AnchorMax() const { return anchorMax_; }
    void SetAnchors(const Vector2& min, const Vector2& max);
    const Vector2& Pivot() const { return pivot_; }   // the point of the rectangle that stands at Position()
    void SetPivot(const Vector2& pivot);
    // Where the pivot stands, from the anchors.
    const Vector2& AnchoredPosition() const { return anchored_; }
    void SetAnchoredPosition(const Vector2& position);
    // By how much the rectangle is larger than the space between its anchors.
    const Vector2& SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(const Vector2& delta);
    // Where the lower left corner stands, from its anchor; and the upper right one.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsets(const Vector2& min, const Vector2& max);
    void SetSize(int axis, float size);   // with the anchors as they are; axis 0 is x
    void Fill() {                         // the whole parent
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
    void OnParentRect() override { Place(); }

private:
    const RectObject* ParentRect() const;
    Vector2 AnchorPoint() const;   // of the pivot, in the parent's coordinates
    void Place();                  // after any of the values changed

    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vector2 anchored_, sizeDelta_{100, 100}, size_{100, 100};
};
