#include "lobby/shop/dialogs/message_exchange_item_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/typed_amount.h"

using namespace GameUI;

void MessageExchangeItemPanel::OnInit(UIPanel&) {
    btnText->SetText(LocalText("Exchange"));
    inputField->SetMode(InputFieldMode::IntegerNumber);
    inputField->SetValueChangeListener(bind<&This::OnTyped>(this));
    inputField->SetFinishListener(bind<&This::OnTypedAll>(this));
}
void MessageExchangeItemPanel::OnShow() {
    constexpr int most = 99;
    asked_ = GetIntentValue<MessageExchangeItemCallBackParam>("Parameter");
    maxCount_ = asked_.maxCount < 1 ? most : asked_.maxCount;
    ItemImage->SetSprite(asked_.sprite);
    ItemImage->SetNativeSize();
    ItemImage->UiRect().SetScale({asked_.spriteScale, asked_.spriteScale, asked_.spriteScale});
    ExIcon->SetSprite(asked_.exSprite);
    NameText->SetText(asked_.name);
    AttriText->SetText(asked_.attri);
    LimitText->SetText(asked_.limit);
    if (!asked_.titleName.empty()) TitleText->SetText(asked_.titleName);
    SetCount(1);
}

void MessageExchangeItemPanel::SetCount(int count) {
    count_ = std::clamp(count, 1, maxCount_);
    inputField->SetText(std::to_string(count_));
    ShowTotal();
}
void MessageExchangeItemPanel::ShowTotal() {
    price->SetText(Format("<color={0}>{1}</color>/{2}", asked_.ownMoney < Total() ? "#ff7361" : "#6bd680",
                          asked_.ownMoney, Total()));
}
void MessageExchangeItemPanel::OnMinus() {
    count_ < 2 ? Window::Hint("Shop.LowestCount") : SetCount(count_ - 1);
}
void MessageExchangeItemPanel::Raise(int step) {
    count_ < maxCount_ ? SetCount(count_ + step)
                       : Window::Hint(LocalText("Activity.ExchangeMaxCount", maxCount_));
}
void MessageExchangeItemPanel::OnTyped() {
    count_ = std::max(TypedAmount(*inputField, maxCount_), 1);
    ShowTotal();
}

void MessageExchangeItemPanel::OnExchange() {
    if (asked_.ownMoney < Total()) return Window::Hint("Activity.NoExchangeMoney");
    const auto exchange = std::exchange(asked_.exchangeCallBack, {});
    CloseUI();
    if (exchange) exchange(count_);
}
