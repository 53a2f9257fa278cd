#pragma once
#include "devserver/accounts.h"
#include "protocol/message.h"
#include "protocol/messages/player_states.h"

namespace DevServer {

// A role as other players see it.
struct Player {
    static constexpr int heads = 8;   // number of portraits to choose from, counted from 1
    static constexpr int firstHeadFrame = 180000;
    static constexpr int voiceActor = int(SocietyType::VoiceActor);   // a value of `auth`
    Role id;
    std::string name;
    int lookFace, headFrame, sex, level, vipLevel;
    std::string customLookFace;
    int headgear, auth;
    int ladderLevel, maxLadderLevel;   // in this season; 0: never played
    std::string voice;                 // a voice actor's recording
    int fans;                          // number of followers
};

std::optional<Player> FindPlayer(Database& database, Role role);   // none before the role is created
std::optional<Player> FindPlayer(Database& database, std::string_view role);   // id as text, as in messages
// Whether a text can be a name: no invisible characters, and no markup that other players' screens would
// apply.
bool IsName(std::string_view text, std::size_t maxLength);
int PraisesOf(Database& database, Role role);
int VipLevelOf(int paid);   // by the total that a player has paid

// Writes the fields that the message or record has.
template <class M> void Describe(const Player& player, M& message) {
    message.LookFace = player.lookFace;
    if constexpr (requires { message.Level; }) message.Level = player.level;
    if constexpr (requires { message.Name; }) message.Name = player.name;
    if constexpr (requires { message.CustomLookFace; }) message.CustomLookFace = player.customLookFace;
    if constexpr (requires { message.HeadFrame; }) message.HeadFrame = player.headFrame;
    if constexpr (requires { message.VipLev; }) message.VipLev = player.vipLevel;
    if constexpr (requires { message.Sex; }) message.Sex = player.sex;
    if constexpr (requires { message.Headgear; }) message.Headgear = player.headgear;
    if constexpr (requires { message.Auth; }) message.Auth = player.auth;
    if constexpr (requires { message.VaFansNum; }) message.VaFansNum = player.fans;
    if constexpr (requires { message.Voice; }) message.Voice = player.voice;
    if constexpr (requires { message.LadderLevel; }) message.LadderLevel = player.ladderLevel;
    if constexpr (requires { message.MaxLadderLevel; }) message.MaxLadderLevel = player.maxLadderLevel;
    if constexpr (requires { message.LadderStatusFlag; }) message.LadderStatusFlag = player.ladderLevel > 0;
    if constexpr (requires { message.RoleId; }) message.RoleId = std::to_string(player.id);
    if constexpr (requires { message.Uid; }) message.Uid = std::to_string(player.id);
}
}   // namespace DevServer
