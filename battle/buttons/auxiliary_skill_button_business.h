#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "core/settings/setting_types.h"

// Shows the buttons for last-hitting soldiers and for attacking towers, if the player has enabled them and
// they are useful now.
class AuxiliarySkillButtonBusiness final : public BaseSceneBusiness,
                                           public IActivePlayerEvent,
                                           public IAliveEvent,
                                           public IStateEvent {
    using This = AuxiliarySkillButtonBusiness;
    void OnStart() override;
    void OnEnd() override { heroListening_.Clear(); }
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnAliveChange(bool isAlive, bool wasAlive) override;
    void OnStateChange(int state, bool isOn, bool wasOn) override;
    void OnAssist(AuxiliaryMode mode);
    void OnCloserTower(bool found);
    void OnCreateSkillFinish();
    void ShowLastHit();
    void ShowHitTower();
    bool ShouldShow() const { return auxiliaryMode_ == AuxiliaryMode::LastHit && !isReplaced_; }

    ActorRef hero_;
    bool alive_ = false;
    AuxiliaryMode auxiliaryMode_{};
    bool isTowerInRange_ = false;
    bool isReplaced_ = false;   // by another button
    Subscriptions heroListening_;
};
