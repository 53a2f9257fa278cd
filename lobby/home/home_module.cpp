/*
 * Registers the home screens' bar, guide tasks, red point classes and panel with the client's
 * registries, and fills the port through which other code sets a red point's source.
 */
#include "lobby/home/home_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/home/lobby_shop_red_point.h"
#include "lobby/home/notices.h"
#include "lobby/home/red_point_mgr.h"
#include "lobby/home/top_bar.h"

using namespace GameUI;

void RegisterHome() {
    RegisterTopBar();
    RegisterNoticeTasks();
    UniverseClasses::Add<RedPointDefaultConfigDataMgr, RedPointConfigMgr>();
    PanelClasses::Add<LobbyShopRedPointPanel>();
    // The port takes plain numbers, which must be the values of the two enums they are cast to.
    Ports::RedPointMgr::SetInitSourceRedData = [](int type, int source) {
        RedPointMgr::Instance().SetInitSourceRedData(RedPointType(type), RedPointInitStateSource(source));
    };
}
