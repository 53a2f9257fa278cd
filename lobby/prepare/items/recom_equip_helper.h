#pragma once
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_recom_args.h"

namespace GameMsg {
struct UserQueryHeroSuperiorityEquipResponse;
}

// How the player changes his pages of recommended equipment. They change once the lobby has agreed.
struct RecomEquipHelper {
    using BattleType = EHeroRecomEquipBattleType;
    static void ChangeEquips(int heroId, BattleType battle, int pageIndex, const std::vector<int>& equips);
    static void Use(int heroId, BattleType battle, const std::vector<int>& equips);   // on the page in use
    // One that can't be used is refused with a hint.
    static void ChangeName(int heroId, BattleType battle, int pageIndex, const std::string& newName);
    // The pages that he uses: on three lanes, on one.
    static void ChangeSelectedIndex(int heroId, const std::vector<int>& indexes);
};

// Brings what the lobby says of them into the data, and tells the screens.
class HeroRecomEquipBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnEvent_PageEquipUpdate(const HeroRecomHeroUpdateArgs& args);
    void OnEvent_PageNameUpdate(const HeroRecomHeroUpdateArgs& args);
    void OnEvent_OnSelectedIndex(const HeroRecomHeroUpdateArgs& args);
    void OnEvent_UpdateAllPages(const HeroRecomUpdateAllHeroArgs& args);
    void CheckDataForRefresh(int heroId);
    void RequestGodPlayerListCallback(const GameMsg::UserQueryHeroSuperiorityEquipResponse& answer);
};

// Keeps in the lobby the heroes whose pages can be changed: they follow the player's and the shop's.
class HeroRecomEquipHeroBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnShopHeroChange();
};
