#pragma once
#include "core/app/port.h"
#include <optional>
#include <string>

// TODO(share): asked of it and of invite codes, see core/app/port.h.
namespace Ports {
struct FriendInviteInfo {
    std::string uid, name, lookFace;   // the path of his head
    int level = 0;
};
PORT(ShareManage, SetShareHonourIconType, void(int icon));   // of the honour that the player looks at; -1: none
PORT(FriendInviteMgr, GetFriendInviteInfoData, std::optional<FriendInviteInfo>());
}   // namespace Ports
