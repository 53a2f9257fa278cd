#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "core/settings/setting_types.h"

// Shows the buttons that hit soldiers at their last life, and towers, when the player wants them and they are
// of use.
class AuxiliarySkillButtonBusiness final : public BaseSceneBusiness,
                                           public IActivePlayerEvent,
                                           public IAliveEvent,
                                           public IStateEvent {
    void OnStart() override;
    void OnEnd() override { following_.Clear(); }
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnAliveChange(bool cur, bool last) override;
    void OnStateChange(int state, bool cur, bool last) override;
    void OnAssist(AuxiliaryMode mode, AuxiliaryMode);
    void OnCloserTower(bool found);
    void OnCreateSkillFinish();
    void ShowLastHit();
    void ShowHitTower();
    bool Wanted() const { return mAuxiliaryMode_ == AuxiliaryMode::LastHit && !otherBtnState_; }

    ActorRef Hero_;
    bool alive_ = false;
    AuxiliaryMode mAuxiliaryMode_{};
    bool closeTowerBtn_ = false;   // there is a tower to hit
    bool otherBtnState_ = false;   // another button has taken over
    Subscriptions following_;      // the hero
};
