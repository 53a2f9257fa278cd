#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"

struct RideChangeInstanced;

// Runs a battle. The battle starts once the server has announced it and the map has caught up with the
// server's frames; both are needed, as a client that joins late receives past frames first.
class BaseBattleSceneBusiness : public BaseSceneBusiness, public IPauseEvent {
    using This = BaseBattleSceneBusiness;

protected:
    void OnStart() override;
    void OnEnd() override;
    virtual void OnBattleEntered();

private:
    void OnFrame(std::uint32_t frame);
    void OnBattleOver();
    void OnMapObjectDone();
    void OnRtsStart();
    void OnBattleBegin();
    void OnClientBattleEnd();
    void OnSkillCDChange(bool wtf);
    void OnPauseChange(bool isPaused, bool) override;
    void OnViewPlayerChange(const ActorRef& player);
    void OnInstanceChange(const RideChangeInstanced& change);
    void PostGoSound();
    void PostWelcomeSounds();
    static std::string GetHeroName();
    static void RequestBattleShopAdvanceOrder();
    static void SendAction(int action, int data = 0);

    bool hasMapStarted_ = false, hasBegun_ = false;
    Subscriptions viewListening_, rideListening_;
};

// For battles in which the player fights.
class NormalBattleSceneBusiness final : public BaseBattleSceneBusiness,
                                        public IAliveEvent,
                                        public IActivePlayerEvent {
    void OnStart() override;
    void OnEnd() override;
    void OnBattleEntered() override;
    void OnAliveChange(bool isAlive, bool) override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnTalkTip();
    void Follow(const ActorRef& hero);

    bool hasEnteredBattle_ = false;
    ActorRef lastHero_;
    Subscriptions heroListening_;
};
