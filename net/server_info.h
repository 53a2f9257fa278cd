#pragma once
#include "base/object.h"
#include "base/singleton.h"
#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// One address under which a server may be reached: a host's name or IP address, and a port.
struct ServerIPort {
    ServerIPort(std::string domain, int port, bool needCheckConnect = false, bool async = false)
        : Domain(std::move(domain)), Port(port), bNeedCheckConnect(needCheckConnect), bAsync(async) {}
    std::string Domain;
    int Port;
    bool bNeedCheckConnect;   // connects once to find out whether somebody answers
    bool bAsync;              // false: whoever asks waits for the check, 5 seconds at most
    std::string Inner = "";   // what the server calls this address, as it stands behind a router

    std::string IpAddress;   // that the name stands for, once it was looked up
    bool Ipv6 = false;
};
bool IsIpAddress(const std::string& host);      // which needn't be looked up
bool IsInnerAddress(const std::string& host);   // of a household or a company: others can't reach it
// From the address of a page, "http://host:port/…"; without a host when it isn't one.
ServerIPort ServerIPortOf(const std::string& url, bool needCheckConnect = false, bool async = false);

// A server: its addresses are checked together before a connection uses it, and the first that passes is
// taken. Where a name stands for several, they are tried one after the other.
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
    // An address that the server names, perhaps within a longer text, as it is reached from here.
    std::string FromHere(const std::string& text) const;
    void Forget();   // the address that was taken, where there may be another: nobody answers there any more

    std::string Name, URL;
    std::string TlsName;   // that its certificate is for, where it speaks TLS
    // What the address is that was taken; empty or 0 while there is none. Who asks starts the check, unless
    // that would keep him waiting.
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
    std::vector<Check_> checks_;   // in the order in which they were asked for
};
