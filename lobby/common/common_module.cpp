/*
 * Connects the lobby's shared managers, tasks and panels to the registries through which the rest
 * of the client reaches them.
 */
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/common/lobby_shop_red_point.h"
#include "lobby/common/notices.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/common/top_bar.h"
#include "lobby/lobby_module.h"

using namespace GameUI;

void RegisterCommon() {
    RegisterTopBar();
    RegisterNoticeTasks();
    UniverseClasses::Add<RedPointDefaultConfigDataMgr, RedPointConfigMgr>();
    PanelClasses::Add<LobbyShopRedPointPanel>();
    // The port takes plain numbers, so its callers don't need the lobby's enums. The casts don't
    // check the range.
    Ports::RedPointMgr::SetInitSourceRedData = [](int type, int source) {
        RedPointMgr::Instance().SetInitSourceRedData(RedPointType(type), RedPointInitStateSource(source));
    };
}
