#pragma once
#include "core/panels/events.h"
#include "core/panels/panel_sections.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/ui_control.h"

namespace GameUI {
// A panel of the battle with another position for players who have the shop on the right side. Its control
// "uiTransformers" defines both positions.
class ArrangedPanel : public UIPanelBusinessBase {
protected:
    Ctl<UITransformers> transformers{this, "uiTransformers"};
    bool IsOnRight() const { return BaseMultipleModel::IsRightModel(Core()->SceneType()); }

    void OnShow() override {
        Listen<&ArrangedPanel::Arrange>(BattleEvent::Battle_ShoppingOptions_Change);
        Arrange();
    }

    virtual void Arrange() {
        // Leaves out the area at the screen's left edge that is covered.
        transformers->rectTransform().SetOffsets({UIControl::Instance().SafeArea.x, 0}, {});
        transformers->OnTransformation(IsOnRight() ? TransformersEnum::LayoutB : TransformersEnum::LayoutA);
    }
};
}   // namespace GameUI
