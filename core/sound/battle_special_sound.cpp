/*
 * Decides when a hit in battle gets a spoken line. WwiseHelper raises hits and deaths as events;
 * the business looks up both actors and picks the line by the defender's role and the attacker's
 * side, and the data manager holds it back until the attack has lasted long enough.
 */
#include "core/sound/battle_special_sound.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/events.h"
#include "core/sound/wwise_controller.h"

bool BattleSpecialSoundDataMgr::RecordHit(int defender, std::int64_t now) {
    if (defender == 0) {
        GameLogging::Error("Can't play a hit sound: nobody was hit");
        return false;
    }
    SpecialSoundData& attack = attacks_[defender];
    if (attack.CD) {
        if (now - attack.CD < silenceMs) return false;
        attack = {};
    }
    // A new entry's lastTime lies far enough back for the first hit to start an attack. With hits
    // at 10000, 12000 and 13001, StartTime stays 10000 and the third returns true, as 3001 exceeds
    // Interval; hits are then ignored until 33002, when a new attack begins.
    if (now - attack.lastTime > Interval) attack.StartTime = now;
    attack.lastTime = now;
    if (attack.lastTime - attack.StartTime <= Interval) return false;
    attack.CD = now;
    return true;
}

void WwiseHelper::CharacterDamage(int attacker, int defender) {
    HitArgs hit{attacker, defender};
    Raise(BattleEvent::BATTLE_SPECIAL_SOUND, hit);
}

void WwiseHelper::ActorDeath(int id) { Raise(BattleEvent::BATTLE_ACTOR_DEATH, id); }

void BattleSpecialSoundBusiness::OnStart() {
    Listen<&BattleSpecialSoundBusiness::OnHit>(BattleEvent::BATTLE_SPECIAL_SOUND);
    Listen<&BattleSpecialSoundBusiness::OnDeath>(BattleEvent::BATTLE_ACTOR_DEATH);
}

void BattleSpecialSoundBusiness::OnHit(const HitArgs& hit) {
    using Role = AnnouncedActor::Role;
    static constexpr struct {
        Role defender;
        bool byAlly;
        const char* line;
    } lines[] = {{Role::BigBoss, true, "talk_allyattackbigboss"},
                 {Role::SmallBoss, true, "talk_allyattacksmallboss"},
                 {Role::Home, false, "talk_enemy_attackmybase"},
                 {Role::Tower, false, "talk_enemy_attackmytower"}};
    if (!FindActor) return;
    const auto attacker = FindActor(hit.attacker), defender = FindActor(hit.defender);
    if (!attacker || !defender || attacker->role != Role::Hero) return;
    // RecordHit comes last in the condition, so hits that match no line don't count towards an
    // attack.
    for (const auto& [role, byAlly, line] : lines)
        if (role == defender->role && byAlly == attacker->ally &&
            BattleSpecialSoundDataMgr::Instance().RecordHit(hit.defender, Clocks::Client().Now()))
            WwiseController::Instance().PostUIEvent(line);
}

void BattleSpecialSoundBusiness::OnDeath(int id) { BattleSpecialSoundDataMgr::Instance().Remove(id); }
