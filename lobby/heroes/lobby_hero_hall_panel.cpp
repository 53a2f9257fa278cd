#include "lobby/heroes/lobby_hero_hall_panel.h"
#include "lobby/heroes/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"

using namespace GameUI;

void LobbyHeroHallPanel::OnInit(UIPanel& panel) {
    navigation_ = UINavigation::Create();
    if (!navigation_) return;
    navigation_->SetTitle(LocalText("Title.HeroHall"));
    panel.AddChild(navigation_.get(), "");
}
void LobbyHeroHallPanel::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(navigation_, {})); }

void LobbyHeroHallPanel::OnShow() {
    Listen<&LobbyHeroHallPanel::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    for (const GoodsType type : {GoodsType::Hero, GoodsType::Pet})
        ShopItemManager::Instance().QueryShopStoreItemsData(type);
}
// The pages wait for these.
void LobbyHeroHallPanel::OnGoods(GoodsType type) {
    UIEventManager& events = UIEventManager::Instance();
    if (type == GoodsType::Pet) events.RaiseUIEvent(LobbyEvent::SHOP_HERO_HALL_QUERY_PET);
    if (type == GoodsType::Hero) events.RaiseUIEvent(LobbyEvent::SHOP_SHIELD_GET_WAY_ONE);
}
