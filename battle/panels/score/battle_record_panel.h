#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"

namespace GameUI {
// Statistics of the battle, on several pages. While it is open, the records of all heroes are kept up to
// date.
class BattleRecordPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> closeButton{this, "ButtonBack", click<&BattleRecordPanel::OnClose>};
    Ctl<UITab> menu{this, "Menu",
                    keys("BattleInfo=BattleRecordBattleInfoPanel",
                         "AttributeInfo=BattleRecordAttributeInfoPanel",
                         "HeroInfo=BattlePlayerHeroInfoPanel"),
                    click<&BattleRecordPanel::OnMenu>};
    Ctl<UIRadio> heroInfoRadio{this, "HeroInfo"}, expRadio{this, "ExpTrend"},
        moneyRadio{this, "MoneyTrend"};   // ExpTrend, MoneyTrend: only for spectators

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnClose();
    void OnMenu(UIRadio& radio);
    void OnMenuSelect(const std::string& key) { menu->SelectRadio(std::string_view(key)); }
    void OnMenuSelectSameClose(const std::string& key);

    bool isMenuSelected_ = false;   // a page was selected by a key since the panel was opened
};
}   // namespace GameUI
