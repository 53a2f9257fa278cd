#pragma once
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_recom_args.h"

namespace GameMsg {
struct UserQueryHeroSuperiorityEquipResponse;
}

// Changes the player's pages of recommended equipment, once the lobby has accepted that.
struct RecomEquipHelper {
    using BattleType = EHeroRecomEquipBattleType;
    static void ChangeEquips(int heroId, BattleType battle, int pageIndex, const std::vector<int>& equips);
    static void Use(int heroId, BattleType battle, const std::vector<int>& equips);   // on the page in use
    // Invalid names are refused with a hint.
    static void ChangeName(int heroId, BattleType battle, int pageIndex, const std::string& newName);
    // The pages in use: for battles with three lanes, and with one.
    static void ChangeSelectedIndex(int heroId, const std::vector<int>& indexes);
};

// Applies the lobby's responses about the pages, and updates the screens.
class HeroRecomEquipBusiness final : public BaseAppBusiness {
    using This = HeroRecomEquipBusiness;
    void OnStart() override;
    void OnEvent_PageEquipUpdate(const HeroRecomHeroUpdateArgs& args);
    void OnEvent_PageNameUpdate(const HeroRecomHeroUpdateArgs& args);
    void OnEvent_OnSelectedIndex(const HeroRecomHeroUpdateArgs& args);
    void OnEvent_UpdateAllPages(const HeroRecomUpdateAllHeroArgs& args);
    void OnListRequest(int heroId);
    void OnList(const GameMsg::UserQueryHeroSuperiorityEquipResponse& answer);
};

// In the lobby: updates the list of heroes with editable pages when the player's or the shop's heroes change.
class HeroRecomEquipHeroBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnShopHeroChange();
};
