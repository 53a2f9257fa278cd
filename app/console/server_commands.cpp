/*
 * Defines the commands that are carried out by the battle server or the lobby, and registers all
 * console components. Commands with a free text go through PM or Send, which pass on a name and
 * its arguments; SelectAI builds a typed request from the current room instead. LoseConnection
 * sends nothing: it raises the event that starts the client's reconnecting. RegisterConsole ties
 * it together, as the components that it registers hand out the tables.
 */
#include "battle/world/server_commands.h"
#include "app/console/commands.h"
#include "base/text.h"
#include "core/events/game_event_manager.h"
#include "engine/template.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "net/connect_status.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "platform/diagnostics/debug_console.h"
#include "protocol/messages/developer_commands.h"
#include "protocol/messages/room_requests.h"

FIELDS(PMClientCommands, FIELD(heroID), FIELD(targetID), FIELD(skill0ID), FIELD(skill1ID))

void PMLobbyServerCommands::PMCommand(const std::string& pmCmd) {
    // The member pointer names both the request type and the one field that receives the text.
    TellLobby<&GameMsg::PmCommandRequest::PmCmd>(pmCmd);
}

// The room's id, type and section are read from the client's current room, so the caller gives
// only seat and hero. Without a room it throws before anything is sent.
void PMLobbyServerCommands::SelectAI(int seat, int heroId) {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) throw std::invalid_argument("the player isn't in a room");
    GameMsg::SelectAIRequset request;
    request.RoomId = room->RoomInfo->Id;
    request.Type = GameMsg::GameType(std::uint8_t(room->RoomInfo->InstanceType));
    request.Section = std::uint8_t(room->RoomInfo->Section);
    request.Pos = seat;
    request.HeroId = heroId;
    TellLobby(request);
}

// Makes the client believe that it has lost this connection.
void LoseConnection(RemoteType type) {
    // Checked first, because the status below is made for an existing remote.
    if (!NetManager::Instance().GetRemote(type)) throw std::invalid_argument("no such connection");
    // Only the event says that the connection failed; nothing here closes it. LobbyBreak, in
    // contrast, really disconnects.
    ReconnectRemoteArgs args{.status =
                                 make<RemoteConnectStatus>(NetManager::Instance().GetRemote(type),
                                                           StatusChange{ConnectStatus::ConnectFail,
                                                                        SocketErrorType::ConnectionUnknown})};
    Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, args);
}

namespace {
// The lobby gets a text like " awardHero 1001 1".
void Send(const std::string& name, std::string args) {
    // Commas become spaces, so "1001,1" for awardHero arrives as " awardHero 1001 1". The
    // arguments are taken by value because they are changed in place.
    std::ranges::replace(args, ',', ' ');
    PMLobbyServerCommands::PMCommand(Format(" {0} {1}", name, args));
}

// Command names that belong to the PM row below, which refers to this array.
constexpr const char* ofBattle[] = {"wtf",
                                    "whosyourdaddy",
                                    "uplevel",
                                    "money",
                                    "win",
                                    "mana",
                                    "fly",
                                    "salary",
                                    "life",
                                    "setbattletime",
                                    "roleinfo",
                                    "fulllevel_all",
                                    "whosyourdaddy_all",
                                    "wtf_all",
                                    "ai_together",
                                    "basespeed",
                                    "setbattleflag"};
// The arguments are optional: "PM win" passes on an empty text.
const ConsoleCommand battleCommands[] = {
    {"PM", "commandName args", "sends a command to the battle server: PM uplevel 5",
     [](std::string name, std::optional<std::string> args) { PMHelper::PM(name, args.value_or("")); },
     ofBattle},
};

constexpr const char* ofLobby[] = {
    "awardAllHeroes", "awardMoney",    "awardEmoney",       "setVipLev",       "awardExp",
    "addItemByType",  "delItemByType", "addItem",           "delItem",         "calcladderscore",
    "awardHero",      "awardSkin",     "addRuneByType",     "sendSystemEmail", "setVirMatchTimes",
    "setAuth",        "delMyself",     "unlockGeneralCamp", "setRoleInfo",     "pmStartSchedule"};
// SendPropEmial with id 5 becomes " sendSystemEmail 123 123 3 5 1", as Send replaces the commas.
const ConsoleCommand lobbyCommands[] = {
    {"LobbyPM", "commandName args", "sends a command to the lobby: LobbyPM awardMoney 5000",
     [](std::string name, std::optional<std::string> args) { Send(name, args.value_or("")); }, ofLobby},
    {"SuperMode", "", "grants plenty of everything",
     [] {
         for (const char* command : {"awardMoney 99999999", "awardEmoney 99999999", "awardExp 999999",
                                     "setVipLev 99", "awardAllHeroes"})
             PMLobbyServerCommands::PMCommand(command);
     }},
    {"SelectAI", "args", "puts a computer-controlled hero in a seat: SelectAI 3,1004",
     [](std::optional<std::string> args) {
         // Absent arguments count as an empty text, which then fails in number() like any other
         // incomplete input.
         const std::vector<std::string> parts = Split(args.value_or(""), ",");
         // Reads part i. A part that is absent or isn't a number leads to the same exception, and
         // the index is compared with the size before parts[i] is used.
         const auto number = [&](std::size_t i) {
             const auto value = i < parts.size() ? ParseNumber<int>(parts[i]) : std::nullopt;
             return value ? *value : throw std::invalid_argument("expected a seat and a hero, like 3,1004");
         };
         // Both numbers are parsed before SelectAI runs, so "3" or "3,x" sends no request.
         // "3,1004" gives seat 3 and hero 1004.
         const int seat = number(0);
         PMLobbyServerCommands::SelectAI(seat, number(1));
     }},
    {"SendPropEmial", "id", "sends the player a letter with an item",
     [](int id) { Send("sendSystemEmail", Format("123,123,3,{0},1", id)); }},
    {"LobbyBreak", "", "closes the lobby connection",
     [] { NetManager::Instance().DisconnectServer(RemoteType::LOBBY); }},
    {"LobbyReConnect", "", "simulates a lost lobby connection", [] { LoseConnection(RemoteType::LOBBY); }},
};
}   // namespace

std::vector<std::span<const ConsoleCommand>> PMServerCommands::Tables() { return {battleCommands}; }
std::vector<std::span<const ConsoleCommand>> PMLobbyServerCommands::Tables() { return {lobbyCommands}; }

// Call this to make the commands of all three components available; a new component has to be
// added to the list here.
void RegisterConsole() {
    RegisterDiagnostics();
    RegisterComponents<PMClientCommands, PMServerCommands, PMLobbyServerCommands>();
}
