#pragma once
#include "base/event_arg.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include <functional>
#include <unordered_map>

// What the announcer has to know of an actor.
struct AnnouncedActor {
    enum class Role { Other, Hero, BigBoss, SmallBoss, Home, Tower };
    Role role = Role::Other;
    bool ally = false;   // of the local player
};

// Who hits whom, with every hit of a battle.
struct HitArgs {
    int attacker = 0, defender = 0;   // by their instance ids
};

// Which actors have been under attack lately.
class BattleSpecialSoundDataMgr : public TDataSingleton<BattleSpecialSoundDataMgr> {
public:
    static constexpr std::int64_t Interval = 3000;   // hits that far apart are of another attack, in ms
    static constexpr std::int64_t silence = 20001;

    // Notes a hit. True: the attack has lasted long enough to be announced, and nothing was for a while.
    bool Hit(int defender, std::int64_t now);
    void Remove(int defender) { attacks_.erase(defender); }

protected:
    void OnUnload() override { attacks_.clear(); }

private:
    struct SpecialSoundData {
        std::int64_t StartTime = 0, lastTime = -silence;
        std::int64_t CD = 0;   // when it was announced; 0: it wasn't
    };
    std::unordered_map<int, SpecialSoundData> attacks_;
};

// Announces that the player's side attacks a boss, and that its towers or its base are attacked.
class BattleSpecialSoundBusiness : public BaseSceneBusiness {
public:
    // None: there is no such actor. The battle sets it.
    static inline std::function<std::optional<AnnouncedActor>(int id)> FindActor;

protected:
    void OnStart() override;

private:
    void OnHit(const EventArg& hit);
    void OnDeath(const EventArg& id);
};
