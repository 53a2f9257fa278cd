/*
 * Lays out a panel with three lists whose rows share one base, Row, which holds the player's
 * controls and the handlers of the two row buttons. Recommended and found rows add a rank through
 * RankedRow, while recently met rows derive from Row directly and replace both handlers. Clicks
 * reach the handlers named in the control declarations, and the two search buttons meet in Search,
 * told apart by a SeekState. Four CoolDownButton objects tie the search and change buttons to the
 * texts beside them, so they depend on those controls being declared first.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "lobby/friends/screens/cool_down_button.h"
#include "lobby/profile/name_bar.h"

struct FriendItemData;

namespace GameUI {
// Finds new friends: players recommended by the lobby, met in battles, or found by name. Opened from the
// lists of friends.
class LobbyFriendRequestsListPanel final : public UIPanelBusinessBase {
    // A row in any of the three lists. Shows a player and sends a friend request.
    class Row : public UIListItemBusiness {
    protected:
        // The portrait's control has a different name in different row layouts ("Image" or
        // "HeroImage"), so the derived row passes it in. The other control names are the same in
        // all rows and stay in the declarations below.
        explicit Row(const char* head) : heroImage(this, head) {}
        void ShowPlayer(const std::string& uid, const PlayerLook& player);
        virtual void OnHead();
        virtual void OnAdd();
        void OnInit() override;
        void OnAsked();   // the lobby has accepted a request

        // The handlers are virtual, and a call through a pointer to a virtual member runs the
        // override. A derived row can therefore change what these buttons do without declaring
        // them again.
        Ctl<UIButton> headButton{this, "HeadBtn", click<&Row::OnHead>},
            addButton{this, "AddBtn", click<&Row::OnAdd>};
        Ctl<UIImage> heroImage, headBoxImage{this, "BoxImage"};
        Ctl<UINameBar> nameText{this, "NameText"};
        std::string uid_, name_;
        Subscriptions listening_;
    };

    // Common part of the recommended and the found rows. The inherited constructor stays protected
    // as in Row, so a row of this type is made through a derived one that names the portrait
    // control.
    struct RankedRow : Row {
        using Row::Row;
        void ShowCandidate(const FriendItemData& player);
        Ctl<UIImage> danImage{this, "DanImage"}, danText{this, "DanText"};
        Ctl<UIText> haveHintText{this, "HaveHintText"};   // shown if there is no rank
    };

    struct LobbyFriendListBusiness final : RankedRow {
        LobbyFriendListBusiness() : RankedRow("Image") {}
        void OnRefresh() override;
    };

    struct FoundRow final : RankedRow {
        // Keeps a reference to the panel, so the panel has to outlive its rows. The other two row
        // types in this panel have no such link.
        explicit FoundRow(LobbyFriendRequestsListPanel& panel) : RankedRow("HeroImage"), panel(panel) {}
        void OnRefresh() override;
        LobbyFriendRequestsListPanel& panel;
    };

    struct LobbyLatelyListBusiness final : Row {
        // Skips RankedRow, because these rows show a time and a state instead of a rank. Note that
        // stateText is bound to the control called "DanText", which RankedRow uses for an image,
        // so the two layouts can't be exchanged.
        LobbyLatelyListBusiness() : Row("HeroImage") {}
        void OnRefresh() override;
        void OnHead() override;
        void OnAdd() override;
        Ctl<UIText> timeText{this, "TimeText"}, stateText{this, "DanText"};
        bool real_ = true;   // false: can't receive requests, and has no nameplate
    };

    using This = LobbyFriendRequestsListPanel;
    Ctl<UIInputField> messageInput{this, "InputMessage"};
    Ctl<UIComponent> friendScroll{this, "FriendScrollPanel"}, latelyScroll{this, "LatelyScrollPanel"};
    Ctl<UIScrollRect> searchScroll{this, "SearchScrollPanel"};
    // The row type given here decides which OnRefresh fills a list, so a list and its row type
    // must be changed together.
    Ctl<UIList> friendList{this, "FriendList", rows<LobbyFriendListBusiness>},
        latelyList{this, "LatelyList", rows<LobbyLatelyListBusiness>},
        searchList{this, "SearchList", rows<FoundRow>};
    Ctl<UIText> adfText{this, "ADFText"}, userFriendText{this, "UserFriendText"},
        searchText{this, "SearchText"};   // headings of the three lists

    Ctl<UIButton> seekButton{this, "SeekBtn", click<&This::OnSeekBtnClick>},
        preciseSeekButton{this, "PrecideSeekBtn", click<&This::OnPreciseBtnClick>},
        adfTextButton{this, "ADFTextBtn", click<&This::OnChangeFriendClick>},
        userFriendTextButton{this, "UserFriendTextBtn", click<&This::OnChangeLatelyFriendClick>},
        closeUiButton{this, "CloseUIBtn", click<&This::Close>},
        inviteCodeButton{this, "BtnInviteCode", click<&This::OnScan>};
    // The first of these texts shares its name with a member of LobbyLatelyListBusiness, but this
    // one belongs to the panel and is handed to seekCoolDown_ below.
    Ctl<UIText> timeText{this, "TimeText"}, preciseTimeText{this, "PrecideTimeText"},
        adfTextButtonText{this, "adfTextBtnText"}, userFriendTextButtonText{this, "userFriendTextBtnText"};
    // Members are initialised in the order of their declaration, and these initialisers use the
    // buttons and texts above. Moving them up would pass controls that haven't been constructed
    // yet. The last argument is the length of the cooldown: 10 for the two searches, 3 for the two
    // buttons that change a list.
    const Ref<CoolDownButton> seekCoolDown_ = make<CoolDownButton>(*this, seekButton, timeText,
                                                                   "Lobby.Legion.SearchBtn", 10),
                              preciseCoolDown_ = make<CoolDownButton>(*this, preciseSeekButton,
                                                                      preciseTimeText, "Search.Precide", 10),
                              adfCoolDown_ = make<CoolDownButton>(*this, adfTextButton, adfTextButtonText,
                                                                  "FriendRequestsListChangFriendHint", 3),
                              latelyCoolDown_ =
                                  make<CoolDownButton>(*this, userFriendTextButton, userFriendTextButtonText,
                                                       "FriendRequestsListChangFriendHint", 3);

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void ShowView(bool search);
    void OnInput(const std::string& text);
    void OnSeekBtnClick() { Search(NormalSeek); }
    void OnPreciseBtnClick() { Search(PreciseSeek); }
    void OnChangeFriendClick();
    void OnChangeLatelyFriendClick();
    void OnScan();
    void OnPermission(int code);
    void OnFound();
    // Empties the list, so that the results of an earlier search don't stay on screen as if they
    // matched the new name.
    void OnNothingFound() { searchList->SetCount(0); }
    void OnRecommended();
    void OnRecentlyMet();
    void Close() { Core()->UI().Hide("LobbyFriendRequestsListPanel"); }

    // By part of the name, or by the full name.
    enum SeekState { NormalSeek, PreciseSeek } seekState_ = NormalSeek;
    void Search(SeekState state);
    void OnLastRowShown();
    bool waitsForCamera_ = false;
};
}   // namespace GameUI
