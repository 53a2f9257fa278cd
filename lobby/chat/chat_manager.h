#pragma once
#include "base/clear.h"
#include "lobby/chat/chat_channel.h"

// The chats that the player takes part in, and what they are about to share.
class ChatManager : public TDataSingleton<ChatManager>, public IClear {
public:
    ChatModel chatModel;
    std::string selectSharePlayerUid;   // the player whose shared battle is about to open
    // A text with tags to be sent with the next message, and the tags alone.
    std::string typeAhead, customFlagString;
    void SetTypeAhead(const std::string& text);
    void ClearTypeAhead() { SetTypeAhead(""); }
    std::string CheckFinalString(std::string input);   // checks the edited text; see there

    // Null while the player has no room, or no legion.
    const Ref<ChatChannel>& TeamingRoomChannel() const { return teamingRoomChannel_; }
    const Ref<ChatChannel>& LegionChannel() const { return legionChannel_; }
    void CreateRoomChannel(std::int64_t id);
    void DisposeRoomChannel();
    void CreateLegionChannel();
    void DisposeLegionChannel();
    // A battle's channel to the player's side or to everybody. Null if no battle is running.
    Ref<ChatChannel> BattleChannel(eChatChannelType type) const;
    void CreateBattleChannel();
    void DisposeBattleChannel() { battleTeamChannel_ = battleWorldChannel_ = nullptr; }

    eChatChannelType GetRoomChannelType() const;

    int GetRoomMessageCount() const {
        return teamingRoomChannel_ ? teamingRoomChannel_->GetMessageCount() : 0;
    }

    ChatData* GetRoomMessageByIndex(int index) const {
        return teamingRoomChannel_ ? teamingRoomChannel_->GetMessageByIndex(index) : nullptr;
    }

    ChatData* GetLegionMessageByIndex(int index) const {
        return legionChannel_ ? legionChannel_->GetMessageByIndex(index) : nullptr;
    }

    int GetRoomUnreadNum() const { return teamingRoomChannel_ ? teamingRoomChannel_->UnreadNum() : 0; }
    int GetLegionUnreadNum() const { return legionChannel_ ? legionChannel_->UnreadNum() : 0; }
    void RefreshUnreadNum();   // updates the model
    void ClearRoomUnreadNum();
    void ClearLegionUnreadNum();

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    Ref<ChatChannel> teamingRoomChannel_, legionChannel_, battleTeamChannel_, battleWorldChannel_;
};

inline ChatModel& LobbyChatModel() { return ChatManager::Instance().chatModel; }
