/*
 * Keeps the buffs of each actor, merged by name, and tells the HUD about changes. State events
 * reach HeroBuffBusiness, which looks up the buff's static data, lets HeroBuffDataMgr change the
 * actor's pack and announces the result as Battle_RefreshBuff. Battle_RefreshBuff_InstanceID asks
 * for an actor's present buffs and is answered with the same event.
 */
#include "battle/hud/hero_buff_data.h"
#include "base/game_time.h"
#include "battle/actors/events.h"
#include "battle/hud/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"

using GameMsg::MsgState;

// A pack whose last buff was deleted stays in the map, so an empty list counts as none too.
HeroBuffPack* HeroBuffDataMgr::GetBuff(int actor) {
    const auto found = buffs_.find(actor);
    return found == buffs_.end() || found->second.listBuff.empty() ? nullptr : &found->second;
}

std::vector<int> HeroBuffDataMgr::ClearBuff() {
    std::vector<int> actors;
    for (const auto& [actor, buffs] : std::exchange(buffs_, {})) actors.push_back(actor);
    return actors;
}

// Buffs are merged by name but compared by ID here: of two states sharing a name, only the one
// whose data is stored is found.
bool HeroBuffDataMgr::HasBuff(int actor, int stateID) {
    const HeroBuffPack* const pack = GetBuff(actor);
    return pack && std::ranges::any_of(pack->listBuff, [=](const HeroBuffData& buff) {
               return buff.StaticBuffData->m_ID == stateID;
           });
}

static auto FindBuff(HeroBuffPack& pack, const BuffData& buff) {
    return std::ranges::find(pack.listBuff, buff.m_Name, [](const HeroBuffData& one) -> const std::string& {
        return one.StaticBuffData->m_Name;
    });
}

// Replaces the buff with the same name, or appends it. Of several, the one that lasts longest is shown.
static HeroBuffPack* AddOrReplaceBuff(HeroBuffPack& pack, const ActorStateArgs& args, const BuffData& buff,
                                      int moreReports) {
    pack.instanceID = args.targetID;
    auto place = FindBuff(pack, buff);
    if (place == pack.listBuff.end()) place = pack.listBuff.insert(place, HeroBuffData());
    // AddBuff counts one more report and ResetBuff none, but a buff unknown until now starts with
    // 1 either way.
    const HeroBuffData now{&buff, args.nParam, args.duration, Clocks::Client().Now() + args.timeleft,
                           std::max(place->RefCount + moreReports, 1)};
    const auto end = [](const HeroBuffData& one) { return std::pair(!one.TotalTime, one.EndTime); };
    // A permanent buff counts as ending after any timed one. With two reports, a stored end of
    // 9000 beats a new one of 7000, and just the count changes. A single report replaces the entry
    // in any case; this also keeps the blank entry inserted above, whose TotalTime of 0 looks
    // permanent, from winning.
    if (now.RefCount > 1 && end(*place) > end(now))
        place->RefCount = now.RefCount;
    else
        *place = now;
    return &pack;
}

HeroBuffPack* HeroBuffDataMgr::AddBuff(const ActorStateArgs& args, const BuffData& buff) {
    return AddOrReplaceBuff(buffs_[args.targetID], args, buff, 1);
}

HeroBuffPack* HeroBuffDataMgr::ResetBuff(const ActorStateArgs& args, const BuffData& buff) {
    HeroBuffPack& pack = buffs_[args.targetID];
    if (!pack.listBuff.empty() && FindBuff(pack, buff) == pack.listBuff.end())
        GameLogging::Error("The server changed a buff that actor {0} doesn't have", args.targetID);
    return AddOrReplaceBuff(pack, args, buff, 0);
}

HeroBuffPack* HeroBuffDataMgr::DelBuff(const ActorStateArgs& args, const BuffData& buff) {
    const auto found = buffs_.find(args.targetID);
    if (found == buffs_.end()) return nullptr;
    HeroBuffPack& pack = found->second;
    const auto place = FindBuff(pack, buff);
    // After two reports the first deletion only lowers the count to 1. The pack is returned even
    // when it became empty, so that listeners learn of it.
    if (place != pack.listBuff.end() && --place->RefCount == 0) pack.listBuff.erase(place);
    return &pack;
}

void HeroBuffBusiness::OnStart() {
    Listen<&HeroBuffBusiness::RefreshBuffInstanceID>(BattleEvent::Battle_RefreshBuff_InstanceID);
    Listen<&HeroBuffBusiness::OnActorState>(LevelEventDefine::ELE_ACTOR_STATE);
    Listen<&HeroBuffBusiness::OnActorClearData>(LevelEventDefine::ELE_BS_RECONNECT_BEGIN);
}

static void Announce(HeroBuffPack* pack) {
    if (pack) Raise(BattleEvent::Battle_RefreshBuff, *pack);
}

void HeroBuffBusiness::OnActorState(const ActorStateArgs& args) {
    const BuffData* const buff = BuffDataMgr::Instance().GetStateItemData(args.stateID);
    if (!buff) return;
    HeroBuffDataMgr& buffs = HeroBuffDataMgr::Instance();
    switch (args.action) {
    case MsgState::acition_add:
    case MsgState::acition_syn: return Announce(buffs.AddBuff(args, *buff));
    case MsgState::acition_reset: return Announce(buffs.ResetBuff(args, *buff));
    case MsgState::acition_del: return Announce(buffs.DelBuff(args, *buff));
    default: return;
    }
}

void HeroBuffBusiness::RefreshBuffInstanceID(int actor) {
    // An actor without buffs is answered with an empty pack, which clears what listeners still
    // show.
    HeroBuffPack none{actor, {}};
    HeroBuffPack* const buffs = HeroBuffDataMgr::Instance().GetBuff(actor);
    Announce(buffs ? buffs : &none);
}

// The server sends all buffs again.
void HeroBuffBusiness::OnActorClearData() {
    // ClearBuff empties the map before the loop runs, so these announcements carry empty lists.
    for (const int actor : HeroBuffDataMgr::Instance().ClearBuff()) RefreshBuffInstanceID(actor);
}
