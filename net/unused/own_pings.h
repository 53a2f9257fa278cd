#pragma once
#include "base/descriptor.h"
#include "base/subscriptions.h"
#include "core/app/network_state.h"
#include "net/ping/ping_service.h"
#include <span>

// Not used yet: connections have the pings of ping_service.h, which run the system's ping command. These are
// sent by the program itself.

struct ICMP {
    static constexpr int PingData = 32, PacketSize = 40;
    static std::string CreateICMPMsg();   // an echo request
    static std::uint16_t checksum(std::span<const std::uint16_t> words);
};

// Sends five echo requests, one after the other. Some systems allow this only to administrators; no replies
// arrive then.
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

// Sends ten small packages a second to a server that echoes them, while the connection is up.
class UDPAuxPingService final : public PingService {
public:
    using PingService::PingService;
    ~UDPAuxPingService() override { Close(); }
    void Start() override;
    void End() override;
    void OnUpdate(float elapse);   // in seconds

private:
    void SaveInfo() override;
    void OnChangeNetwork(NetworkState now);
    void OnRemoteEvent(const struct ReconnectRemoteArgs& args);
    void Send();
    void Receive();
    void Close();
    Descriptor socket_;
    int sendCount_ = 0;
    float timer_ = 0;
    bool run_ = false;
    Subscriptions listening_;
};
