#include "lobby/legion/legion_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "lobby/legion/legion_business.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/lucky_money_business.h"
#include "net/receivers.h"

void RegisterLegion() {
    GameMsg::Receivers::Add(LegionMessages());
    UniverseClasses::AddData<LegionItemDataMgr>("LegionItemDataMgr");
    UniverseClasses::AddData<LegionUIDataMgr>("LegionUIDataMgr");
    UniverseClasses::AddData<LegionBadgeItemDataMgr>("LegionBadgeItemDataMgr");
    UniverseClasses::AddData<LegionEmailItemDataMgr>("LegionEmailItemDataMgr");
    UniverseClasses::AddData<LegionShopRefreshDataMgr>("LegionShopRefreshDataMgr");
    UniverseClasses::AddData<LegionMemberItemDataMgr>("LegionMemberItemDataMgr");
    UniverseClasses::AddData<LegionRuleDataMgr>("LegionRuleDataMgr");
    UniverseClasses::AddBusiness<LegionBusiness>("LegionBusiness");
    UniverseClasses::AddBusiness<LegionLuckyMoneyBusiness>("LegionLuckyMoneyBusiness");
    Ports::LegionUIDataMgr::LegionName = [] {
        const ::LegionUIDataMgr& legion = ::LegionUIDataMgr::Instance();
        return legion.IsFormed() ? legion.myLegionInfoData.LegionName : "";
    };
}
