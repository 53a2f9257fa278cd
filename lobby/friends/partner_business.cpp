/*
 * Keeps the player's friends and followed voice actors in PartnersMgr up to date, and passes
 * requests to follow, search or rank on to the lobby. Such requests go out through FriendRequests
 * and change no list themselves; events handled later update PartnersMgr and tell the views to
 * redraw. The friend and focus lists are rebuilt in place from SummonerMgr and SocietyMgr, so
 * those must hold the new state before a rebuild starts. Both rebuilds do nothing while the screen
 * is hidden.
 */
#include "lobby/friends/partner_business.h"
#include "base/game_time.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/chat/chat_data.h"
#include "lobby/chat/private_chat.h"
#include "lobby/common/lobby_data.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/friends/partner_args.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/society.h"
#include "lobby/ranks/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/voice_actors.h"

namespace {
namespace Event = PartnerEventDefine;
using GameUI::Window;

bool ScreenIsShown() { return UIUniverseManager::Instance().IsShow("LobbyMainFriendPanel"); }

// Stable, so partners with equal keys keep their order and don't swap places from one refresh to
// the next.
void SortByKey(PartnerList& partners) {
    std::ranges::stable_sort(partners, std::greater(), [](const auto& partner) { return partner->Sort; });
}

// Removes partners whose player is known and fails the check.
template <class Check> void KeepMatching(PartnerList& partners, Check check) {
    // Captured by reference, because the algorithm may copy the lambda and each copy must go on
    // with the same count.
    int index = 0;
    std::erase_if(partners, [&](const auto& partner) {
        const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(partner->Uid);
        if (!player)
            GameLogging::Error("Partner {0} (index {1}) is unknown; stays in the list", partner->Uid, index);
        ++index;
        // An unknown player makes this false before the check runs, so the entry stays and the
        // check never sees a null player.
        return player && !check(*player);
    });
}

// Friends who are online come first, and in each group those with unread messages.
std::int64_t SortKey(const Summoner& player, int place) {
    PrivateChatDataMgr& chats = PrivateChatDataMgr::Instance();
    const std::string& uid = player.InstanceID();
    const std::int64_t now = Clocks::Lobby().Now(), placeOffset = 100 * place;
    const bool hasUnread = chats.GetCurrentFriendUnreadNum(uid) > 0;
    // With now at 1000, a last message at 900, a logout at 800 and place 2, the keys are 3900 for
    // online with unread messages, 2800 for online without, 1900 for offline with and 600 for
    // offline without. The factor must be 3: with 2, the second key would be 1800 and fall below
    // the third. Each place costs 100, so online friends without unread messages keep the order of
    // FriendList.
    if (player.SummonerState == SummonerState::OutLine)
        return hasUnread ? now + chats.GetLastTime(uid) : player.SummonerInfo->LastLogout - placeOffset;
    return 3 * now + (hasUnread ? chats.GetLastTime(uid) : -placeOffset);
}
}   // namespace

void PartnerBusiness::OnStart() {
    using This = PartnerBusiness;
    Listen<&This::OnNewMsgChatData>(LobbyEvent::FRIEND_CHATPRIVATE);
    Listen<&This::OnDeleteFriendSuccess>(LobbyEvent::FRIEND_DEL_REFRESH_DATA);
    Listen<&This::UpdateGameFriendList>(Event::SET_GAME_FRIEND_ORDER);
    Listen<&This::OnSearchGameFriendList>(Event::SEARCH_GAME_FRIEND_LIST);
    Listen<&This::OnFollowFriendUIReq>(Event::FOLLOW_FRIEND_UI_REQ);
    Listen<&This::OnFollowCheckUIReq>(Event::FOLLOW_CHECK_UI_REQ);
    Listen<&This::OnRecommendVaUIReq>(Event::RECOMMEND_VA_UI_REQ);
    Listen<&This::OnFuzzySearchVaUIReq>(Event::FUZZY_SEARCH_VA_UI_REQ);
    Listen<&This::OnPreciseFindVaUIReq>(Event::PRECISE_FIND_VA_UI_REQ);
    Listen<&This::OnFocusVaUIReq>(Event::FOCUS_VA_UI_REQ);
    Listen<&This::OnSwitchToMineFocusUIReq>(Event::SWITCH_TO_MINE_FOCUS_UI_REQ);
    Listen<&This::OnSwitchToWorldUIReq>(Event::SWITCH_TO_WORLD_UI_REQ);
    Listen<&This::OnFocusPersonUIReq>(Event::FOCUS_PERSON_UI_REQ);
    Listen<&This::OnFocusVaDataClear>(Event::FOCUS_VA_DATA_CLEAR);
    Listen<&PartnerBusiness::OnFollowFriendAction>(Event::FOLLOW_FRIEND_ACTION);
    Listen<&PartnerBusiness::OnSearchVaMsg>(Event::SEARCH_VA_MSG);
    Listen<&PartnerBusiness::OnFocusVaRankMsg>(Event::FOCUS_VA_RANK_MSG);
    Listen<&PartnerBusiness::OnFocusVaAction>(Event::FOCUS_VA_ACTION);
    LobbyFriendModel().Refresh.AddListener(whileRunning.bind<&This::OnRefreshOrderList>(this));
}

// ---- Friends

void PartnerBusiness::UpdateGameFriendList() {
    // Drops former friends, then refreshes or adds an entry for each current one, and filters and
    // sorts at the end. Entries that stay are reused, so society data filled in earlier survives
    // when SocietyMgr has none now.
    if (!ScreenIsShown()) return;
    PartnerList& friends = PartnersMgr::Instance().GameFriend.OrderList;
    KeepMatching(friends, [](const Summoner& player) { return player.IsFriend; });
    int place = 0;
    for (const Ref<Summoner>& player : SummonerMgr::Instance().FriendList) {
        PartnerData& partner = PartnersMgr::CreateHelper(friends, player->InstanceID());
        PartnersMgr::Describe(*player, partner);
        if (const auto society = SocietyMgr::Instance().GetSociety(partner.Uid))
            PartnersMgr::Describe(*society, partner);
        // The place counts in FriendList, not in the list being sorted, so the result doesn't
        // depend on the previous order.
        partner.Sort = SortKey(*player, place++);
    }
    // Has to come after the loop, which would add the removed friends again. For the same reason
    // nothing is lost: once the filter is off, the next update brings them back.
    if (followCheck_)
        KeepMatching(friends, [](const Summoner& player) { return player.SummonerInfo->Follow; });
    SortByKey(friends);
    Raise(Event::REFRESH_GAME_FRIEND_LIST_VIEW);
}

// A new message can change the unread count and the last time that SortKey uses, so the friends
// are sorted again. Events that carry no ChatData are ignored.
void PartnerBusiness::OnNewMsgChatData(const EventArg& message) {
    if (message.As<ChatData>()) UpdateGameFriendList();
}

// Looks through OrderList as last built, so with the follow filter on only followed friends are
// found. The match is a case-sensitive part of the name. An empty name keeps the previous results.
void PartnerBusiness::OnSearchGameFriendList(const std::string& name) {
    if (name.empty()) return;
    auto& friends = PartnersMgr::Instance().GameFriend;
    friends.SearchList.clear();
    std::ranges::copy_if(friends.OrderList, std::back_inserter(friends.SearchList),
                         [&](const auto& partner) { return partner->name.find(name) != std::string::npos; });
}

void PartnerBusiness::OnFollowCheckUIReq(bool only) {
    followCheck_ = only;
    UpdateGameFriendList();
}

// Searches only FriendList, unlike GetSummoner, so a player who is known but no friend gives null.
static Ref<Summoner> FindFriend(const std::string& uid) {
    const auto& friends = SummonerMgr::Instance().FriendList;
    const auto found = std::ranges::find(friends, uid, [](const auto& one) { return one->InstanceID(); });
    return found == friends.end() ? nullptr : *found;
}

// Asks for the opposite of the current state. The Follow flag itself changes later, in
// OnFollowFriendAction.
void PartnerBusiness::OnFollowFriendUIReq(const std::string& uid) {
    if (uid.empty()) return;
    const Ref<Summoner> player = FindFriend(uid);
    if (!player) return GameLogging::Error("Can't follow player {0}: not a friend", uid);
    if (!DefineConfigMgr::PushSet || PushNotificationManager::Instance().GetPushFriendsState())
        return FriendRequests::FollowFriend(uid, !player->SummonerInfo->Follow);
    // This edition has notifications, but those about friends are off: offers to turn them on.
    Window::Confirm("PushFriendFollowDes", {.title = "Notice.Friendly",
                                            .okCallback =
                                                [uid, follow = !player->SummonerInfo->Follow](bool yes) {
                                                    // Declining cancels the whole request: the friend
                                                    // isn't followed or unfollowed either. The direction
                                                    // was fixed when the question was asked, so a change
                                                    // of the flag in the meantime doesn't reverse it.
                                                    if (!yes) return;
                                                    PushNotificationManager::Instance().FollowToSet = true;
                                                    FriendRequests::ToggleFriendNotices();
                                                    FriendRequests::FollowFriend(uid, follow);
                                                },
                                            .okStr = "ReflaotTeammates.GotoSetting"});
}

void PartnerBusiness::OnFollowFriendAction(const FollowFriendArgs& followed) {
    const Ref<Summoner> player = FindFriend(followed.uid);
    if (!player)
        return GameLogging::Error("Can't follow or unfollow player {0} ({1}): not a friend", followed.uid,
                                  int(followed.action));
    // Set before the update, which copies the flag into the entry and filters by it.
    player->SummonerInfo->Follow = followed.action == FollowFriendArgs::Follow;
    UpdateGameFriendList();
}

// The player is looked up among all known ones, so this works even if FriendList has already lost
// them. The list isn't rebuilt here.
void PartnerBusiness::OnDeleteFriendSuccess(const std::string& uid) {
    if (uid.empty()) return;
    if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(uid))
        player->SummonerInfo->Follow = false;
}

// ---- Voice actors

void PartnerBusiness::UpdateFocusPersonList() {
    if (!ScreenIsShown()) return;
    const SocietyMgr& societies = SocietyMgr::Instance();
    PartnerList& followed = PartnersMgr::Instance().FocusPerson.OrderList;
    // Unfollowed actors go first; the loop below only refreshes or adds entries and would never
    // remove one.
    std::erase_if(followed, [&](const auto& partner) { return !societies.IsFocus(partner->Uid); });
    // Starts at -1 and is raised at the top of the loop, so that players skipped by continue still
    // use up a place.
    int place = -1;
    for (const Ref<SocietyInfo>& society : societies.FocusList()) {
        ++place;
        PartnerData& partner = PartnersMgr::CreateHelper(followed, society->Uid);
        PartnersMgr::Describe(*society, partner);
        const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(society->Uid);
        if (!player) {
            GameLogging::Error("Followed player {0} is unknown; shown without a name", society->Uid);
            // The entry keeps its old key; a new one has 0 and therefore sorts behind those with a
            // real time.
            continue;
        }
        PartnersMgr::Describe(*player, partner);
        const bool isOffline = player->SummonerState == SummonerState::OutLine;
        // Here a later place raises the key, the reverse of SortKey: with now at 1000, online
        // actors at places 0 and 1 get 1000 and 1001, so the second comes first.
        partner.Sort = place + (isOffline ? player->SummonerInfo->LastLogout : Clocks::Lobby().Now());
    }
    SortByKey(followed);
    Raise(Event::REFRESH_FOCUS_PERSON_LIST_VIEW);
}

// Toggles: a followed actor is unfollowed. Callers that only want to follow must check IsFocus
// first, as LobbyAppraiseVaPanel::OnSubFocus does.
void PartnerBusiness::OnFocusVaUIReq(const std::string& uid) {
    if (uid.empty()) return;
    FriendRequests::FollowVoiceActor(uid, !SocietyMgr::Instance().IsFocus(uid));
}

void PartnerBusiness::OnFocusPersonUIReq() { FriendRequests::QueryFollowedVoiceActors(); }

// Friends are updated too, since their entries also show whether they are followed as voice
// actors. Both lists read this from SocietyMgr, not from the argument, which is only handed on to
// the views.
void PartnerBusiness::OnFocusVaAction(const FocusVaArgs& followed) {
    UpdateGameFriendList();
    UpdateFocusPersonList();
    Raise(LobbyEvent::LOBBY_REFRESH_NEARBY_PERSON_VIEW);
    Raise(SocialityEventDefine::RefreshFocusCountView, followed);
}

void PartnerBusiness::OnRecommendVaUIReq(const RecommendVaArgs& search) {
    // Sex goes before number, the reverse of their order in the struct; both are int, so a swap
    // would compile.
    FriendRequests::QueryRecommendedVoiceActors(search.searchSex, search.searchNum);
}

void PartnerBusiness::OnFuzzySearchVaUIReq(const FuzzyVaArgs& search) {
    FriendRequests::SearchVoiceActors(search.name, search.firstFuzzy);
}

void PartnerBusiness::OnPreciseFindVaUIReq(const std::string& name) {
    if (name.empty()) return;
    FriendRequests::FindVoiceActor(name);
}

// Precise and fuzzy results share SearchList, recommendations have their own. If a first fuzzy
// search finds 20 and a request for more finds 15, the list holds 35; a precise search then
// replaces them all. The event carries only the new uids.
void PartnerBusiness::OnSearchVaMsg(const SearchVaArgs& found) {
    auto& person = PartnersMgr::Instance().FocusPerson;
    auto& list = found.Type == SearchVaArgs::Recommend ? person.RecommendList : person.SearchList;
    // Otherwise these are more results of the same search.
    if (found.Type != SearchVaArgs::Fuzzy || AnsweredRequest<&GameMsg::FuzzySearchVaRequest::FirstSearch>(0))
        list.clear();
    list.insert(list.end(), found.UidList.begin(), found.UidList.end());
    Raise(Event::SEARCH_VA_REFRESH_VIEW, found);
}

// ---- Rankings by fans

void PartnerBusiness::OnSwitchToMineFocusUIReq(int only) { FriendRequests::QueryFriendsByFans(only); }
void PartnerBusiness::OnSwitchToWorldUIReq(int only) { FriendRequests::QueryWorldByFans(only); }

// For FOCUS_PERSON the rows of the message aren't used: the list is built from SocietyMgr.
void PartnerBusiness::OnFocusVaRankMsg(const FocusVaReqArgs& ranking) {
    if (ranking.type == FocusVaReqArgs::FOCUS_PERSON)
        UpdateFocusPersonList();
    else
        UpdateRankList(ranking);
}

// Rankings among friends replace FocusRankList only. A worldwide one replaces WorldRankList and,
// if the player is in it, PlayerRankData; if not, the player's own row is requested separately.
// WORLD_SELF without that row asks for nothing, or the requests could repeat endlessly.
void PartnerBusiness::UpdateRankList(const FocusVaReqArgs& ranking) {
    PartnersMgr& partners = PartnersMgr::Instance();
    if (ranking.type == FocusVaReqArgs::FOCUS) {
        partners.FocusRankList = ranking.focusLs;
    } else {
        const auto ownRow = std::ranges::find(ranking.focusLs, SummonerMgr::Instance().PlayerUid,
                                              [](const auto& row) { return row->Uid; });
        const bool isWorldwide = ranking.type == FocusVaReqArgs::WORLD_ALL;
        if (ownRow != ranking.focusLs.end())
            partners.PlayerRankData = *ownRow;
        else if (isWorldwide)
            FriendRequests::QueryWorldByFans(true);
        if (isWorldwide) partners.WorldRankList = ranking.focusLs;
    }
    Raise(Event::FOCUS_VA_RANK_REFRESH_VIEW, ranking);
}

void PartnerBusiness::OnFocusVaDataClear() {
    PartnersMgr& partners = PartnersMgr::Instance();
    partners.FocusRankList.clear();
    partners.WorldRankList.clear();
    // An empty record rather than null, so that readers need no check.
    partners.PlayerRankData = make<FocusVaRankData>();
}
