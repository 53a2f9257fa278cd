/*
 * Lets the player pick at most one reward and uses the box with that pick on OK. The selection
 * lives in the goods data behind PropOptionalRewardHelp, so the rows and the OK button redraw from
 * there after each tap, and hiding the panel resets it.
 */
#include "lobby/windows/window_optional_reward_panel.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/optional_reward.h"

using namespace GameUI;
using Help = PropOptionalRewardHelp;

void WindowOptionalRewardPanel::OnShow() {
    index_ = -1;
    GoodsRow::Arrange(*scrollList, Help::GetPropOptionalItemsCount());
    ShowChoice();
}

void WindowOptionalRewardPanel::OnHide() { Help::RestGoodsTypeDataSelectState(); }

void WindowOptionalRewardPanel::ShowChoice() {
    UITools::SetButtonGray(okButton.get(), !Help::CheckIsSelectState());
    scrollList->RefreshAll();
}

void WindowOptionalRewardPanel::ToggleReward(int index) {
    GoodsTypeData* const choice = Help::GetGoodsTypeDatas(index);
    if (!choice) return;
    // Read before the reset, which would clear this flag too; tapping the chosen reward again thus
    // leaves nothing chosen.
    const bool wasSelected = choice->isSelect;
    Help::RestGoodsTypeDataSelectState();   // only one can be chosen
    choice->isSelect = !wasSelected;
    index_ = index;
    ShowChoice();
}

void WindowOptionalRewardPanel::OnBtnOkClick() {
    // index_ still names a row after its choice was taken back, so the flag decides.
    if (const GoodsTypeData* const choice = Help::GetGoodsTypeDatas(index_); choice && choice->isSelect)
        LobbyPanelManager::UseItem(Help::GetPropServerId(), choice->number, std::to_string(index_));
    CloseUI();
}

void WindowOptionalRewardPanel::Row::OnRefresh() {
    const GoodsTypeData* const choice = Help::GetGoodsTypeDatas(Index());
    if (!choice) return;
    ShowIcon(choice->iconPath, int(choice->typeId));
    ShowCount(choice->number);
    tip->SetText(choice->name, choice->des);
    specialShowImage->SetActive(false);
    checkmark->SetActive(choice->isSelect);
}
