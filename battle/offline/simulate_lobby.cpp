/*
 * Runs a small lobby on the device, between the client and a local battle server, over one
 * connection to each. A room request needs a connected battle server with a free node; it yields a
 * room, and ApplyBattle then asks for its battle. OnInsRet answers success with tokens and
 * attributes, after which OnUserTokenAnswer starts the loading and gives the client the address.
 * Exit and end messages remove the room again. The handlers share rooms_ and work on its last
 * element, so a room must be appended before PushTrainingRoom or ApplyBattle is called.
 */
#include "battle/offline/simulate_lobby.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "battle/offline/local_server_mgr.h"
#include "battleserver/line_up.h"
#include "core/assets/resources_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/society.h"
#include "lobby/training/training_item_data.h"
#include "net/remote_parts.h"
#include "net/transport/transporter_tcp.h"
#include "protocol/copy_alike.h"
#include "protocol/limits.h"
#include "protocol/messages/device_rooms.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/rooms.h"
#include "protocol/messages/simulated_lobby_msg_proto.h"
#include "protocol/messages/training_rooms.h"
#include <random>

using namespace GameMsg;
using Event = Ports::SimulateLobbyEventDefine;

// ---- Connections

void SimulateLobbyNetManager::Start() {
    // exchange returns the old value, so a second Start without a Stop in between leaves the open
    // listeners and their ports alone.
    if (std::exchange(running_, true)) return;
    for (Side& side : sides_) side.listener.Open();
}

void SimulateLobbyNetManager::Restart() {
    // Does nothing on a stopped manager, so a restart can't start it by accident. Only connections
    // are renewed; the lobby's rooms and event listeners stay.
    if (!running_) return;
    Stop();
    Start();
}

void SimulateLobbyNetManager::Stop() {
    // Cleared before anything is closed, because OnUpdate tests it before each side and may itself
    // be running further up the call stack.
    running_ = false;
    for (Side& side : sides_) {
        side.listener.Close();
        // The member is emptied before Dispose runs, so code reached from there already finds this
        // side without a connection.
        if (side.remote) std::exchange(side.remote, nullptr)->Dispose();
    }
}

void SimulateLobbyNetManager::OnUpdate(float elapse) {
    for (Side& side : sides_) {
        if (!running_) return;   // a received message may have stopped it
        // This local reference keeps the remote alive during Update, even if a message handled
        // there stops or restarts the manager and clears side.remote.
        if (const Ref<Remote> remote = side.remote) {
            remote->Update(elapse);
            // Remembers that the connection was up at least once. Without this, a remote that is
            // still connecting would count as lost below and be disposed of at once.
            side.connected |= remote->IsConnect(false);
            // The comparison skips a remote that Stop has already removed and disposed of during
            // Update.
            if (side.remote == remote && side.connected && !remote->IsConnect(true)) {
                side.remote = nullptr;
                remote->Dispose();
            }
            // A side with a remote accepts nobody else. After a loss, its listener opens again on
            // the next update.
            continue;
        }
        // Passes the listener's own port, so that a side waiting for a new guest stays on the
        // number that the port getters report.
        side.listener.Open(side.listener.Port());
        auto guest = side.listener.Accept();
        if (!guest) continue;
        // One guest per side is enough; the listener stays closed until this remote is lost.
        side.listener.Close();
        // The flag may still be set from the previous remote, and would make the new one look lost
        // before it has connected.
        side.connected = false;
        side.remote =
            make<Remote>(*RemoteBuilder::Of(side.type), make<TransporterTCP>(std::move(guest->socket)));
        // The guest's key has to be in place before ConnectServer starts using the connection.
        side.remote->SetKey(guest->key);
        side.remote->ConnectServer(make<ServerInfo>(ServerIPort("127.0.0.1", guest->port), false));
    }
}

bool SimulateLobbyNetManager::SendMessage(RemoteInfoType to, int id, const Message& message) {
    return sides_[to].remote && sides_[to].remote->SendMessage(id, message);
}

// ---- The lobby

void SimulateLobby::Init() {
    // Training items come first, because loading the map data goes through them to find the room
    // files.
    TrainingItemDataMgr::Instance().Load();
    SimulateLobbyMapDataMgr::Instance().Load();
    SimulateLobbyGSLoadMgr::Instance().Load();
}

void SimulateLobby::Dispose() {
    // The server stops while the managers are still loaded, since StopServer clears node groups
    // and removes map data. The managers are then unloaded in the reverse order of Init.
    StopServer();
    SimulateLobbyGSLoadMgr::Instance().Unload();
    SimulateLobbyMapDataMgr::Instance().Unload();
    TrainingItemDataMgr::Instance().Unload();
    TSingleton::Dispose();
}

void SimulateLobby::StartServer() {
    // Method is deduced from the bound handler, so one lambda serves all the registrations below.
    const auto listen = [&]<auto Method>(int event, Bound<Method> handler) {
        SimulateLobbyEventManager::Instance().AddListener(event, handler);
    };
    using This = SimulateLobby;
    // Drops the bindings of an earlier start, so that starting twice doesn't handle each event
    // twice.
    whileRunning_.Clear();
    listen(Event::SIMULATE_LOBBY_TRAINING_ROOM, whileRunning_.bind<&This::OnTrainingRoomEvent>(this));
    listen(Event::SIMULATE_LOBBY_FIRSTMATCH_ROOM, whileRunning_.bind<&This::OnFirstMatchRoom>(this));
    listen(Event::SIMULATE_LOBBY_INS_RET, whileRunning_.bind<&This::OnInsRet>(this));
    listen(Event::SIMULATE_LOBBY_USER_TOKEN_RET, whileRunning_.bind<&This::OnUserTokenAnswer>(this));
    listen(Event::SIMULATE_LOBBY_INS_TYPE, whileRunning_.bind<&This::OnRoomInsExit>(this));
    listen(Event::SIMULATE_LOBBY_BATTLE_RESULT, whileRunning_.bind<&This::OnPvpBattleResult>(this));
    listen(Event::SIMULATE_LOBBY_INS_END, whileRunning_.bind<&This::OnRoomInsEnd>(this));
    listen(Event::SIMULATE_LOBBY_GS_LOAD, whileRunning_.bind<&This::OnGameServerLoad>(this));
    // Comes after the registrations, so that no message can arrive before its handler is
    // listening.
    netManager_.Start();
}

void SimulateLobby::StopServer() {
    // Connections go first and handlers second, so nothing can create a room while the rooms are
    // being cleared.
    netManager_.Stop();
    whileRunning_.Clear();
    SimulateLobbyGSLoadMgr::Instance().Clear();
    // rooms_ is emptied before the loop runs. Removing by room ID affects matches, whose map data
    // is stored under that ID; training maps are stored under their training ID and remain for the
    // next room.
    for (const SimulateLobbyRoom& room : std::exchange(rooms_, {}))   // their battles have also ended
        SimulateLobbyMapDataMgr::Instance().RemoveMapData(room.ID);
}

// Load reports are what fills the node list; until the first one arrives, ApplyRemoteGSNode finds
// no free node.
void SimulateLobby::OnGameServerLoad(const EventArg&, const EventArg& argument) {
    if (const auto* const load = argument.As<MsgReportGSLoad>())
        SimulateLobbyGSLoadMgr::Instance().AddGSNodeGroup(*load);
}

// ---- Rooms

namespace {
// One engine, seeded on first use, serves both the room passwords and the seeds for drawing
// heroes.
std::mt19937_64& RandomEngine() {
    static std::mt19937_64 engine(std::random_device{}());
    return engine;
}

std::string GenerateToken() {   // a random UUID
    std::random_device random;
    std::string token;
    for (int i = 0; i < 36; ++i) {
        // Hyphens at these positions split the 36 characters into groups of 8, 4, 4, 4 and 12.
        const bool isHyphen = i == 8 || i == 13 || i == 18 || i == 23;
        // Position 14 holds the UUID version, 4, and position 19 the variant, one of 8, 9, a or b.
        // The other digits are free. Hyphen positions also draw a digit, which is discarded.
        const unsigned digit = i == 14 ? 4 : i == 19 ? 8 + random() % 4 : random() % 16;
        token += isHyphen ? '-' : "0123456789abcdef"[digit];
    }
    return token;
}

// Takes characters 9 to 27: the three middle groups and the first four digits of the last one,
// with their hyphens. For 01234567-89ab-4cde-8f01-23456789abcd this gives 89ab-4cde-8f01-2345. The
// token must have at least 9 characters, or substr throws.
std::string GenerateSession(const std::string& token) { return token.substr(9, 19); }
// Adds 0 to 899999 to 100000, so the password has six digits and no leading zero.
std::string GenerateRoomPsw() { return std::to_string(100000 + RandomEngine()() % 900000); }
}   // namespace

// Returns null, after logging the reason, if no battle can be placed now. The node belongs to the
// load manager and is replaced by the next report of its group, so callers copy what they need
// from it right away.
const SimulateLobby::Gate* SimulateLobby::ApplyRemoteGSNode() const {
    if (!netManager_.GetRemote(SimulateLobbyNetManager::Battle)) {
        GameLogging::Error("The local lobby has no battle server connection");
        return nullptr;
    }
    const Gate* const gate = SimulateLobbyGSLoadMgr::Instance().GetFreeGSNode();
    if (!gate) GameLogging::Error("The local battle server has no free node");
    return gate;
}

void SimulateLobby::OnTrainingRoomEvent(const EventArg&, const EventArg& argument) {
    const auto* const request = argument.As<Ports::SimulateLobbyRoomArgs>();
    if (!request) return;
    const SimulateLobbyMapData* const map =
        SimulateLobbyMapDataMgr::Instance().GetMapDataById(request->InstanceID);
    const Gate* const gate = ApplyRemoteGSNode();
    // Logged only if there is a gate, as ApplyRemoteGSNode has already logged the other case.
    if (gate && !map) GameLogging::Error("The local lobby has no map {0}", request->InstanceID);
    TeachRoomCreateResponse answer;
    answer.Code = gate && map ? 0 : TeachRoomCreateResponse::NoBattleServer;
    SendToClient(answer);
    // A refusal ends the request here. On success, OnAnswered waits until OnUserTokenAnswer has
    // sent the battle address.
    if (answer.Code) return LocalServerMgr::Instance().OnAnswered();
    // The room ID is the current second, raised until it is unique: if 1000 and 1001 are taken,
    // the new room gets 1002.
    std::int64_t id = SystemTime::UtcSeconds();
    while (std::ranges::count(rooms_, id, &SimulateLobbyRoom::ID)) ++id;
    // The map is passed by value, so heroes and player data written into the room don't change the
    // stored training map.
    CreateLobbyRoom(id, *gate, *map, GenerateToken());
    PushTrainingRoom();
    ApplyBattle(request->IsGuide);
}

// The lobby delegates a room, with everything about its members that the battle needs.
void SimulateLobby::OnFirstMatchRoom(const EventArg&, const EventArg& argument) {
    const auto* const request = argument.As<MatchRoomEnterRequset>();
    SimulateLobbyMapDataMgr& maps = SimulateLobbyMapDataMgr::Instance();
    // The map data is stored under the room's ID until the room goes, which is how a repeated
    // request is recognized. A request that fails below for want of a node stores nothing and can
    // be sent again.
    if (!request || maps.HasMapData(request->RoomInfo.RoomId)) return;   // repeated request
    const Gate* const gate = ApplyRemoteGSNode();
    if (!gate) return;
    const auto& info = request->RoomInfo;
    SimulateLobbyMapData map;
    CopyAlike(map, info);
    map.id = info.RoomId;
    map.roomType = 0;
    const std::string token = GenerateToken();
    for (const auto& member : info.RoomersInfo) {
        Roomer& roomer = map.roomersInfo.emplace_back();
        RoomerInfo& roomerInfo = roomer.roomerInfo;
        const auto& user = member.UserInfo;
        roomer.isAi = member.IsAi;
        CopyAlike(roomerInfo, member.RoomerInfo);
        // Every member of a match gets the same token, while in a training room it is written to
        // the player's seat.
        roomerInfo.token = token;
        roomerInfo.skinId = user.SkinId;
        // The request gives only the skin, so the hero is derived from it. If this yields 0,
        // CreateLobbyRoom has a hero drawn.
        roomerInfo.heroId = ActorOfSkin(user.SkinId);
        roomerInfo.eyeSkinId = user.EyeSkinId;
        roomerInfo.geniusSkillId = user.TalentSkillType;
        roomerInfo.passiveSkillType = user.PassiveSkillType;
        // The new member is already in the list, so size 1 means the first one. It gets type 0;
        // the others get their AI strategy, with which the battle server plays them.
        roomerInfo.playerType = map.roomersInfo.size() == 1 ? 0 : user.BaseInfo.AiStrategyType;
        roomerInfo.flag = user.BaseInfo.Flag;
        roomerInfo.mastary = user.BaseInfo.HeroMastery;
        roomerInfo.score = roomerInfo.swapPosState = roomerInfo.auth = roomerInfo.sex = 0;
        CopyAlike(roomerInfo.petInfo, user.PetInfo);
        CopyAlike(roomerInfo.runeInfo, user.Rune);
    }
    // The stored map is a copy made before heroes and player data are filled in, because the
    // original is moved into the room below.
    maps.AddMapData(map);
    CreateLobbyRoom(map.id, *gate, std::move(map), token);
    ApplyBattle(true);
}

void SimulateLobby::CreateLobbyRoom(std::int64_t id, const Gate& gate, SimulateLobbyMapData map,
                                    const std::string& token) {
    // The reference stays valid only while rooms_ doesn't grow or shrink, so nothing called below
    // may add or remove rooms.
    SimulateLobbyRoom& room = rooms_.emplace_back();
    room.ID = id;
    room.token = token;
    room.session = GenerateSession(token);
    // A password set in the map wins over a generated one.
    room.Password = map.password.empty() ? GenerateRoomPsw() : map.password;
    room.ip = *gate.SzGateIP;
    room.port = gate.UsGatePort;
    room.map = std::move(map);
    // One member with hero 0 is enough to start the draw. It runs before the player's data is
    // written, because it also names the members it fills, and the player's real name must replace
    // such a name.
    if (std::ranges::count(room.map.roomersInfo, 0,
                           [](const Roomer& each) { return each.roomerInfo.heroId; }))
        ChooseComputerHeroes(room.map);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    Roomer* const seat = room.map.Player();
    // Without a human seat or a loaded player, the room stays usable but keeps the identities from
    // its map.
    if (!seat || !player) return;
    RoomerInfo& roomerInfo = seat->roomerInfo;
    roomerInfo.token = token;
    roomerInfo.uid = player->InstanceID();
    roomerInfo.name = player->SummonerInfo->Name;
    roomerInfo.level = player->SummonerInfo->Level;
    roomerInfo.vipLev = player->SummonerInfo->VipLevel;
    roomerInfo.headFrame = player->SummonerInfo->HeadBox;
    roomerInfo.ladderLevel = player->SummonerInfo->LadderLevel;
    if (const Ref<SocietyInfo> society = SocietyMgr::Instance().Player()) {
        roomerInfo.auth = int(society->Type);
        roomerInfo.sex = int(society->Nameplate.Sex);
    }
}

// Selects heroes for computer players if the room's file doesn't specify them.
void SimulateLobby::ChooseComputerHeroes(SimulateLobbyMapData& map) {
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal("configs/Battle/world.json");
    // Without the content file the missing heroes stay 0.
    if (!text) return;
    const Combat::Content content = Combat::Content::Read(*text);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const std::string playersName = player ? player->SummonerInfo->Name : "";
    Random random{RandomEngine()()};
    std::vector<int> taken, sides[2];
    // The player's name is reserved from the start, so it counts as used even if the player's seat
    // has another name in the map.
    std::vector<std::string> names{playersName};
    // Records a filled seat, so that later draws know the heroes already taken, those on the same
    // side and the names in use. Index 1 holds camp 1, index 0 any other camp.
    const auto seat = [&](const RoomerInfo& roomerInfo) {
        taken.push_back(roomerInfo.heroId);
        sides[roomerInfo.camp == 1].push_back(roomerInfo.heroId);
        names.push_back(roomerInfo.name);
    };
    // Fixed heroes are recorded in a pass of their own. In a single pass, a draw for the first
    // seat wouldn't know the hero fixed for the last one.
    for (const Roomer& roomer : map.roomersInfo)
        if (roomer.roomerInfo.heroId) seat(roomer.roomerInfo);
    for (Roomer& roomer : map.roomersInfo) {
        RoomerInfo& roomerInfo = roomer.roomerInfo;
        if (roomerInfo.heroId) continue;
        const Combat::DrawnHero drawn = Combat::DrawHero(content, taken, sides[roomerInfo.camp == 1], random);
        roomerInfo.heroId = drawn.hero;
        roomerInfo.skinId = DefaultSkin(drawn.hero);
        roomerInfo.geniusSkillId = drawn.talent;
        roomerInfo.name = Combat::DrawName(content, names, playersName, random);
        // Each drawn hero counts for the next draw too.
        seat(roomerInfo);
    }
}

// In the format that the client expects from the real lobby.
void SimulateLobby::PushTrainingRoom() {
    // Needs a current room, which the caller has just created.
    const SimulateLobbyRoom& room = *GetFocusRoom();
    EnterRoomResponse push;
    auto& info = push.RoomInfo;
    CopyAlike(info, room.map);
    // Set after CopyAlike, since a training room's map still carries the training ID and the
    // client must see the room's own.
    info.RoomId = room.ID;
    info.Password = room.Password;
    info.Roomsid = "localServer";
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    info.MasterName = player ? player->SummonerInfo->Name : "";
    for (const Roomer& roomer : room.map.roomersInfo) {
        auto& member = info.RoomersInfo.emplace_back();
        member.IsAi = roomer.isAi;
        CopyAlike(member.RoomerInfo, roomer.roomerInfo);
        member.RoomerInfo.PetId = roomer.roomerInfo.petInfo.typeId;
        member.RoomerInfo.SpRoomerId = "";
        // Only the player's own entry gets the values below; the player is recognized by the uid
        // that CreateLobbyRoom wrote.
        if (!player || roomer.roomerInfo.uid != player->InstanceID()) continue;
        const SummonerInfo& summoner = *player->SummonerInfo;   // the client takes these values over
        member.RoomerInfo.LookFace = summoner.LookFace;
        member.RoomerInfo.CpTitle = summoner.CpTitle;
        member.RoomerInfo.LadderStatusFlag = summoner.LadderStatusFlag;
        member.RoomerInfo.Score = summoner.Score;
        member.RoomerInfo.Reputation = summoner.ReputationScore;
        member.RoomerInfo.Praise = summoner.ClickGoodNum;
    }
    push.BattleInfo.Token = push.BattleInfo.GateIp = "";
    SendToClient(push);
}

void SimulateLobby::PushRoomExit(MobaRoom::ExitReason reason) {
    const SimulateLobbyRoom* const room = GetFocusRoom();
    if (!room) return;
    GameMsg::PushRoomExit push;
    push.Code = reason;
    push.RoomId = room->ID;
    // The ID is read and the push filled before pop_back, which destroys the room that the pointer
    // refers to.
    SimulateLobbyMapDataMgr::Instance().RemoveMapData(room->ID);
    rooms_.pop_back();
    SendToClient(push);
}

// ---- Battles

void SimulateLobby::ApplyBattle(bool isGuide) {
    // Needs a current room, as PushTrainingRoom does. The battle is known to the battle server by
    // the room's ID, by which later messages find the room.
    const SimulateLobbyRoom& room = *GetFocusRoom();
    MsgPSApplyIns request;
    request.IdPSBattle = std::uint64_t(room.ID);
    request.UnInsType = std::uint32_t(room.map.instanceType);
    request.SzSession = room.session;
    request.UsPSFlag = isGuide ? 3 : 4;
    request.UsAmount = std::int16_t(room.map.roomersInfo.size());
    for (const Roomer& roomer : room.map.roomersInfo) {
        const RoomerInfo& roomerInfo = roomer.roomerInfo;
        auto& user = request.AUserInfo.emplace_back();
        CopyAlike(user, roomerInfo);
        // A negative camp means that the map leaves it open: the first seatsPerCamp members then
        // get camp 1 and the rest camp 0. The size already includes this user.
        user.UcCamp =
            std::uint8_t(roomerInfo.camp >= 0 ? roomerInfo.camp : request.AUserInfo.size() <= seatsPerCamp);
        // In a match, only the player is on this device.
        user.UcPlayerAIType = std::uint8_t(roomer.isAi && !roomerInfo.playerType ? 1 : roomerInfo.playerType);
        user.UnHeroMastery = std::uint32_t(roomerInfo.mastary);
        user.UcVipLevel = std::uint8_t(roomerInfo.vipLev);
        user.SzUserId = roomerInfo.uid;
    }
    SendToBattle(request);
}

void SimulateLobby::OnInsRet(const EventArg&, const EventArg& argument) {
    const auto* const answer = argument.As<MsgPSApplyInsRet>();
    if (answer)
        GameLogging::Info("The local battle server answered the battle request: {0}", int(answer->UsResult));
    if (!answer || answer->UsResult != MsgPSApplyInsRet::PS_APPLY_INS_RET_SUCCESS) return;
    // The tokens are for the room created last.
    const SimulateLobbyRoom* const room = GetFocusRoom();
    if (!room) return GameLogging::Error("The battle is ready, but its room no longer exists");
    const std::vector<Roomer>& roomers = room->map.roomersInfo;
    MsgPSUserToken tokens;
    tokens.IdPSBattle = std::uint64_t(room->ID);
    tokens.UsCount = std::int16_t(roomers.size());
    for (const Roomer& roomer : roomers) {
        auto& user = tokens.PTokenInfo.emplace_back();
        user.SzUserID = roomer.roomerInfo.uid;
        user.SzToken = roomer.roomerInfo.token;
    }
    // Tokens go out before the attributes; the answer to them leads on to OnUserTokenAnswer.
    SendToBattle(tokens);
    constexpr std::size_t playersPerMessage = 5;
    // Attributes are split into messages of up to five players: ten members make two messages,
    // seven make one of five and one of two, and an empty room makes none.
    for (std::size_t from = 0; from < roomers.size(); from += playersPerMessage) {
        MsgPSUserAttrib message;
        for (std::size_t i = from; i < std::min(from + playersPerMessage, roomers.size()); ++i) {
            const RoomerInfo& roomerInfo = roomers[i].roomerInfo;
            auto& user = message.AUserAttrib.emplace_back();
            CopyAlike(user, roomerInfo.runeInfo);
            user.UsMagicArmorThroughIns = std::int16_t(roomerInfo.runeInfo.magicArmorThroughInc);
            user.SzUserId = roomerInfo.uid;
            user.UnSkinId = std::uint32_t(roomerInfo.skinId);
            user.UnTalentSkillType = std::uint32_t(roomerInfo.geniusSkillId);
            user.UnEyeSkinId = std::uint32_t(roomerInfo.eyeSkinId);
            user.UnPassiveSkillTypes.assign(roomerInfo.passiveSkillType.begin(),
                                            roomerInfo.passiveSkillType.end());
            user.UsPassiveSkillTypeCount = std::int16_t(roomerInfo.passiveSkillType.size());
            auto& pet = user.StPetInfo.emplace_back();
            CopyAlike(pet, roomerInfo.petInfo);
            pet.UnType = std::uint32_t(roomerInfo.petInfo.typeId);
        }
        message.UsCount = std::int16_t(message.AUserAttrib.size());
        SendToBattle(message);
    }
}

void SimulateLobby::OnUserTokenAnswer(const EventArg&, const EventArg& argument) {
    const auto* const answer = argument.As<MsgPSUserTokenRet>();
    if (answer) GameLogging::Info("The local battle server answered the player's token: {0}", answer->UsRes);
    if (!answer || answer->UsRes != 0) return;
    const SimulateLobbyRoom* const room = GetFocusRoom();
    if (!room) return GameLogging::Error("The player may enter the battle, but its room no longer exists");
    MsgPSInsAction begin;
    begin.IdPSBattle = std::uint64_t(room->ID);
    begin.UsActionType = MsgPSInsAction::ACTION_TYPE_ALL_USER_START_LOADING;
    // The battle server is told to begin loading before the client learns where to connect.
    SendToBattle(begin);
    RoomEnterBsResponse response;
    response.RoomId = room->ID;
    response.GateIp = room->ip;
    response.GatePort = room->port;
    response.Token = room->token;
    SendToClient(response);
    // Ends the request that began with the room, now that the client has everything it needs to
    // enter.
    LocalServerMgr::Instance().OnAnswered();
}

bool SimulateLobby::IsCurrentBattle(std::uint64_t battle) {
    const SimulateLobbyRoom* const room = GetFocusRoom();
    if (room && std::uint64_t(room->ID) == battle) return true;
    // A room that isn't the last one can remain when a newer room was created over it. Its first
    // late message removes it here; the last room stays last, but pointers into rooms_ become
    // invalid.
    std::erase_if(rooms_, [=](const SimulateLobbyRoom& each) { return std::uint64_t(each.ID) == battle; });
    return false;
}

void SimulateLobby::OnRoomInsExit(const EventArg&, const EventArg& argument) {
    const auto* const message = argument.As<MsgPSInsAction>();
    if (!message || !IsCurrentBattle(message->IdPSBattle)) return;
    GameLogging::Info("The local battle server reports battle action {0}", int(message->UsActionType));
    // Other actions are only logged and leave the room as it is.
    if (message->UsActionType == MsgPSInsAction::ACTION_TYPE_USER_EXIT_INS_CLOSE)
        PushRoomExit(MobaRoom::ExitReason::USER_EXIT);
}

// ---- End of a battle

void SimulateLobby::OnPvpBattleResult(const EventArg&, const EventArg& argument) {
    const auto* const message = argument.As<MsgPSPvpBattleResult>();
    if (!message || !IsCurrentBattle(message->IdPSBattle)) return;
    constexpr std::size_t maxResults = 10;
    // Results collect here over several messages until OnRoomInsEnd takes them. With 6 held and 5
    // more arriving, four are added and the fifth is dropped with an error.
    auto& results = battleResultInfo_.Results;
    for (const auto& info : message->StInfo) {
        if (results.size() >= maxResults)
            return GameLogging::Error("A battle has more than {0} results; ignoring the rest",
                                      results.size());
        auto& result = results.emplace_back();
        CopyAlike(result, info);
        // These fields have other names or types in the two messages, so they are set by hand
        // after CopyAlike.
        result.DestroyBuildNum = info.UcDestroyBuild;
        result.UserId = info.SzPSID;
        result.ItemType.assign(info.AItemType.begin(), info.AItemType.end());
    }
}

void SimulateLobby::OnRoomInsEnd(const EventArg&, const EventArg& argument) {
    const auto* const end = argument.As<MsgPSPvpInsEnd>();
    if (!end || !IsCurrentBattle(end->IdPSBattle)) return;
    // Only rooms whose map sets localBs to 1 are settled with the real lobby. This has to precede
    // PushRoomExit, which destroys the room.
    if (const SimulateLobbyRoom* const room = GetFocusRoom(); room && room->map.localBs == 1) {
        const Ref<LocalInsSettleRequest> settlement = make<LocalInsSettleRequest>();
        settlement->BattleId = std::int64_t(end->IdPSBattle);
        settlement->Signature = "";
        CopyAlike(settlement->InsEndInfo, end->StPSInsEndInfo);
        // Copied into the command, so that clearing the collected results below doesn't affect it.
        settlement->Results = battleResultInfo_.Results;
        LocalServerMgr::Instance().AddLSCommand(ELobbyMsgProto::LadderLocalInsSettle, settlement);
    }
    PushRoomExit(MobaRoom::ExitReason::BATTLE_END);
    battleResultInfo_.Results.clear();
}
