/*
 * Shows the player's friends, narrowed by a name search or by a check box for followed ones. The
 * lists themselves live in PartnersMgr: this panel raises events that ask for them to be ordered,
 * filtered or searched, and redraws in Refresh when told that they changed. ShownFriends picks the
 * list for both the panel and its rows, so that row indexes and the row count refer to the same
 * data.
 */
#include "lobby/friends/screens/lobby_game_friend_panel.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/events.h"
#include "lobby/players/summoner_mgr.h"

namespace GameUI {
namespace Event = PartnerEventDefine;

void LobbyGameFriendPanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&This::OnInput>(this));
}

void LobbyGameFriendPanel::OnStart() { Raise(Event::SET_GAME_FRIEND_ORDER); }

void LobbyGameFriendPanel::OnShow() {
    // Listening starts before the request below is raised, so a refresh raised in direct answer to
    // it isn't missed.
    Listen<&This::Refresh>(Event::REFRESH_GAME_FRIEND_LIST_VIEW);
    const bool onlyFollowed = PrefsDataManager::ReadBool("FriendFollow", false);
    followCheckBox->Set(onlyFollowed, false);
    Raise(Event::FOLLOW_CHECK_UI_REQ, onlyFollowed);
}

void LobbyGameFriendPanel::OnFollowCheck(UICheckBox&, bool on) {
    PrefsDataManager::WriteData("FriendFollow", on);
    PrefsDataManager::Save();
    Raise(Event::FOLLOW_CHECK_UI_REQ, on);
}

const PartnerList& LobbyGameFriendPanel::ShownFriends() const {
    const auto& friends = PartnersMgr::Instance().GameFriend;
    return isSearch_ ? friends.SearchList : friends.OrderList;
}

void LobbyGameFriendPanel::Refresh() {
    if (isSearch_)
        Raise(Event::SEARCH_GAME_FRIEND_LIST, searchedName_);   // the list of friends may have changed
    const int count = int(ShownFriends().size());
    // An empty list counts as having no friends only if nothing narrows it. With 0 entries, a
    // search leads to searchTip, a ticked box without a search to followedTip, and neither of them
    // to emptyBar.
    const bool noFriends = count == 0 && !isSearch_ && !followCheckBox->isOn();
    hasBar->SetActive(!noFriends);
    emptyBar->SetActive(noFriends);
    // If a search or the filter finds nobody, the text stays as it was. A player with friends
    // keeps seeing the totals, and one whose text was hidden doesn't get it back.
    onlineText->SetActive(count > 0 || (!noFriends && onlineText->Active()));
    if (noFriends) return;
    searchTip->SetActive(count == 0 && isSearch_);
    followedTip->SetActive(count == 0 && !isSearch_);
    const SummonerMgr& players = SummonerMgr::Instance();
    // Counts all friends and not the rows shown: with 12 friends, 3 of them online, a search that
    // finds one still shows 3 and 12.
    onlineText->SetText(
        LocalText("OnlineAndAllfriendDes", players.FriendOnLineCount, players.FriendList.size()));
    gameFriendList->Show(ShownFriends());
}

void LobbyGameFriendPanel::OnSearch() {
    if (inputField->Text().empty()) return Window::Hint("PleaseInputFriendName");
    isSearch_ = true;
    // Kept before Refresh, which raises the search event with this name, now and on later
    // refreshes.
    searchedName_ = inputField->Text();
    Refresh();
}

void LobbyGameFriendPanel::OnClean() {
    inputField->SetText("");
    cleanButton->SetActive(false);
    isSearch_ = false;
    Refresh();
}

void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnRefresh() {
    // Without an entry at this index the row is left as it is.
    const Ref<PartnerData> partner = Entry(panel.ShownFriends()).get();
    if (!partner) return;
    Show(partner);
    focusVaButton->SetActive(partner->IsVoiceActor());
}
}   // namespace GameUI
