#pragma once
#include "base/object.h"
#include "base/singleton.h"
#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// One address at which a server may be reached: a host name or IP address, and a port.
struct ServerIPort {
    ServerIPort(std::string domain, int port, bool needCheckConnect = false, bool async = false)
        : Domain(std::move(domain)), Port(port), bNeedCheckConnect(needCheckConnect), bAsync(async) {}

    std::string Domain;
    int Port;
    bool bNeedCheckConnect;   // the check also connects, to see whether anybody answers
    bool bAsync;              // false: the check blocks the caller, for 5 seconds at most
    std::string Inner = "";   // how the server itself calls this address, if it is behind a router

    std::string IpAddress;   // the address found for the name; empty before the lookup
    bool Ipv6 = false;
};

bool IsIpAddress(const std::string& host);      // needs no lookup
bool IsInnerAddress(const std::string& host);   // a private address, which can't be reached from outside
// Reads host and port from a URL, "http://host:port/…"; the host is empty if the text isn't one.
ServerIPort ServerIPortOf(const std::string& url, bool needCheckConnect = false, bool async = false);

// A server. Its addresses are checked together before a connection uses it, and the first that passes is
// chosen. If a name stands for several addresses, they are tried one after the other.
class ServerInfo final : public Object {
public:
    ServerInfo() = default;
    explicit ServerInfo(std::vector<ServerIPort> candidates) : candidates_(std::move(candidates)) {}
    // Without `needCheck`, the address is used as it is.
    ServerInfo(ServerIPort candidate, bool needCheck);

    // Starts the check if necessary, or moves it to the front of the queue. Returns whether an address has
    // been chosen.
    bool CheckOK(bool jumpQueue);
    bool IsOk() const { return chosen_.has_value(); }
    bool IsFail() const { return hasFailed_; }   // no address passed the check
    // Replaces the address by which the server calls itself with the one that reaches it from here; `text`
    // may contain more.
    std::string FixAddress(const std::string& text) const;
    void ForgetAddress();   // drops the chosen address if there may be another: nobody answers there anymore

    std::string Name, URL;
    std::string TlsName;   // the name on its certificate, if it uses TLS
    // The chosen address; empty or 0 if there is none yet. Reading it starts the check, unless the check
    // would block.
    const std::string& Domain() { return Chosen().Domain; }
    const std::string& Ip() { return Chosen().IpAddress; }
    int Port() { return Chosen().Port; }
    bool Ipv6() { return Chosen().Ipv6; }

    void SetPort(int port) {
        if (chosen_) chosen_->Port = port;
    }

private:
    friend class IPortCheckManager;
    const ServerIPort& Chosen();
    void OnChecked(const ServerIPort& candidate, bool ok);

    std::vector<ServerIPort> candidates_;
    std::optional<ServerIPort> chosen_;
    std::size_t pendingChecks_ = 0;
    bool hasFailed_ = false;
};

// Checks addresses on worker threads, 8 at a time; checks that jump the queue start at once.
class IPortCheckManager : public TSingleton<IPortCheckManager> {
public:
    static constexpr int MAX_TASK = 8, TimeMax = 5000;   // milliseconds

    void Check(ServerInfo& server, const ServerIPort& candidate, bool jumpQueue);
    void JumpQueue(const ServerInfo& server);
    void Stop(const ServerInfo& server);   // the results of its checks are dropped
    void Update();                         // called once a frame; reports the results
    void DebugInfo() const;                // to the engine's log

private:
    struct Work;

    struct Check_ {
        Weak<ServerInfo> server;
        std::shared_ptr<Work> work;
        bool started = false;
    };

    static void Start(Check_& check);
    int Running() const;
    std::vector<Check_> checks_;   // in the order requested
};
