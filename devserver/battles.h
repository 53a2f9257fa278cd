#pragma once
#include "battleserver/battle_server.h"
#include "devserver/rooms.h"
#include <mutex>
#include <set>

namespace DevServer {

Combat::Runes RunesOf(World& world, Role role, int page);   // what they do; of no page of his: nothing
std::string RunePageName(World& world, Role role, int page);

// The battles of rooms whose heroes are chosen. They run on a thread of their own.
class Battles {
public:
    explicit Battles(World& world) : world_(world) {}

    // Tells the room's players where to go. False, with a line in the log: there is no such map.
    bool Begin(const Room& room);

    struct Ended {
        std::int64_t room;
        Ref<GameMsg::MsgPvpBattleResult> result;   // none: nobody was there
        int tries = 0;
        std::int64_t next = 0;   // by SystemTime::Steady()
    };
    // The battles that have ended. Each comes again a second later, until it is forgotten.
    std::vector<Ended> EndedOnes();
    void Forget(std::int64_t room);
    void Listen();   // throws std::runtime_error when the port is taken
    // Tells a player of that room where to go, also when he comes back: in a message, or a record of one.
    template <class Way> void Describe(const Room& room, Role player, Way& way) const {
        const auto token = tokens_.find({room.id, player});
        way.Token = token == tokens_.end() ? "" : token->second;
        way.GateIp = AddressFor(player);
        way.GatePort = server_ ? server_->Port() : 0;
    }
    void ChangeTokens(Role player);   // where he was until now doesn't come back into his battle
    // What the judges of a battle ask for, such as "/<ticket>/frame?sid=7&name=36.f"; nothing: there is no
    // such file for them.
    std::optional<std::string> Watch(std::string_view target) const;
    const std::string& TicketOf(Role player);   // with which he may watch, wherever he is a judge
    // What follows is for tests.
    void Do(const std::function<void(Combat::Session&)>& task);   // with each battle, between two frames
    void Hurry(int frames);                                       // without waiting for them
    void Lead(int frames);   // at once, and from then on none comes by itself
    void EndAll();           // the second side gives up, camp 0
    void BreakConnections();

private:
    const std::string& AddressFor(Role player) const;
    World& world_;
    std::map<std::pair<std::int64_t, Role>, std::string> tokens_;   // by room and player
    struct Watched {
        std::int64_t room;
        std::shared_ptr<Combat::Chronicle> chronicle;
        std::set<Role> judges;
        std::int64_t over = 0;   // since when it is, by SystemTime::Steady()
    };
    std::vector<Watched> watched_;   // the latest last
    std::map<Role, std::string> tickets_;
    std::mutex mutex_;
    std::vector<Ended> ended_;                       // under the mutex
    std::unique_ptr<Combat::BattleServer> server_;   // its thread uses the others
};
}   // namespace DevServer
