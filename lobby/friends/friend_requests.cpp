#include "lobby/friends/friend_requests.h"
#include "lobby/friends/friend_mgr.h"
#include "net/messages/friend_requests.h"
#include "net/messages/friend_search.h"
#include "net/messages/friends.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/observe.h"
#include "net/net_manager.h"

using namespace GameMsg;
using Id = ELobbyMsgProto;

namespace {
void Send(int id, const Message& request, bool waitResponse) {
    NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, waitResponse);
}
template <class M> void SendTo(int id, const std::string& uid) {
    M request;
    request.TargetId = uid;
    Send(id, request, true);
}
}   // namespace

void FriendRequests::MakeFriend(const std::string& uid, const std::string& greeting) {
    FriendRequestMakeFriendRequest request;
    request.TargetId = uid;
    request.Content = greeting;
    Send(Id::FriendRequestMakeFriend, request, false);
}
void FriendRequests::Accept(const std::string& uid) {
    SendTo<FriendAcceptMakeFriendRequest>(Id::FriendAcceptMakeFriend, uid);
}
void FriendRequests::Refuse(const std::string& uid) {
    SendTo<FriendRefuseMakeFriendRequest>(Id::FriendRefuseMakeFriend, uid);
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
