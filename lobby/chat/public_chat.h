#pragma once
#include "core/app/universe_parts.h"
#include "lobby/chat/chat_data.h"
#include "protocol/messages/chat.h"
#include <deque>

// A public channel, which everybody in the lobby can join.
struct ChannelInfo {
    int channelId = 0, userNum = 0;
};

// The public channels reported by the lobby, and the messages in the player's current one.
class PublicChatDataMgr : public TDataSingleton<PublicChatDataMgr>, public IClear {
public:
    static constexpr std::size_t maxMessages = 30;

    int CurChannelId() const;   // below 1 if there is none
    int GetChannelsCount() const { return int(channels_.size()); }
    const ChannelInfo* GetChannelInfoByIndex(int index) const;   // null if there is none
    void AddChannel(const ChannelInfo& channel);                 // adds or updates a channel
    void ChannelsClear() { channels_.clear(); }

    int GetCurPubChatCount() const { return int(curPubChatData_.size()); }
    ChatData* GetPubChatDataByIndex(int index);   // 0 is the oldest; null if there is none
    ChatData& AddPubChatData(ChatData message);
    void ClearPubChatData() { curPubChatData_.clear(); }
    int GetPublicUnreadNum() const;
    void ClearPublicUnreadNum();
    void Clear() override;

private:
    std::vector<ChannelInfo> channels_;
    std::deque<ChatData> curPubChatData_;
};

// The channels' names, and the numbers of players from which they count as busy or full.
struct ChannelNameData {
    std::vector<std::string> listName;   // text keys or names, starting with channel 1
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
    const ChannelNameData& GetChannelNameData();   // read on first use

protected:
    void OnUnload() override { data_ = {}; }

private:
    std::optional<ChannelNameData> data_;
};

struct LobbyChannelHelper {
    static std::string GetChannelName(int channelId);
};

// Keeps the player in a channel, sends their messages, and receives those of others. There is a cooldown
// between two messages.
class PublicChatBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    static constexpr int channelsPerPage = 15;
    void OnUpdate(float elapse) override;

private:
    void OnStart() override;
    void OnEnterChannelRefreshId(int channelId);
    void OnQueryPubChannelListResponse(const GameMsg::ChatQueryPubChannelListResponse& answer);
    void OnPubChatSend(const SendChatDataArgs& message);
    void OnPubChatReceive(const std::vector<ChatData>& messages);
    void OnPubChannelChatResponse();
    void OnEndDragRefresh();
    void OnRefreshChannelsList();
    void DoQuicklyEnterPubChannel();
    void AddCurPubChatData(ChatData message);

    int curPage_ = 0, lastPage_ = 0;   // pages of the list of channels
    std::string pubMessage_;           // the player's last message
    float wait_ = 0;                   // seconds until the player may write again
};
