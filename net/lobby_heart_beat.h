#pragma once
#include "base/subscriptions.h"
#include "net/remote_parts.h"

// Keeps a connection alive as often as its server wants, and reports it as lost after twice that time of
// silence. What it measures is the ping that the lobby shows: now and then, and at once when it is far
// better.
class LobbyHeartBeat final : public IHeartBeat {
public:
    static constexpr float PingEventInterval = 45;   // seconds

    explicit LobbyHeartBeat(Remote& remote) : remote_(remote) {}

    void OnHandShake(int rate) override;   // below 2 it rests
    void OnUpdate(float elapse) override;
    void Stop() override;

private:
    void Start();
    void SendHeartBeat();
    void OnAnswer(const EventArg&, const EventArg& args);

    Remote& remote_;
    Subscriptions listening_;
    bool run_ = false;
    float rate_ = 0, interval_ = 0, pingEvent_ = 0;   // seconds
    int shown_ = 0;                                   // milliseconds
    std::int64_t started_ = 0, delayTimeStart_ = 0;   // SystemTime::Steady()
};
