#pragma once
#include "core/app/port.h"
#include "lobby/players/summoner_info.h"
#include <optional>
#include <string>
#include <vector>

// TODO(share): asked of invite codes, see core/app/port.h.
namespace Ports {
struct FriendInviteInfo {
    std::string uid, name, lookFace;   // the path of his head
    int level = 0;
};
// Whose code the player entered, and who entered his.
struct FriendInviteData {
    std::string Uid, Name, LookFacePath, HeadBoxPath;
    int VipLevel = 0, Headgear = 0, LadderLevel = 0, LadderStatusFlag = 0, Time = 0;
    SummonerState State{};
    bool hasInvited = false;   // the player, and not the other way round
};
PORT(FriendInviteMgr, GetDicdicFriendInviteData, std::vector<FriendInviteData>());
PORT(FriendInviteMgr, GetFriendInviteInfoData, std::optional<FriendInviteInfo>());
}   // namespace Ports
