#pragma once
#include "battle/targets/locked_heads.h"
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/touch/ui_gesture.h"

// Portraits of nearby enemy heroes, with their life. A line connects the selected one to its hero.
class BattleLockedHeroPanelNew final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    struct Head : Object, GameUI::ControlOwner {   // BattleLockedHeroIndexNew
        Ctl<GameUI::UIFxImage> mUIFxImage{this, "mUIFxImage"};
        Ctl<GameUI::UITransformers> uiTransformers{this, "uiTransformers"};
        Ctl<GameUI::UIImage> hp{this, "HP"}, hpRed{this, "HP_Red"}, dark{this, "dark"},
            selected{this, "Selected"}, icon{this, "HeroIcon"};
        Ctl<GameUI::UIComponent> linePoint{this, "linePoint"};   // at the tip of `selected`
        Ctl<GameUI::UIGesture> uiGeature{this, "uiGeature"};

        Head(GameUI::UIContainer& control, int index);
        void Show(const LockedHeadData& head);
        void OnTouchDown();
        void OnDragIn(GameUI::GestureDragIn& drag);

        GameUI::UIContainer& control;
        const int index;
        ActorRef actor;
    };
    Ctl<GameUI::UIImage> line{this, "Line"};
    std::vector<Ref<Head>> heroHead_;

    void OnInit(GameUI::UIPanel& panel) override;
    void OnUpdate() override;
    void DrawLine(const Head& head);
};
