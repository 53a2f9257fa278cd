/*
 * Declares the count chooser and the parameter that opens it. A caller builds the parameter with
 * CreateUse or CreateSell and passes it under itemToUse; the panel copies it into parameter_ when
 * shown. From then on currentCount_ is the chosen number, and the input field and the proceeds
 * follow it.
 */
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
    // mCountMax is the most that can be chosen in one go, mCountHave the whole stack. A level
    // below 1 isn't shown.
    int mPrice = 0, mCountMax = 0, mCountHave = 0, mLevel = 0;
    std::string mName, mIcoPath;
    float mIcoScale = 1;
    // Read only for the Sell style; CreateUse leaves it at its default.
    SailMoneyType sailMoneyType{};
    GameUI::Answer<int> mCallback;   // called with the number chosen
};

inline constexpr PanelValue<MessageUseItemParameter> itemToUse{"Parameter"};

namespace GameUI {
// Asks how many of an item to use or sell.
class MessageUseItemPanel final : public UIPanelBusinessBase {
    using This = MessageUseItemPanel;

    Ctl<UIText> titleText{this, "txtTitle"};
    Ctl<UIText> nameText{this, "txtName"};
    Ctl<UIText> levelText{this, "txtLevel"};
    Ctl<UIText> priceText{this, "txtPrice"};
    Ctl<UIText> haveText{this, "txtHave"};
    Ctl<UIText> rewardText{this, "txtReward"};
    Ctl<UIText> countMaxText{this, "txtCountMax"};
    Ctl<UIText> gotTitleText{this, "GotTitle"};
    Ctl<UIComponent> priceBar{this, "comPriceBar"};
    Ctl<UIComponent> haveBar{this, "comHaveBar"};
    Ctl<UIComponent> reward{this, "comReward"};
    Ctl<UIImage> iconImage{this, "imgIco"};
    Ctl<UIInputField> inputField{this, "inputField"};
    // The currency's icon, beside the price and beside the proceeds.
    Ctl<UIComponent> goldCoinImage{this, "ImageGoldCoin"};
    Ctl<UIComponent> diamondImage{this, "ImageDimond"};
    Ctl<UIComponent> pebbleImage{this, "ImagePebble"};
    Ctl<UIComponent> priceGoldCoin{this, "PriceGodCoint"};
    Ctl<UIComponent> priceDiamond{this, "PriceDimond"};
    Ctl<UIComponent> pricePebble{this, "PricePebble"};
    Ctl<UIButton> addButton{this, "btnAdd", click<&This::OnAdd>};
    Ctl<UIButton> addMaxButton{this, "btnAddMax", click<&This::OnAddMax>};
    Ctl<UIButton> minButton{this, "btnMin", click<&This::OnMin>};
    Ctl<UIButton> okButton{this, "btnOk", click<&This::OnOk>};
    Ctl<UIButton> cancelButton{this, "btnCancel", click<&This::CloseUI>};
    Ctl<UIButton> closeButton{this, "btnClose", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowCurrency();
    void SetCount(int count);
    // Stops at the limit: with mCountMax 5, a count of 5 stays 5.
    void OnAdd() { SetCount(std::min(currentCount_ + 1, parameter_.mCountMax)); }
    void OnAddMax() { SetCount(parameter_.mCountMax); }
    // Goes down by one and stops at 1; it doesn't jump to the minimum.
    void OnMin() { SetCount(std::max(currentCount_ - 1, 1)); }
    void ShowCount(int count);
    void OnTyped();
    // Writes the accepted number back into the field, so that text and count agree once typing
    // ends. If OnTyped raised 0 to 1, the field now shows 1.
    void OnTypedAll() { SetCount(currentCount_); }
    void OnOk();

    MessageUseItemParameter parameter_;
    int currentCount_ = 1;
};
}   // namespace GameUI
