/*
 * Sends numbered pings at a fixed rate and passes the answers, which arrive as events, to a ping
 * service. OnUpdate counts down to the next ping, the hook OnSent runs after each one, and
 * IsCounted decides which answers enter the series. One subclass follows the start and end of a
 * battle; the other ends its own run and raises a rating of the connection.
 */
#include "net/battle/aux_heart_beat.h"
#include "core/events/listen.h"
#include "core/settings/events.h"
#include "net/battle/events.h"
#include "net/ping/events.h"
#include "protocol/messages/battle_login.h"
#include "protocol/messages/battle_msg_proto.h"

using namespace GameMsg;

AuxPings::AuxPings(Remote& remote, float rate, const Ref<PingService>& service)
    : remote_(remote), service_(service), rate_(rate) {
    ListenTo<&AuxPings::OnAnswer>(listening_, this, UILogicEventDefine::UILogicEvent_AuxHeart);
}

// Clears the flag directly instead of calling Stop, which would make a running network test raise
// a result.
void AuxPings::Dispose() {
    listening_.Clear();
    run_ = false;
    service_->Dispose();
}

void AuxPings::Start() {
    interval_ = rate_;
    run_ = true;
    SendServerPing();
}

void AuxPings::OnUpdate(float elapse) {
    if (!run_ || (interval_ -= elapse) >= 0) return;
    // The countdown restarts in full, so a long frame causes one ping and not a burst to catch up.
    interval_ = rate_;
    SendServerPing();
}

void AuxPings::SendServerPing() {
    MsgAuxPing ping;
    ping.Time = PingArgs::Time(NetTools::GetMillionSecond());
    ping.Index = std::uint32_t(++count_);
    remote_.SendMessage(ping);
    OnSent();
}

void AuxPings::OnAnswer(const PingArgs& answer) {
    if (IsCounted(answer)) service_->Add({answer.index, answer.sendTime, answer.deltaTime, answer.recvTime});
}

AuxHeartBeat::AuxHeartBeat(Remote& remote) : AuxPings(remote, 2, make<UserPingService>(PingService::SysUDP)) {
    ListenTo<&AuxHeartBeat::OnBattleStart>(listening_, this, UILogicEventDefine::UILogicEvent_Ins_Start);
    ListenTo<&AuxHeartBeat::OnReconnectInsStart>(listening_, this,
                                                 UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
    ListenTo<&AuxHeartBeat::OnBattleEnd>(listening_, this, LevelEventDefine::BATTLE_INS_END);
}

void AuxHeartBeat::OnBattleStart() {
    service_->ServerInfo = remote_.Server();
    service_->Start();
    Start();
}

void AuxHeartBeat::OnBattleEnd() {
    run_ = false;
    service_->End();
}

NetTestPingHeartBeat::NetTestPingHeartBeat(Remote& remote)
    : AuxPings(remote, 0.05f, make<PingService>(PingService::SysUDP)) {
    ListenTo<&NetTestPingHeartBeat::OnPingStart>(listening_, this, NetDetectEventDefine::NetDetectPingStart);
}

// The series and the count must be reset before Start, because Start sends ping 1 at once.
void NetTestPingHeartBeat::OnPingStart() {
    service_->ServerInfo = remote_.Server();
    service_->Clear();
    service_->Start();
    count_ = 0;
    Start();
}

void NetTestPingHeartBeat::OnSent() {
    if (count_ > 100) Stop();   // the last ping only gives the others time to be answered
}

// Answers that took ten seconds or longer are left out and so count as lost.
bool NetTestPingHeartBeat::IsCounted(const PingArgs& answer) const {
    constexpr int maxDelayMs = 10'000;
    return answer.deltaTime >= 0 && answer.deltaTime < maxDelayMs;
}

void NetTestPingHeartBeat::Stop() {
    // The exchange makes each run report once, however often Stop is called.
    if (std::exchange(run_, false)) Report();
}

void NetTestPingHeartBeat::Report() {
    // This stays the result if no ping was answered: an error with both levels 0, for unknown.
    NetDetectArgs result{.action = NetDetectArgs::Error, .type = NetDetectArgs::Game};
    if (auto pings = service_->LstPing(); !pings.empty()) {
        std::ranges::sort(pings, {}, &PingParam::deltaTime);
        result.action = NetDetectArgs::DetectDone;
        result.avePing = PingServiceHelper::AvePing(pings);
        result.maxPing = PingServiceHelper::MaxDelay(pings);
        result.minPing = pings.front().deltaTime;
        // The loss is taken from 100, not 101: the report is made as soon as ping 101 is sent,
        // before its answer can arrive.
        result.packetLose = PingServiceHelper::Loss(int(pings.size()), 100);
        result.suggestPingLevel = NetTools::GetGameSuggestLevel(result.maxPing);
        result.suggestPacketLevel = NetTools::GetPacketLevel(result.packetLose);
    }
    Raise(NetDetectEventDefine::NetDetect_Result, result);
}
