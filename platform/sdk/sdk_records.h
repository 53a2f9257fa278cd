#pragma once
#include "base/fields.h"
#include "platform/sdk/any_sdk_define.h"

// Records that are passed to the SDKs, and that they return.

// What marketing learns about a player's action: who did what, and what it cost.
struct LogRoleInfo {
    static LogRoleInfo AutoCreateInstance();   // with the player's account and name, and the device
    MaybeText AccountName, RoleName, DeviceType;
    int TutorialId = 0, Result = 0;
    int ItemId = 0, ItemQuantity = 0, ItemPrice = 0, ItemTotalPrice = 0;
    MaybeText Desc;
    HAS_FIELDS;
};

// A payment by the player. The lobby provides the order's id, its amount and the channel's own information.
struct PayOrder {
    static PayOrder AutoCreateInstance();   // with the known data of the player
    std::string PayOrderId;
    int PayAmount = 0;
    std::string CoinName;
    int CoinRate = 0, CoinBalance = 0;
    std::string AccountId, RoleId, RoleName;
    int RoleLevel = 0, RoleVip = 0;
    std::string GuildName;
    MaybeText ServerId;
    std::string ServerName, CpInfo, ChannelInfo;
    HAS_FIELDS;
};

struct ShareContent {
    std::string Title, Text, Url, ImagePath, ImageUrl, MusicUrl;
    int ShareContentType = AnySDKDefine::SDK_SHARE_CONTENT_TYPE_WEB;
};

// A text or voice message from player to player.
struct TalkContent {
    enum class ContentType : std::int32_t { Unknown, TextContent, AudioContent };
    enum class ChannelType : std::int32_t { Unknown, User, Room, Group };
    std::string From, To, MsgId = "-1", MsgSeq = "-1", Content;
    ContentType Type = ContentType::Unknown;
    ChannelType Channel = ChannelType::Unknown;
    std::int64_t Length = 0;
    int SendTime = 0;   // in seconds since 1970
    HAS_FIELDS;
};
