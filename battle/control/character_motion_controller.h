/*
 * Keeps hardly any state of its own: a cache of trigger names and a flag for being alive, while
 * the rest is read from the actor or the event at hand. Skill handlers set parameters and
 * triggers; changes of life, movement, pause and state go through SendMotionEvent.
 */
#pragma once
#include "battle/actors/character_controller.h"
#include "battle/actors/models/motion.h"
#include "battle/events/skill_args.h"

// Plays an actor's animations: listens to its events and passes them on to the models of its skin.
class CharacterMotionController : public DynamicCharacterController,
                                  public IUpdate,
                                  public IStateEvent,
                                  public IAliveEvent,
                                  public IMoveEvent,
                                  public IMotionPauseEvent,
                                  public IEngineHandler {
    void OnInit() override { SetOptimize(OptimizeType::None); }
    // The cache lasts until here, so names survive disabling and enabling.
    void OnDeInit() override { triggerNames_.clear(); }
    void OnEnter() override;
    void OnExit() override;
    void OnEnable() override;
    void OnUpdate(float elapse) override;

    void OnActorMotion(const ActorMotionArgs& args);
    void OnSkillMotion(const ActorSkillAnimationArgs& args);
    void OnSkillMotionInfo(const ActorStateAnimatorArgs& args);
    void OnMoveCasting(const ActorMoveCastingArgs& args);
    void OnStateChange(int stateIndex, bool isOn, bool wasOn) override;
    void OnAliveChange(bool isAlive, bool wasAlive) override;
    void OnMoveChange(bool isMoving, bool wasMoving) override;
    void OnMotionPauseChange(bool isPaused, bool wasPaused) override;
    void OnEngineObjectChange(SceneObject* object) override;
    void SendMotionEvent(MotionEvent event) const;

    // Keyed by skill, section, index and stage, in that order.
    std::map<std::tuple<int, int, int, int>, std::string> triggerNames_;   // names of triggers, built once
    // Gates OnStateChange alone; OnEngineObjectChange asks the actor itself.
    bool contextAlive_ = false;
};
