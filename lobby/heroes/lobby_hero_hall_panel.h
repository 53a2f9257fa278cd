#pragma once
#include "core/panels/panel.h"

enum class GoodsType : int;

namespace GameUI {
// The hall of heroes, opened with the lobby's hero button: a bar at the top, and below it the pages named in
// its layout.
class LobbyHeroHallPanel final : public UIPanelBusinessBase {
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnGoods(GoodsType type);
};
}   // namespace GameUI
