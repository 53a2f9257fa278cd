#include "net/unused/net_test_heart_beat.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"
#include "net/battle/events.h"

using namespace GameMsg;

NetTestHeartBeat::NetTestHeartBeat(Remote& remote)
    : CombatHeartBeat(remote), isCollecting_(SettingMgr::Instance().ServerSetting().NetDataCollect) {
    ListenTo<&NetTestHeartBeat::OnStartCollect>(collecting_, this,
                                                LevelEventDefine::Remote_ActionStartNetworkCollect);
}

void NetTestHeartBeat::Dispose() {
    CombatHeartBeat::Dispose();
    collecting_.Clear();
    if (!fps_) return;
    pings_->Dispose();
    icmp_->Dispose();
}

void NetTestHeartBeat::OnBattleStart() {
    if (isCollecting_) {
        fps_ = make<FPSService>();
        pings_ = make<UserPingService>(PingService::RakNet, remote_.Server());
        icmp_ = make<ICMPPingService>(PingService::ICMP, remote_.Server());
        pings_->Start();
        icmp_->Start();
    }
    CombatHeartBeat::OnBattleStart();
}

void NetTestHeartBeat::SendServerPing(std::int64_t now) {
    CombatHeartBeat::SendServerPing(now);
    if (fps_) fps_->lstFPS.push_back({count_, now, int(GameApp::Instance().FPS())});
}

void NetTestHeartBeat::OnHeart(const PingArgs& answer) {
    CombatHeartBeat::OnHeart(answer);
    if (fps_ && answer.deltaTime >= 0)
        pings_->Add({answer.index, answer.sendTime, answer.deltaTime, answer.recvTime});
}

void NetTestHeartBeat::OnBattleEnd() {
    CombatHeartBeat::OnBattleEnd();
    if (!fps_) return;
    pings_->End();
    icmp_->End();
    FPSServiceArgs args{fps_};
    Raise(LevelEventDefine::Remote_HeartBeatInfo_Fps, args);
}
