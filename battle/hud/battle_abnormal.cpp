/*
 * Keeps, for each actor, the states that hinder it and tells the actor which one to show. A report
 * first changes the stored list; then the state that ends last is looked up and sent on in place
 * of the reported one. Times are stored as end times on the battle's clock, so states run out
 * without a further report.
 */
#include "battle/hud/battle_abnormal.h"
#include "base/game_time.h"
#include "battle/actors/character.h"
#include "battle/hud/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"

void BattleAbnormalDataMgr::Add(const ActorAbnormalArgs& args) {
    if (args.actorStateType == STATE_BEGIN)
        GameLogging::Error("Invalid abnormal state: {0}", args.actorStateType);
    std::vector<BattleAbnormalData>& states = states_[args.instanceID];
    // Each actor has at most one entry per kind of state. A new entry starts with an end time of
    // 0, so a report with time left replaces it.
    auto state = std::ranges::find(states, args.actorStateType, &BattleAbnormalData::actorStateType);
    if (state == states.end()) state = states.insert(state, {args.actorStateType});
    // With a stun until 5000, another of 1500 ms at time 3000 would end at 4500 and is ignored;
    // one of 2500 ms moves the end to 5500.
    if (Clocks::Battle().Now() + args.leftTime <= state->EndTime) return;   // another one lasts longer
    state->TotalTime = args.leftTime;
    state->EndTime = Clocks::Battle().Now() + state->TotalTime;
}

void BattleAbnormalDataMgr::Remove(const ActorAbnormalArgs& args) {
    if (const auto actor = states_.find(args.instanceID); actor != states_.end())
        std::erase_if(actor->second,
                      [&](const auto& one) { return one.actorStateType == args.actorStateType; });
}

const BattleAbnormalData* BattleAbnormalDataMgr::Get(int instanceID) const {
    const auto actor = states_.find(instanceID);
    if (actor == states_.end()) return nullptr;
    const auto longest = std::ranges::max_element(actor->second, {}, &BattleAbnormalData::EndTime);
    // If even the last one to end is over, all are, so expired entries can stay in the list. The
    // pointer leads into that list and may dangle after the next Add or Remove for this actor.
    return longest == actor->second.end() || longest->EndTime <= Clocks::Battle().Now() ? nullptr : &*longest;
}

void BattleAbnormalBusiness::OnStart() {
    Listen<&BattleAbnormalBusiness::OnUpdateAbnormal>(LevelEventDefine::ELE_ACTOR_UPDATE_ABNORMAL);
}

void BattleAbnormalBusiness::OnUpdateAbnormal(const EventArg& sender, const ActorAbnormalArgs& report) {
    BattleAbnormalDataMgr& states = BattleAbnormalDataMgr::Instance();
    if (report.isOn)
        states.Add(report);
    else
        states.Remove(report);
    // The end of one state may reveal another: if a silence is removed at 5000 while a stun lasts
    // until 8000, the actor is told of a stun with 3000 ms left, not of an end.
    ActorAbnormalArgs shown = report;
    const BattleAbnormalData* const longest = states.Get(report.instanceID);
    shown.isOn = longest;
    if (longest) {
        shown.totalTime = shown.leftTime = int(longest->EndTime - Clocks::Battle().Now());
        shown.actorStateType = longest->actorStateType;
    }
    const ActorRef actor = sender.As<DynamicCharacter>();
    // Checked only after the lists are updated, so the report is stored even without an actor to
    // notify.
    if (!actor) return;
    actor->RaiseEvent(LevelEventDefine::ELE_ACTOR_ABNORMAL, shown);
    if (actor->IsPlayerHero()) Raise(BattleEvent::BATTLE_PLAYER_ABNORMALISON, shown.isOn);
}

HeroHudElemType GetAbnormalName(EACTORSTATE state) {
    using enum HeroHudElemType;
    static constexpr std::pair<EACTORSTATE, HeroHudElemType> names[] = {
        {STATE_SILENCE, StateNameSilence},
        {STATE_BLIND, StateNameBlind},
        {STATE_IMPRISONMENT, StateNameImprisonment},
        {STATE_DEFORMATION, StateNameDeformation},
        {STATE_FROZEN, StateNameFrozen},
        {STATE_TAUNT, StateNameTaunt},
        {STATE_TERRIFIED, StateNameTerrified},
        {STATE_SLEEP, StateNameSleep},
        {STATE_STUN, StateNameStun},
        {STATE_FLY, StateNameFly},
        {STATE_HITBACK, StateNameHitBack},
        {STATE_CHARM, StateNameCharm},
        {STATE_HOOK, StateNameStun},
        {STATE_SUPPRESS, StateNameSuppress}};
    const auto* const found =
        std::ranges::find(names, state, &std::pair<EACTORSTATE, HeroHudElemType>::first);
    // States without a row, such as STATE_BEGIN, get no icon; STATE_HOOK shares the one for stuns.
    return found == std::end(names) ? None : found->second;
}
