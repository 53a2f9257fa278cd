#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "base/text.h"
#include "lobby/players/summoner.h"
#include "lobby/players/user_message.h"
#include <string>
#include <vector>

namespace GameMsg {
struct FriendQueryAllFeiendsResponse;
}

// Somebody wants to be the player's friend.
struct FriendMsnData {
    std::string uid, name, info;   // with these words
};
// What somebody has answered the player while he was away.
struct OfflineFriendMeData {
    std::string uid, name;
    int action = 0;   // 1: accepted, 2: refused
};

// Who waits for the player's answer, and who has answered him.
class SummonerFriendMgr : public TDataSingleton<SummonerFriendMgr>, public IClear {
public:
    std::vector<FriendMsnData> MFriendMsnList;               // the oldest first, each name once
    std::vector<OfflineFriendMeData> MofflineFriendMeData;   // until he is told
    bool hasResponseAllFriendData = false;                   // the friends are known, in this run

    bool AddFriendMsn(FriendMsnData request);     // false: somebody of that name waits already
    void KeepRequest(FriendMsnData request);      // which comes when the player can't answer
    void ForgetRequest(const std::string& uid);   // it was answered, wherever
    void GetOffLineReqInfoFriend(const GameMsg::FriendQueryAllFeiendsResponse& answer);
    void GetOfflineReqInfoFriendMe(const GameMsg::FriendQueryAllFeiendsResponse& answer);

    // All friends, those first who can get gifts.
    static std::vector<Ref<Summoner>> FriendRemovePlatFormList();

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// Somebody has just asked, and the player answers in a window.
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
    void UnConfirmMessage() const override;

private:
    void Answered(bool sent) const;
    const FriendMsnData request_;
};
