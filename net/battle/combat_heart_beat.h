#pragma once
#include "base/subscriptions.h"
#include "engine/web/web.h"
#include "net/ping/ping_service.h"
#include "net/remote_parts.h"

// Pings the battle server during the battle, for the signal strength shown to the player. It never declares
// the connection lost: the transport knows better.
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
    int count_ = 0;   // pings sent in this battle

private:
    void Start();
    void OnInsStart() { OnBattleStart(); }
    void OnReconnectInsStart() { Start(); }   // the player is back in the battle they had left
    void OnInsEnd() { OnBattleEnd(); }
    void OnAnswer(const PingArgs& answer);

    Subscriptions listening_;
    float interval_ = 0;
};

// Also reports the result of each ping to the server, if the server wants that.
class NetCollectHeartBeat final : public CombatHeartBeat {
public:
    explicit NetCollectHeartBeat(Remote& remote);

private:
    void OnHeart(const PingArgs& answer) override;
    void OnAddress(WebTask& task);
    bool first_ = true;              // the first report also describes the device
    std::string ip_ = "127.0.0.1";   // the device's public address
};
