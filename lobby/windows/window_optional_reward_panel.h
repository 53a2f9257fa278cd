#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/windows/goods_row.h"

// A box from which the player chooses one reward. Its contents are set beforehand by the bag, or by the
// window that showed the box: PropOptionalRewardHelp.
class WindowOptionalRewardPanel final : public GameUI::UIPanelBusinessBase {
    class Row final : public GoodsRow {
        GameUI::Ctl<GameUI::UIButton> HaveToggle{this, "HaveToggle", GameUI::click<&Row::OnHaveToggleClick>};
        GameUI::Ctl<GameUI::UIImage> Checkmark{this, "Checkmark"};

    public:
        explicit Row(WindowOptionalRewardPanel& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        void OnHaveToggleClick() { panel_.Choose(Index()); }
        WindowOptionalRewardPanel& panel_;
    };

    GameUI::Ctl<GameUI::UIList> scrollView{this, "scrollView", GameUI::rows<Row>};
    GameUI::Ctl<GameUI::UIButton> BtnOk{this, "BtnOk",
                                        GameUI::click<&WindowOptionalRewardPanel::OnBtnOkClick>};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton",
                                        GameUI::click<&WindowOptionalRewardPanel::CloseUI>};

    void OnShow() override;
    void OnHide() override;
    void Choose(int index);   // selects a reward, or deselects it
    void ShowChoice();
    void OnBtnOkClick();

    int index_ = -1;
};
