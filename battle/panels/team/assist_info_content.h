#pragma once
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// The icons of the heroes who assisted in a kill, next to its notice: up to four, with blue rings for allies
// and red ones for enemies.
class AssistInfoContent : public ControlOwner {
public:
    explicit AssistInfoContent(UIContainer& panel);
    void CustomSetActive(bool active);
    void SetContent(std::span<const int> assistUsers);   // the instance ids of their actors
    void SetMainPanelWidth(int heads);

private:
    Ctl<UIComponent> background{this, "BattleAssistMainPanel"}, content{this, "AssistPanel"};
    CtlRow<UIImage> heroIcons{this, "HeadIcon_{0}", 4}, circleImages{this, "Circle_{0}", 4};
    Ref<Sprite> blueCircle_, redCircle_;   // the sprites that the first two circles have in the layout
};
}   // namespace GameUI
