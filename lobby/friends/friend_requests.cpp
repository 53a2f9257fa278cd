#include "lobby/friends/friend_requests.h"
#include "lobby/friends/friend_mgr.h"
#include "lobby/home/lobby_data.h"
#include "net/messages/friend_requests.h"
#include "net/messages/friend_search.h"
#include "net/messages/friends.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/observe.h"
#include "net/messages/settings.h"
#include "net/messages/voice_actors.h"
#include "net/net_manager.h"

using namespace GameMsg;
using Id = ELobbyMsgProto;

namespace {
bool Send(int id, const Message& request, bool waitResponse) {
    return NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, waitResponse);
}
template <class M> void Follow(int id, const std::string& uid, bool follow) {
    M request;
    request.Uid = uid;
    request.Action = follow ? 1 : 2;
    Send(id, request, true);
}
template <class M> bool SendTo(int id, const std::string& uid) {
    M request;
    request.TargetId = uid;
    return Send(id, request, true);
}
}   // namespace

void FriendRequests::MakeFriend(const std::string& uid, const std::string& greeting) {
    FriendRequestMakeFriendRequest request;
    request.TargetId = uid;
    request.Content = greeting;
    Send(Id::FriendRequestMakeFriend, request, false);
}
bool FriendRequests::Accept(const std::string& uid) {
    return SendTo<FriendAcceptMakeFriendRequest>(Id::FriendAcceptMakeFriend, uid);
}
bool FriendRequests::Refuse(const std::string& uid) {
    return SendTo<FriendRefuseMakeFriendRequest>(Id::FriendRefuseMakeFriend, uid);
}
void FriendRequests::RefuseAll() {
    Send(Id::FriendRefuseAllMakeFriend, FriendRefuseAllMakeFriendRequest(), true);
}
void FriendRequests::Delete(const std::string& uid) {
    SendTo<FriendDelFriendRequest>(Id::FriendDelFriend, uid);
}
void FriendRequests::AllowRequests(bool allow) {
    SetFriendFlagRequest request;
    request.Flag = 1;
    request.Action = allow ? 2 : 1;
    Send(Id::SetFriendFlag, request, true);
}

void FriendRequests::QueryAllState(bool waitResponse) {
    Send(Id::FriendQueryAllState, QueryAllFriendsStateRequest(), waitResponse);
}
void FriendRequests::SearchFuzzily(const std::string& name, bool first) {
    FriendFuzzySearchUsersRequest request;
    request.Name = name;
    request.FirstSearch = first;
    Send(Id::FriendFuzzySearchUsers, request, true);
}
void FriendRequests::SearchPrecisely(const std::string& name) {
    UserPreciseFindRequest request;
    request.Name = name;
    Send(Id::PreciseFind, request, true);
}
void FriendRequests::QueryLatelyMet() {
    QueryLatelyArmsFriendsRequest request;
    request.NextPageId = FriendMgr::Instance().NextPageIdId;
    Send(Id::QueryLatelyArmsFriends, request, false);
}
void FriendRequests::QueryRecommended() {
    Send(Id::QueryRecommendFriends, QueryRecommendFriendsRequest(), false);
}
void FriendRequests::ObserveUserInfo(const std::string& uid) {
    ObserveUserInfoByUidRequest request;
    request.Uid = uid;
    Send(Id::ObserveUserInfoByUid, request, false);
}

void FriendRequests::FollowFriend(const std::string& uid, bool follow) {
    Follow<FollowFriendRequest>(Id::FollowFriend, uid, follow);
}
void FriendRequests::TellOfFriends() {
    SetPushSettingRequest request;
    request.Setting = PushNotificationManager::Instance().Setting ^ PushNotificationManager::Friend;
    Send(Id::SetPushSetting, request, true);
}

void FriendRequests::FollowVoiceActor(const std::string& uid, bool follow) {
    Follow<FollowVaRequest>(Id::FollowVa, uid, follow);
}
void FriendRequests::QueryFollowedVoiceActors() { Send(Id::QueryAllFocusVa, QueryAllFocusVaRequest(), true); }
void FriendRequests::SearchVoiceActors(const std::string& name, int first) {
    FuzzySearchVaRequest request;
    request.Name = name;
    request.FirstSearch = first;
    Send(Id::FuzzySearchVa, request, true);
}
void FriendRequests::FindVoiceActor(const std::string& name) {
    PreciseFindVaRequest request;
    request.Name = name;
    Send(Id::PreciseFindVa, request, true);
}
void FriendRequests::QueryRecommendedVoiceActors(int sex, int count) {
    QueryRecommendVaRequest request;
    request.Sex = sex;
    request.Num = count;
    Send(Id::QueryRecommendVa, request, true);
}
void FriendRequests::QueryWorldByFans(int onlyMyself) {
    GetWorldFocusVaTop100Request request;
    request.IsOnlyMyself = onlyMyself;
    Send(Id::GetWorldFocusVaTop100, request, false);
}
void FriendRequests::QueryFriendsByFans(int onlyMyself) {
    GetFriendFocusVaTop100Request request;
    request.IsOnlyMyself = onlyMyself;
    Send(Id::GetFriendFocusVaTop100, request, false);
}
