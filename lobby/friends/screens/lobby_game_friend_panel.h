/*
 * Declares the friends tab and its row type. Rows hold a reference to the panel and read their
 * entry through its ShownFriends, so switching between search and full list needs no change in the
 * rows. Typing alone doesn't search: it just brings up the clean button, and the search starts
 * with the search button.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/friends/screens/partner_rows.h"

namespace GameUI {
// The first tab of the player's circle: friends to follow, write to, share or remove.
class LobbyGameFriendPanel final : public UIPanelBusinessBase {
    class GameFriendListUIListItemBusiness final : public PanelRow<LobbyGameFriendPanel, CompanionRow> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
    };

    using This = LobbyGameFriendPanel;
    Ctl<UIList> gameFriendList{this, "GameFriendList", rows<GameFriendListUIListItemBusiness>};
    Ctl<UIInputField> inputField{this, "InputField"};   // part of a friend's name
    // The two add buttons stand in different states of the panel, with and without friends, and
    // lead to the same place.
    Ctl<UIButton> addFriendButton{this, "AddFriendBtn", click<&This::OnAdd>},
        emptyAddButton{this, "EmptyAddBtn", click<&This::OnAdd>},
        searchButton{this, "SearchBtn", click<&This::OnSearch>},
        cleanButton{this, "CleanBtn", click<&This::OnClean>};
    Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, searchTip{this, "SearchTip"},
        followedTip{this, "FollowedTip"};
    Ctl<UIText> onlineText{this, "OnlineText"};
    Ctl<UICheckBox> followCheckBox{this, "FollowCheckBox", click<&This::OnFollowCheck>};

    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnShow() override;
    // The next opening starts with the full list, whatever was searched before.
    void OnHide() override { isSearch_ = false; }
    void Refresh();

    // Emptying the field does the same as pressing the clean button, so the full list comes back
    // without another click.
    void OnInput(const std::string& text) {
        if (text.empty())
            OnClean();
        else
            cleanButton->SetActive(true);
    }

    void OnAdd() { Core()->UI().Show("LobbyFriendRequestsListPanel"); }
    void OnSearch();
    void OnClean();
    void OnFollowCheck(UICheckBox& box, bool on);
    const PartnerList& ShownFriends() const;
    // Decides which list ShownFriends returns, and whether Refresh repeats the search first. Set
    // it before calling Refresh.
    bool isSearch_ = false;
    std::string searchedName_;   // the field may have changed since
};
}   // namespace GameUI
