#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/home/top_bar.h"

// The shop: tabs, and the panels that they open. The intent "WantToTab" is the key of the first tab.
class LobbyShopPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UITab> LeftTab{
        this, "LeftTab",
        GameUI::keys("Recommend=LobbyShopPanelRecommend", "GoldStore=LobbyShopPanelGoldStore",
                     "NewGoods=LobbyShopPanelNewGoods", "Hero=LobbyShopPanelHero", "Skin=LobbyShopPanelSkin",
                     "Prop=LobbyShopPanelProp", "VoicePackage=LobbyShopVoiceTabPanel"),
        GameUI::click<&LobbyShopPanel::OnTab>};
    GameUI::Ctl<GameUI::UIImage> redPoint{this, "redPoint"};   // on the recommended tab

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnTab(GameUI::UIRadio& tab);

    Ref<GameUI::UINavigation> navigation_;
};
