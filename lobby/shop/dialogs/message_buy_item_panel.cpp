/*
 * Opens the purchase dialogs and runs the one that asks for an amount. An offer travels to its
 * panel as an intent value; OnShow takes it and ShowOffer fills the panel. From then on, buttons,
 * typing and the end of typing all lead to ShowCount, the one place that limits the amount and
 * recalculates the prices. Buy compares the balance once more at the press and hands the currency
 * and the amount to the offer's action.
 */
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/typed_amount.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;

// The value must be passed as offer<Parameter> with the type that the panel reads in
// TakeParameter.
template <class Parameter> static void Open(const char* panel, const Parameter& parameter) {
    UIHelper::ShowPanel(panel, {offer<Parameter> = parameter});
}

void MessageBox::MessageBuyBox(const BuyItemParameter& parameter) { Open("MessageBuyItemPanel", parameter); }

void MessageBox::MessageBuyBoxHeroList(const BuyItemParameter& parameter) {
    Open("MessageShopNewHandPanel", parameter);
}

void MessageBox::MessageRuneRecommendBox(const BuyItemParameter& parameter) {
    Open("MessageRuneRecommBuyPanel", parameter);
}

void MessageBox::BuyHero(const BuyHeroParameter& parameter) { Open("MessageBuyHeroPanel", parameter); }
void MessageBox::BuyPet(const BuyPetParameter& parameter) { Open("MessageBuyPetPanel", parameter); }

void MessageBox::MessageBuyBox(const BaseItemData& item, const ShopItem* goods, const BuyBoxOptions& options,
                               const BuyItem& buyAction) {
    BuyItemParameter parameter;
    parameter.type = options.type;
    parameter.Init(item, goods, options.buyTypeFlg, options.type);
    // Init has to come first, since the limit it finds can only be lowered here: with 2 pieces
    // left and the default of 99, it stays 2.
    parameter.MaxCount = std::min(parameter.MaxCount, options.maxCount);
    parameter.Style = options.panelStyle;
    parameter.BuyAction = buyAction;
    parameter.newHandType = options.newHandType;
    parameter.runeChipType = options.runeChipType;
    parameter.HaveRuneNum = options.haveNum;
    // Packs for new players open in the dialog that also lists their contents.
    if (options.newHandType == PropNewHandType::None)
        MessageBuyBox(parameter);
    else
        MessageBuyBoxHeroList(parameter);
}

void MessageBuyItemPanel::OnInit(UIPanel&) {
    // The first listener follows each change without touching the text, the second one writes the
    // limited amount back when typing ends.
    inputField->SetValueChangeListener(bind<&This::OnInputValueChanged>(this));
    inputField->SetFinishListener(bind<&This::OnTypedAll>(this));
    addMaxButton->SetActive(false);
}

void MessageBuyItemPanel::OnShow() {
    if (TakeParameter(*this, parameter)) ShowOffer();
}

// Lets a panel switch to another offer while it is open; the amount starts at 1 again.
void MessageBuyItemPanel::ShowOffer(const BuyItemParameter& offer) {
    parameter = offer;
    ShowOffer();
}

void MessageBuyItemPanel::ShowOffer() {
    SetStyle(parameter->Style);
    // The panel is reused, so the amount of the last purchase has to be reset.
    SetCount(1);
    ShowGoods();
    ShowPrices();
}

void MessageBuyItemPanel::Buy(int type) {
    const auto owned = parameter ? OwnedAmount(type, parameter->runeChipType) : std::nullopt;
    // The product is calculated in 64 bits: 99 pieces at 30,000,000 make 2,970,000,000, more than
    // an int holds. An unknown balance skips the check, and the purchase goes on.
    if (owned && *owned < std::int64_t(currCount) * PriceOf(type) && ExplainShortage(type)) return;
    // A copy, so that the function stays alive even if it replaces the offer while it runs.
    const auto buy = parameter ? parameter->BuyAction : nullptr;
    const int count = currCount;
    if (buy) buy(type, count);
    CloseUI();
}

// ---- The amount

void MessageBuyItemPanel::SetStyle(int style) {
    using Panel = BuyItemParameter::Panel;
    closeButton->SetActive(style & Panel::Close);
    inputBar->SetActive(style & Panel::InputBar);
    // Without the bar, its buttons and the field are left as they are.
    if (!(style & Panel::InputBar)) return;
    minButton->SetActive(style & Panel::BtnMin);
    addButton->SetActive(style & Panel::BtnAdd);
    addTenButton->SetActive(style & Panel::BtnAddTen);
    addMaxButton->SetActive(style & Panel::BtnAddMax);
    inputField->SetActive(style & Panel::InputFiled);
}

void MessageBuyItemPanel::OnInputValueChanged() {
    // Changes can arrive before there is an offer. The text isn't rewritten here, as that would
    // disturb the typing: with a limit of 40, "403" stays in the field while the amount is already
    // 40.
    if (parameter) ShowCount(TypedAmount(*inputField, parameter->MaxCount));
}

void MessageBuyItemPanel::SetCount(int count) {
    if (!parameter) return;
    // Goes first, because it limits currCount, which is then written to the field: 22 with a limit
    // of 15 shows "15".
    ShowCount(count);
    inputField->SetText(std::to_string(currCount));
}

// Needs an offer; the callers test for it.
void MessageBuyItemPanel::ShowCount(int count) {
    const int maxCount = parameter->MaxCount;
    // The upper limit is applied last and wins, so a MaxCount of 0 gives 0, not 1.
    currCount = std::min(std::max(count, 1), maxCount);
    for (BuyTypeUIGroup& group : groups_) {
        const std::int64_t price = std::int64_t(currCount) * PriceOf(group.type);
        group.priceText->SetText(std::to_string(price));
        const auto owned = OwnedAmount(group.type, parameter->runeChipType);
        // With an unknown balance there is nothing to compare, so price and icon keep their look.
        if (!owned) continue;
        group.priceText->SetColor(*owned < price ? amissOnGoldColor : Color());
        // Each group needs an icon, as it is used without a test.
        UITools::SetGray(**group.iconImage, *owned < price);
    }
    for (UIButton* const button : {addButton.get(), addMaxButton.get(), addTenButton.get()})
        UITools::SetButtonGray(button, currCount == maxCount);
    // At 1 there is nothing to take away. If the limit is 1 too, this button keeps its normal look
    // and only the others are gray.
    UITools::SetButtonGray(minButton.get(), currCount == 1 && currCount != maxCount);
}

// ---- The goods

void MessageBuyItemPanel::ShowGoods() {
    limitBar->SetActive(!parameter->StrLimited.empty());
    limitText->SetText(parameter->StrLimited);
    nameText->SetText(parameter->HasType(BuyType::RuneChip)
                          ? LocalText("Rune.DesName", parameter->Level, parameter->Name)
                          : parameter->Name);
    maxText->SetText("/" + std::to_string(parameter->MaxCount));
    descText->SetText(parameter->Desc);
    levelText->SetText(parameter->Level ? std::to_string(parameter->Level) : "");
    iconImage->SetSprite(parameter->PicPath, true);
    constexpr float maxIconSize = 128;   // some pictures are larger
    const Vector2 size = iconImage->UiRect().Size();
    // A picture 256 wide gets at most 128 / 256 = 0.5, while one of 64 would allow 2 and so keeps
    // an IcoScale of 1. The 1.f prevents a division by zero for a picture without a size.
    const float scale = std::min(parameter->IcoScale, maxIconSize / std::max({size.x, size.y, 1.f}));
    iconImage->UiRect().SetScale({scale, scale, scale});
    // The comparison gives the index: 0 for common chips, 1 for the other kind.
    if (const auto* const chips = runeChipImage->Owner().Get<UISpriteSet>())
        runeChipImage->SetUISpriteSetIndex(*chips, parameter->runeChipType != RuneChipType::CommonChip);
    haveText->SetActive(parameter->type == PreferentialType::Rune);
    haveText->SetText(
        LocalText(parameter->HaveRuneNum < 1 ? "Rune.NotOwn" : "Common.HasCount", parameter->HaveRuneNum));
}

void MessageBuyItemPanel::ShowPrices() {
    using enum PreferentialType;
    const PreferentialType type = parameter->type;
    // Only these kinds of offers are marked as sold out; for others, isSellOk has no effect here.
    const bool soldOut =
        parameter->isSellOk && (type == HotSell || type == NewHand || type == HeadBox || type == Nameplate);
    sellOkImage->SetActive(soldOut);
    // A sold-out offer loses its buttons for gold, diamonds and pebbles, but those for other
    // currencies stay.
    for (BuyTypeUIGroup& group : groups_)
        group.component->SetActive(parameter->HasType(group.type) &&
                                   !(soldOut && group.type & BuyType::Common));
}
