#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "base/text.h"
#include "lobby/players/summoner.h"
#include "lobby/players/user_message.h"
#include "protocol/messages/player_states.h"
#include <string>
#include <vector>

namespace GameMsg {
struct FriendQueryAllFeiendsResponse;
}

// A friend request to the player.
struct FriendMsnData {
    std::string uid, name, info;   // info: the request's text
};

// A reply to the player's friend request that arrived while the player was offline.
struct OfflineFriendMeData {
    std::string uid, name;
    FriendReply action{};
};

// Friend requests to the player, and replies to the player's own.
class SummonerFriendMgr : public TDataSingleton<SummonerFriendMgr>, public IClear {
public:
    std::vector<FriendMsnData> MFriendMsnList;               // the oldest first, each name once
    std::vector<OfflineFriendMeData> MofflineFriendMeData;   // until the player is notified
    bool hasResponseAllFriendData = false;                   // the list of friends has arrived

    bool AddRequest(FriendMsnData request);       // false if there is already a request from that name
    void KeepRequest(FriendMsnData request);      // for requests that arrive when the player can't answer
    void ForgetRequest(const std::string& uid);   // once it was answered, wherever that was
    void GetOffLineReqInfoFriend(const GameMsg::FriendQueryAllFeiendsResponse& answer);
    void GetOfflineReqInfoFriendMe(const GameMsg::FriendQueryAllFeiendsResponse& answer);

    // All friends, those who can receive gifts first.
    static std::vector<Ref<Summoner>> FriendsForGifts();

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// A new friend request, which the player answers in a window.
class MakeFriendData final : public IUserMessageData {
public:
    MakeFriendData(std::string uid, std::string name, std::string content)
        : request_{std::move(uid), std::move(name), std::move(content)} {}

    MessageType MsgType() const override { return MakeFriend; }
    const std::string& MsgID() const override { return request_.uid; }
    const std::string& MsgName() const override { return request_.name; }
    std::string MsgContent() const override { return request_.info; }
    std::string GetMessageTitle() const override;
    std::string GetMessageContext() const override;
    void ConfirmMessage() const override;
    void RefuseMessage() const override;

private:
    void OnAnswered(bool sent) const;
    const FriendMsnData request_;
};
