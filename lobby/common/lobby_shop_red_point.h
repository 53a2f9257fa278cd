#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_panel.h"
#include "lobby/common/red_point_config_mgr.h"
#include <deque>

namespace GameUI {
// Lies over the shop and marks what is new there: tabs, and goods in the open tab.
class LobbyShopRedPointPanel : public UIPanelBusinessBase {
public:
    LobbyShopRedPointPanel();
    void ShowRedPoints(const std::map<RedPointConfigDefine, RedPointConfigData>& points);
    void OpenPanelType(ShopRedPointPanelType type);

protected:
    void OnInit(UIPanel&) override;

private:
    std::deque<Ctl<UIImage>> images_, groupImages_;   // in the order of the tables
    std::deque<Ctl<UIComponent>> parts_;
};
}   // namespace GameUI

// The state of LobbyShopRedPointPanel, which is kept when the shop closes.
class LobbyShopRedPoint : public RedPointConfigBase {
public:
    void SetRedPointInitData() override;
    void SetRedPointImg(GameUI::UIPanelBusinessBase& panel) override;
    void ShowRedPointState() override;
    void OpenPanelType(ShopRedPointPanelType type) override;

private:
    Weak<GameUI::LobbyShopRedPointPanel> panel_;
};
