#pragma once
#include "battle/minimap/minimap_helper.h"
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"

// Where the minimap is on the screen. MinimapDrawer draws it there; this tells what fingers do on it, and
// shows signals.
class MinimapPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> minimap{this, "MinimapButton"}, signals{this, "SignalList"},
        frame{this, "Frame"};
    GameUI::Ctl<GameUI::UIGesture> small{this, "UIGestureC"}, large{this, "UIGestureB"},   // on the minimap
        all{this, "UIGestureA"};   // while he chooses where to travel: a tap beside it ends that

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnEnlargeScale(float scale, float);
    void OnPlayEffect(MinimapPlayEffectArgs& args);
    void OnDown(const Gesture& gesture);
    void OnUp(const Gesture& gesture);
    void OnDrag(const Gesture& gesture);
    void OnTap(const Gesture& gesture);

    struct Effect {
        Ref<GameUI::UIFxImage> image;
        Vector3 place;
        float left = 0;   // seconds, 0: it ends by itself
    };
    void Place(const Effect& effect) const;

    std::vector<Effect> effects_;   // the images are used again
    int finger_ = -1;               // which went down last
    Subscriptions listening_;
    float size_ = 0;   // of the small one, in UI units
};
