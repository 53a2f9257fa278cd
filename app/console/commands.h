#pragma once
#include "core/app/scene_type.h"
#include "net/remote_type.h"
#include "platform/diagnostics/console.h"

// Everything that developers can type at the console; its object brings these with it.

class PMClientCommands : public ConsoleCommands<PMClientCommands> {   // for the client
public:
    HAS_FIELDS;
    int heroID = 100000, targetID = 200000;   // for trying a skill: who uses it, and on whom
    int skill0ID = 150011, skill1ID = 261000;

    using Table = std::span<const ConsoleCommand>;
    static void EnterTrainingRoom(SceneType battleType);   // on this device
    static Table Switches(), Battle(), Lobby(), Device();
    static std::vector<Table> Tables() { return {Switches(), Battle(), Lobby(), Device()}; }
};

class PMServerCommands : public ConsoleCommands<PMServerCommands> {   // for the battle server
public:
    static std::vector<std::span<const ConsoleCommand>> Tables();
};

class PMLobbyServerCommands : public ConsoleCommands<PMLobbyServerCommands> {   // for the lobby
public:
    static std::vector<std::span<const ConsoleCommand>> Tables();
    static void PMCommand(const std::string& pmCmd);
    // Chooses for a seat of the current room, which has to be there.
    static void SelectAI(int pos, int heroId);
};

void LoseConnection(RemoteType type);   // the client hears that it has, and gets it back
void RegisterConsole();
