#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIToggle;

// Toggles of which at most one is chosen.
class UIToggleGroup : public UIComponent {
public:
    Multicast<UIToggle&> SelectCallBack;   // by a finger

    void RegisterToggle(UIToggle& toggle) { toggleCache_.emplace_back(&toggle); }
    void UnRegisterToggle(UIToggle& toggle);
    void OnSelect(UIToggle& toggle);
    void Select(std::string_view key);   // tells nobody; all that have the key

private:
    std::vector<Ref<UIToggle>> toggleCache_;
};

// One of several things to choose from, chosen as soon as a finger is on it: it can slide over a row of them
// and choose each in its turn.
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
    void SetSelected(bool selected) { selected_ = selected; }   // without any more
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
    std::vector<Vector2> collider_;   // corners around where it can be hit, from its pivot; none: all of it
    bool selected_ = false;
};
}   // namespace GameUI
