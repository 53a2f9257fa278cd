#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include <optional>
#include <string>
#include <vector>

class CoreUtil;

enum class EChatTabType { None, Public, WorldChannel, Friend, Legion, Room };
enum class ChatType { COMMON, SHARE, SYSTEM, VOICE };      // what a message is; servers tell it as `flag`
enum class ChannelType { Public, Room, Legion, Friend };   // whose messages were read, see ChatReaded

// From where the chat was opened. From PersonalInfo on the way back leads there.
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

// What a message leads to: a battle, a legion, a room, a player ... It stands in tags behind the text, which
// players don't see: "Come in [Enter]<Custom><RoomId>7</RoomId>…</Custom>".
enum class ClickIdType { None, Record, Legion, Room, ShareNp, Red, PreWarEquip, RuneShare, FullScaleTask };
struct ChatClickData {
    std::vector<std::string> clickInfoParams;   // what the tags hold, in the order of their kind
    ClickIdType clickIdType = ClickIdType::None;
};

// A line of a chat, in LOBBY_CHAT_REFRESH and the events beside it.
struct ChatData {
    EChatTabType tabType = EChatTabType::Public;
    bool qjTalk = false;              // a voice message
    std::string name, content, uid;   // the name and uid of who wrote it
    std::int64_t time = 0;            // in seconds
    int read = 1;                     // 0: the player has seen it
    int lookFace = 0, headBox = 0, level = 1, vipLev = 0, headgear = 0;
    ChatType chatType = ChatType::COMMON;
    std::string audioPath;
    int audioLength = 0;     // in seconds
    bool hasClick = false;   // the player has followed where it leads

    // What a player whom the client knows says. None: it doesn't know him, or he says nothing.
    static std::optional<ChatData> Said(const std::string& uid, const std::string& content,
                                        std::int64_t time);
    static std::optional<ChatData> Spoken(const std::string& uid, const std::string& audioPath, int seconds,
                                          std::int64_t time);

    void Speak(const std::string& path, int seconds);   // makes it a voice message

    std::string ShowText() const;   // the first line, without tags
    ChatClickData GetClickInfoParams() const;
};

// What LOBBY_ROOMCHAT_SEND and the like bring.
struct SendChatDataArgs {
    std::string curMessage, curSendUid;
    std::string customFlagString;   // the tags that go behind it
    mutable bool refused = false;   // it didn't go out: he was too quick, or the connection was busy
};

// What the chat's screens share.
struct ChatModel {
    using Number = TSimpleNotifier<int>;
    Number broadNumber;   // how often the player may speak to everybody
    Number PublicUnreadNum, AllFriendUnreadNum, RoomUnreadNum, LegionUnreadNum;
    TSimpleNotifierEnum<EChatTabType> CurChatTabType{EChatTabType::Public};
    TSimpleNotifier<bool> LegionChannel, TeamingRoomChannel;   // there is one
    Number PublicChannelId{-1};
    Number PubChatCD;   // seconds until he may say more there
    EChatTabType prevTabType = EChatTabType::Public;

    void SetCurChatTabType(EChatTabType type);
    void GoBack() { CurChatTabType.SetValue(prevTabType); }
    void Clear();
};

struct ChatTools {
    // The chat with that tab; None: the one before.
    static void Open(CoreUtil& core, EChatTabType tab, eChatOpenFromType from, bool sharesRunes = false);
    // The text with a mask for each letter of what nobody may say. Empty, and the player reads why: there is
    // nothing.
    static std::string CheckChatString(const std::string& text);
    static std::vector<std::string> CheckChatStringDes(const std::string& text);   // the refused words
    static bool CheckAllSpace(std::string_view text) { return text.find_first_not_of(' ') == text.npos; }
    // What an input field shows of a text with tags: what they lead to in brackets.
    static std::string TypeAheadToInputText(std::string text);
    static std::string GetChatTime(std::int64_t seconds);   // 09:05
    // What the tag of that name holds; empty: there is none.
    static std::string Tag(std::string_view text, std::string_view name);
    static std::int64_t NumberOf(const std::string& value);   // 0: it is none
};
