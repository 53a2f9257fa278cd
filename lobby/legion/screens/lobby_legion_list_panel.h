#pragma once
#include "core/ui/lists/ui_scroll.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// Legions that accept members: those the player has applied to, then all others; or search results.
class LobbyLegionListPanel final : public LegionPanel {
    using This = LobbyLegionListPanel;
    class LegionListBusiness final : public UIListItemBusiness {
    public:
        explicit LegionListBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        Ctl<UIComponent> Bgmark{this, "Bgmark"}, ImgRedTip{this, "ImgRedTip"}, Checkmark{this, "Checkmark"};
        Ctl<UIImage> ImgRegionIcon{this, "ImgRegionIcon"};
        Ctl<UIText> TxtLv{this, "TxtLv"}, NameText{this, "NameText"}, LocationText{this, "LocationText"},
            WeekActiveText{this, "WeekActiveText"}, CountText{this, "CountText"},
            RankRequireText{this, "RankRequireText"};
        Ctl<UINameBar> LeaderText{this, "LeaderText"};
        This& panel_;
    };

    Ctl<UIScroll> ListScrollView{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<LegionListBusiness>};
    LegionDetailView detail{this};
    Ctl<UIButton> BtnJoin{this, "BtnJoin", click<&This::OnJoin>},
        BtnCanelJoin{this, "BtnCanelJoin", click<&This::OnCancelJoin>},
        BtnOneKeyJoin{this, "BtnOneKeyJoin", click<&This::OnOneKeyJoin>},
        ButtonHead{this, "ButtonHead", click<&This::OnHead>};
    Ctl<UIComponent> NoMore{this, "NoMore"}, NoMoreSeach{this, "NoMoreSeach"}, Content{this, "Content"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override { search_->End(); }
    void OnSearch(const std::string& name);
    void QueryApplications();
    void OnList() { ShowList(false); }
    void OnFound() { ShowList(true); }
    void ShowList(bool found);
    void Select(int row);
    void OnNextPage();
    void ShowInfo();
    void ShowMarks() { list->RefreshAll(); }
    void OnJoin();
    void OnCancelJoin();
    void OnOneKeyJoin();
    void OnHead();
    void HideBlocker();
    const LegionListItemData* Selected() const;   // null if nothing is selected

    Ref<LegionSearchPart> search_;
    std::string selected_;   // the legion's id
};

// Legions that are being founded. Players who support one see its supporters instead.
class LobbyLegionPrepareListPanel final : public LegionPanel {
    using This = LobbyLegionPrepareListPanel;
    class PrepareListBusiness final : public UIListItemBusiness {
    public:
        explicit PrepareListBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        void ShowMember();
        void ShowLegion();
        void OnHead();
        Ctl<UIComponent> Bgmark{this, "Bgmark"}, legion{this, "Legion"}, member{this, "Member"},
            Checkmark{this, "Checkmark"};
        Ctl<UIImage> ImgRegionIcon{this, "ImgRegionIcon"}, ImageUserHead{this, "ImageUserHead"},
            HeadBoxImage1{this, "HeadBoxImage1"};
        Ctl<UIText> TxtLv{this, "TxtLv"}, TxtName{this, "TxtName"}, LocationText{this, "LocationText"},
            CountText{this, "CountText"}, TimeText{this, "TimeText"}, TxtDonRank{this, "TxtDonRank"},
            TxtLevel{this, "TxtLevel"};
        Ctl<UINameBar> LeaderText{this, "LeaderText"}, TxtNameMember{this, "TxtNameMember"};
        Ctl<UIButton> ButtonHead{this, "ButtonHead", click<&PrepareListBusiness::OnHead>};
        This& panel_;
    };

    Ctl<UIScroll> ListScrollView{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<PrepareListBusiness>};
    LegionDetailView detail{this};
    Ctl<UIButton> BtnResponse{this, "BtnResponse", click<&This::OnSupport>},
        BtnCanelResponse{this, "BtnCanelResponse", click<&This::OnLeave>},
        BtnAnnou{this, "BtnAnnou", click<&This::OnEdit>},
        ButtonHead{this, "ButtonHead", click<&This::OnHead>}, BtnInvate{this, "BtnInvate"};
    Ctl<UIText> TextBtnCanelResponse{this, "TextBtnCanelResponse"}, TextTime{this, "TextTime"},
        TextNum{this, "TextNum"};
    Ctl<UIComponent> ResponsingInfo{this, "ResponsingInfo"}, Titles{this, "Titles"},
        Titles_Member{this, "Titles_Member"}, SearchBg{this, "SearchBg"}, NoMore{this, "NoMore"},
        NoMoreSeach{this, "NoMoreSeach"}, ContentPanel{this, "ContentPanel"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override { search_->End(); }
    bool IsSupporting() const;
    void AskSupporters();
    void OnSearch(const std::string& name);
    void QueryPage();
    void OnNextPage() { QueryPage(); }
    void OnList() { ShowList(false); }
    void OnFound() { ShowList(true); }
    void ShowList(bool found);
    void ShowInfo();   // shows the selected legion, if any
    void ShowFounding();
    void ShowOwnLegion();   // the details of the player's own legion
    void ShowFriends() { friends_->Refresh(); }
    void OnSupport();
    void OnLeave();
    void OnEdit();
    void OnHead();
    void HideBlocker();
    const LegionPrepareListItemData* Selected() const;

    Ref<LegionSearchPart> search_;
    Ref<LegionFriendsPart> friends_;
    std::string selected_;
};
}   // namespace GameUI
