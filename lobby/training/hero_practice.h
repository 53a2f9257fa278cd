#pragma once
#include "base/singleton.h"
#include <map>
#include <string>
#include <vector>

// Hero practice: on this device, the player fights with one hero against another. Both are chosen step by
// step before the battle, on the screens that rooms use for it.

// The choices for a hero; 0: none.
struct TrainingHeroSelectData {
    int skinId = 0, runeId = 0, talentId = 0, petId = 0;
    bool changedByPlayer = false;   // the lobby's stored choices then arrive too late
};

// One of the two opponents: the player or the enemy.
struct TrainingPlayerInfo {
    explicit TrainingPlayerInfo(std::string id) : PlayerId(std::move(id)) {}
    const std::string PlayerId;
    std::string PlayerName;   // the hero's name
    int HeroId = 0, SkinId = 0, TalentId = 0, RuneId = 0, PetId = 0;

    void Set(const TrainingHeroSelectData& data);
    void SetName();
    void Reset();
};

enum class TrainingSelectState : int {
    SelectMyHero,
    SelectMySkin,
    SelectEnemyHero,
    SelectEnemySkin,
    SelectFinish
};

// The selection, while it is open.
class TrainingArenaSelectInfoMgr : public TSingleton<TrainingArenaSelectInfoMgr> {
public:
    static inline bool bTrainSelect = false;   // whether it is open
    TrainingSelectState State{};
    float LeftTime = 600;   // seconds
    TrainingPlayerInfo MyPlayer{"28711"}, EnemyPlayer{"03dd4726-5e24-48b6-5162-202170e93d3d"};
    std::map<int, TrainingHeroSelectData> Selected;   // the last choices for each hero

    TrainingPlayerInfo& CurPlayer() {   // the one being chosen for
        return State >= TrainingSelectState::SelectEnemyHero ? EnemyPlayer : MyPlayer;
    }

    void Dispose() override {
        bTrainSelect = false;
        TSingleton::Dispose();
    }
};

// The player has chosen something for the current one.
struct TraininUiSelectArgs {   // TRAININGSEL_UISELECT
    enum ESelectType { SelectHero, SelectSkin, SelectTalent, SelectRune, SelectPet } type = SelectHero;
    int selectId = 0;
    static void Raise(ESelectType type, int id);
};

// Heroes that everybody can practice with, and those available as the enemy.
class TrainingGlobalInfoMgr : public TDataSingleton<TrainingGlobalInfoMgr> {
public:
    std::vector<int> SelfUseHeroLs, TargetUseHeroLs;

protected:
    void OnUnload() override { SelfUseHeroLs = TargetUseHeroLs = {}; }
};

void RegisterHeroPractice();
