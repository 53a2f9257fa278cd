#pragma once
#include "base/descriptor.h"
#include "battleserver/battle_server.h"
#include "protocol/messages/local_battle_server.h"
#include "protocol/messages/simulated_lobby_msg_proto.h"
#include <mutex>

namespace Combat {

// The battle server on a player's own device. The simulated lobby there tells it what to play and receives
// the results. Runs on the one thread that calls Update.
class DeviceServer {
public:
    struct Files {   // contents of files
        std::string content;
        std::map<int, std::string> maps;   // by map id
    };

    // `lobby`: the port on which that lobby listens on this device. Throws if the content can't be read.
    DeviceServer(Files files, int lobby);

    bool Connect(int lobby);         // connects again
    void Update(int milliseconds);   // waits up to that long for messages

private:
    struct Room {   // a battle that hasn't started yet
        Session::Setup setup;
        int map = 0;
        std::size_t playersWithAttributes = 0;   // whose attributes have arrived
    };

    struct Result {
        std::uint64_t battle = 0;
        Ref<GameMsg::MsgPvpBattleResult> result;   // null: nobody was left
    };

    void Disconnect();
    void Read(std::string_view packages);
    void Send(const GameMsg::MessageToClient<GameMsg::FixedMessage>& push);
    void ReportLoad();
    void OnApply(const GameMsg::MsgPSApplyIns& message);
    void OnTokens(const GameMsg::MsgPSUserToken& message);
    void OnAttributes(const GameMsg::MsgPSUserAttrib& message);
    void Begin();
    void TellResults();
    void TellResult(const Result& end);

    const Files files_;
    std::string left_;   // the beginning of an incomplete package
    Room room_;
    int running_ = 0;
    std::mutex mutex_;
    std::vector<Result> results_;   // guarded by the mutex
    BattleServer server_;           // runs on its own thread, which adds to the results
    Descriptor socket_;             // to the lobby
};
}   // namespace Combat
