#include "lobby/heroes/heroes_module.h"
#include "core/app/universe_classes.h"
#include "core/events/lobby.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/lobby_hero_hall_panel.h"
#include "lobby/heroes/lobby_hero_hand_panel.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/ports/shop.h"

// TODO(shop): until there is one, it sells all heroes, and has them in the player's own order.
static void StandInForShop() {
    Ports::ShopItemManager::QueryShopStoreItemsData = [](Ports::GoodsType type) {
        UIEventManager::Instance().RaiseUIEvent(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK, int(type));
    };
    Ports::ShopItemManager::GetHeroItemData = [](GameData::HeroOccupationType role) {
        std::vector<const HeroItemData*> heroes;
        SummonerUserHeroManager::Instance().SortSummonerHero();
        for (const SummonerUserHero& hero : SummonerUserHeroManager::Instance().AllSummonerHeroList)
            if (const HeroItemData* const data = HeroItemDataMgr::Instance().GetHeroItemData(hero.HeroId);
                data && (role == GameData::HeroOccupationType::All || role == data->occupationType))
                heroes.push_back(data);
        return heroes;
    };
}

void RegisterHeroes() {
    StandInForShop();
    PanelClasses::Add<LobbyHeroHallPanel, LobbyHeroHandPanel>();
    GameMsg::Receivers::Add(HeroReceivers());
    UniverseClasses::AddData<EyeSkinDataMgr>("EyeSkinDataMgr");
    UniverseClasses::AddData<HeroEXPDataMgr>("HeroEXPDataMgr");
    UniverseClasses::AddData<HeroIDDataMgr>("HeroIDDataMgr");
    UniverseClasses::AddData<HeroItemDataMgr>("HeroItemDataMgr");
    UniverseClasses::AddData<HeroSortViewDataMgr>("HeroSortViewDataMgr");
    UniverseClasses::AddData<MasteryItemDataMgr>("MasteryItemDataMgr");
    UniverseClasses::AddData<MasteryItemDataMgr>("LoadingMasteryItemDataMgr");
    UniverseClasses::AddData<MasteryMgr>("MasteryMgr");
    UniverseClasses::AddData<SkinItemDataMgr>("SkinItemDataMgr");
    UniverseClasses::AddData<SummonerUserHeroManager>("SummonerUserHeroManager");
}
