#include "lobby/windows/window_optional_reward_panel.h"
#include "core/ui/ui_tools.h"
#include "lobby/home/lobby_panel_manager.h"
#include "lobby/items/optional_reward.h"

using namespace GameUI;
using Help = PropOptionalRewardHelp;

void WindowOptionalRewardPanel::OnShow() {
    index_ = -1;
    GoodsRow::Arrange(*scrollView, Help::GetPropOptionalItemsCount());
    ShowChoice();
}
void WindowOptionalRewardPanel::OnHide() { Help::RestGoodsTypeDataSelectState(); }

void WindowOptionalRewardPanel::ShowChoice() {
    UITools::SetButtonGray(BtnOk.get(), !Help::CheckIsSelectState());
    scrollView->RefreshAll();
}
void WindowOptionalRewardPanel::Choose(int index) {
    GoodsTypeData* const choice = Help::GetGoodsTypeDatas(index);
    if (!choice) return;
    const bool taken = choice->isSelect;
    Help::RestGoodsTypeDataSelectState();   // only one can be chosen
    choice->isSelect = !taken;
    index_ = index;
    ShowChoice();
}
void WindowOptionalRewardPanel::OnBtnOkClick() {
    if (const GoodsTypeData* const choice = Help::GetGoodsTypeDatas(index_); choice && choice->isSelect)
        LobbyPanelManager::UseItem(Help::GetPropServerId(), choice->number, std::to_string(index_));
    CloseUI();
}

void WindowOptionalRewardPanel::Row::OnRefresh() {
    const GoodsTypeData* const choice = Help::GetGoodsTypeDatas(Index());
    if (!choice) return;
    ShowIcon(choice->iconPath, int(choice->typeId));
    ShowCount(choice->number);
    TipsComponet->SetText(choice->name, choice->des);
    ImgSpecialShow->SetActive(false);
    Checkmark->SetActive(choice->isSelect);
}
