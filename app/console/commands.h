#pragma once
#include "core/app/scene_type.h"
#include "net/remote_type.h"
#include "platform/diagnostics/console.h"

// All commands that developers can type at the console. The console object has these components.

class PMClientCommands : public ConsoleCommands<PMClientCommands> {   // for the client
public:
    HAS_FIELDS;
    int heroID = 100000, targetID = 200000;   // for trying out skills: who uses them, and on whom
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
    // Selects the hero of a seat in the current room, which must exist.
    static void SelectAI(int seat, int heroId);
};

// Makes the client believe that it has lost this connection; it then reconnects.
void LoseConnection(RemoteType type);
void RegisterConsole();
