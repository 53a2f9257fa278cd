/*
 * Gathers the classes of the room screens into one registration function, first the components and
 * then the panels. The templates take the types themselves, so a new screen needs its header
 * included here and its class in the fitting list.
 */
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/lobby_module.h"
#include "lobby/rooms/mates/lobby_be_refloat_panel.h"
#include "lobby/rooms/mates/lobby_detached_room_panel.h"
#include "lobby/rooms/mates/lobby_refloat_mate_panel.h"
#include "lobby/rooms/screens/lobby_arena_1v1_custom_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_competition_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_cp_custom_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_create_panel.h"
#include "lobby/rooms/screens/lobby_arena_custom_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_fire_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_match_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_rank_info_panel.h"
#include "lobby/rooms/screens/lobby_arena_rank_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_room_list_panel.h"
#include "lobby/rooms/screens/lobby_invite_legion_member_panel.h"
#include "lobby/rooms/screens/lobby_match_sure_panel.h"
#include "lobby/rooms/screens/lobby_mini_room_chat_panel.h"
#include "lobby/rooms/screens/lobby_room_bars.h"
#include "lobby/rooms/screens/lobby_room_invite_panel.h"
#include "lobby/rooms/screens/lobby_room_team_member_panel.h"
#include "lobby/rooms/screens/lobby_tenant_custom_room_slot_index.h"
#include "lobby/rooms/screens/ranked_seats.h"
#include "lobby/rooms/screens/room_chat.h"

// It has no result and keeps no state; it only hands type lists to the two registries.
void RegisterRoomScreens() {
    using namespace GameUI;
    // These are parts placed on objects within a screen, such as the seats' slot indexes, and
    // aren't opened as panels.
    RegisterComponents<LobbyTenantCustomRoomSlotIndex, LobbyArenaRankRoomSlotIndex,
                       LobbyFiveRankMasterSlotIndex, LobbyFiveRankMemberSlotIndex, UISpecialBillboard,
                       ImageInfo>();
    // The room tests open panels by strings spelled like these classes, so check such strings when
    // renaming one.
    PanelClasses::Add<LobbyArenaRankInfoPanel, LobbyArenaRankRoomPanel, LobbyArena1v1CustomRoomPanel,
                      LobbyArenaFireRoomPanel, LobbyArenaCompetitionRoomPanel, LobbyArenaRoomListPanel,
                      LobbySoloConfirmMatchPanel, LobbyRoomTeamMemberPanel, LobbyFriendInvitePanel,
                      LobbyMiniRoomChatPanel, LobbyRoomChatPanel, LobbyRoomSpeedyChatPanel,
                      LobbyDetachedRoomChatPanel>();
    // No panel occurs in both lists. Take care with names that look alike: LobbyInviteFriendPanel
    // here and LobbyFriendInvitePanel above are two different classes.
    PanelClasses::Add<LobbyArenaCreatePanel, LobbyArenaCustomRoomPanel, LobbyArenaCpCustomRoomPanel,
                      LobbyArena5RankRoomPanel, LobbyArenaMatchRoomPanel, LobbyMatchPanel,
                      LobbyTimeSurplusPanel, LobbyMatchSurePanel, LobbyMatchSurePanel_SpringFestival,
                      LobbyRoomInvitePanel, LobbyInviteFriendPanel, LobbyInviteLegionMemberPanel,
                      LobbyRoomRuleCommonPanel, LobbyShareRoomPanel, LobbyDetachedRoomPanel,
                      LobbyRefloatMatePanel, LobbyBeRefloatPanel>();
}
