#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIToggle;

// A group of toggles of which at most one is selected.
class UIToggleGroup : public UIComponent {
public:
    Multicast<UIToggle&> SelectCallBack;   // a finger has selected a toggle

    void RegisterToggle(UIToggle& toggle) { toggleCache_.emplace_back(&toggle); }
    void UnRegisterToggle(UIToggle& toggle);
    void OnSelect(UIToggle& toggle);
    void Select(std::string_view key);   // selects all toggles with that key, without the callback

private:
    std::vector<Ref<UIToggle>> toggleCache_;
};

// One of several options, selected as soon as it is touched: a finger can slide over a row of toggles, and
// select each in turn.
//
//     UIToggleGroup Days
//         UIToggle Monday toggleGroup=Days key=1 selectImg=Chosen
//             UIImage Chosen ...
class UIToggle : public UIInteractableComponent,
                 public IUICustomRaycast,
                 public IUITouchDownEvent,
                 public IUIDragInEvent {
public:
    HAS_FIELDS;
    std::string Key, Value;

    bool Selected() const { return selected_; }
    void SetSelected(bool selected) { selected_ = selected; }   // only sets the value
    void Focus();
    void Blur();

    bool Raycast(const Vector2& screenPoint, const Camera* camera) override {
        return Visiable() && IsInZone(screenPoint, camera);
    }

    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUIDragIn(GestureDragIn& drag) override;
    bool IsInZone(const Vector2& screenPoint, const Camera* camera) const;

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    void Show();

    std::string sound_;
    Weak<UIImage> selectImg_, normalImg_;
    Weak<UIToggleGroup> toggleGroup_;
    // Corners of the touchable area, from its pivot; empty: the whole toggle.
    std::vector<Vector2> collider_;
    bool selected_ = false;
};
}   // namespace GameUI
