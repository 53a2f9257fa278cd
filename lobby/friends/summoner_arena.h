#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <cstdint>
#include <string>
#include <unordered_map>

// A player to whom a friend request may have been sent. For 30 seconds no other one can be sent, and the
// buttons for it are gray.
struct SummonerArena : Object {
    static constexpr int waiting = 30'000;   // milliseconds
    std::string uid;
    std::int64_t startSendTime = 0;   // when the lobby accepted the request, by the client's clock; 0: none
    bool isRequestFriend = false;

    void Start();   // called when the lobby has accepted a request
    void End();
    int SecondsLeft();   // whole seconds; ends the wait when it is over
};

// Players met in rooms and chats. They are forgotten when a list of players to invite is refreshed.
class SummonerArenaManager : public TDataSingleton<SummonerArenaManager>, public IClear {
public:
    std::string curAddSummonerUid;   // the last player who was sent a request

    Ref<SummonerArena> GetSummonerArena(const std::string& uid) const;   // null if not met
    bool ContainsKey(const std::string& uid) const { return arenas_.contains(uid); }
    Ref<SummonerArena> FindOrAdd(const std::string& uid);

    void AddSummonerArena(const Ref<SummonerArena>& player) {   // keeps an existing entry
        arenas_.try_emplace(player->uid, player);
    }

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::unordered_map<std::string, Ref<SummonerArena>> arenas_;
};
