#pragma once
#include "base/timer.h"
#include "core/app/universe_parts.h"
#include "lobby/records/battle_records.h"

// Collects the data to share, and opens LobbySharePanel with it. An upgrade of the player's nameplate is
// announced three seconds later, if the player is still in the lobby then.
class ShareBusiness final : public BaseSceneBusiness {
    using This = ShareBusiness;
    void OnStart() override;
    void OnEnd() override { StopWaiting(); }

    void OnShareHonor();
    void OnShareRecord();
    void OnShareActivity();
    void OnShareRank();
    void OnShareHero(int heroId);
    void OnShareSkin(int skinId);
    void OnShareAlchemy(int number);
    void OnShareMedal(const struct MedalData& medal);

    void ShareNameplateUpgradeReady();
    void ShareNameplateUpgradeNow();
    void OnUserStateChange();
    void StopWaiting();
    Ref<ITimer> nameplateUpgradeTimer_;
};
