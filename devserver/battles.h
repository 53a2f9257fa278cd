#pragma once
#include "battleserver/battle_server.h"
#include "devserver/rooms.h"
#include <mutex>
#include <set>

namespace DevServer {

// The battles of rooms whose heroes have been chosen. They run on their own thread.
class Battles {
public:
    explicit Battles(World& world) : world_(world) {}

    // Starts a battle and tells the room's players where to connect. Returns false, and logs why, if that
    // fails.
    bool Begin(const Room& room);

    struct Ended {
        std::int64_t room;
        Ref<GameMsg::MsgPvpBattleResult> result;   // null: nobody was there
        int tries = 0;
        std::int64_t next = 0;   // by SystemTime::Steady()
    };

    // The battles that have ended. Each is returned again a second later until it is forgotten.
    std::vector<Ended> EndedBattles();
    void Forget(std::int64_t room);
    void Listen();   // throws std::runtime_error if the port is taken

    // Writes into a message or record where a player of the room has to connect, also after a reconnect.
    template <class M> void Describe(const Room& room, Role player, M& message) const {
        const auto token = tokens_.find({room.id, player});
        message.Token = token == tokens_.end() ? "" : token->second;
        message.GateIp = AddressFor(player);
        message.GatePort = server_ ? server_->Port() : 0;
    }

    void ChangeTokens(Role player);   // so that the player's previous client can't return to the battle
    // The file that the referees of a battle request with a target such as "/<ticket>/frame?sid=7&name=36.f";
    // none if there is no such file for them.
    std::optional<std::string> SpectatorFile(std::string_view target) const;
    const std::string& TicketOf(Role player);   // lets referees watch their battles
    // The following is for tests.
    void Update();                                                // in place of their thread
    void Do(const std::function<void(Combat::Session&)>& task);   // for each battle, between two frames
    void RunFrames(int frames);                                   // without waiting
    void RunFramesAndStop(int frames);   // the same; from then on, no frames run on their own
    void EndAll();                       // the second side, camp 0, gives up
    void BreakConnections();

private:
    const std::string& AddressFor(Role player) const;
    World& world_;
    std::map<std::pair<std::int64_t, Role>, std::string> tokens_;   // by room and player

    struct Watched {
        std::int64_t room;
        std::shared_ptr<Combat::Chronicle> chronicle;
        std::set<Role> judges;
        std::int64_t over = 0;   // when the battle ended, by SystemTime::Steady()
    };

    std::vector<Watched> watched_;   // the latest last
    std::map<Role, std::string> tickets_;
    std::mutex mutex_;
    std::vector<Ended> ended_;                       // guarded by the mutex
    std::unique_ptr<Combat::BattleServer> server_;   // last, as its thread uses the other members
};
}   // namespace DevServer
