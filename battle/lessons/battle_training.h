#pragma once
#include "base/notifier.h"
#include "battle/actors/character_director.h"
#include "battle/effects/fx_actor_director.h"

// The tools of who practises: what he wishes is an event, BATTLE_TRAINING_ACTION, and the battle server does
// it.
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
    bool btn = false;   // on, for what can be on or off
    int actorID = 0;    // for whom; 0: for nobody in particular
};
struct BattleTrainingHelper {
    static void Notification(BattleTrainingAction action, int actorID, bool btn = false);
    static void ExitTraining();   // without a question
};

// Who practises against whom, and the blows that a wooden hero takes one after the other.
struct BattleTrainingModel : Object {
    int allyID = 0, rivalID = 0;   // the player's hero, and his foe
    TSimpleNotifier<int> time, total, physics, magic, real,
        average;                                         // seconds; damage; and that each second
    TSimpleNotifier<float> uiPosition_X, uiPosition_Y;   // where it is told, on the screen
    // Whether something is on that can be on or off, and for whom.
    bool IsOn(BattleTrainingAction action, int actorID) const;
    std::map<std::pair<BattleTrainingAction, int>, bool> wishes;
    void Clear();
};
class BattleTrainingDataMgr : public TDataSingleton<BattleTrainingDataMgr> {
public:
    const Ref<BattleTrainingModel>& Get() const { return model_; }   // none: no battle is there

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
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnActorCreate(const ActorCreateArgs& args);
    void OnAction(const BattleTrainingArgs& args);

    DynamicCharacter* Find(int actorID) const;   // null, with a line in the log: he isn't there
    void PlayEffect(int actorID, int effect) const;
    void ToggleBuff(int actorID, int buffID, const char* which) const;
    void Confirm() const;

    DynamicCharacterDirector* director_ = nullptr;
    FXActorDirector* fxDirector_ = nullptr;
};

// A battle on this device waits while the player is elsewhere.
class BattleTrainingPauseBusiness final : public BaseSceneBusiness, public IPauseEvent {
    void OnStart() override;
    void OnPauseChange(bool paused, bool last) override;
    void OnReconnected();
    bool bStart_ = false;   // from then on it counts
};
