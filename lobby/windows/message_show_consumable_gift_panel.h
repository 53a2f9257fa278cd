/*
 * Declares the window that offers a gift for money, and the value by which its opener passes the
 * gift. The price and the rewards are copied from the gift's data when the window is shown, and
 * the commit button works with those copies.
 */
#pragma once
#include "lobby/items/prop_manager.h"
#include "lobby/windows/window_get_item_panel.h"

// The key and type must be the same for the opener and for OnShow, which reads the item here.
inline constexpr PanelValue<LobbyBagItemViewData> openedGift{"Parameter"};

namespace GameUI {
// Asks whether the player pays to open a gift, and shows its contents.
class MessageShowConsumableGiftPanel final : public UIPanelBusinessBase {
    using This = MessageShowConsumableGiftPanel;
    Ctl<UIText> titleText{this, "TxtTitle"}, text{this, "Text"};
    Ctl<UIList> scrollList{this, "scrollView", rows<GetItemBusiness>};
    Ctl<UIButton> commitButton{this, "BtnCommit", click<&This::OnCommit>};
    Ctl<UIButton> cancelButton{this, "BtnCancel", click<&This::CloseUI>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnShow() override;
    void ReadRewards(const PropItemData& gift);
    void OnCommit();
    void OpenRecharge(bool agreed);

    std::vector<GetItemData> curItemData_;
    LobbyBagItemViewData curSelectProp_;
    // Set together with the number below in OnShow, and read again in OnCommit.
    SailMoneyType expendCoinType_{};
    int expendCoinNum_ = 0;

public:
    const std::vector<GetItemData>& Rewards() const { return curItemData_; }
};
}   // namespace GameUI
