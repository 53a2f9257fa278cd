#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "lobby/players/player_look.h"
#include "protocol/messages/chat_types.h"
#include <optional>
#include <string>
#include <vector>

class CoreUtil;

enum class EChatTabType { None, Public, WorldChannel, Friend, Legion, Room };
enum class ChannelType { Public, Room, Legion, Friend };   // the chat in which messages were read

// Where the chat was opened. Decides where the back button leads if the page below the chat isn't known.
enum class eChatOpenFromType {
    Public,
    CustomRoom,
    MatchRoom,
    RankRoom,
    PersonalInfo,
    PersonalInfo_RecordShare,
    Legion,
    PreWar_Equip
};

// What a message links to: a battle, a legion, a room, a player ... The link is in tags behind the text,
// which players don't see: "Come in [Enter]<Custom><RoomId>7</RoomId>…</Custom>".
enum class ClickIdType { None, Record, Legion, Room, ShareNp, Red, PreWarEquip, RuneShare, FullScaleTask };

struct ChatClickData {
    std::vector<std::string> clickInfoParams;   // the tags' values, in the order defined for their kind
    ClickIdType clickIdType = ClickIdType::None;
};

// The type of a message with these tags behind its text.
inline ChatType ChatTypeWith(const std::string& tags) {
    return tags.empty() ? ChatType::COMMON : ChatType::SHARE;
}

// A message in a chat and how its sender looks, carried by LOBBY_CHAT_REFRESH and similar events.
struct ChatData : PlayerLook {
    EChatTabType tabType = EChatTabType::Public;
    bool qjTalk = false;        // a voice message
    std::string content, uid;   // uid: the sender's
    std::int64_t time = 0;      // in seconds
    int read = 1;               // 0: read; 1: unread
    int level = 1;              // the sender's
    ChatType chatType = ChatType::COMMON;
    std::string audioPath;
    int audioLength = 0;     // in seconds
    bool hasClick = false;   // the player has followed the link

    // A message from a player known to the client. Empty if the player is unknown or there is no text.
    static std::optional<ChatData> CreateText(const std::string& uid, const std::string& content,
                                              std::int64_t time);
    static std::optional<ChatData> CreateVoice(const std::string& uid, const std::string& audioPath,
                                               int seconds, std::int64_t time);

    void ConvertToVoice(const std::string& path, int seconds);

    std::string ShowText() const;   // the first line, without tags
    ChatClickData GetClickInfoParams() const;
};

// Carried by LOBBY_ROOMCHAT_SEND and similar events.
struct SendChatDataArgs {
    std::string curMessage, curSendUid;
    std::string customFlagString;   // tags to append
    mutable bool refused = false;   // not sent: too soon after the last one, or the connection was busy
};

// State shared by the chat's screens.
struct ChatModel {
    using Number = TSimpleNotifier<int>;
    Number broadNumber;   // how many broadcasts the player can send
    Number PublicUnreadNum, AllFriendUnreadNum, RoomUnreadNum, LegionUnreadNum;
    TSimpleNotifierEnum<EChatTabType> CurChatTabType{EChatTabType::Public};
    TSimpleNotifier<bool> LegionChannel, TeamingRoomChannel;   // whether there is one
    Number PublicChannelId{-1};
    Number PubChatCD;   // seconds until the player may write there again
    EChatTabType prevTabType = EChatTabType::Public;

    void SetCurChatTabType(EChatTabType type);
    void GoBack() { CurChatTabType.SetValue(prevTabType); }
    void Clear();
};

struct ChatTools {
    // Opens the chat with a tab; None: the previous one.
    static void Open(CoreUtil& core, EChatTabType tab, eChatOpenFromType from, bool sharesRunes = false);
    // Replaces each letter of forbidden words with a mask. If the text is empty, shows the player a hint.
    static std::string CheckChatString(const std::string& text);
    static std::vector<std::string> CheckChatStringDes(const std::string& text);   // the forbidden words
    static bool CheckAllSpace(std::string_view text) { return text.find_first_not_of(' ') == text.npos; }
    // What an input field shows for a text with tags: a label in brackets.
    static std::string TypeAheadToInputText(std::string text);
    static std::string GetChatTime(std::int64_t seconds);   // 09:05
    // The value of the tag with that name; empty if there is none.
    static std::string Tag(std::string_view text, std::string_view name);
    static std::int64_t NumberOf(const std::string& value);   // 0 if it isn't a number
};
