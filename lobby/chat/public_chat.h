#pragma once
#include "core/app/universe_parts.h"
#include "lobby/chat/chat_data.h"
#include "net/messages/chat.h"
#include <deque>

// A public channel: everybody in the lobby may come in and talk.
struct ChannelInfo {
    int channelId = 0, userNum = 0;
};

// The public channels that the lobby has told, and what was said in the one where the player is.
class PublicChatDataMgr : public TDataSingleton<PublicChatDataMgr>, public IClear {
public:
    static constexpr std::size_t most = 30;   // messages that are kept

    int CurChannelId() const;   // below 1: none
    int GetChannelsCount() const { return int(listChannels_.size()); }
    const ChannelInfo* GetChannelInfoByIndex(int index) const;   // null: there is none
    void AddChannel(const ChannelInfo& channel);                 // or what has changed of it
    void ChannelsClear() { listChannels_.clear(); }

    int GetCurPubChatCount() const { return int(curPubChatData_.size()); }
    ChatData* GetPubChatDataByIndex(int index);   // the oldest is 0; null: there is none
    ChatData& AddPubChatData(ChatData message);
    void ClearPubChatData() { curPubChatData_.clear(); }
    int GetPublicUnreadNum() const;
    void ClearPublicUnreadNum();
    void Clear() override;

private:
    std::vector<ChannelInfo> listChannels_;
    std::deque<ChatData> curPubChatData_;
};

// How the channels are called, and with how many players they are busy or full.
struct ChannelNameData {
    std::vector<std::string> listName;   // keys or names, from channel 1 on
    int NumFew = 0, NumMuch = 0;
    HAS_FIELDS;
};
struct ChannelNameDataObject {
    ChannelNameData staticData;
    HAS_FIELDS;
};
class ChannelNameMgr : public TDataSingleton<ChannelNameMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/ChannelName/ChannelName";
    const ChannelNameData& GetChannelNameData();   // read when it is first asked for

protected:
    void OnUnload() override { data_ = {}; }

private:
    std::optional<ChannelNameData> data_;
};
struct LobbyChannelHelper {
    static std::string GetChannelName(int channelId);
};

// Keeps the player in a channel, sends what he writes there, and takes in what the others do. He has to wait
// a while between two messages.
class PublicChatBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    static constexpr int channelsPerPage = 15;
    void OnUpdate(float elapse) override;

private:
    using Page = GameMsg::ChatQueryPubChannelListResponse::_Res;
    void OnStart() override;
    void OnEnterChannelRefreshId(int channelId);
    void OnQueryPubChannelListResponse(const Page& page);
    void OnPubChatSend(const SendChatDataArgs& message);
    void OnPubChatReceive(const std::vector<ChatData>& messages);
    void OnPubChannelChatResponse();
    void OnEndDragRefresh();
    void OnRefreshChannelsList();
    void DoQuicklyEnterPubChannel();
    void AddCurPubChatData(ChatData message);

    int curPage_ = 0, lastPage_ = 0;   // of the channels' list
    std::string pubMessage_;           // what he said last
    float wait_ = 0;                   // seconds until he may say more
};
