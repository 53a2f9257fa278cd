#pragma once
#include "core/assets/ui_asset_set.h"
#include "core/ui/forms/ui_check_box.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/runes/rune_chips.h"
#include "protocol/limits.h"

namespace GameMsg {
struct RuneSellResolveRunesResponse;
}

// Sells runes for chips. Keeps the runes that can be sold, by level, and how many of each to sell: by default
// all copies that no page needs.
struct RuneForSale {
    Ref<Rune> rune;
    int maxCount = 0, count = 0;
};

class RuneSellMgr : public TDataSingleton<RuneSellMgr> {
public:
    static constexpr int levelCount = highestRuneLevel;
    std::array<std::vector<RuneForSale>, levelCount> DicHaveRuneItem;   // starting at level 1
    std::vector<int> chosenLevels;                                      // indexes, in the order of choice

    void AddHaveByPlayBagRuneItem();       // fills it again, with nothing chosen
    int CopyCount(int levelIndex) const;   // to sell; of a level that isn't chosen, all that could be sold
    int ChipCount(RuneChipType kind) const;
    std::vector<RuneForSale> GetRuneSellItems() const;   // of all chosen levels

protected:
    void OnUnload() override {
        DicHaveRuneItem = {};
        chosenLevels.clear();
    }
};

class RuneSellBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnRunesSold(const GameMsg::RuneSellResolveRunesResponse& answer);
};

inline constexpr PanelValue<int> runeLevelToSell{"RuneLevel"};   // of LobbyRuneSellInfoPanel

namespace GameUI {
class LobbyRuneSellPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneSellPanel;

    struct RuneSellIndex final : PanelRow<This> {   // a level's row
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnToggle();
        void OnInfo();
        Ctl<UIText> levelText{this, "level"}, haveNumText{this, "TxtHaveNum"}, hintText{this, "TxtHint"};
        Ctl<UIImage> levelImage{this, "ImgLevel"}, image{this, "Img"};
        Ctl<UIButton> sellInfoButton{this, "BtnSellInfo", click<&RuneSellIndex::OnInfo>};
        Ctl<UICheckBox> toggle{this, "Toggle", click<&RuneSellIndex::OnToggle>};
    };

    Ctl<UIList> gridList{this, "Grid", rows<RuneSellIndex>};
    Ctl<UIText> runeChipNumText{this, "ComRuneChipNum"}, essenceChipNumText{this, "EssRuneChipNum"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        okButton{this, "BtnOk", click<&This::OnSell>};

    void OnShow() override;
    void Refresh();
    void OnSell();
    void Send();
};

// Sets how many of each rune to sell, for one level.
class LobbyRuneSellInfoPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneSellInfoPanel;
    static constexpr int runesPerPage = 4;

    struct RuneSellInfoIndex final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        RuneForSale* Shown() const;
        void OnToggle();
        template <int Step> void OnStep() { SetCount(Shown() ? Shown()->count + Step : 0); }
        void SetCount(int count);
        Ctl<UIImage> iconImage{this, "ImgIcon"};
        Ctl<UIText> levelText{this, "TxtLevel"}, nameText{this, "TxtName"}, descText{this, "TxtDes"},
            numText{this, "TxtNum"}, maxText{this, "MaxText"}, currentNumText{this, "TxtCurNum"};
        Ctl<UIButton> minusButton{this, "Minus", click<&RuneSellInfoIndex::OnStep<-1>>},
            addButton{this, "Add", click<&RuneSellInfoIndex::OnStep<1>>};
        Ctl<UICheckBox> toggle{this, "Toggle", click<&RuneSellInfoIndex::OnToggle>};
    };

    struct RuneSellInfoSelectIndex final : PanelRow<This> {   // a dot for each page
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIImage> point{this, "Point"}, handle{this, "Handle"};
    };

    Ctl<UIList> gridList{this, "Grid", rows<RuneSellInfoIndex>},
        pageList{this, "RuneSellInfoSelectListt", rows<RuneSellInfoSelectIndex>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        cancelButton{this, "BtnCancel", click<&This::CloseUI>}, okButton{this, "BtnOk", click<&This::OnOk>},
        turnPreButton{this, "TurnPreButton", click<&This::OnTurn<-1>>},
        turnNextButton{this, "TurnNextButton", click<&This::OnTurn<1>>};

    void OnShow() override;
    template <int By> void OnTurn() { ShowPage(page_ + By); }
    void ShowPage(int page);
    void OnOk();

    int levelIndex_ = 0;
    std::vector<RuneForSale> runes_;   // with the changes made here
    int page_ = 0;
};
}   // namespace GameUI
