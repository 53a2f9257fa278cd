/*
 * Keeps the friend requests that the player has yet to answer, and the replies to his own. Single
 * requests come through KeepRequest and batches through GetOffLineReqInfoFriend; both use
 * AddRequest, which turns away a name already in the list. An answer given through MakeFriendData
 * takes the request out again, or puts it in if sending failed. ShowWaiting raises the refresh
 * events after such changes; AddRequest and Clear raise none themselves.
 */
#include "lobby/friends/summoner_friend_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/mail/events.h"
#include "lobby/players/summoner_mgr.h"
#include "protocol/messages/friends.h"

bool SummonerFriendMgr::AddRequest(FriendMsnData request) {
    const auto same = std::ranges::find(MFriendMsnList, request.name, &FriendMsnData::name);
    if (same != MFriendMsnList.end()) return false;
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::EmailFriendAddRedPoint,
                                                 RedPointInitStateSource::BusinessServer);
    MFriendMsnList.push_back(std::move(request));
    return true;
}

static void ShowWaiting() {
    Raise(LobbyEvent::REFRESH_FRIENDMSN_VIEW);
    Raise(LobbyEvent::LOBBY_RED_STATE);
    Raise(LobbyEvent::LOBBY_EMAIL_NEWEMAILHINT_REFRESH);
}

void SummonerFriendMgr::KeepRequest(FriendMsnData request) {
    if (AddRequest(std::move(request))) ShowWaiting();
}

void SummonerFriendMgr::ForgetRequest(const std::string& uid) {
    // The number of erased requests is the condition, so a uid that isn't in the list raises no
    // events.
    if (std::erase_if(MFriendMsnList, [&](const FriendMsnData& request) { return request.uid == uid; }))
        ShowWaiting();
}

void SummonerFriendMgr::GetOffLineReqInfoFriend(const GameMsg::FriendQueryAllFeiendsResponse& answer) {
    // AddRequest and not KeepRequest, so that a batch of ten raises the refresh events once
    // instead of ten times.
    for (const auto& request : answer.ReqList) AddRequest({*request.Uid, *request.Name, *request.Content});
    ShowWaiting();
}

void SummonerFriendMgr::GetOfflineReqInfoFriendMe(const GameMsg::FriendQueryAllFeiendsResponse& answer) {
    for (const auto& reply : answer.ReqReply)
        MofflineFriendMeData.push_back({*reply.Uid, *reply.Name, reply.Action});
    Raise(LobbyEvent::OFFLINE_FRIEND_ME_DATA);
}

std::vector<Ref<Summoner>> SummonerFriendMgr::FriendsForGifts() {
    std::vector<Ref<Summoner>> friends;
    for (const Ref<Summoner>& player : SummonerMgr::Instance().FriendList) {
        // The version is compared only for friends on the player's own platform, since && stops at
        // the first false.
        const bool first = player->SummonerInfo->platFormType == UserInfoManager::Instance().platform &&
                           CrossServerDataMgr::Instance().IsServerVersionEqual(player->InstanceID());
        // Each friend who goes first is put before the earlier ones, so their order is reversed:
        // if A and C qualify and B doesn't, A, B, C becomes C, A, B.
        friends.insert(first ? friends.begin() : friends.end(), player);
    }
    return friends;
}

void SummonerFriendMgr::Clear() {
    MFriendMsnList.clear();
    MofflineFriendMeData.clear();
    hasResponseAllFriendData = false;
}

std::string MakeFriendData::GetMessageTitle() const { return LocalText("Lobby.Message.AddFriend"); }

std::string MakeFriendData::GetMessageContext() const {
    return LocalText("Lobby.Message.AddFriendContent", request_.name);
}

void MakeFriendData::ConfirmMessage() const { OnAnswered(FriendRequests::Accept(request_.uid)); }
void MakeFriendData::RefuseMessage() const { OnAnswered(FriendRequests::Refuse(request_.uid)); }

// If the answer wasn't sent, the request waits among the letters.
void MakeFriendData::OnAnswered(bool sent) const {
    SummonerFriendMgr& requests = SummonerFriendMgr::Instance();
    // The request may already be in the list from an earlier try that failed, and then a sent
    // answer removes it. If it isn't there, ForgetRequest does nothing.
    if (sent)
        requests.ForgetRequest(request_.uid);
    else
        requests.KeepRequest(request_);
}
