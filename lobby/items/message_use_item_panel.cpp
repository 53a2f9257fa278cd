/*
 * Lets the player choose how many of a bag item to use or sell. CreateUse and CreateSell turn a
 * bag row into a parameter whose callback does the work, and OnShow reads that parameter and fills
 * the controls. The buttons and the input field change currentCount_ through SetCount or
 * ShowCount, and OnOk hands it to the callback.
 */
#include "lobby/items/message_use_item_panel.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/forms/typed_amount.h"
#include "lobby/items/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/items.h"

using namespace GameUI;

// Needs row.Data. The most that can be chosen is the smaller of the item's limit and the stack: a
// limit of 10 and a stack of 4 give 4.
static MessageUseItemParameter MakeParameter(const LobbyBagItemViewData& row, int maxCount) {
    const BaseItemData& item = *row.Data;
    return {.mPrice = item.price,
            .mCountMax = std::min(maxCount, row.Count),
            .mCountHave = row.Count,
            .mLevel = row.Level,
            .mName = item.Name(),
            .mIcoPath = item.iconPath,
            .mIcoScale = item.icoScale};
}

MessageUseItemParameter MessageUseItemParameter::CreateUse(const LobbyBagItemViewData& row) {
    MessageUseItemParameter parameter = MakeParameter(row, row.Data->maxUseNum);
    // The row is captured by value because the callback runs only after the player has chosen. The
    // number goes into a copy, as the captured row is const inside the lambda.
    parameter.mCallback = [row](int count) {
        LobbyBagItemViewData copy = row;
        copy.GoingToUseNum = count;
        Raise(LobbyEvent::LOBBY_USEITEM_BEFORESEND, copy);
    };
    return parameter;
}

MessageUseItemParameter MessageUseItemParameter::CreateSell(const LobbyBagItemViewData& row) {
    MessageUseItemParameter parameter = MakeParameter(row, row.Data->maxSellNum);
    parameter.mStyle = Sell;
    parameter.sailMoneyType = row.sailMoneyType;
    parameter.mCallback = [type = row.ItemType, id = row.ItemId](int count) {
        using namespace GameMsg;
        // Runes are sold with a request type of their own. The field pointers stand in the order
        // of the arguments: the id, then the count.
        if (type == LobbyBagItemViewData::RUNE)
            AskLobbyInTurn<&ItemSellRuneRequest::RuneId, &ItemSellRuneRequest::SellNum>(id, count);
        else
            AskLobbyInTurn<&ItemSellRequest::ItemId, &ItemSellRequest::SellNum>(id, count);
    };
    return parameter;
}

void MessageUseItemPanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&MessageUseItemPanel::OnTyped>(this));
    inputField->SetFinishListener(bind<&MessageUseItemPanel::OnTypedAll>(this));
}

void MessageUseItemPanel::OnShow() {
    parameter_ = GetIntentValue(itemToUse);
    const bool isSale = parameter_.mStyle == MessageUseItemParameter::Sell;
    nameText->SetText(parameter_.mName);
    levelText->SetText(parameter_.mLevel >= 1 ? std::to_string(parameter_.mLevel) : "");
    countMaxText->SetText("/" + std::to_string(parameter_.mCountMax));
    haveText->SetText(std::to_string(parameter_.mCountHave));
    priceText->SetText(std::to_string(parameter_.mPrice));
    if (!parameter_.mIcoPath.empty()) iconImage->SetSprite(parameter_.mIcoPath, true);
    iconImage->UiRect().SetScale({parameter_.mIcoScale, parameter_.mIcoScale, parameter_.mIcoScale});
    // Needs parameter_ to be set already, because the proceeds are computed from its price. It
    // also discards the number left from the last showing.
    SetCount(1);
    reward->SetActive(isSale);
    priceBar->SetActive(isSale);
    haveBar->SetActive(!isSale);
    if (isSale) ShowCurrency();
    titleText->SetText(LocalText(isSale ? "Title.BagSell" : "Title.BagUse"));
}

void MessageUseItemPanel::ShowCurrency() {
    const struct {
        SailMoneyType type;
        UIComponent &image, &price;
        const char* name;
    } currencies[] = {{SailMoneyType::GoldCoint, *goldCoinImage, *priceGoldCoin, "Money_GoldCoin"},
                      {SailMoneyType::Dimond, *diamondImage, *priceDiamond, "Money_Diamond"},
                      {SailMoneyType::Pepple, *pebbleImage, *pricePebble, "Money_Pepple"}};
    // Visits each currency rather than just the matching one, so that what an earlier sale
    // switched on is switched off again.
    for (const auto& [type, image, price, name] : currencies) {
        image.SetActive(type == parameter_.sailMoneyType);
        price.SetActive(type == parameter_.sailMoneyType);
        if (type == parameter_.sailMoneyType)
            gotTitleText->SetText(LocalText("Reward_Format", LocalText(name)));
    }
}

void MessageUseItemPanel::SetCount(int count) {
    inputField->SetText(std::to_string(count));
    ShowCount(count);
}

// Leaves the input field alone, so OnTyped can call it without rewriting what the player is
// typing.
void MessageUseItemPanel::ShowCount(int count) {
    currentCount_ = count;
    // Multiplies in 64 bits, since the product may not fit an int: 2,000,000 items at 2,000 make
    // 4,000,000,000.
    rewardText->SetText(std::to_string(std::int64_t(count) * parameter_.mPrice));
}

void MessageUseItemPanel::OnTyped() {
    // The limit passed is at least 1 even if mCountMax is 0, and a result below 1 counts as 1.
    ShowCount(std::max(TypedAmount(*inputField, std::max(parameter_.mCountMax, 1)), 1));
}

void MessageUseItemPanel::OnOk() {
    // Copied before closing, so that the running callback doesn't depend on parameter_, which
    // OnShow replaces if the panel is shown again.
    const auto callback = parameter_.mCallback;
    CloseUI();
    callback(currentCount_);
}
