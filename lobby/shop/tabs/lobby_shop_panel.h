#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/common/top_bar.h"

inline constexpr PanelValue<std::string> shopTab{"WantToTab"};   // the key of the first tab

namespace GameUI {
// The shop: tabs, and the panels that they open.
class LobbyShopPanel final : public UIPanelBusinessBase {
    Ctl<UITab> leftTab{this, "LeftTab",
                       keys("Recommend=LobbyShopPanelRecommend", "GoldStore=LobbyShopPanelGoldStore",
                            "NewGoods=LobbyShopPanelNewGoods", "Hero=LobbyShopPanelHero",
                            "Skin=LobbyShopPanelSkin", "Prop=LobbyShopPanelProp",
                            "VoicePackage=LobbyShopVoiceTabPanel"),
                       click<&LobbyShopPanel::OnTab>};
    Ctl<UIImage> redPoint{this, "redPoint"};   // on the recommended tab

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnTab(UIRadio& radio);

    Ref<UINavigation> navigation_;
};
}   // namespace GameUI
