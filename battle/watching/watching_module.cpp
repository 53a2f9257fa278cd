/*
 * Registers the classes that make up watching and connects the timeline port. The scene and data
 * classes go to one registry and the panels to another, so a new class has to be added to the
 * matching list here. The port then lets code read the current frame without depending on
 * Timeline.
 */
#include "battle/battle_module.h"
#include "battle/watching/timeline.h"
#include "battle/watching/watch_download.h"
#include "battle/watching/watch_main_panel.h"
#include "battle/watching/watch_panels.h"
#include "battle/watching/watch_scene.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "net/ports.h"

using namespace GameUI;

void RegisterWatching() {
    using Classes = UniverseClasses;
    Classes::Add<Timeline, WatchDataMgr, WitnessBattleManager, WitnessBattleBusiness, WatchReadyBusiness,
                 PullWatchDataBusiness, WatchContentControl, WatchWriteBusiness, TimelineBusiness,
                 WatchBattleSceneBusiness, WatchBattleUIBusiness, WatchMinimapBusiness,
                 BattleObSpecificBusiness, BattleWatchKeyboardBusiness, BattleWatchBagSlotBusiness>();
    PanelClasses::Add<BattleWatchMainPanel, BattleWatchOptionsPanel, BattleWatchProgressPanel,
                      BattleWatchStatisticsPanel, BattleWatchAnalyticalPanel, BattleWatchDetailsPanel,
                      UIWatchPlayerParticularPanel, UIBattleWatchPlayerAttributePanel>();
    // Gives no frame until the timeline is loaded, so that callers can tell "not watching yet"
    // from frame 0.
    Ports::Timeline::Frame = []() -> std::optional<int> {
        // The leading :: means the Timeline class rather than the port of the same name.
        const ::Timeline& timeline = ::Timeline::Instance();
        return timeline.Loaded() ? std::optional(timeline.Frame()) : std::nullopt;
    };
}
