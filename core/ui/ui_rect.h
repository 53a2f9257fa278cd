#pragma once
#include "engine/rect_object.h"
#include <limits>

namespace GameUI {
class UIComponent;

// A control's position and size, for screens that move it: control->UiRect().SetPositionUi({0, 40}).
class UIRect {
public:
    explicit UIRect(UIComponent& component);

    const Vector3& Scale() const { return rect_->Scale(); }
    void SetScale(const Vector3& scale) { rect_->SetScale(scale); }
    const Vector2& Pivot() const { return rect_->Pivot(); }
    void SetPivot(const Vector2& pivot) { rect_->SetPivot(pivot); }
    const Vector2& Size() const { return rect_->SizeDelta(); }   // in addition to what the anchors give
    void SetSize(const Vector2& size) { rect_->SetSizeDelta(size); }
    ::Rect Rect() const { return rect_->Area(); }   // its area relative to the pivot

    const Vector2& AnchorMin() const { return rect_->AnchorMin(); }
    const Vector2& AnchorMax() const { return rect_->AnchorMax(); }
    void SetAnchorMin(const Vector2& min) { rect_->SetAnchors(min, AnchorMax()); }
    void SetAnchorMax(const Vector2& max) { rect_->SetAnchors(AnchorMin(), max); }
    // The positions of the lower left and the upper right corner, relative to their anchors.
    Vector2 OffsetMin() const { return rect_->OffsetMin(); }
    Vector2 OffsetMax() const { return rect_->OffsetMax(); }

    const Vector2& PositionUi() const { return rect_->AnchoredPosition(); }   // relative to the anchors
    void SetPositionUi(const Vector2& position) { rect_->SetAnchoredPosition(position); }
    Vector3 PositionWorld() const { return rect_->WorldPosition(); }
    void SetPositionWorld(const Vector3& position) { rect_->SetWorldPosition(position); }
    Vector3 PositionLocal() const { return rect_->Position(); }
    void SetPositionLocal(const Vector3& position) { rect_->SetPosition(position); }
    Vector3 Rotation() const { return rect_->Rotation().EulerAngles(); }   // in degrees
    void SetRotation(const Vector3& degrees) { rect_->SetRotation(Quaternion::Euler(degrees)); }

    // Its index among its siblings; later ones are drawn over earlier ones.
    int SiblingIndex() const { return int(rect_->SiblingIndex()); }
    void SetSiblingIndex(int index);
    void SiblingAsFirst() { SetSiblingIndex(0); }
    void SiblingAsLast() { SetSiblingIndex(std::numeric_limits<int>::max()); }

private:
    RectObject* rect_;
    UIComponent* component_;
};
}   // namespace GameUI
