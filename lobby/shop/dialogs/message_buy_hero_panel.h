/*
 * Provides the dialogs in which a single thing is bought, so there is no amount to choose. The
 * base template holds the offer, the three common currencies and the path of a press: OnBuy passes
 * its currency to Buy, which either explains a shortage or runs the offer's action and closes.
 * ShowPrice must have run for a currency before Buy can know of a shortage in it. The derived
 * panels fill in the rest when they are shown.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/ui_tools.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/buy_type_group.h"

namespace GameUI {
// Asks in which currency the player buys a single thing: a hero, a skin, a pet.
template <class Parameter> class MessageBuyOnePanel : public UIPanelBusinessBase {
public:
    // The currency is a template argument, so each button gets a handler of its own without stored
    // state.
    template <int Type> void OnBuy() { Buy(Type); }

protected:
    using This = MessageBuyOnePanel;

    template <int Type> static constexpr Click<&This::OnBuy<Type>> buys{};

    // For a currency that is too low, the dialog stays open if ExplainShortage has told the
    // player. If that returns false, as for diamonds, the action runs all the same.
    void Buy(int type) {
        if (unaffordableTypes_ & type && ExplainShortage(type)) return;
        // A copy, so that the function stays alive while it runs, even if it leads to a new offer
        // in this panel.
        const auto buy = parameter ? parameter->BuyAction : nullptr;
        if (buy) buy(type);
        CloseUI();
    }

    // The button of a currency with too low a balance is gray, but can still be pressed.
    void ShowPrice(BuyTypeUIGroup& group, int owned) {
        group.component->SetActive(parameter->HasType(group.type));
        group.priceText->SetText(std::to_string(parameter->GetPrice(group.type)));
        const bool isTooExpensive = owned < parameter->GetPrice(group.type);
        // Changes the bit of this currency only. With Coin and Diamond set (3), a coin price that
        // has become affordable leaves 2.
        unaffordableTypes_ =
            isTooExpensive ? unaffordableTypes_ | group.type : unaffordableTypes_ & ~group.type;
        UITools::SetButtonGray(group.payButton.get(), isTooExpensive);
        // Has to come after the graying, so that the press still reaches Buy and the shortage can
        // be explained.
        group.payButton->SetInteractable(true);
    }

    int unaffordableTypes_ = 0;   // a set of BuyType
    std::optional<Parameter> parameter;
    Ctl<UIText> titleText{this, "txtTitle"}, nameText{this, "txtName"};
    Ctl<UIButton> closeButton{this, "btnClose", click<&This::CloseUI>};
    BuyTypeUIGroup groupDiamond{this,
                                BuyType::Diamond,
                                buys<BuyType::Diamond>,
                                "comTypeDiamond",
                                "btnTypeDiamond",
                                "txtTypeDiamondPrice"},
        groupCoin{this, BuyType::Coin, buys<BuyType::Coin>, "comTypeCoin", "btnTypeCoin", "txtTypeCoinPrice"},
        groupPebble{
            this, BuyType::Pebble, buys<BuyType::Pebble>, "comTypePebble", "btnTypePebble", "txtPebblePrice"};
};

class MessageBuyHeroPanel final : public MessageBuyOnePanel<BuyHeroParameter> {
    void OnShow() override;
    // Gives back the picture that OnShow has loaded.
    void OnHide() override { pictureImage->RecycleTexture(); }
    void ShowStyle();
    void ShowDiamonds();
    void ShowReducedPrice(const std::string& mark, int oldPrice, int newPrice);

    Ctl<UIRawImage> pictureImage{this, "imgPic"};
    Ctl<UIText> tipBuyTotalText{this, "txtTipBuyTotal"};   // for a hero with a skin
    Ctl<UIText> getWayText{this, "GetWayTxt"}, diamondOrgPriceText{this, "DiamonOrgPriceText"};
    Ctl<UIImage> discountImage{this, "discountImg"}, limitTimeImage{this, "limitTimeImg"};
    Ctl<UIText> discountText{this, "discountText"}, limitTimeText{this, "limitTimeText"};
    // Needs the name of an icon, as ShowStyle sets the fragment's picture without testing whether
    // there is one.
    BuyTypeUIGroup groupPatch{this,           BuyType::Patch,  buys<BuyType::Patch>, "comTypePatch",
                              "btnTypePatch", "txtPatchPrice", "imgPatchIco"};
};

class MessageBuyPetPanel final : public MessageBuyOnePanel<BuyPetParameter> {
    void OnShow() override;

    Ctl<UIImage> pictureImage{this, "imgPic"}, qualityBoxImage{this, "imgQualityBox"};
};
}   // namespace GameUI
