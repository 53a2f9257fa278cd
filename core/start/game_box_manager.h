#pragma once
#include "base/singleton.h"
#include "engine/web/web.h"

// The remote start-up configuration. Before the first scene the client asks the company's server what is to
// hold in place of the packaged files: feature switches, update servers, game servers.
class GameBoxManager : public Object, public TSingleton<GameBoxManager> {
public:
    // Called in any case, whether something came, with the HTTP status.
    using Finished = Callback<void(bool, int)>;
    void ConnectToGameBox(const Finished& callback);

    // Takes over an answer: {"code": 0, "datas": {"DefineConfig": [...], ...}}
    static void Apply(const std::string& answer);

private:
    void OnResponse(WebTask& task);
    Finished callback_;
};
