#pragma once
#include "core/app/universe_parts.h"
#include <functional>
#include <unordered_map>

// What the announcer needs to know about an actor.
struct AnnouncedActor {
    enum class Role { Other, Hero, BigBoss, SmallBoss, Home, Tower };
    Role role = Role::Other;
    bool ally = false;   // on the local player's side
};

// The two actors of a hit; raised for every hit in a battle.
struct HitArgs {
    int attacker = 0, defender = 0;   // instance ids
};

// Keeps track of the actors that are being attacked.
class BattleSpecialSoundDataMgr : public TDataSingleton<BattleSpecialSoundDataMgr> {
public:
    // Milliseconds; after a longer pause, a hit starts a new attack.
    static constexpr std::int64_t Interval = 3000;
    static constexpr std::int64_t silenceMs = 20001;

    // Records a hit. Returns true if the attack has lasted long enough to be announced, and wasn't announced
    // recently.
    bool RecordHit(int defender, std::int64_t now);
    void Remove(int defender) { attacks_.erase(defender); }

protected:
    void OnUnload() override { attacks_.clear(); }

private:
    struct SpecialSoundData {
        std::int64_t StartTime = 0, lastTime = -silenceMs;
        std::int64_t CD = 0;   // when it was announced; 0: not yet
    };

    std::unordered_map<int, SpecialSoundData> attacks_;
};

// Announces when the player's side attacks a boss, and when its towers or its base are attacked.
class BattleSpecialSoundBusiness : public BaseSceneBusiness {
public:
    // Set by the battle. Returns nullopt if there is no such actor.
    static inline std::function<std::optional<AnnouncedActor>(int id)> FindActor;

protected:
    void OnStart() override;

private:
    void OnHit(const HitArgs& hit);
    void OnDeath(int id);
};
