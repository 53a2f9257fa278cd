/*
 * Pings the battle server every two seconds during a battle and raises the measured time as an
 * event for the display. Replies come in through OnAnswer, which records them and calls the
 * virtual OnHeart; the subclass extends that to send each result back to the server. PingMgr's
 * DicSendPing is shared state: it holds the pings sent since the last reply or start.
 */
#include "net/battle/combat_heart_beat.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/listen.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "core/start/game_app.h"
#include "net/battle/events.h"
#include "net/http_helper.h"
#include "net/ports.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_login.h"

using namespace GameMsg;

CombatHeartBeat::CombatHeartBeat(Remote& remote) : remote_(remote) {
    ListenTo<&CombatHeartBeat::OnAnswer>(listening_, this, UILogicEventDefine::UILogicEvent_Heart);
    ListenTo<&CombatHeartBeat::OnInsStart>(listening_, this, UILogicEventDefine::UILogicEvent_Ins_Start);
    ListenTo<&CombatHeartBeat::OnReconnectInsStart>(listening_, this,
                                                    UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
    ListenTo<&CombatHeartBeat::OnInsEnd>(listening_, this, LevelEventDefine::BATTLE_INS_END);
}

void CombatHeartBeat::Dispose() {
    run_ = false;
    listening_.Clear();
}

// Only a new battle restarts the numbering. A reconnect calls Start directly, so after ping 40 it
// goes on with 41.
void CombatHeartBeat::OnBattleStart() {
    count_ = 0;
    Start();
}

void CombatHeartBeat::Start() {
    run_ = true;
    interval_ = Rate;
    // Pings from before the start no longer count as unanswered. This must come before the new
    // ping, which adds its own entry.
    PingMgr::Instance().DicSendPing.clear();
    SendServerPing(NetTools::GetMillionSecond());
}

// Listeners are told that pings have ended; Dispose stops without this event.
void CombatHeartBeat::Stop() {
    run_ = false;
    Raise(UILogicEventDefine::UILogicEvent_PingStop);
}

void CombatHeartBeat::OnUpdate(float elapse) {
    if (!run_ || (interval_ -= elapse) > 0) return;
    interval_ = Rate;
    SendServerPing(NetTools::GetMillionSecond());
}

void CombatHeartBeat::SendServerPing(std::int64_t now) {
    MsgPing ping;
    ping.Action = MsgPing::actionCalcPing;
    ping.IdUser = Ports::SummonerMgr::Iduser();
    ping.Time = PingArgs::Time(now);
    ping.Index = std::uint32_t(++count_);
    remote_.SendMessage(ping);
    // The entry has the time from which the message's own was made, so both refer to the same
    // moment.
    PingMgr::Instance().DicSendPing[count_] = now;
    Ports::RecordHelper::RecCombatHeart(HeartBeatType::OnSend, {.index = count_, .sendTime = now});
}

void CombatHeartBeat::OnAnswer(const PingArgs& answer) {
    // Recorded before any check, so the record also has replies with a negative time, which
    // OnHeart doesn't show.
    Ports::RecordHelper::RecCombatHeart(HeartBeatType::OnHeart, answer);
    OnHeart(answer);
}

void CombatHeartBeat::OnHeart(const PingArgs& answer) {
    PingMgr::Instance().DicSendPing.clear();   // one reply shows that the connection works again
    if (answer.deltaTime < 0) return;
    PingArgs ping{.deltaTime = answer.deltaTime};
    Raise(UILogicEventDefine::UILogicEvent_Ping, ping);
}

// The page is fetched in the background. A first report sent before it has answered, or after it
// failed, carries the default 127.0.0.1.
NetCollectHeartBeat::NetCollectHeartBeat(Remote& remote) : CombatHeartBeat(remote) {
    // This setting is the address of a page that returns the caller's public address.
    if (const std::string page = PrefsDataManager::ReadString("PublicAddressPage"); !page.empty())
        HttpHelper::Get(page)->OnDone.Add(bind<&NetCollectHeartBeat::OnAddress>(this));
}

void NetCollectHeartBeat::OnAddress(WebTask& task) {
    if (task.Failed()) return;
    ip_ = task.Body();
    GameLogging::Info("The player's public address is {0}", ip_);   // needed for every problem report
}

void NetCollectHeartBeat::OnHeart(const PingArgs& answer) {
    CombatHeartBeat::OnHeart(answer);
    // A reply that arrives after the battle's end is not reported. Neither is a time of 0, though
    // the base class does show it.
    if (!run_ || answer.deltaTime <= 0) return;
    MsgClientNetReport report;
    report.Num = std::uint32_t(answer.index);
    report.UdpTime = std::uint32_t(answer.deltaTime);
    report.Fps = std::uint32_t(GameApp::Instance().TargetFrameRate());
    // The flag is never set again, so a later battle with the same object doesn't repeat the
    // description of the device.
    if (std::exchange(first_, false)) {
        report.Model = Ports::Device::GetDeviceName();
        report.Version = Ports::Device::GetOSVersion();
        report.Ip = ip_;
    }
    TellBattle(report);
}
