#include "lobby/recharge/recharge_module.h"
#include "core/app/universe_classes.h"
#include "lobby/recharge/vip_tables.h"

void RegisterRecharge() {
    UniverseClasses::AddData<VipItemDataMgr>("VipItemDataMgr");
    UniverseClasses::AddData<VipPrivilegeItemDataMgr>("VipPrivilegeItemDataMgr");
}
