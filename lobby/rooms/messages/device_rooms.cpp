/*
 * Handles both ends of the talk about battles on the device. Requests to create or enter a room go
 * to the simulated lobby as its own events, together with the key of the connection they came
 * from. Answers go the other way: they become events for the screens, or a refusal is shown. One
 * table holds the receivers of both directions, so a request and its answer may both pass through
 * here.
 */
#include "protocol/messages/device_rooms.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/ports/offline.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/training/events.h"
#include "net/remote.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/training_rooms.h"

// Battles on the player's own device: trainings, and matches that the lobby leaves to it. A simulated lobby
// replaces the real one there; its side of the messages is here, too.
namespace {
using namespace GameMsg;
namespace Simulated = Ports::SimulateLobbyEventManager;
using Event = Ports::SimulateLobbyEventDefine;

void OnTeachRoomRequest(const TeachRoomCreateRequest& request, const Received& received) {
    using Args = Ports::SimulateLobbyRoomArgs;
    Args room{Args::Create, request.TrainingId, *request.Password, Args::Training, request.InstanceType == 1};
    // The key tells the simulated lobby which connection has asked.
    Simulated::RaiseEvent(Event::SIMULATE_LOBBY_TRAINING_ROOM, received.remote->Key(),
                          EventArg::Record(room));
}

void OnMatchRoomRequest(MatchRoomEnterRequset& room, const Received& received) {
    Simulated::RaiseEvent(Event::SIMULATE_LOBBY_FIRSTMATCH_ROOM, received.remote->Key(), &room);
}

// A missing battle server ends the handling at once, with no result raised. A full room has an
// event of its own in place of the usual refusal; after that, the result is raised for this and
// the remaining codes, success included.
void OnTeachRoom(const TeachRoomCreateResponse& answer) {
    if (answer.Code == TeachRoomCreateResponse::NoBattleServer) return Raise(LobbyEvent::BATTLE_SERVER_DIE);
    if (answer.Code == AnswerCode::NoFreeSeat)
        Raise(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL);
    else
        ShowIfRefused(answer.Code);
    RaiseResult(ELobbyMsgProto::TeachRoomCreate, answer.Code);
}

// Repacks the hero, skin, rune page and skill for the training's selection screen.
void OnHeroSelectData(const TrainingQueryHeroSelectDataResponse& answer) {
    const auto& hero = answer.HeroInfo;
    TraininSelectInfoArgs args{hero.HeroId, hero.SkinId, hero.RunePageId, hero.GeniusSkillId};
    Raise(LevelEventDefine::TRAININGSEL_QUERY_HEROSELECT, args);
}

void OnLocalBattle(LocalBSInfoRecv& answer) {
    GameLogging::Info("Received the local battle's data from the lobby");
    // The listener gets a pointer to the message and has to check the code itself, since nothing
    // is filtered here.
    Raise(LobbyEvent::ROOM_OPEN_LOCAL_BSSERVER, &answer);   // even if it is an error: the room tries again
}

// LocalServerMgr receives these, too, whatever their code.
template <class Answer> void OnSettled(const Answer& answer) { void(ShowIfRefused(answer.Code)); }

constexpr Receiver receivers[] = {
    Receive<LocalBSInfoRecv>().Call<OnLocalBattle>(),
    Receive<MatchRoomEnterRequset>().Call<OnMatchRoomRequest>(),
    Receive<LocalInsSettleResponse>().Call<OnSettled<LocalInsSettleResponse>>(),

    Receive<TeachRoomCreateRequest>().Call<OnTeachRoomRequest>(),
    Receive<TeachRoomCreateResponse>().Call<OnTeachRoom>(),
    Receive<TeachRoomLocalInsSettleResponse>().Call<OnSettled<TeachRoomLocalInsSettleResponse>>(),
    Receive<TrainingQueryHeroSelectDataResponse>().Tip().Call<OnHeroSelectData>(),
    Receive<TrainingConfirmHeroSelectDataResponse>().Tip(),
    Receive<TrainingNotifyStateResponse>().Tip(),
};
}   // namespace

// The span refers to a constant table that lives as long as the program, so it may be kept.
std::span<const Receiver> DeviceRoomReceivers() { return receivers; }
