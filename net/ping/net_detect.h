#pragma once
#include "core/app/universe_parts.h"
#include "net/ping/ping_service.h"

// Measures the connection to the nearest router that answers or, on a mobile network, to the server "icmp":
// looks for the router one to three hops away, then sends it fifty pings. Raises NetDetect_Result, which the
// settings page listens to.
class NetDetect final {
public:
    ~NetDetect() { Stop(); }
    void Start();
    void Stop();   // nothing is reported until the timeout

    void Cancel() {
        Stop();
        timeOut_ = 0;
    }

    void OnUpdate(float elapse);

private:
    // Results of the worker threads. Each measurement has its own, so that late workers of an older one do no
    // harm.
    struct Findings {
        std::atomic<bool> isEnding = false;
        std::mutex mutex;   // guards everything below
        bool traced = false;
        std::string router;   // empty if none has answered
        int finishedCommands = 0;
        std::vector<PingParam> pings;
    };

    using Shared = std::shared_ptr<Findings>;
    static void Trace(const Shared& found, const std::string& host);
    static void Ping(const Shared& found, int id);
    void Begin(const std::string& ip);
    void Done();

    Ref<ServerInfo> server_;                     // while its name is being looked up
    Shared found_;                               // null if no measurement is running
    int started_ = 0;                            // ping commands started so far
    float secondsUntilNext_ = 0, timeOut_ = 0;   // timeOut_: seconds; 0 when no result is due
};

// The network test of the settings page: runs NetDetect, and the game's own pings to the server "udp".
class NetDetectBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnEnd() override { detect_.Stop(); }
    void OnUpdate(float elapse) override;
    void OnDetectStart();
    void OnNetDetectStop();
    void OnChangeNetwork() { detect_.Stop(); }
    void PingServer();   // once its name has been looked up
    NetDetect detect_;
    Ref<ServerInfo> server_;   // "udp", until then
};
