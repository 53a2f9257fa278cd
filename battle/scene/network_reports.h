#pragma once
#include "core/app/universe_parts.h"
#include "net/ping/ping_service.h"

// An HTML form with texts and files, encoded for an HTTP request.
class WebForm {
public:
    WebForm();
    void AddField(std::string_view name, std::string_view value);
    void AddFile(std::string_view name, std::string_view fileName, std::string_view text);
    std::string ContentType() const { return "multipart/form-data; boundary=" + boundary_; }
    std::string Body() const { return parts_ + "--" + boundary_ + "--\r\n"; }

private:
    void Begin(std::string_view name);
    const std::string boundary_;
    std::string parts_;
};

// Reports the network quality of a battle to the server operators: uploads each series of pings and frame
// rates to cloud storage, and sends a summary to the server "feedback" when the battle ends. Only if the
// server requests it.
class PingWriteBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnHeartBeatInfoPing(const PingServiceArgs& args);
    void OnHeartBeatInfoFPS(const FPSServiceArgs& args);
    void OnMemoryKey(const std::string& key) { form_.AddField("memory", key); }
    void SendToServer();
    std::string AddSeries(const std::string& name, const std::string& fileName, const std::string& lines);
    WebForm form_;
};

// Lets the platform monitor the connection to the battle server during the battle.
class CloudMonitorBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBattleBegun();
    void OnBattleOver();
};
