#pragma once
#include "core/app/universe_parts.h"
#include <unordered_map>

struct ActorDamageArgs;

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
protected:
    void OnStart() override;

private:
    void OnHit(const ActorDamageArgs& hit);
    void OnDeath(int id);
};
