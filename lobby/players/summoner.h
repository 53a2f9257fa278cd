#pragma once
#include "base/event_dispatcher.h"
#include "base/interface_notifier_kinds.h"
#include "lobby/players/camp.h"
#include "lobby/players/summoner_info.h"

// What comes with the events of a summoner, SummonerEventDefine.
struct SummonerStatesArgs {   // with SUMMONER_UPDATE_STATES
    SummonerState state{};
    int time = 0;   // since when, in seconds
};
struct SummonerConfirmArgs {   // with all others, which take one or the other
    int value = 0;
    std::string strValue;
};

// A player as the client knows him: the local one, a friend, one who is followed, in a room or in a battle.
// SummonerMgr has one for each uid, which everybody shares.
class Summoner : public Object {
public:
    Ref<::SummonerInfo> SummonerInfo = make<::SummonerInfo>();
    Ref<::SummonerBPInfo> SummonerBPInfo = make<::SummonerBPInfo>();
    ::SummonerType SummonerType{};
    ::SummonerState SummonerState{};
    ::SummonerWatchInfo SummonerWatchInfo;
    MobaRoom::Camp Camp{};   // of his seat in the current room
    bool IsFriend = false;   // of the local player
    USERINFO UserInfo;
    TSimpleNotifier<Ref<Object>> hero;                   // his actor while a battle runs
    ::SummonerViewNotifier SummonerViewNotifier{this};   // tells the screens that show him to draw him anew

    const std::string& InstanceID() const { return SummonerInfo->Uid; }
    bool IsPlayer() const;    // the local one
    bool IsMaster() const;    // of the current room
    bool MayInvite() const;   // into it
    bool IsReferee() const { return Camp == MobaRoom::Camp::Referee; }
    bool IsRefloatCD() const;     // he can't fetch another mate yet
    bool IsRefloatWait() const;   // he waits for a mate's answer

    // His own events. They are written into the record first, so that listeners find it up to date.
    void RaiseEvent(int event, const EventArg& argument);
    void AddEventListener(int event, const EventHandler& handler) { events_.AddListener(event, handler); }
    void RemoveEventListener(int event, const EventHandler& handler) {
        events_.RemoveListener(event, handler);
    }

    void Clear();   // he has left the room: who he is stays, what he chose there and who listened go
    void Dispose();

    bool operator==(const Summoner& other) const { return InstanceID() == other.InstanceID(); }

private:
    TEventDispatcher events_;
};

// Makes the players, each once: whom SummonerMgr knows already is given back.
struct SummonerCreator {
    static Ref<Summoner> CreateSummoner(const std::string& uid);
    // A player with what a room tells of him. A new one keeps `info` as his record.
    static Ref<Summoner> CreateRoomSummoner(const Ref<SummonerInfo>& info, const SummonerBPInfo* bpInfo);
};
