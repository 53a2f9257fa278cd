/*
 * Registers the classes for the choices before a battle, so that the rest of the program can
 * create them: panels go to PanelClasses, managers and businesses to UniverseClasses. It holds no
 * logic or state of its own. A new class of either kind has to be added to the matching list.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/select/draft/lobby_bp_business.h"
#include "lobby/select/draft/lobby_bp_hero_info_panel.h"
#include "lobby/select/draft/lobby_bp_panel.h"
#include "lobby/select/lobby_arena_group_panel.h"
#include "lobby/select/lobby_arena_hero_battle_panel.h"
#include "lobby/select/lobby_arena_info_panel.h"
#include "lobby/select/lobby_arena_select_hero_chat_panel.h"
#include "lobby/select/lobby_arena_select_hero_panels.h"
#include "lobby/select/lobby_arena_select_pet_panel.h"
#include "lobby/select/lobby_arena_select_rune_panel.h"
#include "lobby/select/lobby_arena_select_skin_panel.h"
#include "lobby/select/lobby_arena_select_talent_panel.h"
#include "lobby/select/lobby_recommend_way_panel.h"
#include "lobby/select/referee.h"

void RegisterSelect() {
    using namespace GameUI;
    PanelClasses::Add<LobbyArenaGroupPanel, LobbyArenaInfoPanel, LobbyArenaHeroBattlePanel,
                      LobbyArenaSelectHeroPanel, LobbyArenaSelectFullHeroPanel,
                      LobbyArenaSelectSingleWayHeroPanel, LobbyArenaSelectSkinPanel, LobbyArenaSelectPetPanel,
                      LobbyArenaSelectRunePanel, LobbyArenaSelectTalentPanel, LobbyArenaSelectHeroChatPanel,
                      LobbyRecommendWayPanel, LobbyBPPanel, LobbyBPHeroListPanel, LobbyBPHeroInfoPanel>();
    UniverseClasses::Add<GameData::RecommendWay::RecommendWayMgr, LobbyBPDataManager, LobbyBPBusiness,
                         LobbyBPSoundBusiness>();
    // Adds RefereeManager and RefereeBusiness along with the receivers for their messages, which
    // is why they aren't in the list above.
    RegisterReferee();
}
