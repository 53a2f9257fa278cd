/*
 * Runs a quantity dialog for one exchange offer. OnShow copies the offer and works out the highest
 * count; the buttons and the input field then change count_, and ShowTotal redraws the money line
 * from it. OnExchange checks the money again, closes the dialog and hands the chosen count to the
 * caller's callback.
 */
#include "lobby/shop/dialogs/message_exchange_item_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/typed_amount.h"

using namespace GameUI;

void MessageExchangeItemPanel::OnInit(UIPanel&) {
    buttonText->SetText(LocalText("Exchange"));
    inputField->SetMode(InputFieldMode::IntegerNumber);
    inputField->SetValueChangeListener(bind<&This::OnTyped>(this));
    inputField->SetFinishListener(bind<&This::OnTypedAll>(this));
}

void MessageExchangeItemPanel::OnShow() {
    constexpr int defaultMaxCount = 99;
    parameter_ = GetIntentValue(offeredExchange);
    // A limit below 1 counts as no limit given, so 0 becomes 99. Keeping maxCount_ at 1 or more
    // also gives std::clamp in SetCount a valid range.
    maxCount_ = parameter_.maxCount < 1 ? defaultMaxCount : parameter_.maxCount;
    itemImage->SetSprite(parameter_.sprite);
    itemImage->SetNativeSize();
    itemImage->UiRect().SetScale({parameter_.spriteScale, parameter_.spriteScale, parameter_.spriteScale});
    exIcon->SetSprite(parameter_.exSprite);
    nameText->SetText(parameter_.name);
    attriText->SetText(parameter_.attri);
    limitText->SetText(parameter_.limit);
    if (!parameter_.titleName.empty()) titleText->SetText(parameter_.titleName);
    SetCount(1);
}

void MessageExchangeItemPanel::SetCount(int count) {
    count_ = std::clamp(count, 1, maxCount_);
    inputField->SetText(std::to_string(count_));
    ShowTotal();
}

void MessageExchangeItemPanel::ShowTotal() {
    // The total turns red only if the player has too little: at a price of 30 with 100 owned, 3
    // pieces (90) are green and 4 (120) red.
    priceText->SetText(Format("<color={0}>{1}</color>/{2}",
                              parameter_.ownMoney < Total() ? "#ff7361" : "#6bd680", parameter_.ownMoney,
                              Total()));
}

void MessageExchangeItemPanel::OnMinus() {
    if (count_ < 2)
        Window::Hint("Shop.LowestCount");
    else
        SetCount(count_ - 1);
}

void MessageExchangeItemPanel::IncreaseCount(int step) {
    // SetCount cuts a step that overshoots, so 95 plus 10 becomes 99 when that is the maximum; the
    // hint appears only once the maximum is already reached.
    if (count_ < maxCount_)
        SetCount(count_ + step);
    else
        Window::Hint(LocalText("Activity.ExchangeMaxCount", maxCount_));
}

void MessageExchangeItemPanel::OnTyped() {
    // The text is not written back here, so the player can empty the field and go on typing;
    // OnTypedAll puts the corrected number in afterwards.
    count_ = std::max(TypedAmount(*inputField, maxCount_), 1);
    ShowTotal();
}

void MessageExchangeItemPanel::OnExchange() {
    if (parameter_.ownMoney < Total()) return Window::Hint("Activity.NoExchangeMoney");
    // Taking the callback out leaves parameter_ without one, so a second click can't exchange
    // again.
    const auto exchange = std::exchange(parameter_.exchangeCallBack, {});
    CloseUI();
    if (exchange) exchange(count_);
}
