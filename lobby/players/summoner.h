#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/events/event_source.h"
#include "lobby/players/camp.h"
#include "lobby/players/summoner_info.h"

// The data carried by a summoner's events, SummonerEventDefine.
struct SummonerStatesArgs {   // with SUMMONER_UPDATE_STATES
    SummonerState state{};
    int time = 0;   // since when, in seconds
};

struct SummonerConfirmArgs {   // with all others, which use either field
    int value = 0;
    std::string strValue;
};

// A player known to the client: the local player, a friend, a followed player, or one in a room or battle.
// SummonerMgr has one for each uid, shared by all features.
class Summoner : public Object, public EventSource<Summoner> {
public:
    Ref<::SummonerInfo> SummonerInfo = make<::SummonerInfo>();
    Ref<::SummonerBPInfo> SummonerBPInfo = make<::SummonerBPInfo>();
    ::SummonerType SummonerType{};
    ::SummonerState SummonerState{};
    ::SummonerWatchInfo SummonerWatchInfo;
    MobaRoom::Camp Camp{};   // side in the current room
    bool IsFriend = false;   // of the local player
    USERINFO UserInfo;
    TSimpleNotifier<Ref<Object>> hero;                   // the player's actor during a battle
    ::SummonerViewNotifier SummonerViewNotifier{this};   // has screens refresh the player

    const std::string& InstanceID() const { return SummonerInfo->Uid; }
    bool IsPlayer() const;    // the local one
    bool IsMaster() const;    // of the current room
    bool MayInvite() const;   // into the current room
    bool IsReferee() const { return Camp == MobaRoom::Camp::Referee; }
    bool IsRefloatCD() const;     // can't catch another mate yet
    bool IsRefloatWait() const;   // is waiting for a mate's answer

    // The player's own events. They update the record first, so that listeners find it up to date.
    using EventSource::RaiseEvent;
    void RaiseEvent(int event, const EventArg& argument);

    void Clear();   // after leaving a room: drops what was chosen there, and the actor with its listeners
    void Dispose();

    bool operator==(const Summoner& other) const { return InstanceID() == other.InstanceID(); }
};

// Creates players. If SummonerMgr has the player already, that one is returned.
struct SummonerCreator {
    static Ref<Summoner> CreateSummoner(const std::string& uid);
    // Returns a player, updated with a room's data. A new player keeps `info` as the record.
    static Ref<Summoner> CreateRoomSummoner(const Ref<SummonerInfo>& info, const SummonerBPInfo* bpInfo);
};
