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

// The runes for sale, filtered by kind, level and attribute.
class LobbyRuneShopPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneShopPanel;
    struct LobbyShopRuneItemIndex final : GameUI::UIListItemBusiness {
        explicit LobbyShopRuneItemIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnBuy();
        This& panel;
        Ctl<GameUI::UIImage> ItemImage{this, "ItemImage"}, Bg{this, "Bg"}, ImgPrice{this, "ImgPrice"};
        Ctl<GameUI::UIText> LevelText{this, "LevelText"}, NameText{this, "NameText"},
            HaveText{this, "HaveText"}, RuneChipTxt{this, "RuneChipTxt"}, EMoneyText{this, "EMoneyText"},
            MoneyTxt{this, "MoneyTxt"};
        Ctl<GameUI::UIHyperText> AttriText{this, "AttriText"};
        Ctl<GameUI::UIComponent> Price2{this, "Price2"}, Price3{this, "Price3"};
        Ctl<GameUI::UIButton> BtnBuy{this, "BtnBuy", GameUI::click<&LobbyShopRuneItemIndex::OnBuy>};
    };
    Ctl<GameUI::UIList> lstShopRune{this, "lstShopRune", GameUI::rows<LobbyShopRuneItemIndex>};
    Ctl<GameUI::UIScroll> GoodsView{this, "GoodsView"};
    Ctl<GameUI::UIRadioGroup> RuneGrounp{
        this, "RuneGrounp", GameUI::keys("All", "ItConcerns", "SoulIndia", "Printing", "Essence"),
        GameUI::click<&This::OnType>};
    Ctl<GameUI::UIRadioGroup> GropPanel{this, "GropPanel",
                                        GameUI::keys("One", "Two", "Three", "Four", "Five"),
                                        GameUI::click<&This::OnLevel>};
    Ctl<GameUI::UIComponent> AttributePanel{this, "AttributePanel"};
    Ctl<GameUI::UIText> TxtAttribute{this, "TxtAttribute"};
    Ctl<GameUI::UIButton> BtnAttribute{this, "BtnAttribute", GameUI::click<&This::OnAttribute>},
        BtnRuneMaster{this, "BtnRuneMaster", GameUI::click<&This::OnMaster>},
        BtnSell{this, "BtnSell", GameUI::click<&This::OnSell>};

    void OnStart() override;
    void OnShow() override;
    void OnGoods(GoodsType store);
    void OnWantedType(RuneType type, RuneType);
    void OnType(GameUI::UIRadio& radio);
    void OnLevel(GameUI::UIRadio& radio);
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
class LobbyRuneAttributeSelectPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneAttributeSelectPanel;
    struct Row final : GameUI::UIListItemBusiness {
        explicit Row(This& panel) : panel(panel) {}
        void OnRefresh() override { Text->SetText(LocalTextOr(Entry(panel.rows_)->des)); }
        void OnSelected(bool selected) override { Selected->SetActive(selected); }
        This& panel;
        Ctl<GameUI::UIText> Text{this, "Text"};
        Ctl<GameUI::UIImage> Selected{this, "Selected"};
    };
    Ctl<GameUI::UIList> Grid{this, "Grid", GameUI::rows<Row>};
    Ctl<GameUI::UIButton> CloseButton{this, "CloseButton", GameUI::click<&This::CloseUI>},
        BtnOk{this, "BtnOk", GameUI::click<&This::OnOk>};
    void OnShow() override;
    void OnOk();
    std::vector<const RuneShopAttributeData*> rows_;
};

// Pictures that explain runes to players who see them for the first time.
class FunctionGuideRunePanel : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = FunctionGuideRunePanel;
    struct Picture final : GameUI::UIListItemBusiness {
        explicit Picture(This& panel) : panel(panel) {}
        void OnRefresh() override;
        This& panel;
        Ctl<GameUI::UIImage> Img{this, "Img"};
    };
    Ctl<GameUI::UIPage> BillBoard{this, "BillBoard"};
    Ctl<GameUI::UIList> PageContent{this, "PageContent", GameUI::rows<Picture>};
    Ctl<GameUI::UIButton> LastBtn{this, "LastBtn", GameUI::click<&This::OnTurn<-1>>},
        LastBtn1{this, "LastBtn1", GameUI::click<&This::OnTurn<-1>>},
        NextBtn{this, "NextBtn", GameUI::click<&This::OnTurn<1>>},
        NextBtn1{this, "NextBtn1", GameUI::click<&This::OnTurn<1>>},
        NextBtn2{this, "NextBtn2", GameUI::click<&This::OnTurn<1>>},
        OkBtn{this, "OkBtn", GameUI::click<&This::CloseUI>},
        CloseBtn{this, "CloseBtn", GameUI::click<&This::CloseUI>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    template <int By> void OnTurn() { ShowPage(page_ + By); }
    void ShowPage(int page);
    int Pages() const;
    int page_ = 0;
};
struct FunctionGuideRuneShopPanel final : FunctionGuideRunePanel {};
