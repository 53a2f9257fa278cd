#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "lobby/items/prop_manager.h"

// What MessageUseItemPanel shows for a row of the bag.
struct MessageUseItemParameter {
    enum Style { Use, Sell };
    static MessageUseItemParameter CreateUse(const LobbyBagItemViewData& row);
    static MessageUseItemParameter CreateSell(const LobbyBagItemViewData& row);

    Style mStyle = Use;
    int mPrice = 0, mCountMax = 0, mCountHave = 0, mLevel = 0;
    std::string mName, mIcoPath;
    float mIcoScale = 1;
    SailMoneyType sailMoneyType{};
    GameUI::Answer<int> mCallback;   // called with the number chosen
};

namespace GameUI {
// Asks how many of an item to use or sell.
class MessageUseItemPanel final : public UIPanelBusinessBase {
    using This = MessageUseItemPanel;

    Ctl<UIText> txtTitle{this, "txtTitle"};
    Ctl<UIText> txtName{this, "txtName"};
    Ctl<UIText> txtLevel{this, "txtLevel"};
    Ctl<UIText> txtPrice{this, "txtPrice"};
    Ctl<UIText> txtHave{this, "txtHave"};
    Ctl<UIText> txtReward{this, "txtReward"};
    Ctl<UIText> txtCountMax{this, "txtCountMax"};
    Ctl<UIText> GotTitle{this, "GotTitle"};
    Ctl<UIComponent> comPriceBar{this, "comPriceBar"};
    Ctl<UIComponent> comHaveBar{this, "comHaveBar"};
    Ctl<UIComponent> comReward{this, "comReward"};
    Ctl<UIImage> imgIco{this, "imgIco"};
    Ctl<UIInputField> inputField{this, "inputField"};
    // The currency's icon, beside the price and beside the proceeds.
    Ctl<UIComponent> ImageGoldCoin{this, "ImageGoldCoin"};
    Ctl<UIComponent> ImageDimond{this, "ImageDimond"};
    Ctl<UIComponent> ImagePebble{this, "ImagePebble"};
    Ctl<UIComponent> PriceGodCoint{this, "PriceGodCoint"};
    Ctl<UIComponent> PriceDimond{this, "PriceDimond"};
    Ctl<UIComponent> PricePebble{this, "PricePebble"};
    Ctl<UIButton> btnAdd{this, "btnAdd", click<&This::OnAdd>};
    Ctl<UIButton> btnAddMax{this, "btnAddMax", click<&This::OnAddMax>};
    Ctl<UIButton> btnMin{this, "btnMin", click<&This::OnMin>};
    Ctl<UIButton> btnOk{this, "btnOk", click<&This::OnOk>};
    Ctl<UIButton> btnCancel{this, "btnCancel", click<&This::CloseUI>};
    Ctl<UIButton> btnClose{this, "btnClose", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowCurrency();
    void SetCount(int count);
    void OnAdd() { SetCount(std::min(currentCount_ + 1, parameter_.mCountMax)); }
    void OnAddMax() { SetCount(parameter_.mCountMax); }
    void OnMin() { SetCount(std::max(currentCount_ - 1, 1)); }
    void ShowCount(int count);
    void OnTyped();
    void OnTypedAll() { SetCount(currentCount_); }
    void OnOk();

    MessageUseItemParameter parameter_;
    int currentCount_ = 1;
};
}   // namespace GameUI
