#pragma once
#include "base/object.h"
#include "base/singleton.h"
#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// One address under which a server may be reached: a host's name or IPv4 address, and a port.
struct ServerIPort {
    ServerIPort(std::string domain, int port, bool needCheckConnect = false, bool async = false)
        : Domain(std::move(domain)), Port(port), bNeedCheckConnect(needCheckConnect), bAsync(async) {}
    std::string Domain;
    int Port;
    bool bNeedCheckConnect;   // connects once to find out whether somebody answers
    bool bAsync;              // false: whoever asks waits for the check, 5 seconds at most

    std::string IpAddress;   // that the name stands for, once it was looked up
    bool Ipv6 = false;
};

// A server: its addresses are checked together before a connection uses it, and the first that passes is
// taken.
class ServerInfo final : public Object {
public:
    ServerInfo() = default;
    explicit ServerInfo(std::vector<ServerIPort> candidates) : candidates_(std::move(candidates)) {}
    // Without a check the address is taken as it is.
    ServerInfo(ServerIPort candidate, bool needCheck);

    // Starts the check if need be, or hurries it; whether there is an address by now.
    bool CheckOK(bool jumpQueue);
    bool IsOk() const { return chosen_.has_value(); }
    bool IsFail() const { return fail_; }   // none of them passed

    std::string Name, URL;
    const std::string& Domain() const { return Chosen().Domain; }
    const std::string& Ip() const { return Chosen().IpAddress; }   // empty while there is none
    int Port() const { return Chosen().Port; }
    bool Ipv6() const { return Chosen().Ipv6; }
    void SetPort(int port) {
        if (chosen_) chosen_->Port = port;
    }

private:
    friend class IPortCheckManager;
    const ServerIPort& Chosen() const;
    void OnChecked(const ServerIPort& candidate, bool ok);

    std::vector<ServerIPort> candidates_;
    std::optional<ServerIPort> chosen_;
    std::size_t checking_ = 0;   // candidates without an answer yet
    bool fail_ = false;
};

// Checks addresses on worker threads, 8 at a time; who jumps the queue doesn't wait for the others.
class IPortCheckManager : public TSingleton<IPortCheckManager> {
public:
    static constexpr int MAX_TASK = 8, TimeMax = 5000;   // milliseconds

    void Check(ServerInfo& server, const ServerIPort& candidate, bool jumpQueue);
    void JumpQueue(const ServerInfo& server);
    void Stop(const ServerInfo& server);   // nobody hears of its checks any more
    void Update();                         // once a frame: tells the results
    std::size_t Count() const { return checks_.size(); }

private:
    struct Work;
    struct Check_ {
        Weak<ServerInfo> server;
        std::shared_ptr<Work> work;
        bool started = false;
    };
    static void Start(Check_& check);
    std::vector<Check_> checks_;   // in the order in which they were asked for
};
