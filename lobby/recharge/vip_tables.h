#pragma once
#include "core/assets/table_mgr.h"
#include <optional>

// A VIP level: its cost, and the red envelopes that its players may send in their legion.
struct VipItemData {
    int vipLevel = 0;
    int vipExp = 0;                                           // total payments needed to reach it
    int legionEmoneyLimit = 0, legionCmoneyLimit = 0;         // envelopes a day: with diamonds, with pebbles
    int legionEmoneyNumLimit = 0, legionCmoneyNumLimit = 0;   // the most that one of them may hold
    HAS_FIELDS;
};

struct VipItemDataObject {
    std::vector<VipItemData> staticData;   // starting at level 1, without gaps
    HAS_FIELDS;
};

class VipItemDataMgr : public TDataSingleton<VipItemDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Vip/vipItems.asset";
    const VipItemData* GetVipItemData(int level) const;   // null if there is no such level
    int GetVipItemCount() const { return int(levels_.size()); }

protected:
    void OnLoad() override;
    void OnUnload() override { levels_.clear(); }

private:
    std::vector<VipItemData> levels_;
};

// Something that a VIP level grants.
struct VipPrivilegeItemData {
    enum { GiftList = 1, TextList = 2 };   // its titleType: the list on its page

    int id = 0, vipLevel = 0;
    int titleType = 0, privilegeType = 0;        // privilegeType: a VipPrivilegeType
    std::string privilegeTitle, privilegeDesc;   // text keys, see below
    std::string imagePath, imagePathRed;         // for kill frames, the blue and the red side's
    int param = 0;                               // id of the hero or skin
    HAS_FIELDS;

    std::string PrivilegeTitle() const;   // in the player's language
    std::string PrivilegeDesc() const;
};

struct VipPrivilegeItemDataObject {
    VipPrivilegeItemData staticData;
    HAS_FIELDS;
};

struct VipPrivilegeIDData {
    std::vector<int> itemIds;   // in the order shown
    HAS_FIELDS;
};

struct VipPrivilegeIDDataObject {
    VipPrivilegeIDData vipPrivilegeIDData;
    HAS_FIELDS;
};

struct VipLevelHasRewardData {
    int vipRewardFlag = 0;   // a bit for each level, starting at 1: set if it has a reward
    HAS_FIELDS;
};

struct VipLevelHasRewardDataObject {
    VipLevelHasRewardData staticData;
    HAS_FIELDS;
};

struct VipLevelHasLoginAwardDataObject {
    std::vector<VipPrivilegeItemData> hasLoginAward;   // levels with extra rewards for signing in
    HAS_FIELDS;
};

class VipPrivilegeItemDataMgr
    : public RowFilesMgr<VipPrivilegeItemDataMgr, &VipPrivilegeItemDataObject::staticData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/VipPrivilege/item_{0}.asset";
    const VipPrivilegeItemData* GetVipPrivilegeItemData(int id) { return Get(id); }   // null if there is none
    const VipPrivilegeIDData& GetPrivilegeIDData();
    const VipLevelHasRewardData& GetVipLevelHasRewardData();
    const std::vector<VipPrivilegeItemData>& GetVipLevelHasLoginAwardData();

protected:
    void OnUnload() override;

private:
    std::optional<VipPrivilegeIDData> ids_;
    std::optional<VipLevelHasRewardData> rewards_;
    std::optional<std::vector<VipPrivilegeItemData>> loginAwards_;
};
