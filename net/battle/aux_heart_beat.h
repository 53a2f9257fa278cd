#pragma once
#include "base/subscriptions.h"
#include "net/ping/ping_service.h"
#include "net/remote_parts.h"

// Pings over plain datagrams, to measure a route to the battle server.
class AuxPings : public IHeartBeat {
public:
    void OnUpdate(float elapse) override;
    void Stop() override { run_ = false; }
    void Dispose() override;

protected:
    AuxPings(Remote& remote, float rate, const Ref<PingService>& service);
    void Start();
    virtual void OnSent() {}
    virtual bool IsCounted(const PingArgs& answer) const { return answer.deltaTime >= 0; }

    Remote& remote_;
    const Ref<PingService> service_;
    Subscriptions listening_;
    bool run_ = false;
    int count_ = 0;

private:
    void SendServerPing();
    void OnAnswer(const PingArgs& answer);
    const float rate_;   // seconds
    float interval_ = 0;
};

// Measures a second route during the battle; the series is reported at the end.
class AuxHeartBeat final : public AuxPings {
public:
    explicit AuxHeartBeat(Remote& remote);

private:
    void OnBattleStart();
    void OnReconnectInsStart() { Start(); }
    void OnBattleEnd();
};

// The result of a network probe; argument of the event NetDetect_Result.
struct NetDetectArgs {
    enum NetDetectAction { NoAction, DetectDone, Error, TimeOut } action = NoAction;
    enum NetDetectType { NoType, ICMP, Game } type = NoType;
    std::int64_t avePing = 0, maxPing = 0, minPing = 0;   // milliseconds
    float packetLose = 0;                                 // 0 to 1; 1: everything was lost
    int suggestPingLevel = 0, suggestPacketLevel = 0;     // from 1 (best) to 4; 0: unknown
};

// The network test of the settings: a hundred pings in five seconds.
class NetTestPingHeartBeat final : public AuxPings {
public:
    explicit NetTestPingHeartBeat(Remote& remote);
    void Stop() override;

private:
    void OnPingStart();
    void OnSent() override;
    bool IsCounted(const PingArgs& answer) const override;
    void Report();
};
