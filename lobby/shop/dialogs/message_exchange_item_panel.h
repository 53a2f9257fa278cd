#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "lobby/home/lobby_panel_manager.h"

// Asks how many of an item the player exchanges for things they have collected.
class MessageExchangeItemPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = MessageExchangeItemPanel;
    using UIText = GameUI::UIText;
    using UIButton = GameUI::UIButton;
    using UIImage = GameUI::UIImage;

    Ctl<UIImage> ItemImage{this, "ItemImage"}, ExIcon{this, "Image"};   // ExIcon: the price
    Ctl<UIText> TitleText{this, "TitleText"}, NameText{this, "NameText"}, AttriText{this, "AttriText"},
        LimitText{this, "limit"}, btnText{this, "btnText"};
    Ctl<UIText> price{this, "Text"};
    Ctl<GameUI::UIInputField> inputField{this, "InputField"};
    Ctl<UIButton> Minus{this, "Minus", GameUI::click<&This::OnMinus>},
        Add{this, "Add", GameUI::click<&This::OnAdd<1>>},
        AddTen{this, "AddTen", GameUI::click<&This::OnAdd<10>>},
        ExchangeBtn{this, "ExchangeBtn", GameUI::click<&This::OnExchange>},
        CloseButton{this, "CloseButton", GameUI::click<&This::CloseUI>};

    void OnInit(GameUI::UIPanel&) override;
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
