/*
 * Connects the events about friends with the model that the friend screens show. Handlers update
 * the stored data first and then refresh the model or raise a further event for the views. Work on
 * unread numbers is only marked by the chat handlers and done in the next update. Searches, nearby
 * players and profiles follow the same path from the answer to the screens.
 */
#include "lobby/friends/friend_business.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/lists/ui_scroll.h"
#include "engine/text/localization.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/friend_records.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/friends/nearby/nearby_friends.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/items/prop_status.h"
#include "lobby/profile/events.h"
#include "lobby/profile/observe_user_info.h"
#include "net/ask_lobby.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/players.h"

namespace {
using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;

void Announce(const char* key, const std::string& name) { Window::Hint(LocalText(key, name)); }
}   // namespace

void FriendBusiness::OnStart() {
    using This = FriendBusiness;
    // A complete answer only raises FRIEND_REFRESH_LISTDATA, so it takes the same way through
    // OnRefreshList as any other request to rebuild the list.
    Listen<&This::OnAllFriends>(Event::FRIEND_RESPONSE_ALLDATA);
    Listen<&This::OnRefreshList>(Event::FRIEND_REFRESH_LISTDATA);
    Listen<&This::OnRequestAllState>(Event::FRIEND_REQUEST_ALLSTATE);
    Listen<&This::OnFriendRefresh>(Event::FRIEND_REFRESH);
    Listen<&This::RefreshBannedBtn>(Event::DELETE_BANNED_BANWAR);
    Listen<&This::OnChat>(Event::FRIEND_CHATPRIVATE);
    Listen<&This::OnUnreadNumber>(Event::LOBBY_LobbyFriendPanel_RefreshUnreadNumber);
    Listen<&This::OnRead>(Event::CHAT_READ_MESSAGE);
    Listen<&This::OnSelected>(Event::LOBBY_Friend_OnSelected);
    Listen<&This::OnRefresh>(Event::FRIEND_ClearCurrentFriendUnreadNum);
    Listen<&This::OnFriendDeleted>(Event::FRIEND_DEL_REFRESH_DATA);
    Listen<&This::OnFriendOnline>(Event::FRIEND_ONLINE);
    Listen<&This::OnFriendAdded>(Event::FRIEND_ADD_SUCCESS);
    Listen<&This::OnFriendRefused>(Event::FRIEND_REFUSED_MAKE_FRIEND);
    Listen<&This::OnOfflineReply>(Event::OFFLINE_FRIEND_ME_DATA);
    Listen<&This::OnPanelOpened>(Event::LOBBY_FriendPanel_OnStart);
    Listen<&This::OnFriendFuzzySearchUsers>(Event::FRIEND_FUZZY_SEARCH_USERS);
    Listen<&This::OnObserve>(Event::LOBBY_ObserveUserInfo);
    Listen<&This::OnObserved>(Event::LOBBY_USER_SEARCH_DONE);
    Listen<&This::OnNearby>(Event::LOBBY_CREATE_NEARBY_FRIEND);
    OnOfflineReply();   // replies that arrived during a battle
}

void FriendBusiness::OnUpdate(float) {
    // The flag is cleared as it is read. Ten messages between two updates therefore cost one
    // recount, not ten.
    if (!std::exchange(refresh_, false)) return;
    // The model is refreshed only if the recount reports true; the chat's own number is renewed in
    // either case.
    if (LobbyFriendModel().RefreshUnreadMsgNum()) LobbyFriendModel().OnRefresh();
    ChatManager::Instance().RefreshUnreadNum();
}

// ---- The friends

void FriendBusiness::OnAllFriends() { Raise(Event::FRIEND_REFRESH_LISTDATA); }

void FriendBusiness::OnRefreshList() {
    // The list's data comes first, then the model, and the views last, so that they don't draw the
    // old list.
    SummonerMgr::Instance().RefreshFriendListData();
    LobbyFriendModel().OnRefresh();
    Raise(Event::FRIEND_REFRESH_LISTVIEW);
}

void FriendBusiness::OnRequestAllState(bool waitResponse) {
    // Before the friends have arrived there is nobody whose state could be updated, so the request
    // is dropped, not postponed.
    if (SummonerFriendMgr::Instance().hasResponseAllFriendData) FriendRequests::QueryAllState(waitResponse);
}

void FriendBusiness::OnFriendDeleted(const std::string& uid) {
    // The selection must go before the refresh, or the model would be refreshed with a friend who
    // no longer exists.
    if (uid == LobbyFriendModel().CurSelectUid.Value()) LobbyFriendModel().ClearSelect();
    LobbyFriendModel().OnRefresh();
}

// ---- Notifications

void FriendBusiness::OnFriendOnline(Summoner& summoner) {
    const RemindOptions remind = SettingMgr::Instance().CurrentSetting().RemindType.Value();
    const SummonerInfo& info = *summoner.SummonerInfo;
    // ALL announces everyone, FOCUS only friends whom the player follows. With other settings
    // nothing appears.
    if (remind == RemindOptions::ALL || (remind == RemindOptions::FOCUS && info.Follow))
        Announce("Friend_Online_Noti", info.Name);
}

void FriendBusiness::OnFriendAdded(const std::string& name) { Announce("Friend.AcceptState", name); }
void FriendBusiness::OnFriendRefused(const std::string& name) { Announce("Friend.RefuseState", name); }

void FriendBusiness::OnOfflineReply() {
    // The exchange leaves an empty list behind, so a reply is announced once even though this runs
    // at the start and again on the event.
    for (const auto& reply : std::exchange(SummonerFriendMgr::Instance().MofflineFriendMeData, {})) {
        if (reply.action == FriendReply::Accepted) Announce("Friend.AcceptInvite", reply.name);
        if (reply.action == FriendReply::Refused) Announce("Friend.RefuseInvite", reply.name);
    }
}

// ---- The chat with a friend

void FriendBusiness::RefreshBannedBtn() {
    LobbyFriendModel().BannedBtnActive.SetValue(PropStatusManager::Instance().IsBanned());
}

void FriendBusiness::OnFriendRefresh() {
    RefreshBannedBtn();
    OnRefresh();
}

void FriendBusiness::OnRefresh() { LobbyFriendModel().OnRefresh(); }

void FriendBusiness::OnSelected(const std::string& selected) {
    // Set before the refresh, which is to show the newly selected friend.
    LobbyFriendModel().CurSelectUid.SetValue(selected);
    OnRefresh();
}

void FriendBusiness::OnChat(const EventArg& message) {
    // The event can carry something other than ChatData. Then no numbers are recounted, but the
    // model is still refreshed.
    if (const auto* const chat = message.As<ChatData>()) {
        const Ref<GameUI::UIScroll> scroll = LobbyFriendModel().chatScroll.get();
        // A message counts as seen only if it is from the selected friend and the chat is scrolled
        // to its end. The scroll view can be missing, so it is tested before it is used.
        if (chat->uid == LobbyFriendModel().CurSelectUid.Value() && scroll && scroll->IsScrollBottom)
            Raise(Event::FRIEND_ClearCurrentFriendUnreadNum, chat->uid);   // the player has seen it
        refresh_ = true;
    }
    OnRefresh();
}

void FriendBusiness::OnRead() {
    refresh_ = true;
    OnRefresh();
}

// ---- Possible friends

void FriendBusiness::OnPanelOpened() {
    FriendRequests::QueryRecentlyMet();
    FriendRequests::QueryRecommended();
}

void FriendBusiness::OnFriendFuzzySearchUsers(const FriendFuzzySearchUsersResponse& answer) {
    FriendMgr& candidates = FriendMgr::Instance();
    if (AnsweredRequest<&FriendFuzzySearchUsersRequest::FirstSearch>(0))
        candidates.StartSearch();   // others may have come since
    // An empty answer means that there is nothing more to find. The hint and the clearing of the
    // view depend on isSearchFriend as well.
    candidates.searchIsDone = answer.Users.empty();
    if (answer.Users.empty() && candidates.isSearchFriend == 1) {
        Window::Hint("Friend.notExist");
        Raise(Event::CLEAR_SEARCH_FRIEND_VIEW);
    }
    candidates.AddSearchFriendItemData(answer.Users);
    Raise(Event::FRIEND_SEARCH_USERS);
}

void FriendBusiness::OnNearby(const GetNearbyPeopleResponse& answer) {
    // The data is stored before the event, because the event itself carries none.
    NearbyFriendDataMgr::Instance().CopyFrom(answer);
    Raise(Event::LOBBY_REFRESH_NEARBY_FRIEND);
}

void FriendBusiness::OnObserve(const std::string& uid) {
    // Remembers that a profile was asked for here; OnObserved relies on it.
    observeUid_ = uid;
    FriendRequests::ObserveUserInfo(observeUid_);
}

void FriendBusiness::OnObserved(UserBaseInfoData& profile) {
    // Profiles also arrive for others who searched. Without a pending id this one isn't ours, and
    // no panel is opened.
    if (observeUid_.empty()) return;
    ObserveUserInfoMgr::Instance().showType = ShowUserInfoType::Other;
    Raise(Event::LOBBY_ObserveShowUserInfoPanel, &profile);
    // Ends the request, so a further profile doesn't open the panel again.
    observeUid_.clear();
}
