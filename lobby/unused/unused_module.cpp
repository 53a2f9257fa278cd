/*
 * Enters the classes of the lobby's unused features in three registries: one for universe classes,
 * one for components that a layout can name, and one for panels. It holds no logic of its own.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/unused/change_head_panels.h"
#include "lobby/unused/components.h"
#include "lobby/unused/lobby_gold_store_animation.h"
#include "lobby/unused/notice_radio.h"
#include "lobby/unused/red_points_mgr.h"
#include "lobby/unused/replaced_screens.h"
#include "lobby/unused/select_item_bar.h"

using namespace GameUI;

// A layout or an open call finds a class by its name, so this has to run before the first of them
// uses one, just as the tests register their classes first.
void RegisterUnusedLobby() {
    UniverseClasses::Add<RedPointsMgr, RedPointBusiness, NoticeRadioMgr>();
    RegisterComponents<DistortionCamera, SelectItemBar, ImageSwitch, LobbyGoldStoreAnimation, LobbyHorseLamp,
                       UIAnimationEvent, UINameBarElement>();
    PanelClasses::Add<LobbyContactFriendPanel, LobbyFriendRequestPanel, LobbyTaskRedPointPanel,
                      MessageLookPlayerInfoPanel, BattleEndComplainPanel, LobbyMorePatterns_New,
                      LobbyChangePlayerLookPanel, LobbyChangHeadPanel, LobbyChangHeadBoxPanel,
                      LobbyNpPictureWallPanel>();
}
