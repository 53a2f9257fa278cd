#pragma once
#include "core/app/universe_parts.h"
#include "lobby/records/battle_records.h"

struct ShareHonorData;

// Gathers what is to be shared, and opens LobbySharePanel with it. After the player's nameplate has risen, he
// is told three seconds later, if he is still in the lobby then.
class ShareBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override { StopWaiting(); }

    void ShareTypeHonor();
    void ShareTypeRecord();
    void ShareTypeActivity();
    void ShareTypeRankUpgrade();
    void ShareTypeGetHero(int heroId);
    void ShareTypeGetSkin(int skinId);
    void ShareTypeGetAlchemy(int number);
    void ShareMedalGot(const EventArg& medal);

    void ShareNameplateUpgradeReady();
    void ShareNameplateUpgradeNow();
    void OnUserStateChange();
    void StopWaiting();
    Ref<ITimer> nameplateUpgradeTimer_;
};
