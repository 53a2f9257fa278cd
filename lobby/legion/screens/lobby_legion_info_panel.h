#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/legion/screens/legion_parts.h"

enum class GoodsType : int;

namespace GameUI {
// The player's legion at a glance.
class LobbyLegionInfoPanel final : public LegionPanel {
    using This = LobbyLegionInfoPanel;
    Ctl<UIImage> ImgBadge{this, "ImgBadge"}, LevelUpRedImage{this, "LevelUpRedImage"};
    Ctl<UIText> TxtLegionName{this, "TxtLegionName"}, TxtLegionLev{this, "TxtLegionLev"},
        TxtLegionRes{this, "TxtLegionRes"}, TxtReqLadderLevel{this, "TxtReqLadderLevel"},
        TxtMemberCount{this, "TxtMemberCount"}, TxtWeekActive{this, "TxtWeekActive"},
        TxtInRank{this, "TxtInRank"}, TxtDeclaration{this, "TxtDeclaration"}, TxtAnnou{this, "TxtAnnou"},
        TxtLegionResQQ{this, "TxtLegionResQQ"}, TxtLegionResWC{this, "TxtLegionResWC"};
    Ctl<UINameBar> TxtCommander{this, "TxtCommander"};
    Ctl<UIFxImage> FxImgLevelUp{this, "FxImgLevelUp"};
    Ctl<UIButton> BtnEditDeclaration{this, "BtnEditDeclaration", click<&This::OnEditDeclaration>},
        BtnEditAnnou{this, "BtnEditAnnou", click<&This::OnEditAnnouncement>},
        BtnLevelUp{this, "BtnLevelUp", click<&This::OnLevelUp>},
        BtnManager{this, "BtnManager", click<&This::OnManage>},
        BtnDonate{this, "BtnDonate", click<&This::OnDonate>}, BtnHelp{this, "BtnHelp", click<&This::OnHelp>};
    void OnShow() override;
    void OnHide() override;
    void Refresh();
    void RefreshLevel();
    void ShowLevel(bool celebrates);
    void OnLevelTime() { ShowLevel(true); }
    void RefreshAnnouncement();
    void RefreshDeclaration();
    void OnActivity(std::int64_t gain);
    void OnRedImage(int tag);
    bool HasNextLevel() const;
    void OnEditDeclaration();
    void OnEditAnnouncement();
    void OnLevelUp();
    void OnManage();
    void OnDonate();
    void OnHelp();
    Ref<ITimer> lvUpEffTimer_;
    int shownLevel_ = 0;   // 0: nothing shown yet
};

// What the next level gives and costs.
class LobbyLegionLevelUpPanel final : public LegionPanel {
    using This = LobbyLegionLevelUpPanel;
    Ctl<UIImage> ImgBadge{this, "ImgBadge"};
    Ctl<UIText> TxtLegionName{this, "TxtLegionName"}, TxtLegionLev{this, "TxtLegionLev"},
        TxtEffectCount{this, "TxtEffectCount"}, TxtEffectBattle{this, "TxtEffectBattle"},
        TxtNeedMoney{this, "TxtNeedMoney"}, TxtNeedActive{this, "TxtNeedActive"};
    Ctl<UIButton> BtnLevelUp{this, "BtnLevelUp", click<&This::OnLevelUp>},
        close{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void Refresh();
    void OnLevelUp();
};

// Donates diamonds to the legion's funds.
class LobbyLegionDonatePanel final : public LegionPanel {
    using This = LobbyLegionDonatePanel;
    Ctl<UIInputField> InputField{this, "InputField"};
    Ctl<UIText> TxtCurent{this, "TxtCurent"};
    Ctl<UIButton> Minus{this, "Minus", click<&This::OnStep<-10>>}, Add{this, "Add", click<&This::OnStep<10>>},
        AddMax{this, "AddMax", click<&This::OnStep<100>>}, BtnSend{this, "BtnSend", click<&This::OnSend>},
        close{this, "CloseButton", click<&This::CloseUI>};
    static constexpr int least = 10;
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowFunds();
    int Amount();
    void OnTyped() { Amount(); }
    void OnTypedAll();
    template <int step> void OnStep() { Change(step); }
    void Change(int by);
    void OnSend();
    void OnDone();
};

// The leaders' settings: the name, the badge, and who may join.
class LobbyLegionManagePanel final : public LegionPanel {
    using This = LobbyLegionManagePanel;
    Ctl<UIButton> close{this, "CloseButton", click<&This::CloseUI>},
        BtnOk{this, "BtnOk", click<&This::CloseUI>}, BtnBadge{this, "BtnBadge", click<&This::OnBadge>},
        BtnName{this, "BtnName", click<&This::OnName>},
        BtnReqLadderLevelMore{this, "BtnReqLadderLevelMore", click<&This::OnMore>},
        BtnReqLadderLevelDown{this, "BtnReqLadderLevelDown", click<&This::OnStep<-1>>},
        BtnReqLadderLevelUp{this, "BtnReqLadderLevelUp", click<&This::OnStep<1>>};
    Ctl<UISwitch> SwitchButtonCheck{this, "SwitchButtonCheck"}, SwitchButtonApply{this, "SwitchButtonApply"};
    Ctl<UIImage> ImgBadge{this, "ImgBadge"};
    Ctl<UIText> TxtLegionLev{this, "TxtLegionLev"}, TxtLegionName{this, "TxtLegionName"},
        TxtReqLadderLevel{this, "TxtReqLadderLevel"};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void Refresh();
    void ShowRank();
    template <int step> void OnStep() { ChangeRequiredRank(RequiredRank() + step); }
    int RequiredRank() const;
    void ChangeRequiredRank(int level);
    void OnRank();
    void OnApplySwitch(int position, bool on) { OnSwitch(LegionSwitchFlagTag::CloseApply, position, on); }
    void OnCheckSwitch(int position, bool on) { OnSwitch(LegionSwitchFlagTag::CloseCheck, position, on); }
    void OnSwitch(int flag, int position, bool on);
    void OnMore();
    void OnBadge();
    void OnName();
    void Rename(const std::string& name);
    void BuyCard();
    void OnGoods(GoodsType store);
    bool OfferCard();              // false if the shop has none, or hasn't answered yet
    int switches_ = 0;             // as last requested
    int recordRank_ = -1;          // the rank last requested; -1: none is pending
    bool requiresGoods_ = false;   // waiting for the shop's goods
};

// Lists all ranks of the ladder, and "none". "SelectedIndex" is the current one.
class LobbyLegionMoreLadderLevelPanel final : public LegionPanel {
    using This = LobbyLegionMoreLadderLevelPanel;
    class LobbyLegionMoreLadderLevelUIListItemBusiness final : public UIListItemBusiness {
        Ctl<UIImage> ImageSelected{this, "ImageSelected"};
        Ctl<UIText> Text{this, "Text"};
        void OnRefresh() override;
        void OnSelected(bool selected) override { ImageSelected->SetActive(selected); }
    };
    Ctl<UIScroll> scroll{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<LobbyLegionMoreLadderLevelUIListItemBusiness>};
    Ctl<UIButton> BtnOk{this, "BtnOk", click<&This::OnOk>}, close{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void ScrollToChosen();
    void OnOk();
};
}   // namespace GameUI
