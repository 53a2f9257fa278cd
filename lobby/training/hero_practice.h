#pragma once
#include "base/singleton.h"
#include <map>
#include <string>
#include <vector>

// Hero practice: the player fights a hero of his choice with another one, on this device. Before that he
// chooses both, step by step, on the screens that rooms have for it.

// What goes into the battle with a hero; 0: nothing.
struct TrainingHeroSelectData {
    int skinId = 0, runeId = 0, talentId = 0, petId = 0;
    bool chosen = false;   // by the player, now: what the lobby remembers comes too late
};

// One of the two who fight: the player, or his enemy.
struct TrainingPlayerInfo {
    explicit TrainingPlayerInfo(std::string id) : PlayerId(std::move(id)) {}
    const std::string PlayerId;
    std::string PlayerName;   // his hero's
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

// The choice, as long as it is open.
class TrainingArenaSelectInfoMgr : public TSingleton<TrainingArenaSelectInfoMgr> {
public:
    static inline bool bTrainSelect = false;   // it is
    TrainingSelectState State{};
    float LeftTime = 600;   // seconds
    TrainingPlayerInfo MyPlayer{"28711"}, EnemyPlayer{"03dd4726-5e24-48b6-5162-202170e93d3d"};
    std::map<int, TrainingHeroSelectData> Selected;   // what went with each hero last

    TrainingPlayerInfo& CurPlayer() {   // who is being chosen for
        return State >= TrainingSelectState::SelectEnemyHero ? EnemyPlayer : MyPlayer;
    }
    void Dispose() override {
        bTrainSelect = false;
        TSingleton::Dispose();
    }
};

// The player has chosen something for him.
struct TraininUiSelectArgs {   // TRAININGSEL_UISELECT
    enum ESelectType { SelectHero, SelectSkin, SelectTalent, SelectRune, SelectPet } type = SelectHero;
    int selectId = 0;
    static void Raise(ESelectType type, int id);
};

// Heroes that everybody may practise with, and those whom he can have as his enemy.
class TrainingGlobalInfoMgr : public TDataSingleton<TrainingGlobalInfoMgr> {
public:
    std::vector<int> SelfUseHeroLs, TargetUseHeroLs;

protected:
    void OnUnload() override { SelfUseHeroLs = TargetUseHeroLs = {}; }
};

void RegisterHeroPractice();
