#pragma once
#include "base/singleton.h"
#include "engine/web/web.h"

// The remote startup configuration. Before the first scene, the client asks the company's server for values
// that replace those of the packaged files: feature switches, update servers, game servers.
class GameBoxManager : public Object, public TSingleton<GameBoxManager> {
public:
    // Always called: with whether there was a response, and its HTTP status.
    using Finished = Callback<void(bool, int)>;
    void ConnectToGameBox(const Finished& callback);

    // Applies a response: {"code": 0, "datas": {"DefineConfig": [...], ...}}
    static void Apply(const std::string& answer);

private:
    void OnResponse(WebTask& task);
    Finished callback_;
};
