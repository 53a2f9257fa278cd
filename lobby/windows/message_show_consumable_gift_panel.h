#pragma once
#include "lobby/items/prop_manager.h"
#include "lobby/windows/window_get_item_panel.h"

// Asks whether the player pays to open a gift, and shows its contents. The bag passes its row as the intent
// "Parameter".
class MessageShowConsumableGiftPanel final : public GameUI::UIPanelBusinessBase {
    using This = MessageShowConsumableGiftPanel;
    using UIButton = GameUI::UIButton;
    GameUI::Ctl<GameUI::UIText> TxtTitle{this, "TxtTitle"}, Text{this, "Text"};
    GameUI::Ctl<GameUI::UIList> scrollView{this, "scrollView", GameUI::rows<GetItemBusiness>};
    GameUI::Ctl<UIButton> BtnCommit{this, "BtnCommit", GameUI::click<&This::OnCommit>};
    GameUI::Ctl<UIButton> BtnCancel{this, "BtnCancel", GameUI::click<&This::CloseUI>};
    GameUI::Ctl<UIButton> close{this, "CloseButton", GameUI::click<&This::CloseUI>};

    void OnShow() override;
    void ReadRewards(const PropItemData& gift);
    void OnCommit();
    void GoPay(bool agreed);

    std::vector<GameUI::GetItemData> curItemData_;
    LobbyBagItemViewData curSelectProp_;
    SailMoneyType expendCoinType_{};
    int expendCoinNum_ = 0;

public:
    const std::vector<GameUI::GetItemData>& Rewards() const { return curItemData_; }
};
