/*
 * Loads the VIP tables and answers lookups in them. The levels are read as a whole in OnLoad and
 * found by position, while the three single files about privileges are read through ReadOnce, each
 * into an optional member of its own. OnUnload empties these members together with the rows of the
 * base class.
 */
#include "lobby/recharge/vip_tables.h"
#include "engine/text/localization.h"
#include "lobby/recharge/recharge_tables.h"

FIELDS(VipItemData, FIELD(vipLevel), FIELD(vipExp), FIELD(legionEmoneyLimit), FIELD(legionCmoneyLimit),
       FIELD(legionEmoneyNumLimit), FIELD(legionCmoneyNumLimit))
FIELDS(VipItemDataObject, FIELD(staticData))
FIELDS(VipPrivilegeItemData, FIELD(id), FIELD(vipLevel), FIELD(titleType), FIELD(privilegeType),
       FIELD(privilegeTitle), FIELD(privilegeDesc), FIELD(imagePath), FIELD(imagePathRed), FIELD(param))
FIELDS(VipPrivilegeItemDataObject, FIELD(staticData))
FIELDS(VipPrivilegeIDData, FIELD(itemIds))
FIELDS(VipPrivilegeIDDataObject, FIELD(vipPrivilegeIDData))
FIELDS(VipLevelHasRewardData, FIELD(vipRewardFlag))
FIELDS(VipLevelHasRewardDataObject, FIELD(staticData))
FIELDS(VipLevelHasLoginAwardDataObject, FIELD(hasLoginAward))

const VipItemData* VipItemDataMgr::GetVipItemData(int level) const {
    // Levels start at 1 but the vector at 0: of 8 levels, level 8 is at index 7, while 0 and 9
    // give null. The position alone decides, so a gap in the table would shift the levels after
    // it.
    return level >= 1 && level <= GetVipItemCount() ? &levels_[level - 1] : nullptr;
}

void VipItemDataMgr::OnLoad() {
    // Without a table levels_ stays as it was; if it is empty, each lookup gives null.
    if (auto table = ResourcesMgr::Instance().GetRes<VipItemDataObject>(path))
        levels_ = std::move(table->staticData);
}

std::string VipPrivilegeItemData::PrivilegeTitle() const { return LocalTextOr(privilegeTitle); }
std::string VipPrivilegeItemData::PrivilegeDesc() const { return LocalTextOr(privilegeDesc); }

// A macro because the compiler joins adjacent literals into one constant path; name must therefore
// be a literal, not a variable.
#define VIP_FILE(name) "Assets/EditorResources/configs/Item/VipPrivilege/" name ".asset"
const VipPrivilegeIDData& VipPrivilegeItemDataMgr::GetPrivilegeIDData() {
    return ReadOnce<&VipPrivilegeIDDataObject::vipPrivilegeIDData>(ids_, VIP_FILE("VipPrivilegeID"));
}

const VipLevelHasRewardData& VipPrivilegeItemDataMgr::GetVipLevelHasRewardData() {
    return ReadOnce<&VipLevelHasRewardDataObject::staticData>(rewards_, VIP_FILE("VipLevelHasReward"));
}

const std::vector<VipPrivilegeItemData>& VipPrivilegeItemDataMgr::GetVipLevelHasLoginAwardData() {
    return ReadOnce<&VipLevelHasLoginAwardDataObject::hasLoginAward>(loginAwards_,
                                                                     VIP_FILE("VipLevelHasLoginAward"));
}
#undef VIP_FILE
// The getters hand out references, so callers shouldn't keep one beyond this point.
void VipPrivilegeItemDataMgr::OnUnload() {
    RowFilesMgr::OnUnload();
    ids_.reset();
    rewards_.reset();
    loginAwards_.reset();
}
