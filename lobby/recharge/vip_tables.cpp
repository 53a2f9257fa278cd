#include "lobby/recharge/vip_tables.h"
#include "engine/text/localization.h"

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
    return level >= 1 && level <= GetVipItemCount() ? &levels_[std::size_t(level - 1)] : nullptr;
}
void VipItemDataMgr::OnLoad() {
    if (auto table = ResourcesMgr::Instance().GetRes<VipItemDataObject>(path))
        levels_ = std::move(table->staticData);
}

std::string VipPrivilegeItemData::PrivilegeTitle() const { return LocalTextOr(privilegeTitle); }
std::string VipPrivilegeItemData::PrivilegeDesc() const { return LocalTextOr(privilegeDesc); }

// What a file of that folder says, read once; a new one when there is no such file.
template <class Object, class T>
static const T& Once(std::optional<T>& kept, T Object::*member, const char* name) {
    if (!kept) {
        const auto path = Format("Assets/EditorResources/configs/Item/VipPrivilege/{0}.asset", name);
        auto file = ResourcesMgr::Instance().GetRes<Object>(path);
        kept = file ? std::move((*file).*member) : T();
    }
    return *kept;
}
const VipPrivilegeIDData& VipPrivilegeItemDataMgr::GetPrivilegeIDData() {
    return Once(ids_, &VipPrivilegeIDDataObject::vipPrivilegeIDData, "VipPrivilegeID");
}
const VipLevelHasRewardData& VipPrivilegeItemDataMgr::GetVipLevelHasRewardData() {
    return Once(rewards_, &VipLevelHasRewardDataObject::staticData, "VipLevelHasReward");
}
const std::vector<VipPrivilegeItemData>& VipPrivilegeItemDataMgr::GetVipLevelHasLoginAwardData() {
    return Once(loginAwards_, &VipLevelHasLoginAwardDataObject::hasLoginAward, "VipLevelHasLoginAward");
}
void VipPrivilegeItemDataMgr::OnUnload() {
    RowFilesMgr::OnUnload();
    ids_.reset();
    rewards_.reset();
    loginAwards_.reset();
}
