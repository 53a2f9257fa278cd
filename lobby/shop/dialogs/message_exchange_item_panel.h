#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "lobby/home/lobby_panel_manager.h"

namespace GameUI {
// Asks how many of an item the player exchanges for things they have collected.
class MessageExchangeItemPanel final : public UIPanelBusinessBase {
    using This = MessageExchangeItemPanel;

    Ctl<UIImage> ItemImage{this, "ItemImage"}, ExIcon{this, "Image"};   // ExIcon: the price
    Ctl<UIText> TitleText{this, "TitleText"}, NameText{this, "NameText"}, AttriText{this, "AttriText"},
        LimitText{this, "limit"}, btnText{this, "btnText"};
    Ctl<UIText> price{this, "Text"};
    Ctl<UIInputField> inputField{this, "InputField"};
    Ctl<UIButton> Minus{this, "Minus", click<&This::OnMinus>}, Add{this, "Add", click<&This::OnAdd<1>>},
        AddTen{this, "AddTen", click<&This::OnAdd<10>>},
        ExchangeBtn{this, "ExchangeBtn", click<&This::OnExchange>},
        CloseButton{this, "CloseButton", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnMinus();
    template <int Step> void OnAdd() { Raise(Step); }
    void Raise(int step);
    void OnExchange();
    void OnTyped();
    void OnTypedAll() { SetCount(count_); }
    void SetCount(int count);
    void ShowTotal();
    std::int64_t Total() const { return std::int64_t(count_) * asked_.price; }

    MessageExchangeItemCallBackParam asked_;
    int count_ = 1, maxCount_ = 99;
};
}   // namespace GameUI
