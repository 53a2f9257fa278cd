#pragma once

void RegisterLobby();   // every feature of the lobby, from the login on

// What it calls. Each folder registers its classes in a source named after it, such as chat_module.cpp.
void RegisterLobbyScenes();   // the login, the lobby, loading and results
void RegisterActors();        // the tables of actors and skills
void RegisterPlayers();
void RegisterRecords();
void RegisterProfile();
void RegisterProfileInfo();
void RegisterNameplate();
void RegisterPhotos();
void RegisterHeroes();
void RegisterItems();
void RegisterRunes();
void RegisterLottery();   // the gold store, the wheels of new heroes and skins, and the lucky dial
void RegisterShop();
void RegisterRecharge();
void RegisterSeasons();
void RegisterRanks();
void RegisterTeams();
void RegisterTournaments();
void RegisterAchievements();
void RegisterTasks();
void RegisterGames();
void RegisterBets();
void RegisterActivities();
void RegisterActivityScreens();
void RegisterSignin();
void RegisterLogin();
void RegisterLoginScreens();
void RegisterRooms();
void RegisterRoomScreens();
void RegisterSelect();   // the choice of heroes before a battle
void RegisterLoading();
void RegisterCommon();
void RegisterWindows();
void RegisterLobbyMain();
void RegisterFriends();
void RegisterChat();
void RegisterMail();
void RegisterGameRoom();
void RegisterShare();
void RegisterLegion();
void RegisterScoreboard();
void RegisterLobbySettings();
void RegisterButtonLayouts();
void RegisterPrepare();
void RegisterTraining();
void RegisterUnusedLobby();
void RegisterGuide();
void RegisterGuideLobbyTasks();
