#pragma once
#include "core/panels/events.h"
#include "core/panels/panel_sections.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/ui_control.h"

namespace GameUI {
// A panel of the battle that stands elsewhere for players who have the shop on the right side: its control
// "uiTransformers" knows both places.
class ArrangedPanel : public UIPanelBusinessBase {
protected:
    Ctl<UITransformers> uiTransformers{this, "uiTransformers"};
    bool OnTheRight() const { return BaseMultipleModel::IsRightModel(Core()->SceneType()); }
    void OnShow() override {
        Listen<&ArrangedPanel::Arrange>(BattleEvent::Battle_ShoppingOptions_Change);
        Arrange();
    }
    virtual void Arrange() {
        // Beside what the screen's left edge covers.
        uiTransformers->rectTransform().SetOffsets({UIControl::Instance().SafeArea.x, 0}, {});
        uiTransformers->OnTransformation(OnTheRight() ? TransformersEnum::LayoutB
                                                      : TransformersEnum::LayoutA);
    }
};
}   // namespace GameUI
