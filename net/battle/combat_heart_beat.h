#pragma once
#include "base/subscriptions.h"
#include "engine/web/web.h"
#include "net/ping/ping_service.h"
#include "net/remote_parts.h"

// Pings the battle server while the battle runs, for the signal that the player sees. It never gives the
// connection up: the transport knows better.
class CombatHeartBeat : public IHeartBeat {
public:
    static constexpr float Rate = 2;   // seconds

    explicit CombatHeartBeat(Remote& remote);
    void OnUpdate(float elapse) override;
    void Stop() override;
    void Dispose() override;

protected:
    virtual void OnBattleStart();
    virtual void OnBattleEnd() { Stop(); }
    virtual void OnHeart(const PingArgs& answer);
    virtual void SendServerPing(std::int64_t now);
    Remote& remote_;
    bool run_ = false;
    int count_ = 0;   // pings of this battle

private:
    void Start();
    void OnInsStart(const EventArg&) { OnBattleStart(); }
    void OnReconnectInsStart(const EventArg&) { Start(); }   // the battle that was left goes on
    void OnInsEnd(const EventArg&, const EventArg&) { OnBattleEnd(); }
    void OnAnswer(const EventArg& answer);

    Subscriptions listening_;
    float interval_ = 0;
};

// A heartbeat that also tells the server how each ping did, when it wants to know.
class NetCollectHeartBeat final : public CombatHeartBeat {
public:
    explicit NetCollectHeartBeat(Remote& remote);

private:
    void OnHeart(const PingArgs& answer) override;
    void OnAddress(WebTask& task);
    bool first_ = true;              // the first report tells of the device, too
    std::string ip_ = "127.0.0.1";   // under which the world sees it
};

// A heartbeat that also measures the way by the system's own pings, and the frame rate, for the report at the
// battle's end. For tests of the network: no connection has it of itself.
class NetTestHeartBeat final : public CombatHeartBeat {
public:
    explicit NetTestHeartBeat(Remote& remote);
    void Dispose() override;

private:
    void OnBattleStart() override;
    void OnBattleEnd() override;
    void OnHeart(const PingArgs& answer) override;
    void SendServerPing(std::int64_t now) override;
    void OnStartCollect(const EventArg&, const EventArg&) { collects_ = true; }

    Subscriptions collecting_;
    bool collects_;
    Ref<FPSService> fps_;   // counts frames since the start of a battle
    Ref<PingService> pings_, icmp_;
};
