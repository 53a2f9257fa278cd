#pragma once
#include "battle/targets/locked_heads.h"
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// Portraits of nearby enemy heroes, with their life. A line connects the selected one to its hero.
class BattleLockedHeroPanelNew final : public UIPanelBusinessBase {
    struct Head : Object, ControlOwner {
        Ctl<UIFxImage> effect{this, "mUIFxImage"};
        Ctl<UITransformers> transformers{this, "uiTransformers"};
        Ctl<UIImage> hp{this, "HP"}, hpRed{this, "HP_Red"}, dark{this, "dark"}, selected{this, "Selected"},
            icon{this, "HeroIcon"};
        Ctl<UIComponent> linePoint{this, "linePoint"};   // at the tip of `selected`
        Ctl<UIGesture> gesture{this, "uiGeature"};

        Head(UIContainer& control, int index);
        void Show(const LockedHeadData& head);
        void OnTouchDown();
        void OnDragIn(GestureDragIn& drag);

        UIContainer& control;
        const int index;
        ActorRef actor;
    };

    Ctl<UIImage> line{this, "Line"};
    std::vector<Ref<Head>> heroHead_;

    void OnInit(UIPanel& panel) override;
    void OnUpdate() override;
    void DrawLine(const Head& head);
};
}   // namespace GameUI
