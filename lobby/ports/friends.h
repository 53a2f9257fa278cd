#pragma once
#include "core/app/port.h"
#include <optional>
#include <string>

// TODO(friends): asked of the teammates that a player can catch, see core/app/port.h.
namespace Ports {
struct CaughtMate {
    std::string Name;
    int LookFace = 0;
};
PORT(RefloatTeammatesMgr, HasMates, bool());               // there are some who were caught, of a known kind
PORT(RefloatTeammatesMgr, CurInviteeUid, std::string());   // who was invited last; empty: nobody
PORT(RefloatTeammatesMgr, TryGetCaughtMate, std::optional<CaughtMate>(const std::string& uid));
// Whether a caught mate was praised and asked to be a friend in one go; not any more after this.
PORT(RefloatTeammatesMgr, TakeAppaiseAndFriend, bool());
PORT(RefloatTeammatesMgr, TakeIsAppaiseAndFocusVa, bool());   // praised, and followed as a voice actor
}   // namespace Ports
