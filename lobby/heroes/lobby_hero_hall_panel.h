#pragma once
#include "core/panels/panel.h"

enum class GoodsType : int;

// The hall of heroes, behind the lobby's hero button: the bar on top, and below it the pages that its layout
// names.
class LobbyHeroHallPanel final : public GameUI::UIPanelBusinessBase {
    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnGoods(GoodsType type);
};
