#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"

// How the battle stands, on several pages. While it is open, the record of each hero is kept up to date.
class BattleRecordPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIButton> Btn_Close{this, "ButtonBack", GameUI::click<&BattleRecordPanel::OnClose>};
    Ctl<GameUI::UITab> menu{this, "Menu",
                            GameUI::keys("BattleInfo=BattleRecordBattleInfoPanel",
                                         "AttributeInfo=BattleRecordAttributeInfoPanel",
                                         "HeroInfo=BattlePlayerHeroInfoPanel"),
                            GameUI::click<&BattleRecordPanel::OnMenu>};
    Ctl<GameUI::UIRadio> heroInfoRadio{this, "HeroInfo"}, expRadio{this, "ExpTrend"},
        moneyRadio{this, "MoneyTrend"};   // the last two are for spectators

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnClose();
    void OnMenu(GameUI::UIRadio& radio);
    void OnMenuSelect(const std::string& key) { menu->SelectRadio(std::string_view(key)); }
    void OnMenuSelectSameClose(const std::string& key);

    bool isMenuSelected_ = false;   // by a key, since it was opened
};
