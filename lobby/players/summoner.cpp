/*
 * Keeps a player's record in step with events, and finds or creates the shared player for a uid.
 * An event goes through RaiseEvent, which writes its data to the record by way of a table and then
 * tells the listeners. Both creators look in SummonerMgr first and add a newly made player there.
 * Questions about the room are answered from RoomMgr's current room at the time of the call.
 */
#include "lobby/players/summoner.h"
#include "lobby/friends/events.h"
#include "lobby/players/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"

namespace {
using Info = SummonerInfo;
using Args = SummonerConfirmArgs;

// What each event changes in the player's record.
constexpr struct {
    int event;
    void (*write)(Info&, const Args&);
} rows[] = {
    {SummonerEventDefine::SUMMONER_SET_HEROID,
     [](Info& i, const Args& e) { i.HeroIDNotifier.SetValue(e.value); }},
    {SummonerEventDefine::SUMMONER_SET_SKINID,
     [](Info& i, const Args& e) { i.HeroSkinIDNotifier.SetValue(e.value); }},
    {SummonerEventDefine::SUMMONER_SET_RUNEPAGEID,
     [](Info& i, const Args& e) { i.RunePageNotifier.SetValue(e.value); }},
    {SummonerEventDefine::SUMMONER_SET_RUNEPAGENAME,
     [](Info& i, const Args& e) { i.RunePageName = e.strValue; }},
    {SummonerEventDefine::SUMMONER_SET_GENIUSSKILLID,
     [](Info& i, const Args& e) { i.GeniusSkillId = e.value; }},
    {SummonerEventDefine::SUMMONER_SET_PETID, [](Info& i, const Args& e) { i.PetId = e.value; }},
    {SummonerEventDefine::SUMMONER_SET_WAY,
     [](Info& i, const Args& e) { i.CurWay = GameData::Item::RecommendWayType(e.value); }},
    {SummonerEventDefine::SUMMONER_INVITER_PRI,
     [](Info& i, const Args& e) { i.InvitePermission = e.value == 1; }},
    {SummonerEventDefine::SUMMONER_LEVEL, [](Info& i, const Args& e) { i.Level = e.value; }},
    {SummonerEventDefine::SUMMONER_NAME, [](Info& i, const Args& e) { i.Name = e.strValue; }},
    {SummonerEventDefine::SUMMONER_VIPLEV, [](Info& i, const Args& e) { i.VipLevel = e.value; }},
    {SummonerEventDefine::SUMMONER_LOOKFACE, [](Info& i, const Args& e) { i.LookFace = e.value; }},
    {SummonerEventDefine::SUMMONER_HEADFRAME, [](Info& i, const Args& e) { i.HeadBox = e.value; }},
};
}   // namespace

bool Summoner::IsPlayer() const {
    // Both uids can be empty, one before the lobby is entered and the other before a uid is
    // assigned. Without the first check, such a player would pass as the local one.
    const std::string& player = SummonerMgr::Instance().PlayerUid;
    return !player.empty() && player == InstanceID();
}

bool Summoner::IsMaster() const {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    return room && room->RoomInfo->MasterUid() == InstanceID();
}

bool Summoner::MayInvite() const { return IsMaster() || SummonerInfo->InvitePermission; }

bool Summoner::IsRefloatCD() const {
    return SummonerInfo->StartRefloatTime > 0 && SummonerInfo->RefloatCD() > 0 && IsMaster();
}

bool Summoner::IsRefloatWait() const {
    return SummonerInfo->StartWaitRefloatTime > 0 && SummonerInfo->RefloatWaitCD() > 0 && IsMaster();
}

void Summoner::RaiseEvent(int event, const EventArg& argument) {
    // A listener may drop the last other reference to this player, so this one keeps the object
    // alive until the event has been raised.
    const Ref<Summoner> alive = this;
    const auto* const states = argument.As<SummonerStatesArgs>();
    if (states && event == SummonerEventDefine::SUMMONER_UPDATE_STATES) {
        SummonerState = states->state;
        SummonerInfo->Time = states->time;
    }
    // An argument of another type, or an event without a row, changes nothing here, but the
    // listeners are called all the same.
    if (const auto* const confirmed = argument.As<SummonerConfirmArgs>())
        for (const auto& row : rows)
            if (row.event == event) row.write(*SummonerInfo, *confirmed);
    events_.RaiseEvent(event, this, argument);
}

void Summoner::Clear() {
    UserInfo.Clear();
    SummonerWatchInfo.Clear();
    SummonerInfo->Clear();
    SummonerBPInfo->Clear();
    hero.SetValue(nullptr);
    // Listeners of the actor go with it, whereas those of the record's notifiers stay attached for
    // the next room.
    hero.RemoveAllListener();
    SummonerViewNotifier.Notify();   // screens continue to show the player
}

void Summoner::Dispose() {
    // Clear ends by notifying this notifier, so it is cleared beforehand.
    SummonerViewNotifier.Clear();
    Clear();
    SummonerBPInfo->Dispose();
    events_.Dispose();
    SummonerViewNotifier.Dispose();
}

Ref<Summoner> SummonerCreator::CreateSummoner(const std::string& uid) {
    if (const Ref<Summoner> summoner = SummonerMgr::Instance().GetSummoner(uid)) return summoner;
    auto summoner = make<Summoner>();
    // The uid must be set before AddSummoner, which takes it as the key.
    summoner->SummonerInfo->Uid = uid;
    SummonerMgr::Instance().AddSummoner(summoner);
    return summoner;
}

Ref<Summoner> SummonerCreator::CreateRoomSummoner(const Ref<SummonerInfo>& info,
                                                  const SummonerBPInfo* bpInfo) {
    const Ref<Summoner> known = SummonerMgr::Instance().GetSummoner(info->Uid);
    const Ref<Summoner> summoner = known ? known : make<Summoner>();
    summoner->SummonerBPInfo->SetSummonerBPInfo(bpInfo);
    if (known) {
        // Copying into the existing record keeps its listeners, and also the fields that a room
        // doesn't send, such as Headgear.
        known->SummonerInfo->SetSummonerInfo(*info);
    } else {
        summoner->SummonerInfo = info;
        SummonerMgr::Instance().AddSummoner(summoner);
    }
    return summoner;
}
