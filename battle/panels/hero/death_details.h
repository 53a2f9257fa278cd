#pragma once
#include "battle/actors/character.h"
#include "battle/events/battle_args.h"
#include "core/app/universe_parts.h"

// Who killed the player's hero, and how. Requested from the server when the player wants to see it, and
// deleted when the hero revives.
class HeroDeathDetailDataMgr : public TDataSingleton<HeroDeathDetailDataMgr> {
public:
    const DeathDetailData& GetData() const { return detailData_; }
    void SetData(const DeathDetailData& data) { detailData_ = data; }
    void ClearData() { detailData_ = {.deathTime = detailData_.deathTime}; }

protected:
    void OnUnload() override { ClearData(); }

private:
    DeathDetailData detailData_;
};

class HeroDeathDetailBusiness final : public BaseSceneBusiness,
                                      public IAliveEvent,
                                      public IActivePlayerEvent {
    using This = HeroDeathDetailBusiness;
    void OnStart() override;
    void OnEnd() override { aliveListening_.Clear(); }
    void OnServerStart();
    void OnServerEnd() { heroListening_.Clear(); }
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnAliveChange(bool isAlive, bool) override;
    void RequestHeroDeathDetailData();
    void OnDeathDetails(const DeathDetailArgs& args);

    Subscriptions heroListening_, aliveListening_;
};
