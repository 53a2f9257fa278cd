#include "battle/watching/watching_module.h"
#include "battle/ports.h"
#include "battle/watching/timeline.h"
#include "battle/watching/watch_download.h"
#include "battle/watching/watch_main_panel.h"
#include "battle/watching/watch_panels.h"
#include "battle/watching/watch_scene.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "net/ports.h"

void RegisterWatching() {
    using Classes = UniverseClasses;
    Classes::AddData<Timeline>("Timeline");
    Classes::AddData<WatchDataMgr>("WatchDataMgr");
    Classes::AddData<WitnessBattleManager>("WitnessBattleManager");
    Classes::AddBusiness<WitnessBattleBusiness>("WitnessBattleBusiness");
    Classes::AddBusiness<WatchReadyBusiness>("WatchReadyBusiness");
    Classes::AddBusiness<PullWatchDataBusiness>("PullWatchDataBusiness");
    Classes::AddBusiness<WatchContentControl>("WatchContentControl");
    Classes::AddBusiness<WatchWriteBusiness>("WatchWriteBusiness");
    Classes::AddBusiness<TimelineBusiness>("TimelineBusiness");
    Classes::AddBusiness<WatchBattleSceneBusiness>("WatchBattleSceneBusiness");
    Classes::AddBusiness<WatchBattleUIBusiness>("WatchBattleUIBusiness");
    Classes::AddBusiness<WatchMinimapBusiness>("WatchMinimapBusiness");
    Classes::AddBusiness<BattleObSpecificBusiness>("BattleObSpecificBusiness");
    Classes::AddBusiness<BattleWatchKeyboardBusiness>("BattleWatchKeyboardBusiness");
    Classes::AddBusiness<BattleWatchBagSlotBusiness>("BattleWatchBagSlotBusiness");
    PanelClasses::Add<BattleWatchMainPanel, BattleWatchOptionsPanel, BattleWatchProgressPanel,
                      BattleWatchStatisticsPanel, BattleWatchAnalyticalPanel, BattleWatchDetailsPanel,
                      UIWatchPlayerParticularPanel, UIBattleWatchPlayerAttributePanel>();
    Ports::Timeline::Time = [] { return ::Timeline::Instance().Time(); };
    Ports::Timeline::Frame = []() -> std::optional<int> {
        const ::Timeline& timeline = ::Timeline::Instance();
        return timeline.Loaded() ? std::optional(timeline.Frame()) : std::nullopt;
    };
}
