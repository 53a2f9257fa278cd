/*
 * Two list panels built alike: a scrolled list whose rows draw themselves, a detail view, and
 * buttons for joining or supporting a legion. Both panels store the selection as an id and offer
 * Selected() for the data that belongs to it. The plain list and the search results share one
 * path, ShowList, and differ only in its flag. The panel for legions being founded can also show
 * supporters, with the same list and the same row type.
 */
#pragma once
#include "core/ui/lists/ui_scroll.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// Legions that accept members: those the player has applied to, then all others; or search results.
class LobbyLegionListPanel final : public LegionPanel {
    using This = LobbyLegionListPanel;

    class LegionListBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        Ctl<UIComponent> bgmark{this, "Bgmark"}, redTipImage{this, "ImgRedTip"}, checkmark{this, "Checkmark"};
        Ctl<UIImage> regionIconImage{this, "ImgRegionIcon"};
        Ctl<UIText> levelText{this, "TxtLv"}, nameText{this, "NameText"}, locationText{this, "LocationText"},
            weekActiveText{this, "WeekActiveText"}, countText{this, "CountText"},
            rankRequireText{this, "RankRequireText"};
        Ctl<UINameBar> leaderBar{this, "LeaderText"};
    };

    Ctl<UIScroll> listScrollView{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<LegionListBusiness>};
    LegionDetailView detail{this};
    // The strings name the controls and are not checked by the compiler. Spellings such as
    // "BtnCanelJoin" must therefore stay as they are unless the named control changes too.
    Ctl<UIButton> joinButton{this, "BtnJoin", click<&This::OnJoin>},
        cancelJoinButton{this, "BtnCanelJoin", click<&This::OnCancelJoin>},
        oneKeyJoinButton{this, "BtnOneKeyJoin", click<&This::OnOneKeyJoin>},
        headButton{this, "ButtonHead", click<&This::OnHead>};
    Ctl<UIComponent> noMore{this, "NoMore"}, noMoreSearch{this, "NoMoreSeach"}, content{this, "Content"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    // Dereferences search_ without a check, so search_ has to be set before the panel is torn
    // down. The same holds for the other panel below.
    void OnDeinit() override { search_->End(); }
    void OnSearch(const std::string& name);
    void QueryApplications();
    // OnList and OnFound take no arguments, so each can serve as a plain handler. They only fix
    // the flag: false for the plain list, true for the search results.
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
    // The caller doesn't own the result and should not keep it. Ask again after the list may have
    // changed.
    const LegionListItemData* Selected() const;   // null if nothing is selected

    Ref<LegionSearchPart> search_;
    // An id still names the same legion after the list is refilled or reordered, which a row
    // number or a pointer into the list would not.
    std::string selected_;   // the legion's id
};

// Legions that are being founded. Players who support one see its supporters instead.
class LobbyLegionPrepareListPanel final : public LegionPanel {
    using This = LobbyLegionPrepareListPanel;

    // One row type covers both kinds of content. Its "Legion" and "Member" parts belong to
    // ShowLegion and ShowMember, so a row used for a supporter needs no second list.
    class PrepareListBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        void ShowMember();
        void ShowLegion();
        void OnHead();
        Ctl<UIComponent> bgmark{this, "Bgmark"}, legion{this, "Legion"}, member{this, "Member"},
            checkmark{this, "Checkmark"};
        Ctl<UIImage> regionIconImage{this, "ImgRegionIcon"}, userHeadImage{this, "ImageUserHead"},
            headBoxImage1{this, "HeadBoxImage1"};
        Ctl<UIText> legionLevelText{this, "TxtLv"}, nameText{this, "TxtName"},
            locationText{this, "LocationText"}, countText{this, "CountText"}, timeText{this, "TimeText"},
            donRankText{this, "TxtDonRank"}, levelText{this, "TxtLevel"};
        Ctl<UINameBar> leaderBar{this, "LeaderText"}, memberBar{this, "TxtNameMember"};
        // The row's own OnHead is named in full because This means the panel here, and the panel
        // has an OnHead of its own.
        Ctl<UIButton> headButton{this, "ButtonHead", click<&PrepareListBusiness::OnHead>};
    };

    Ctl<UIScroll> listScrollView{this, "ListScrollView"};
    Ctl<UIList> list{this, "ListScrollViewContent", rows<PrepareListBusiness>};
    LegionDetailView detail{this};
    Ctl<UIButton> responseButton{this, "BtnResponse", click<&This::OnSupport>},
        cancelResponseButton{this, "BtnCanelResponse", click<&This::OnLeave>},
        announcementButton{this, "BtnAnnou", click<&This::OnEdit>},
        headButton{this, "ButtonHead", click<&This::OnHead>}, inviteButton{this, "BtnInvate"};
    Ctl<UIText> cancelResponseButtonText{this, "TextBtnCanelResponse"}, timeText{this, "TextTime"},
        numText{this, "TextNum"};
    Ctl<UIComponent> responsingInfo{this, "ResponsingInfo"}, titles{this, "Titles"},
        titlesMember{this, "Titles_Member"}, searchBg{this, "SearchBg"}, noMore{this, "NoMore"},
        noMoreSearch{this, "NoMoreSeach"}, contentPanel{this, "ContentPanel"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override { search_->End(); }
    bool IsSupporting() const;
    void AskSupporters();
    void OnSearch(const std::string& name);
    void QueryPage();
    void OnList() { ShowList(false); }
    void OnFound() { ShowList(true); }
    void ShowList(bool found);
    void ShowInfo();   // shows the selected legion, if any
    void ShowFounding();
    void ShowOwnLegion();   // the details of the player's own legion
    // Wraps the call so that it can be used as a handler without arguments. It needs friends_ to
    // be set.
    void ShowFriends() { friends_->Refresh(); }
    void OnSupport();
    void OnLeave();
    void OnEdit();
    void OnHead();
    void HideBlocker();
    // Null if nothing is selected, as in the panel above, so callers have to check before they use
    // it.
    const LegionPrepareListItemData* Selected() const;

    Ref<LegionSearchPart> search_;
    Ref<LegionFriendsPart> friends_;
    std::string selected_;
};
}   // namespace GameUI
