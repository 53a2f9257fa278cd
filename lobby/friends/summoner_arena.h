#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <cstdint>
#include <string>
#include <unordered_map>

// A player whom the local one may have asked to be a friend: for 30 seconds he can't be asked again, and the
// buttons that would do it are grey.
struct SummonerArena : Object {
    static constexpr int waiting = 30'000;   // milliseconds
    std::string uid;
    std::int64_t startSendTime = 0;   // when the lobby took the request, by the client's clock; 0: none runs
    bool isRequestFriend = false;

    void Start();        // the lobby has taken one
    int SecondsLeft();   // whole ones; ends the wait when they have passed
};

// Players who were met in rooms, chats and profiles since the lobby was entered.
class SummonerArenaManager : public TDataSingleton<SummonerArenaManager>, public IClear {
public:
    std::string curAddSummonerUid;   // who was asked last

    Ref<SummonerArena> GetSummonerArena(const std::string& uid) const;   // none: he wasn't met
    bool ContainsKey(const std::string& uid) const { return dicSummonerArena_.contains(uid); }
    Ref<SummonerArena> Met(const std::string& uid);             // notes that he was
    void AddSummonerArena(const Ref<SummonerArena>& player) {   // the first one stays
        dicSummonerArena_.try_emplace(player->uid, player);
    }
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::unordered_map<std::string, Ref<SummonerArena>> dicSummonerArena_;
};
