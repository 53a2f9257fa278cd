/*
 * Builds the requests about friends and voice actors and sends them to the lobby. The template
 * arguments name the fields of a message, and the call's arguments fill them in the same order. No
 * function returns the lobby's decision, which arrives as a separate message. Accept and Refuse
 * return whether there was a connection to send on, so their callers can keep a request that
 * wasn't answered.
 */
#include "lobby/friends/friend_requests.h"
#include "lobby/common/lobby_data.h"
#include "lobby/friends/friend_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/player_states.h"
#include "protocol/messages/setting_flags.h"
#include "protocol/messages/settings.h"
#include "protocol/messages/voice_actors.h"

using namespace GameMsg;

namespace {
// Friends and voice actors have separate request types with the same two fields, so M selects the
// message and the rest is shared.
template <class M> void Follow(const std::string& uid, bool follow) {
    AskLobbyInTurn<&M::Uid, &M::Action>(uid, follow ? FollowAction::Follow : FollowAction::Unfollow);
}

// False if there is no connection to the lobby.
template <class M> bool Answer(const std::string& uid) {
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    // Checked before sending, because the caller needs to know whether the answer went out. True
    // means that it was handed on, not that the lobby has accepted it.
    if (!lobby || !lobby->Ready()) return false;
    AskLobbyInTurn<&M::TargetId>(uid);
    return true;
}
}   // namespace

void FriendRequests::MakeFriend(const std::string& uid, const std::string& greeting) {
    TellLobby<&FriendRequestMakeFriendRequest::TargetId, &FriendRequestMakeFriendRequest::Content>(uid,
                                                                                                   greeting);
}

bool FriendRequests::Accept(const std::string& uid) { return Answer<FriendAcceptMakeFriendRequest>(uid); }
bool FriendRequests::Refuse(const std::string& uid) { return Answer<FriendRefuseMakeFriendRequest>(uid); }
void FriendRequests::RefuseAll() { AskLobbyInTurn(FriendRefuseAllMakeFriendRequest()); }

void FriendRequests::Delete(const std::string& uid) {
    // The local record is left as it is. It changes when OnRemoved handles the lobby's push.
    AskLobbyInTurn<&FriendDelFriendRequest::TargetId>(uid);
}

void FriendRequests::AllowRequests(bool allow) {
    // The flag blocks requests, so the action is the reverse of allow: true sends flag 1 with
    // Clear, false sends flag 1 with Set. FriendRequestsView reads the same bit.
    AskLobbyInTurn<&SetFriendFlagRequest::Flag, &SetFriendFlagRequest::Action>(1, allow ? FlagAction::Clear
                                                                                        : FlagAction::Set);
}

void FriendRequests::QueryAllState(bool waitResponse) {
    SendToLobby(QueryAllFriendsStateRequest(), waitResponse);
}

void FriendRequests::SearchFuzzily(const std::string& name, bool first) {
    AskLobbyInTurn<&FriendFuzzySearchUsersRequest::Name, &FriendFuzzySearchUsersRequest::FirstSearch>(name,
                                                                                                      first);
}

void FriendRequests::SearchPrecisely(const std::string& name) {
    AskLobbyInTurn<&UserPreciseFindRequest::Name>(name);
}

void FriendRequests::QueryRecentlyMet() {
    // The page number was stored with the last answer. Two calls before the next answer therefore
    // request the same page.
    TellLobby<&QueryLatelyArmsFriendsRequest::NextPageId>(FriendMgr::Instance().NextPageIdId);
}

void FriendRequests::QueryRecommended() { TellLobby(QueryRecommendFriendsRequest()); }

void FriendRequests::ObserveUserInfo(const std::string& uid) {
    TellLobby<&ObserveUserInfoByUidRequest::Uid>(uid);
}

void FriendRequests::FollowFriend(const std::string& uid, bool follow) {
    Follow<FollowFriendRequest>(uid, follow);
}

void FriendRequests::ToggleFriendNotices() {
    // The exclusive or flips the friend bit and keeps the others, as the message carries the whole
    // setting. If that bit were 4, a setting of 5 would become 1, and 1 would become 5. The local
    // setting isn't changed here.
    AskLobbyInTurn<&SetPushSettingRequest::Setting>(PushNotificationManager::Instance().Setting ^
                                                    PushNotificationManager::Friend);
}

void FriendRequests::FollowVoiceActor(const std::string& uid, bool follow) {
    Follow<FollowVaRequest>(uid, follow);
}

void FriendRequests::QueryFollowedVoiceActors() { AskLobbyInTurn(QueryAllFocusVaRequest()); }

void FriendRequests::SearchVoiceActors(const std::string& name, int first) {
    // Here first is a number, unlike in SearchFuzzily, and goes into the message unchanged.
    AskLobbyInTurn<&FuzzySearchVaRequest::Name, &FuzzySearchVaRequest::FirstSearch>(name, first);
}

void FriendRequests::FindVoiceActor(const std::string& name) {
    AskLobbyInTurn<&PreciseFindVaRequest::Name>(name);
}

void FriendRequests::QueryRecommendedVoiceActors(int sex, int count) {
    AskLobbyInTurn<&QueryRecommendVaRequest::Sex, &QueryRecommendVaRequest::Num>(sex, count);
}

void FriendRequests::QueryWorldByFans(int onlyMyself) {
    TellLobby<&GetWorldFocusVaTop100Request::IsOnlyMyself>(onlyMyself);
}

void FriendRequests::QueryFriendsByFans(int onlyMyself) {
    TellLobby<&GetFriendFocusVaTop100Request::IsOnlyMyself>(onlyMyself);
}
