#pragma once
#include "base/subscriptions.h"
#include "net/remote_parts.h"

// Keeps a connection alive at the interval that its server wants, and reports it as lost after twice that
// time without a sign of life. For the small server, the interval is `heartbeat` in devserver/world.h. This
// class also notices that the device has slept, and measures the ping shown in the lobby, which is updated
// now and then, and at once when it gets much better.
class LobbyHeartBeat final : public IHeartBeat {
public:
    static constexpr float PingEventInterval = 45;   // seconds

    explicit LobbyHeartBeat(Remote& remote) : remote_(remote) {}

    void OnHandShake(int rate) override;   // in seconds; below 2 there is no heartbeat
    void OnUpdate(float elapse) override;
    void Stop() override;

private:
    void Start();
    void SendHeartBeat();
    void OnAnswer(const struct RemoteHeartbeatArgs& answer);

    Remote& remote_;
    Subscriptions listening_;
    bool run_ = false;
    float rate_ = 0, interval_ = 0, pingEvent_ = 0;   // seconds
    int shown_ = 0;                                   // the ping last reported, in milliseconds
    std::int64_t started_ = 0, delayTimeStart_ = 0;   // SystemTime::Steady()
    std::int64_t clockOffset_ = 0;                    // from SystemTime::Steady() to Utc()
};
