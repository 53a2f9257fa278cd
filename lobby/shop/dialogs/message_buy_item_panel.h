/*
 * Declares the entry points that open purchase dialogs, and the panel that asks for an amount.
 * Callers either fill a parameter themselves or let the MessageBuyBox with options build it from
 * an item and its goods. The panel keeps the offer and the current amount, which its buttons and
 * input field change through SetCount and ShowCount. Both are protected, so derived panels can
 * read them and replace the offer with ShowOffer.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/buy_type_group.h"

struct PropItemData;

// Opens the dialogs that ask before a purchase.
struct MessageBox {
    using BuyItem = std::function<void(int buyType, int count)>;

    static void MessageBuyBox(const BuyItemParameter& parameter);
    static void MessageBuyBoxHeroList(const BuyItemParameter& parameter);   // also shows what a pack contains
    static void MessageRuneRecommendBox(const BuyItemParameter& parameter);
    static void BuyHero(const BuyHeroParameter& parameter);
    static void BuyPet(const BuyPetParameter& parameter);

    // Callers name the fields they set, and C++ demands that they do so in the order of
    // declaration, so moving a field can break them.
    struct BuyBoxOptions {
        int buyTypeFlg = 0;
        int panelStyle = BuyItemParameter::Panel::StyleNormal;
        // Only an upper bound: a lower limit found for the goods wins.
        int maxCount = 99;
        PropNewHandType newHandType{};
        PreferentialType type = PreferentialType::Prop;
        RuneChipType runeChipType{};
        int haveNum = 0;
    };

    // Asks whether the player buys an item, sold as the given goods; without goods, the item's own price is
    // used.
    static void MessageBuyBox(const BaseItemData& item, const ShopItem* goods, const BuyBoxOptions& options,
                              const BuyItem& buyAction);
};

namespace GameUI {
// Asks how many the player buys, and in which currency.
class MessageBuyItemPanel : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowOffer(const BuyItemParameter& offer);   // replaces the offer

    // Empty until the panel is first shown with an offer, so handlers that can run earlier test
    // it.
    std::optional<BuyItemParameter> parameter;
    // Kept between 1 and the offer's MaxCount by ShowCount; change it only through there.
    int currCount = 1;

private:
    using This = MessageBuyItemPanel;
    template <int Type> void OnBuy() { Buy(Type); }
    // May ask for less than 1 or more than the limit, as ShowCount corrects it: -1 at an amount of
    // 1 stays at 1.
    template <int Step> void OnStep() { SetCount(currCount + Step); }
    void OnAddMax() { SetCount(parameter ? parameter->MaxCount : currCount); }
    void Buy(int type);
    void SetCount(int count);
    void ShowCount(int count);
    void OnInputValueChanged();
    // Writes the amount back to the field, which may still show something else, such as "" for 1.
    void OnTypedAll() { SetCount(currCount); }
    void ShowOffer();
    void SetStyle(int style);
    void ShowGoods();
    void ShowPrices();
    // The price of one piece; 0 without an offer.
    int PriceOf(int type) const { return parameter ? parameter->GetPrice(type) : 0; }

    Ctl<UIImage> iconImage{this, "imgIco"}, sellOkImage{this, "SellOkImg"};
    Ctl<UIText> nameText{this, "txtName"}, descText{this, "txtDesc"}, levelText{this, "txtLevel"},
        haveText{this, "TxtHave"}, maxText{this, "txtMax"}, limitText{this, "txtLimit"};
    Ctl<UIComponent> inputBar{this, "InputBar"}, limitBar{this, "comLimitBar"};
    Ctl<UIInputField> inputField{this, "inputField"};
    Ctl<UIButton> minButton{this, "btnMin", click<&This::OnStep<-1>>},
        addButton{this, "btnAdd", click<&This::OnStep<1>>},
        addTenButton{this, "btnAddTen", click<&This::OnStep<10>>},
        addMaxButton{this, "btnAddMax", click<&This::OnAddMax>},
        closeButton{this, "btnClose", click<&This::CloseUI>};
    template <int Type> static constexpr Click<&This::OnBuy<Type>> buys{};
    // The order doesn't matter, as each group carries its type. A new currency needs a row here
    // and a larger array, and its row must name an icon, because ShowCount grays it.
    BuyTypeUIGroup groups_[6] = {
        {this, BuyType::Diamond, buys<BuyType::Diamond>, "comTypeDiamond", "btnTypeDiamond",
         "txtTypeDiamondPrice", "ImgTypeDiamond"},
        {this, BuyType::Coin, buys<BuyType::Coin>, "comTypeCoin", "btnTypeCoin", "txtTypeCoinPrice",
         "ImgTypeCoin"},
        {this, BuyType::Legion, buys<BuyType::Legion>, "comTypeLegion", "btnTypeLegion", "txtTypeLegionPrice",
         "ImgTypeLegion"},
        {this, BuyType::GoldStone, buys<BuyType::GoldStone>, "comTypeGoldStone", "btnTypeGoldStone",
         "txtTypeGoldStone", "ImgTypeGoldStone"},
        {this, BuyType::Pebble, buys<BuyType::Pebble>, "TypePebble", "TypePebbleBtn", "TypePebbleTxt",
         "ImgTypePebble"},
        {this, BuyType::RuneChip, buys<BuyType::RuneChip>, "TypeRuneChip", "TypeRuneChipBtn", "RuneChipPrice",
         "RuneChipImg"},
    };
    // The same image as the icon of the chip group above: that one grays it, this one selects the
    // picture.
    Ctl<UIImage> runeChipImage{this, "RuneChipImg"};   // one of two pictures: common chips, essence chips
};
}   // namespace GameUI
