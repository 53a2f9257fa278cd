#pragma once
#include "battle/actors/character_controller.h"
#include "battle/buttons/skill_button_panel.h"
#include "battle/events/reconnect_args.h"
#include "battle/input/skill_gesture_tips.h"

// Creates the skill buttons of the player's hero, and puts them where the player wants them.
class BattleSkillButtonBusiness final : public BaseSceneBusiness,
                                        public IAliveEvent,
                                        public IActivePlayerEvent {
    using This = BattleSkillButtonBusiness;

public:
    static std::span<const SkillType> Order();   // the buttons in the order that saved layouts use

private:
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;

    void OnAliveChange(bool isAlive, bool) override {
        BattleSkillButtonDataMgr::Instance().assistBtnState.SetValue(isAlive);
    }

    void OnSetContext(DynamicCharacter& hero);
    void OnRemoveContext();
    void OnReconnect(const ReConnectArgs& args);

    void Refresh();
    void BindSkillButtonActor();
    bool RefreshDiySkillPosition();
    void ResetDiySkill();
    void OnDiySkillMode(DiySkillMode mode);
    void RefreshItemSkill(DynamicCharacter& actor);

    void OnCancelSkill();
    void OnSkillInput(const struct ActorSkillInputArgs& args);
    void OnOpenSingleSkillDescTips(const SkillGestureExTipsArgs& skill);
    void ShowDescription();
    void OnCloseSingleSkillDescTips();

    SkillButtonManager* player_ = nullptr;
    ActorRef hero_;
    DiySkillMode curDiySkillMode_{};
    Subscriptions heroListening_;
    SkillGestureExTipsArgs described_;   // the skill whose description is open, or opens soon
    Subscriptions opening_;
};

// Adds and removes buttons for the skills of the hero's items.
class HeroSkillButtonController final : public DynamicCharacterController {
    void OnInit() override { SetOptimize(OptimizeType::Myself); }
    void OnEnable() override;
    void OnItemSkill(const ActorSkillArgs& args);
};
