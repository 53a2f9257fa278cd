/*
 * Makes the friends feature known to the rest of the client. RegisterFriends hands over the
 * message handlers first, then the classes of managers and businesses, and finally the panels. It
 * only registers them: the test fixture, for example, calls it and then adds the two businesses to
 * the scene itself.
 */
#include "lobby/friends/friends_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/friend_business.h"
#include "lobby/friends/friend_mgr.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/nearby/nearby_panels.h"
#include "lobby/friends/partner_business.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/friends/screens/appraise_panels.h"
#include "lobby/friends/screens/function_guide_friend_panel.h"
#include "lobby/friends/screens/lobby_friend_list_panel.h"
#include "lobby/friends/screens/lobby_friend_msn_panel.h"
#include "lobby/friends/screens/lobby_friend_requests_list_panel.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/lobby_game_friend_panel.h"
#include "lobby/friends/screens/lobby_main_friend_panel.h"
#include "lobby/friends/screens/voice_actor_panels.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/lobby_module.h"
#include "net/receivers.h"

void RegisterFriends() {
    // The handlers come as two spans that are defined elsewhere, so a new message is added there
    // and needs no change here.
    GameMsg::Receivers::Add(FriendReceivers());
    GameMsg::Receivers::Add(VoiceActorReceivers());
    // Managers and businesses share this list, although businesses are also added to a scene
    // before use.
    UniverseClasses::Add<FriendMgr, LobbyFriendDataMgr, SummonerFriendMgr, SummonerArenaManager, PartnersMgr,
                         CrossServerDataMgr, NearbyFriendDataMgr, FriendBusiness, PartnerBusiness>();
    using namespace GameUI;
    // Panels have a registry of their own, so a new screen belongs here and not in the list above.
    PanelClasses::Add<LobbyFriendTipInfoPanel, LobbyFriendRequestsListPanel, LobbyFriendMSNPanel,
                      LobbyMainFriendPanel, LobbyFriendListPanel, LobbyGameFriendPanel,
                      LobbyNearbyPlayerPanel, LobbyNearbyPersonPanel, LobbyFocusFriendPanel,
                      LobbySearchVaPanel, FunctionGuideFriendPanel, LobbyAppraiseNormalPanel,
                      LobbyAppraiseVaPanel>();
}
