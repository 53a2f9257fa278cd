#pragma once
#include "core/assets/table_mgr.h"

namespace GameData::Friend {
// Words with which a player asks another to be a friend.
struct FriendTipData {
    int tipID = 0;
    std::string info;   // the key of their text
    HAS_FIELDS;
};
struct FriendTipDataObject {
    FriendTipData friendTipData;
    HAS_FIELDS;
};
struct FriendTipDataMgr final : RowFilesMgr<FriendTipDataMgr, &FriendTipDataObject::friendTipData> {
    static constexpr const char
        *path = "Assets/EditorResources/configs/Friend/FriendTipInfo/FriendTipInfo_{0}.asset",
        *missing = "";
    const FriendTipData* GetFriendTipById(int id) { return id == 0 ? nullptr : Get(id); }   // null: none
};

// Which there are, in the order in which the player chooses from them. The first stands there at once.
struct FriendTipInfoManifest {
    std::vector<int> lsID;
    HAS_FIELDS;
};
class FriendTipInfoManifestMgr : public TDataSingleton<FriendTipInfoManifestMgr> {
public:
    static constexpr const char* path =
        "Assets/EditorResources/configs/Friend/FriendTipInfo/FriendTipInfoManifest.asset";
    const std::vector<int>& FriendTipIds();   // empty: there is no such file

private:
    std::optional<std::vector<int>> ids_;
};
}   // namespace GameData::Friend
