#pragma once
#include "core/assets/table_mgr.h"

namespace GameData::Friend {
// A ready-made text for friend requests.
struct FriendTipData {
    int tipID = 0;
    std::string info;   // text key
    HAS_FIELDS;
};

struct FriendTipDataObject {
    FriendTipData friendTipData;
    HAS_FIELDS;
};

struct FriendTipDataMgr final : RowFilesMgr<FriendTipDataMgr, &FriendTipDataObject::friendTipData> {
    static constexpr const char* path =
        "Assets/EditorResources/configs/Friend/FriendTipInfo/FriendTipInfo_{0}.asset";
    const FriendTipData* GetFriendTipById(int id) { return id == 0 ? nullptr : Get(id); }   // null if none
};

// The available texts, in display order. The first one is preselected.
struct FriendTipInfoManifest {
    std::vector<int> lsID;
    HAS_FIELDS;
};

class FriendTipInfoManifestMgr : public TDataSingleton<FriendTipInfoManifestMgr> {
public:
    static constexpr const char* path =
        "Assets/EditorResources/configs/Friend/FriendTipInfo/FriendTipInfoManifest.asset";
    const std::vector<int>& FriendTipIds();   // empty if the file is missing

private:
    std::optional<std::vector<int>> ids_;
};
}   // namespace GameData::Friend
