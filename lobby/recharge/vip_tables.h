#pragma once
#include "core/assets/table_mgr.h"
#include <optional>

// A VIP level: what it costs, and what its players may send as red envelopes in their legion.
struct VipItemData {
    int vipLevel = 0;
    int vipExp = 0;   // so much has to be paid for it, with all levels below
    int legionEmoneyLimit = 0, legionCmoneyLimit = 0;         // envelopes with diamonds, with pebbles
    int legionEmoneyNumLimit = 0, legionCmoneyNumLimit = 0;   // what one of them may hold
    HAS_FIELDS;
};
struct VipItemDataObject {
    std::vector<VipItemData> staticData;   // from level 1 on, without gaps
    HAS_FIELDS;
};
class VipItemDataMgr : public TDataSingleton<VipItemDataMgr> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Vip/vipItems.asset";
    const VipItemData* GetVipItemData(int level) const;   // null: there is no such level
    int GetVipItemCount() const { return int(levels_.size()); }

protected:
    void OnLoad() override;
    void OnUnload() override { levels_.clear(); }

private:
    std::vector<VipItemData> levels_;
};

// Something that a VIP level brings.
struct VipPrivilegeItemData {
    enum { Gift = 2, OtherGift = 3, Pet = 9, KillFrame = 12, Hero = 13, Skin = 15 };   // its type
    enum { GiftList = 1, TextList = 2 };   // where its page has it

    int id = 0, vipLevel = 0;
    int titleType = 0, privilegeType = 0;
    std::string privilegeTitle, privilegeDesc;   // keys; see below
    std::string imagePath, imagePathRed;         // of a kill frame the one of each camp, blue and red
    int param = 0;                               // which hero or skin
    HAS_FIELDS;

    std::string PrivilegeTitle() const;   // in the player's language
    std::string PrivilegeDesc() const;
};
struct VipPrivilegeItemDataObject {
    VipPrivilegeItemData staticData;
    HAS_FIELDS;
};
struct VipPrivilegeIDData {
    std::vector<int> itemIds;   // in the order in which they are shown
    HAS_FIELDS;
};
struct VipPrivilegeIDDataObject {
    VipPrivilegeIDData vipPrivilegeIDData;
    HAS_FIELDS;
};
struct VipLevelHasRewardData {
    int vipRewardFlag = 0;   // a bit for each level that has a reward, from level 1 on
    HAS_FIELDS;
};
struct VipLevelHasRewardDataObject {
    VipLevelHasRewardData staticData;
    HAS_FIELDS;
};
struct VipLevelHasLoginAwardDataObject {
    std::vector<VipPrivilegeItemData> hasLoginAward;   // levels that get more for signing in
    HAS_FIELDS;
};
class VipPrivilegeItemDataMgr
    : public RowFilesMgr<VipPrivilegeItemDataMgr, &VipPrivilegeItemDataObject::staticData> {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/VipPrivilege/item_{0}.asset",
                                *missing = "";
    const VipPrivilegeItemData* GetVipPrivilegeItemData(int id) { return Get(id); }   // null: there is none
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
