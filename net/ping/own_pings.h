#pragma once
#include "base/subscriptions.h"
#include "core/events/game_event_manager.h"
#include "net/ping/ping_service.h"
#include <span>

// Pings that the program sends by itself, without the system's command. No connection has them so far.

struct ICMP {
    static constexpr int PingData = 32, PacketSize = 40;
    static std::string CreateICMPMsg();   // an echo request
    static std::uint16_t checksum(std::span<const std::uint16_t> words);
};

// Five echoes, one after the other. Some systems keep these to administrators: then nothing comes.
class ICMPPing final : public Object {
public:
    ~ICMPPing() override { Stop(); }
    void PingHost(const std::string& host);
    void Stop();
    std::vector<PingParam> LstPings() const;

private:
    struct Job;
    std::shared_ptr<Job> job_;
};

// Ten small packages a second to a server that sends them back, while the connection stands.
class UDPAuxPingService final : public PingService {
public:
    using PingService::PingService;
    ~UDPAuxPingService() override { Close(); }
    void Start() override;
    void End() override;
    void OnUpdate(float elapse);   // in seconds

private:
    void SaveInfo() override;
    void OnChangeNetwork(const EventArg&, const EventArg& state);
    void OnRemoteEvent(const EventArg&, const EventArg& change);
    void Send();
    void Receive();
    void Close();
    int socket_ = -1, sendCount_ = 0;
    float timer_ = 0;
    bool run_ = false;
    Subscriptions listening_;
};
