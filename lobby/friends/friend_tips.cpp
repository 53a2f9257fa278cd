/*
 * Loads the list of tip ids on first use and keeps it for later calls.
 */
#include "lobby/friends/friend_tips.h"

namespace GameData::Friend {
FIELDS(FriendTipData, FIELD(tipID), FIELD(info))
FIELDS(FriendTipDataObject, FIELD(friendTipData))
FIELDS(FriendTipInfoManifest, FIELD(lsID))

const std::vector<int>& FriendTipInfoManifestMgr::FriendTipIds() {
    // A missing manifest is kept as an empty list, so it isn't requested again.
    if (!ids_) {
        const auto manifest = ResourcesMgr::Instance().GetRes<FriendTipInfoManifest>(path);
        ids_ = manifest ? manifest->lsID : std::vector<int>();
    }
    return *ids_;
}
}   // namespace GameData::Friend
