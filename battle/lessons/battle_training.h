#pragma once
#include "base/notifier.h"
#include "battle/actors/character_director.h"
#include "battle/effects/fx_actor_director.h"

// Commands for practice battles. They are requested with the event BATTLE_TRAINING_ACTION. Most are
// executed by the battle server.
enum class BattleTrainingAction {
    NONE,
    SMALLBOSSBUFF,
    BIGBOSSBUFF,
    TRANSFER,
    CD,
    INVINCIBLE,
    RESETMP,
    RESETHP,
    RESETLEVEL,
    RESETGOLD,
    ADDGOLD,
    BIGBOSS,
    SMALLBOSS,
    ANIMAL,
    EXITGAME,
    FOG,
    SOLDIERS,
    UPLEVEL,
    HURTUI
};

struct BattleTrainingArgs {   // BATTLE_TRAINING_ACTION
    BattleTrainingAction action{};
    bool btn = false;   // true: on; only for commands that can be on or off
    int actorID = 0;    // the affected actor; 0: none in particular
};

struct BattleTrainingHelper {
    static void Notification(BattleTrainingAction action, int actorID, bool isOn = false);
    static void ExitTraining();   // without confirmation
};

// The opponents in a practice battle, and the damage that a wooden hero takes.
struct BattleTrainingModel : Object {
    int allyID = 0, rivalID = 0;   // the player's hero, and its opponent
    // `time`: seconds; `average`: damage per second; the others: damage.
    TSimpleNotifier<int> time, total, physics, magic, real, average;
    TSimpleNotifier<float> uiPosition_X, uiPosition_Y;   // the wooden hero's position on the screen
    // Current state of a command that can be on or off, for that actor.
    bool IsOn(BattleTrainingAction action, int actorID) const;
    std::map<std::pair<BattleTrainingAction, int>, bool> requestedStates;
    void Clear();
};

class BattleTrainingDataMgr : public TDataSingleton<BattleTrainingDataMgr> {
public:
    const Ref<BattleTrainingModel>& Get() const { return model_; }   // null if there is no battle

protected:
    void OnLoad() override { model_ = make<BattleTrainingModel>(); }

    void OnUnload() override {
        model_->Clear();
        model_ = nullptr;
    }

private:
    Ref<BattleTrainingModel> model_;
};

class BattleTrainingBusiness final : public BaseSceneBusiness, public IActivePlayerEvent {
    void OnStart() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnActorCreate(const ActorCreateArgs& args);
    void OnAction(const BattleTrainingArgs& args);

    DynamicCharacter* Find(int actorID) const;   // returns null and logs an error if not found
    void PlayEffect(int actorID, int effect) const;
    void ToggleBuff(int actorID, int buffID, const char* which) const;
    void Confirm() const;

    DynamicCharacterDirector* director_ = nullptr;
    FXActorDirector* fxDirector_ = nullptr;
};

// Pauses a battle on this device while the app is in the background.
class BattleTrainingPauseBusiness final : public BaseSceneBusiness, public IPauseEvent {
    void OnStart() override;
    void OnPauseChange(bool isPaused, bool wasPaused) override;
    void OnReconnected();
    bool started_ = false;   // pauses only count once this is true
};
