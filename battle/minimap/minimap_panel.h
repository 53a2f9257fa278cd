#pragma once
#include "battle/minimap/minimap_helper.h"
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// The area of the minimap on the screen, where MinimapDrawer draws it. Reports touches on it, and shows
// signals.
class MinimapPanel final : public UIPanelBusinessBase {
    using This = MinimapPanel;
    Ctl<UIComponent> minimap{this, "MinimapButton"}, signals{this, "SignalList"}, frame{this, "Frame"};
    Ctl<UIGesture> smallGesture{this, "UIGestureC"}, largeGesture{this, "UIGestureB"};   // on the minimap
    // While the player chooses where to travel. Tapping outside the minimap cancels.
    Ctl<UIGesture> travelGesture{this, "UIGestureA"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnEnlargeScale(float scale);
    void OnPlayEffect(const MinimapPlayEffectArgs& args);
    void OnDown(const Gesture& gesture);
    void OnUp(const Gesture& gesture);
    void OnDrag(const Gesture& gesture);
    void OnTap(const Gesture& gesture);

    struct Effect {
        Ref<UIFxImage> image;
        Vector3 place;
        float left = 0;   // seconds; 0: until the effect ends
    };

    void Place(const Effect& effect) const;

    std::vector<Effect> effects_;   // the images are reused
    int finger_ = -1;               // the last finger that went down
    Subscriptions listening_;
    float size_ = 0;   // size of the small minimap, in UI units
};
}   // namespace GameUI
