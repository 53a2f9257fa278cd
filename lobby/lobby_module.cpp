/*
 * Calls the registration function of each lobby feature once, which makes their classes and scenes
 * known before a scene runs. It holds no state and makes no choices, so a feature whose function
 * isn't reached from here stays unknown to the lookups by name. The header also declares functions
 * that aren't called directly here, such as RegisterBets.
 */
#include "lobby/lobby_module.h"
#include "lobby/achievements/achievements_module.h"
#include "lobby/activities/activities_module.h"
#include "lobby/actors/actors_module.h"
#include "lobby/chat/chat_module.h"
#include "lobby/common/common_module.h"
#include "lobby/friends/friends_module.h"
#include "lobby/games/games_module.h"
#include "lobby/guide/guide_lobby_tasks.h"
#include "lobby/guide/guide_module.h"
#include "lobby/heroes/heroes_module.h"
#include "lobby/items/items_module.h"
#include "lobby/legion/legion_module.h"
#include "lobby/loading/loading_panels.h"
#include "lobby/login/login_module.h"
#include "lobby/login/screens/login_screens.h"
#include "lobby/lottery/lottery_module.h"
#include "lobby/mail/mail_module.h"
#include "lobby/main/main_module.h"
#include "lobby/players/players_module.h"
#include "lobby/prepare/buttons/buttons_module.h"
#include "lobby/prepare/prepare_module.h"
#include "lobby/profile/profile_module.h"
#include "lobby/ranks/ranks_module.h"
#include "lobby/recharge/recharge_module.h"
#include "lobby/records/records_module.h"
#include "lobby/rooms/rooms_module.h"
#include "lobby/rooms/screens/room_screens.h"
#include "lobby/runes/runes_module.h"
#include "lobby/scoreboard/scoreboard_module.h"
#include "lobby/seasons/seasons_module.h"
#include "lobby/select/select_module.h"
#include "lobby/settings/lobby_settings_module.h"
#include "lobby/share/share_module.h"
#include "lobby/shop/shop_module.h"
#include "lobby/signin/signin_module.h"
#include "lobby/tasks/tasks_module.h"
#include "lobby/teams/teams_module.h"
#include "lobby/tournaments/tournaments_module.h"
#include "lobby/training/training_item_data.h"
#include "lobby/unused/rooms/gameroom_module.h"
#include "lobby/unused/unused_module.h"
#include "lobby/windows/windows_module.h"

void RegisterLobby() {
    // The scenes' lists refer to panels, data and businesses by name alone. The compiler can't
    // tell whether a name has a class behind it, so removing a feature below also means removing
    // its names from lobby_scenes.cpp.
    RegisterLobbyScenes();
    RegisterActors();
    RegisterPlayers();
    RegisterRecords();
    RegisterProfile();
    RegisterHeroes();
    RegisterItems();
    RegisterRunes();
    RegisterLottery();
    RegisterShop();
    RegisterRecharge();
    RegisterSeasons();
    RegisterRanks();
    RegisterTeams();
    RegisterTournaments();
    RegisterAchievements();
    RegisterTasks();
    RegisterGames();
    RegisterActivities();
    RegisterSignin();
    RegisterLogin();
    RegisterLoginScreens();
    RegisterRooms();
    RegisterRoomScreens();
    RegisterSelect();
    // Brings in StartingBackgroundPanel, which the login scene shows by name as it starts.
    RegisterLoading();
    RegisterCommon();
    RegisterWindows();
    RegisterLobbyMain();
    RegisterFriends();
    RegisterChat();
    RegisterMail();
    RegisterGameRoom();
    RegisterShare();
    RegisterLegion();
    RegisterScoreboard();
    RegisterLobbySettings();
    RegisterButtonLayouts();
    RegisterPrepare();
    RegisterTraining();
    // Still part of the registration despite its name: check the scene lists and the callers of
    // Show for its classes before dropping the call.
    RegisterUnusedLobby();
    RegisterGuide();
    RegisterGuideLobbyTasks();
}
