#pragma once
#include "core/app/port.h"
#include <optional>
#include <string>

// What the players ask of features that aren't built yet; see core/app/port.h. Whoever builds the feature
// calls it in place of the port, which then goes.
namespace Features {
struct Rooms {                                                                         // TODO(rooms)
    static inline Port<std::optional<std::string>()> MasterUid{"RoomMgr.MasterUid"};   // of the current room
};
}   // namespace Features
