#pragma once
#include "core/assets/ui_asset_set.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/shop/shop_items.h"

// The player's filters for the runes in the shop.
class RuneShopMgr : public TDataSingleton<RuneShopMgr> {
public:
    enum { NoLevel = 0 };
    int curRuneLevel = NoLevel;
    const RuneShopAttributeData* curRuneAttribute = nullptr;   // null: any

    struct Goods {
        const RuneItemData* rune;
        ShopItem item;
    };
    // The shop's runes of the current level, sorted by id. The attribute only applies when all kinds are
    // shown.
    std::vector<Goods> GetShopRunes(RuneType type) const;

protected:
    void OnUnload() override {
        curRuneLevel = NoLevel;
        curRuneAttribute = nullptr;
    }
};

namespace GameUI {
// The runes for sale, filtered by kind, level and attribute.
class LobbyRuneShopPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneShopPanel;
    struct LobbyShopRuneItemIndex final : UIListItemBusiness {
        explicit LobbyShopRuneItemIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnBuy();
        This& panel;
        Ctl<UIImage> ItemImage{this, "ItemImage"}, Bg{this, "Bg"}, ImgPrice{this, "ImgPrice"};
        Ctl<UIText> LevelText{this, "LevelText"}, NameText{this, "NameText"}, HaveText{this, "HaveText"},
            RuneChipTxt{this, "RuneChipTxt"}, EMoneyText{this, "EMoneyText"}, MoneyTxt{this, "MoneyTxt"};
        Ctl<UIHyperText> AttriText{this, "AttriText"};
        Ctl<UIComponent> Price2{this, "Price2"}, Price3{this, "Price3"};
        Ctl<UIButton> BtnBuy{this, "BtnBuy", click<&LobbyShopRuneItemIndex::OnBuy>};
    };
    Ctl<UIList> lstShopRune{this, "lstShopRune", rows<LobbyShopRuneItemIndex>};
    Ctl<UIScroll> GoodsView{this, "GoodsView"};
    Ctl<UIRadioGroup> RuneGrounp{this, "RuneGrounp",
                                 keys("All", "ItConcerns", "SoulIndia", "Printing", "Essence"),
                                 click<&This::OnType>};
    Ctl<UIRadioGroup> GropPanel{this, "GropPanel", keys("One", "Two", "Three", "Four", "Five"),
                                click<&This::OnLevel>};
    Ctl<UIComponent> AttributePanel{this, "AttributePanel"};
    Ctl<UIText> TxtAttribute{this, "TxtAttribute"};
    Ctl<UIButton> BtnAttribute{this, "BtnAttribute", click<&This::OnAttribute>},
        BtnRuneMaster{this, "BtnRuneMaster", click<&This::OnMaster>},
        BtnSell{this, "BtnSell", click<&This::OnSell>};

    void OnStart() override;
    void OnShow() override;
    void OnGoods(GoodsType store);
    void OnWantedType(RuneType type);
    void OnType(UIRadio& radio);
    void OnLevel(UIRadio& radio);
    void Refresh();
    void OnRuneChange() { lstShopRune->RefreshAll(); }
    void OnAttribute();
    void OnMaster();
    void OnSell();

    RuneType type_ = RuneType::All;
    std::vector<RuneShopMgr::Goods> goods_;
    bool known_ = false;   // the goods have arrived
};

// Lets the player choose an attribute to filter by.
class LobbyRuneAttributeSelectPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneAttributeSelectPanel;
    struct Row final : UIListItemBusiness {
        explicit Row(This& panel) : panel(panel) {}
        void OnRefresh() override { Text->SetText(LocalTextOr(Entry(panel.rows_)->des)); }
        void OnSelected(bool selected) override { Selected->SetActive(selected); }
        This& panel;
        Ctl<UIText> Text{this, "Text"};
        Ctl<UIImage> Selected{this, "Selected"};
    };
    Ctl<UIList> Grid{this, "Grid", rows<Row>};
    Ctl<UIButton> CloseButton{this, "CloseButton", click<&This::CloseUI>},
        BtnOk{this, "BtnOk", click<&This::OnOk>};
    void OnShow() override;
    void OnOk();
    std::vector<const RuneShopAttributeData*> rows_;
};

// Pictures that explain runes to players who see them for the first time.
class FunctionGuideRunePanel : public UIPanelBusinessBase {
    using This = FunctionGuideRunePanel;
    struct Picture final : UIListItemBusiness {
        explicit Picture(This& panel) : panel(panel) {}
        void OnRefresh() override;
        This& panel;
        Ctl<UIImage> Img{this, "Img"};
    };
    Ctl<UIPage> BillBoard{this, "BillBoard"};
    Ctl<UIList> PageContent{this, "PageContent", rows<Picture>};
    Ctl<UIButton> LastBtn{this, "LastBtn", click<&This::OnTurn<-1>>},
        LastBtn1{this, "LastBtn1", click<&This::OnTurn<-1>>},
        NextBtn{this, "NextBtn", click<&This::OnTurn<1>>},
        NextBtn1{this, "NextBtn1", click<&This::OnTurn<1>>},
        NextBtn2{this, "NextBtn2", click<&This::OnTurn<1>>}, OkBtn{this, "OkBtn", click<&This::CloseUI>},
        CloseBtn{this, "CloseBtn", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    template <int By> void OnTurn() { ShowPage(page_ + By); }
    void ShowPage(int page);
    int Pages() const;
    int page_ = 0;
};
struct FunctionGuideRuneShopPanel final : FunctionGuideRunePanel {};
}   // namespace GameUI
