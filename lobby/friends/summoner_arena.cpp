/*
 * Times the wait after a friend request and keeps the players by uid. No timer runs: SecondsLeft
 * compares clocks when asked, and ends a wait that has run out.
 */
#include "lobby/friends/summoner_arena.h"
#include "base/game_time.h"

void SummonerArena::Start() {
    startSendTime = Clocks::Client().Now();
    isRequestFriend = true;
}

void SummonerArena::End() {
    startSendTime = 0;
    isRequestFriend = false;
}

int SummonerArena::SecondsLeft() {
    if (!isRequestFriend) return 0;
    const std::int64_t left = startSendTime + waiting - Clocks::Client().Now();
    // With 12,345 ms left this gives 12. At 999 ms it gives 0, though isRequestFriend stays true
    // until the difference falls below 0.
    if (left >= 0) return int(left / 1000);
    End();
    return 0;
}

Ref<SummonerArena> SummonerArenaManager::GetSummonerArena(const std::string& uid) const {
    const auto found = arenas_.find(uid);
    return found == arenas_.end() ? nullptr : found->second;
}

void SummonerArenaManager::Clear() {
    arenas_.clear();
    curAddSummonerUid.clear();
}

Ref<SummonerArena> SummonerArenaManager::FindOrAdd(const std::string& uid) {
    // This refers to the map's own slot, so assigning to it stores the new player.
    Ref<SummonerArena>& player = arenas_[uid];
    if (!player) {
        player = make<SummonerArena>();
        player->uid = uid;
    }
    return player;
}
