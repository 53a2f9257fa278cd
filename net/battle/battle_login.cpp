/*
 * Handles the server's side of a battle login and its replies to pings. The functions are reached
 * through the table at the end, by the class of the message. Login steps are answered right here,
 * while the outcome of the token check and the measured pings go on as events to whoever listens.
 */
#include "net/battle/battle_login.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "core/events/ui_event_manager.h"
#include "net/battle/events.h"
#include "net/ping/ping_service.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_login.h"

using namespace GameMsg;

namespace {

void OnUserToken(const MsgUserToken& answer) {
    const bool isAccepted = answer.Action == MsgUserToken::ACTION_OK;
    if (!isAccepted) GameLogging::Info("The battle server rejected the player: {0}", answer.Action);
    Raise(UILogicEventDefine::UILogicEvent_BattleUserToken, isAccepted);
}

// The server assigns the player's id in this battle, and expects it back in the next step.
void OnLoginGS(const MsgLoginGS& step) {
    // BEGIN is answered with STEP_1, and STEP_1 with DONE; other actions get no reply. Sending
    // DONE also makes CombatMsgSenderFilter let other messages through.
    const bool begin = step.Action == MsgLoginGS::ACTION_BEGIN;
    if (!begin && step.Action != MsgLoginGS::ACTION_STEP_1) return;
    if (begin) Ports::SummonerMgr::SetIduser(step.Iduser);
    MsgLoginGS reply;
    reply.Iduser = step.Iduser;
    reply.Action = begin ? MsgLoginGS::ACTION_STEP_1 : MsgLoginGS::ACTION_DONE;
    TellBattle(reply);
    GameLogging::Info("Battle login: step {0} of 2 done", begin ? 1 : 2);
}

// Takes off the time that the reply waited to be processed, so that the frame rate doesn't worsen
// the ping. If it is processed at 1000 after waiting 30 ms, it counts as received at 970.
template <class Ping> PingArgs ToPingArgs(const Ping& ping, const Received& received) {
    const std::int64_t ageMs = SystemTime::Steady() - received.time;
    PingArgs answer = PingArgs::Of(ping.Time, ping.Index, NetTools::GetMillionSecond() - ageMs);
    // Listeners discard negative times, so without this a very fast reply would be lost. Values
    // below -1 stay as they are.
    if (answer.deltaTime == -1) answer.deltaTime = 0;   // both clocks are rounded to milliseconds
    return answer;
}

void OnPing(const MsgPing& ping, const Received& received) {
    PingArgs answer = ToPingArgs(ping, received);
    Raise(UILogicEventDefine::UILogicEvent_Heart, answer);
}

void OnAuxPing(const MsgAuxPing& ping, const Received& received) {
    PingArgs answer = ToPingArgs(ping, received);
    Raise(UILogicEventDefine::UILogicEvent_AuxHeart, answer);
}

void OnDebugInfo(const MsgServerDebugInfo& line) { GameLogging::Info("{0}", line.DebugInfo); }

constexpr Receiver receivers[] = {
    Receive<MsgUserToken>().Call<OnUserToken>(),
    Receive<MsgLoginGS>().Call<OnLoginGS>(),
    Receive<MsgPing>().Call<OnPing>(),
    Receive<MsgAuxPing>().Call<OnAuxPing>(),
    Receive<MsgServerDebugInfo>().Call<OnDebugInfo>(),
};
}   // namespace

std::span<const Receiver> BattleLoginReceivers() { return receivers; }
