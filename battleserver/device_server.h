#pragma once
#include "battleserver/battle_server.h"
#include "net/messages/local_battle_server.h"
#include <mutex>

namespace Combat {

// The battle server on a player's own device. A lobby there tells it what to play, and hears how it went. By
// one thread, which calls Update.
class DeviceServer {
public:
    struct Content {   // texts of files
        std::string world;
        std::map<int, std::string> maps;   // by their ids in battles
    };
    // Where that lobby listens on this device. Throws what can't be read of the content.
    DeviceServer(Content content, int lobby);
    ~DeviceServer();
    DeviceServer(const DeviceServer&) = delete;

    bool Connect(int lobby);         // anew
    void Update(int milliseconds);   // waits that long for messages

private:
    struct Room {   // a battle, until it begins
        Session::Setup setup;
        int map = 0;
        std::size_t known = 0;   // players of whom we know what they bring
    };
    struct Result {
        std::uint64_t battle = 0;
        Ref<GameMsg::MsgPvpBattleResult> result;   // none: nobody was there any more
    };
    void Disconnect();
    void Read(std::string_view packages);
    void Send(int id, const GameMsg::Message& message);
    void ReportLoad();
    void OnApply(const GameMsg::MsgPSApplyIns& message);
    void OnTokens(const GameMsg::MsgPSUserToken& message);
    void OnAttributes(const GameMsg::MsgPSUserAttrib& message);
    void Begin();
    void TellEnds();
    void TellResult(const Result& end);

    const Content content_;
    BattleServer server_;   // on a thread of its own
    int socket_ = -1;
    std::string left_;   // the beginning of a package
    Room room_;
    int running_ = 0;
    std::mutex mutex_;
    std::vector<Result> ends_;   // under the mutex
};
}   // namespace Combat
