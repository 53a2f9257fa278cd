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
    template <int Type> void OnBuy() { Buy(Type); }

protected:
    using This = MessageBuyOnePanel;

    template <int Type> static constexpr Click<&This::OnBuy<Type>> buys{};
    void Buy(int type) {
        if (tooDear_ & type && ExplainShortage(type)) return;
        const auto buy = parameter ? parameter->BuyAction : nullptr;
        if (buy) buy(type);
        CloseUI();
    }
    // The button of a currency with too low a balance is gray, but can still be pressed.
    void ShowPrice(BuyTypeUIGroup& group, int owned) {
        group.UiComponent->SetActive(parameter->HasType(group.type));
        group.UipriceText->SetText(std::to_string(parameter->GetPrice(group.type)));
        const bool tooDear = owned < parameter->GetPrice(group.type);
        tooDear_ = tooDear ? tooDear_ | group.type : tooDear_ & ~group.type;
        UITools::SetButtonGray(group.UiButton.get(), tooDear);
        group.UiButton->SetInteractable(true);
    }

    int tooDear_ = 0;   // a set of BuyType
    std::optional<Parameter> parameter;
    Ctl<UIText> txtTitle{this, "txtTitle"}, txtName{this, "txtName"};
    Ctl<UIButton> btnClose{this, "btnClose", click<&This::CloseUI>};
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
    void OnHide() override { imgPic->RecycleTexture(); }
    void ShowStyle();
    void ShowDiamonds();
    void ShowReducedPrice(const std::string& mark, int before, int now);

    Ctl<UIRawImage> imgPic{this, "imgPic"};
    Ctl<UIText> txtTipBuyTotal{this, "txtTipBuyTotal"};   // for a hero with a skin
    Ctl<UIText> GetWayTxt{this, "GetWayTxt"}, DiamonOrgPriceText{this, "DiamonOrgPriceText"};
    Ctl<UIImage> discountImg{this, "discountImg"}, limitTimeImg{this, "limitTimeImg"};
    Ctl<UIText> discountText{this, "discountText"}, limitTimeText{this, "limitTimeText"};
    BuyTypeUIGroup groupPatch{this,           BuyType::Patch,  buys<BuyType::Patch>, "comTypePatch",
                              "btnTypePatch", "txtPatchPrice", "imgPatchIco"};
};

class MessageBuyPetPanel final : public MessageBuyOnePanel<BuyPetParameter> {
    void OnShow() override;

    Ctl<UIImage> imgPic{this, "imgPic"}, imgQualityBox{this, "imgQualityBox"};
};
}   // namespace GameUI
