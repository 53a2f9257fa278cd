/*
 * Declares the rune shop's buying panel, the picker for its attribute filter and a picture guide
 * to runes. Level and attribute are shared state in RuneShopMgr, while the kind belongs to the
 * buying panel, which keeps it in type_; GetShopRunes takes the kind as an argument and reads the
 * other two itself. Controls are members bound to a name and a handler, so a click leads straight
 * to the method given in the member's initialiser.
 */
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
    // Zero means that no level has been picked, which keeps it apart from real levels, counted
    // from 1.
    enum { NoLevel = 0 };
    int curRuneLevel = NoLevel;
    // Borrowed from data owned elsewhere, so it must not be used after that record is gone.
    const RuneShopAttributeData* curRuneAttribute = nullptr;   // null: any

    // Pairs a rune's record with its offer. The record is borrowed, but the item is held by value,
    // so it stays usable if the shop's own list is replaced.
    struct Goods {
        const RuneItemData* rune;
        ShopItem item;
    };

    // The shop's runes of the current level, sorted by id. The attribute only applies when all kinds are
    // shown.
    std::vector<Goods> GetShopRunes(RuneType type) const;

protected:
    // Both filters go back together; if one were left out, a choice made before the unload would
    // still narrow the list afterwards.
    void OnUnload() override {
        curRuneLevel = NoLevel;
        curRuneAttribute = nullptr;
    }
};

// Named once so that the code that sets the value and the code that reads it share one key and one
// type.
inline constexpr PanelValue<bool> opensRuneMaster{"isNeedOpenRunePanel"};

namespace GameUI {
// The runes for sale, filtered by kind, level and attribute.
class LobbyRuneShopPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneShopPanel;

    struct LobbyShopRuneItemIndex final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnBuy();
        Ctl<UIImage> itemImage{this, "ItemImage"}, bg{this, "Bg"}, priceImage{this, "ImgPrice"};
        Ctl<UIText> levelText{this, "LevelText"}, nameText{this, "NameText"}, haveText{this, "HaveText"},
            runeChipText{this, "RuneChipTxt"}, eMoneyText{this, "EMoneyText"}, moneyText{this, "MoneyTxt"};
        Ctl<UIHyperText> attriText{this, "AttriText"};
        Ctl<UIComponent> price2{this, "Price2"}, price3{this, "Price3"};
        Ctl<UIButton> buyButton{this, "BtnBuy", click<&LobbyShopRuneItemIndex::OnBuy>};
    };

    Ctl<UIList> shopRuneList{this, "lstShopRune", rows<LobbyShopRuneItemIndex>};
    Ctl<UIScroll> goodsView{this, "GoodsView"};
    // The strings are identifiers, not display text, so their spelling has to stay as it is, odd
    // or not.
    Ctl<UIRadioGroup> typeGroup{this, "RuneGrounp",
                                keys("All", "ItConcerns", "SoulIndia", "Printing", "Essence"),
                                click<&This::OnType>};
    // These keys are words while curRuneLevel is an int, so a key can't be stored as it comes.
    Ctl<UIRadioGroup> levelGroup{this, "GropPanel", keys("One", "Two", "Three", "Four", "Five"),
                                 click<&This::OnLevel>};
    Ctl<UIComponent> attributePanel{this, "AttributePanel"};
    Ctl<UIText> attributeText{this, "TxtAttribute"};
    Ctl<UIButton> attributeButton{this, "BtnAttribute", click<&This::OnAttribute>},
        runeMasterButton{this, "BtnRuneMaster", click<&This::OnMaster>},
        sellButton{this, "BtnSell", click<&This::OnSell>};

    void OnStart() override;
    void OnShow() override;
    void OnGoods(GoodsType store);
    void OnWantedType(RuneType type);
    void OnType(UIRadio& radio);
    void OnLevel(UIRadio& radio);
    void Refresh();
    // Redraws the existing rows and leaves goods_ alone: a change in the player's runes affects
    // what a row says about them, not which runes are listed.
    void OnRuneChange() { shopRuneList->RefreshAll(); }
    void OnAttribute();
    void OnMaster();
    void OnSell();

    // Starts with the one kind for which GetShopRunes also applies the attribute.
    RuneType type_ = RuneType::All;
    std::vector<RuneShopMgr::Goods> goods_;
    bool hasGoods_ = false;   // the goods have arrived
};

// Lets the player choose an attribute to filter by.
class LobbyRuneAttributeSelectPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneAttributeSelectPanel;

    struct Row final : PanelRow<This> {
        using PanelRow::PanelRow;
        // Needs an entry in rows_ for this row, so rows_ and the number of rows in the grid must
        // change together.
        void OnRefresh() override { text->SetText(LocalTextOr(Entry(panel.rows_)->des)); }
        void OnSelected(bool selected) override { selectedImage->SetActive(selected); }
        Ctl<UIText> text{this, "Text"};
        Ctl<UIImage> selectedImage{this, "Selected"};
    };

    Ctl<UIList> gridList{this, "Grid", rows<Row>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        okButton{this, "BtnOk", click<&This::OnOk>};
    void OnShow() override;
    void OnOk();
    std::vector<const RuneShopAttributeData*> rows_;
};

// Pictures that explain runes to players who see them for the first time.
class FunctionGuideRunePanel : public UIPanelBusinessBase {
    using This = FunctionGuideRunePanel;

    struct Picture final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIImage> image{this, "Img"};
    };

    Ctl<UIPage> billBoard{this, "BillBoard"};
    Ctl<UIList> pageList{this, "PageContent", rows<Picture>};
    // "Last" means previous here: these buttons step back by one page and don't jump to the end.
    Ctl<UIButton> lastButton{this, "LastBtn", click<&This::OnTurn<-1>>},
        lastButton1{this, "LastBtn1", click<&This::OnTurn<-1>>},
        nextButton{this, "NextBtn", click<&This::OnTurn<1>>},
        nextButton1{this, "NextBtn1", click<&This::OnTurn<1>>},
        nextButton2{this, "NextBtn2", click<&This::OnTurn<1>>},
        okButton{this, "OkBtn", click<&This::CloseUI>}, closeButton{this, "CloseBtn", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // The step is a template argument so that it can be bound as a handler without parameters.
    // From page 2, a step of 1 asks for page 3. No limit is applied here: from page 0, a step of
    // -1 passes -1 to ShowPage.
    template <int By> void OnTurn() { ShowPage(page_ + By); }
    void ShowPage(int page);
    int PageCount() const;
    int page_ = 0;
};

// Adds nothing to its base, but gives the same guide a second panel type. This is why the base
// isn't final.
struct FunctionGuideRuneShopPanel final : FunctionGuideRunePanel {};
}   // namespace GameUI
