/*
 * Puts the classes of battle records into two registries: UniverseClasses takes the managers and
 * businesses, PanelClasses the screens. StatisticsPage is abstract, so its two derived pages are
 * listed instead.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/personal_records.h"
#include "lobby/records/screens/statistics_pages.h"

void RegisterRecords() {
    using Classes = UniverseClasses;
    Classes::Add<BattleResultData, BattleEndDataMgr, BaseDetailsDataMgr, LobbyPersonalRecordsMgr,
                 BaseDetailsBusiness, LobbyPersonalRecordsBusiness>();
    using namespace GameUI;
    // Creating the statistics pages needs the full UserSundryData, hence the include of
    // observe_user_info.h.
    PanelClasses::Add<LobbyPersonalInfoRecordPanel, LobbyObserveUserInfoRecordPanel,
                      LobbyPersonalRecordHonorDesPanel, LobbyPersonalInfoHistoryRankPanel,
                      LobbyCreditRecordDetailPanel>();
}
