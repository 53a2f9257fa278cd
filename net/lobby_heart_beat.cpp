/*
 * Sends a heartbeat at the start and then whenever interval_ has run down in OnUpdate.
 * SendHeartBeat notes when it sends, and OnAnswer turns that into the delay which OnUpdate reports
 * as the ping. OnHandShake has to come first, as it sets the rate behind both the interval and the
 * timeout.
 */
#include "net/lobby_heart_beat.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "core/events/listen.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "protocol/messages/connection.h"
#include <random>

void LobbyHeartBeat::OnHandShake(int rate) {
    rate_ = float(rate);
    if (rate >= 2) Start();
}

void LobbyHeartBeat::Start() {
    if (run_) return;
    run_ = true;
    interval_ = rate_;
    started_ = SystemTime::Steady();
    clockOffset_ = SystemTime::Utc() - started_;
    ListenTo<&LobbyHeartBeat::OnAnswer>(listening_, this, LevelEventDefine::Remote_Hearbeat);
    SendHeartBeat();
}

void LobbyHeartBeat::Stop() {
    run_ = false;
    listening_.Clear();
}

void LobbyHeartBeat::SendHeartBeat() {
    const std::int64_t now = SystemTime::Steady();
    // The rate is in seconds and the clock in milliseconds: at a rate of 5, more than 10000 ms of
    // silence is too long. Without started_, a last package from before the start could cause a
    // timeout at once.
    if (double(now - std::max(started_, remote_.LastPackageAt())) > rate_ * 2000.0) {
        GameLogging::Info("No response from the server; reconnecting");
        remote_.ReportStatus({ConnectStatus::Timeout, SocketErrorType::HeartBeatTimeout});
        return Stop();
    }
    delayTimeStart_ = now;
    remote_.SendMessage(GameMsg::HeartBeat(), PackageType::PKG_HEARTBEAT);
}

void LobbyHeartBeat::OnAnswer(const RemoteHeartbeatArgs& answer) {
    if (answer.Remote != remote_.Type()) return;
    remote_.SetDelay(int(answer.RecvTime - delayTimeStart_));
    constexpr int toleranceMs = 100;
    // Makes the next OnUpdate report the ping. With 250 shown, a delay of 140 does this (240 <
    // 250), one of 150 doesn't.
    if (remote_.DelayMs() + toleranceMs < shown_) pingEvent_ = 0;
}

void LobbyHeartBeat::OnUpdate(float elapse) {
    if (!run_) return;
    // Only the time of day goes on while the device sleeps. The server has mostly given the client up by
    // then, and the client's idea of the lobby's time is late, so it needs a new connection.
    constexpr int toleratedSleepMs = 5000;
    const std::int64_t offset = SystemTime::Utc() - SystemTime::Steady();
    // Compares with the previous update, so slow drift between the two clocks doesn't add up.
    if (offset - std::exchange(clockOffset_, offset) > toleratedSleepMs) {
        GameLogging::Info("The device has slept");
        remote_.OnDeviceSlept();
    }
    interval_ -= elapse;
    if (interval_ <= 0) {
        interval_ = rate_;
        SendHeartBeat();
    }
    pingEvent_ -= elapse;
    if (pingEvent_ > 0) return;
    pingEvent_ = PingEventInterval;
    static std::minstd_rand random(std::random_device{}());
    shown_ = remote_.DelayMs() + std::uniform_int_distribution(-10, 9)(random);
    Raise(LobbyEvent::REFRESH_PING, shown_);
}
