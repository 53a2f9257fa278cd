/*
 * Asks the shop for its heroes and pets whenever the hall is shown, and turns the shop's one
 * answer event into a separate event for each of the two kinds.
 */
#include "lobby/heroes/lobby_hero_hall_panel.h"
#include "lobby/common/top_bar.h"
#include "lobby/heroes/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"

using namespace GameUI;

void LobbyHeroHallPanel::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.HeroHall"); }

void LobbyHeroHallPanel::OnShow() {
    // Listens before it asks, so that an answer that comes at once isn't missed.
    Listen<&LobbyHeroHallPanel::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    for (const GoodsType type : {GoodsType::Hero, GoodsType::Pet})
        ShopItemManager::Instance().QueryShopStoreItemsData(type);
}

// The pages wait for these events.
void LobbyHeroHallPanel::OnGoods(GoodsType type) {
    if (type == GoodsType::Pet) Raise(LobbyEvent::SHOP_HERO_HALL_QUERY_PET);
    if (type == GoodsType::Hero) Raise(LobbyEvent::SHOP_SHIELD_GET_WAY_ONE);
}
