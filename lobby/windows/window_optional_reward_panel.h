#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/windows/goods_row.h"

namespace GameUI {
// A box from which the player chooses one reward. Its contents are set beforehand by the bag, or by the
// window that showed the box: PropOptionalRewardHelp.
class WindowOptionalRewardPanel final : public UIPanelBusinessBase {
    class Row final : public PanelRow<WindowOptionalRewardPanel, GoodsRow> {
        Ctl<UIButton> toggleButton{this, "HaveToggle", click<&Row::OnHaveToggleClick>};
        Ctl<UIImage> checkmark{this, "Checkmark"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        void OnHaveToggleClick() { panel.ToggleReward(Index()); }
    };

    Ctl<UIList> scrollList{this, "scrollView", rows<Row>};
    Ctl<UIButton> okButton{this, "BtnOk", click<&WindowOptionalRewardPanel::OnBtnOkClick>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&WindowOptionalRewardPanel::CloseUI>};

    void OnShow() override;
    void OnHide() override;
    void ToggleReward(int index);
    void ShowChoice();
    void OnBtnOkClick();

    int index_ = -1;
};
}   // namespace GameUI
