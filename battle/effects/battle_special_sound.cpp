/*
 * Plays a line when heroes have kept hitting a boss, a tower or the base for more than three
 * seconds. OnHit filters the hits by attacker and defender, RecordHit keeps one record for each
 * defender and tells when a line is due, and a death drops the record.
 */
#include "battle/effects/battle_special_sound.h"
#include "base/game_time.h"
#include "battle/actors/character_director.h"
#include "battle/effects/events.h"
#include "battle/events/skill_args.h"
#include "core/sound/wwise_controller.h"

bool BattleSpecialSoundDataMgr::RecordHit(int defender, std::int64_t now) {
    if (defender == 0) {
        GameLogging::Error("Can't play a hit sound: nobody was hit");
        return false;
    }
    SpecialSoundData& attack = attacks_[defender];
    if (attack.CD) {
        // Hits during the silence aren't recorded. The first one after it starts a new attack from
        // an empty record.
        if (now - attack.CD < silenceMs) return false;
        attack = {};
    }
    // lastTime starts far in the past, so the first hit of a new record gets here too. With a hit
    // each second from second 0, second 3 is exactly 3000 ms and not enough; second 4 announces.
    if (now - attack.lastTime > Interval) attack.StartTime = now;
    attack.lastTime = now;
    if (attack.lastTime - attack.StartTime <= Interval) return false;
    attack.CD = now;
    return true;
}

void BattleSpecialSoundBusiness::OnStart() {
    Listen<&BattleSpecialSoundBusiness::OnHit>(BattleEvent::BATTLE_SPECIAL_SOUND);
    Listen<&BattleSpecialSoundBusiness::OnDeath>(BattleEvent::BATTLE_ACTOR_DEATH);
}

void BattleSpecialSoundBusiness::OnHit(const ActorDamageArgs& hit) {
    static constexpr struct {
        EACTORROLETYPE defender;
        bool byAlly;
        const char* line;
    } lines[] = {{EROLE_BOSS, true, "talk_allyattackbigboss"},
                 {EROLE_SMALL_BOSS, true, "talk_allyattacksmallboss"},
                 {EROLE_HOME, false, "talk_enemy_attackmybase"},
                 {EROLE_TOWER, false, "talk_enemy_attackmytower"}};
    const DynamicCharacter* const attacker = DynamicCharacterDirector::Find(hit.attacker);
    const DynamicCharacter* const defender = DynamicCharacterDirector::Find(hit.defender);
    if (!attacker || !defender || !attacker->Is(EROLE_HEROS)) return;
    // RecordHit comes last in the condition, so hits that match no row don't prolong an attack.
    for (const auto& [role, byAlly, line] : lines)
        if (defender->Is(role) && byAlly == attacker->IsAlly() &&
            BattleSpecialSoundDataMgr::Instance().RecordHit(hit.defender, Clocks::Client().Now()))
            WwiseController::Instance().PostUIEvent(line);
}

void BattleSpecialSoundBusiness::OnDeath(int id) { BattleSpecialSoundDataMgr::Instance().Remove(id); }
