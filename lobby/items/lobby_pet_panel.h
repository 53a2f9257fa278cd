#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/pets.h"

struct ShopItem;
enum class GoodsType : int;

inline constexpr PanelValue<Ref<Pet>> receivedPet{"pet"};   // of MessageRewardPetPanel
inline constexpr PanelValue<int> ownedPetCount{"count"};    // of MessageRewardPetPanel

namespace GameUI {
// Lists all pets, with details of the selected one: its next level if the player owns it, otherwise its price
// or how to get it; both during a trial.
class LobbyPetPanel final : public UIPanelBusinessBase {
    class PetListItemBusiness final : public PanelRow<LobbyPetPanel> {
        Ctl<UIComponent> selectedImage{this, "imgSelected"};
        Ctl<UIComponent> maxLevelImage{this, "imgMaxLevel"};
        Ctl<UIComponent> uplevel{this, "comUplevel"};   // flashes after a new level
        Ctl<UIImage> cardImage{this, "imgCard"}, speedFillImage{this, "imgSpeedFill"};
        Ctl<UIImage> qualityBoxImage{this, "imgQualityBox"};   // the stars
        Ctl<UIText> nameText{this, "txtName"}, levelText{this, "txtLevel"}, speedText{this, "txtSpeed"};
        Ctl<UIText> stateTipText{this, "TxtStateTip"};

    public:
        using PanelRow::PanelRow;
        void OnInit() override;
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        void OnUplevel(UAComponent&, UAComponent::EPlayStage stage);
    };

    // What the next level gives and costs. Pets on trial have their own set of controls.
    struct Upgrade {
        Upgrade(LobbyPetPanel* panel, const std::string& layer, const std::string& suffix)
            : layer{panel, layer},
              nowText{panel, "ResultText1" + suffix},
              nextText{panel, "ResultText2" + suffix},
              stonesText{panel, "ResultText3" + suffix},
              material(suffix.empty() ? "Pet.UpgradeMaterial" : "Pet.UpgradeMaterial.Taste") {}

        void Show(const PetItemData& pet, int level);
        Ctl<UIComponent> layer;   // hidden at the highest level
        Ctl<UIText> nowText, nextText, stonesText;
        const char* const material;   // text key for `stonesText`
    };

    // How to get the pet: for one or two currencies, or elsewhere.
    struct Offer {
        Offer(LobbyPetPanel* panel, const std::string& price, const std::string& way,
              const std::string& speed, const std::string& suffix)
            : priceLayer{panel, price},
              wayLayer{panel, way},
              wayButton{panel, "GetWayBtn" + suffix},
              speedText{panel, speed},
              wayText{panel, "GetWayDesTxt" + suffix},
              orText{panel, "txtOr" + suffix},
              frames{panel, "comPrice" + suffix + "{0}", 2, 1},
              images{panel, "comPriceImg" + suffix + "{0}", 2, 1},
              prices{panel, "txtPrice" + suffix + "{0}", 2, 1} {}

        void Show(const PetItemData& pet, const ShopItem& goods);
        Ctl<UIComponent> priceLayer, wayLayer, wayButton;   // the button is only shown if it leads somewhere
        Ctl<UIText> speedText, wayText;
        Ctl<UIComponent> orText;
        CtlRow<UIComponent> frames;
        CtlRow<UIImage> images;
        CtlRow<UIText> prices;
    };

    Ctl<UIList> contentList{this, "lstContent", rows<PetListItemBusiness>};
    Ctl<UIText> descNameText{this, "txtDescName"}, descText{this, "txtDesc"}, featureText{this, "txtFeature"};
    Ctl<UIText> titleText{this, "txtTitleText"}, resultText0{this, "ResultText0"};
    Ctl<UIText> remainTimeText{this, "TxtRemainTime"};
    Ctl<UIComponent> upgradeView{this, "comUpgradeView"}, tasteView{this, "TasteView"};
    Upgrade upgrade_{this, "comDesPanel", ""}, tasteUpgrade_{this, "TasteUpgradeLayer", "_Taste"};
    Offer offer_{this, "comPriceView", "comVIPView", "txtDescSpeed", ""},
        tasteOffer_{this, "TastePriceLayer", "TasteVipLayer", "SpeedText_Taste", "_Taste"};
    Ctl<UIButton> buyButton{this, "BuyButton", click<&LobbyPetPanel::OnBuy>};
    Ctl<UIButton> buyTasteButton{this, "BtnBuy_Taste", click<&LobbyPetPanel::OnBuy>};
    Ctl<UIButton> upgradeButton{this, "UpgradeButton", click<&LobbyPetPanel::OnUpgrade>};
    Ctl<UIButton> upgradeTasteButton{this, "BtnUpgrade_Taste", click<&LobbyPetPanel::OnUpgrade>};
    Ctl<UIButton> changeNameButton{this, "ChangeNameButton", click<&LobbyPetPanel::OnRename>};
    Ctl<UIButton> lookButton{this, "BtnLook", click<&LobbyPetPanel::OnLook>};
    Ctl<UIButton> getWayTasteButton{this, "GetWayBtn_Taste", click<&LobbyPetPanel::OnLook>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnShopPage(GoodsType store);
    void ShowPets();
    void Choose(int index);
    void Refresh();
    void RefreshSelectedPanelView();
    void OnPetAdded(const Pet& pet);
    void OnPetUpgraded();

    const PetItemData* SelectedPetData() const { return PetItemDataMgr::Instance().Get(curSelectPetId_); }
    Ref<Pet> OwnedPet() const { return PetManager::Instance().GetPetById(curSelectPetId_); }
    const ShopItem* Goods() const;   // the shop's entry for the selected pet; null if it isn't sold
    void OnBuy();
    void OnUpgrade();
    void OnRename();
    void OnLook();
    void BuyStones();
    bool OfferStones();   // false if the shop has none, or hasn't answered yet

    int curSelectPetId_ = 0;
    std::ptrdiff_t trialPetCount_ = 0;
    int curPlayUplevelPetId_ = 0;   // the pet whose row flashes at the next refresh
    bool waitsForStore_ = false;    // to say whether it sells pet stones
};

// Congratulates the player on a pet that they now own permanently.
class MessageRewardPetPanel final : public UIPanelBusinessBase {
    Ctl<UIImage> cardImage{this, "imgCard"}, frameImage{this, "imgFrame"}, fillSpeed{this, "fillSpeed"};
    Ctl<UIText> nameText{this, "txtName"}, speedText{this, "txtSpeed"}, featureText{this, "txtFeature"},
        countText{this, "txtCount"};
    Ctl<UIButton> closeButton{this, "btnClose", click<&MessageRewardPetPanel::CloseUI>};

    void OnShow() override;
};
}   // namespace GameUI
