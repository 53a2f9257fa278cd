#pragma once
#include "battle/actors/character_controller.h"
#include "battle/buttons/skill_button_panel.h"
#include "net/recovery/reconnect_policies.h"

// Gives the player's hero his buttons, and puts each where the player wants it.
class BattleSkillButtonBusiness final : public BaseSceneBusiness,
                                        public IAliveEvent,
                                        public IActivePlayerEvent {
public:
    static std::span<const SkillType> Order();   // the buttons by the numbers that arrangements have

private:
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnAliveChange(bool alive, bool) override {
        BattleSkillButtonDataMgr::Instance().assistBtnState.SetValue(alive);
    }
    void OnSetContext(DynamicCharacter& hero);
    void OnRemoveContext();
    void OnReconnect(const ReConnectArgs& args);

    void Refresh();
    void BindSkillButtonActor();
    bool RefreshDiySkillPosition();
    void ResetDiySkill();
    void OnDiySkillMode(DiySkillMode mode, DiySkillMode);
    void RefreshItemSkill(DynamicCharacter& actor);

    void OnCancelSkill();
    void OnOpenSingleSkillDescTips(const EventArg& skill);
    void OnCloseSingleSkillDescTips(const EventArg& skill);

    SkillButtonManager* player_ = nullptr;
    ActorRef Hero_;
    DiySkillMode curDiySkillMode_{};
    Subscriptions following_;   // the hero
};

// Gives the skills of what the player's hero carries their buttons, and takes them.
class HeroSkillButtonController final : public DynamicCharacterController {
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;
    void OnItemSkill(const ActorSkillArgs& args);
};
