/*
 * Declares the exchange dialog, with its controls bound to named children and its buttons bound to
 * methods. The plus buttons share IncreaseCount, and count_ is what the typed number, the buttons
 * and the total have in common.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "lobby/common/lobby_panel_manager.h"

namespace GameUI {
// Asks how many of an item the player exchanges for things they have collected.
class MessageExchangeItemPanel final : public UIPanelBusinessBase {
    using This = MessageExchangeItemPanel;

    Ctl<UIImage> itemImage{this, "ItemImage"}, exIcon{this, "Image"};   // exIcon: what the player pays with
    Ctl<UIText> titleText{this, "TitleText"}, nameText{this, "NameText"}, attriText{this, "AttriText"},
        limitText{this, "limit"}, buttonText{this, "btnText"};
    Ctl<UIText> priceText{this, "Text"};
    Ctl<UIInputField> inputField{this, "InputField"};
    Ctl<UIButton> minusButton{this, "Minus", click<&This::OnMinus>},
        addButton{this, "Add", click<&This::OnAdd<1>>}, addTenButton{this, "AddTen", click<&This::OnAdd<10>>},
        exchangeButton{this, "ExchangeBtn", click<&This::OnExchange>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnMinus();
    // The step is a template argument because a click handler takes none; the two instances add 1
    // and 10.
    template <int Step> void OnAdd() { IncreaseCount(Step); }
    void IncreaseCount(int step);
    void OnExchange();
    void OnTyped();
    void OnTypedAll() { SetCount(count_); }
    void SetCount(int count);
    void ShowTotal();
    // Widened before multiplying: 99 pieces at 30,000,000 make 2,970,000,000, more than a 32-bit
    // int holds.
    std::int64_t Total() const { return std::int64_t(count_) * parameter_.price; }

    MessageExchangeItemCallBackParam parameter_;
    // OnShow sets the maximum before it calls SetCount, which relies on it.
    int count_ = 1, maxCount_ = 99;
};
}   // namespace GameUI
