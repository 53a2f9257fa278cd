/*
 * Lists the skins of the player's hero and handles a pick, either by sending the skin to the room
 * or by offering the skin or the hero for sale. OnShow subscribes, brings the list up to date
 * through OnRoom and then queries the shop, whose finished query leads to Refresh, because shop
 * data decides which skins are hidden. Refresh rebuilds the list unconditionally, while OnRoom
 * compares with lastHero_ and lastSkin_ first. Derived classes redirect the whole flow through the
 * virtual playerHero, playerSkin and SendSelectedSkin.
 */
#include "lobby/select/select_skin_delegate.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/own_choice.h"
#include "lobby/select/select_hero_delegate.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"

int BattleRoomSelectSkinDelegate_Common::playerHero() const { return OwnChoice().HeroId(); }
int BattleRoomSelectSkinDelegate_Common::playerSkin() const { return OwnChoice().SkinId(); }

void BattleRoomSelectSkinDelegate_Common::OnShow() {
    Listen<&This::OnRoom>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::OnRoom>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Listen<&This::Refresh>(LobbyEvent::UPDATE_SKIN_UPSERT_VIEW, LobbyEvent::REFRESH_ALL_HERO_VIEW,
                           LobbyEvent::DELETE_SKIN, LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    OnRoom();
    for (const GoodsType store : {GoodsType::Hero, GoodsType::Skin})
        ShopItemManager::Instance().QueryShopStoreItemsData(store);
}

void BattleRoomSelectSkinDelegate_Common::Refresh() {
    UpdateUserAllHero();
    Raise(LobbyEvent::SELECT_SKIN_CHANGE, this);
}

void BattleRoomSelectSkinDelegate_Common::OnRoom() {
    // Both old values are replaced before either result is used, so a room update that changes
    // hero and skin together raises one event, and a repeated update raises none.
    const bool heroChanged = std::exchange(lastHero_, playerHero()) != playerHero(),
               skinChanged = std::exchange(lastSkin_, playerSkin()) != playerSkin();
    if (heroChanged) UpdateUserAllHero();
    if (heroChanged || skinChanged) Raise(LobbyEvent::SELECT_SKIN_CHANGE, this);
}

void BattleRoomSelectSkinDelegate_Common::UpdateUserAllHero() {
    skins_.clear();
    const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(playerHero());
    if (!hero) return;
    for (const SummonerHeroSkin& skin : hero->heroSkins) {
        const ShopItem* const goods =
            ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Skin, skin.SkinId);
        // A skin that the shop doesn't list is kept, and one marked LimitedGoods is left out. The
        // hero's default skin counts as owned even if its own data doesn't say so.
        if (!goods || goods->getWay != ShopItem::LimitedGoods)
            skins_.push_back(
                {skin.SkinId, skin.ExpireTime, skin.IsOwn || skin.SkinId == hero->DefaultSkinId});
    }
}

void BattleRoomSelectSkinDelegate_Common::SelectSkinByIndex(int index) {
    if (index >= 0 && index < int(skins_.size())) SelectSkin(skins_[index].skinId);
}

void BattleRoomSelectSkinDelegate_Common::SelectSkin(int id) {
    if (id == playerSkin()) return;
    const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(playerHero());
    const SummonerHeroSkin* const skin = hero ? hero->GetHeroSkin(id) : nullptr;
    if (!skin)
        return GameLogging::Fatal(FaultCode(),
                                  "Can't wear skin {0}: the lobby sent no data for it or for hero {1}", id,
                                  playerHero());
    // The order matters: a skin that may be worn for any of these four reasons is sent at once.
    // Otherwise the skin itself is offered only to a player who owns the hero for good; a player
    // who has the hero on trial is offered the hero instead.
    if (id == hero->DefaultSkinId || skin->IsOwn || PropManager::Instance().HasAllHeroCard ||
        AllHeroAndSkinActivity::LendsSkin(id))
        SendSelectedSkin(id);
    else if (hero->IsOwnedForever())
        TipBuySkin(id);
    else
        OfferHero(playerHero());
}

void BattleRoomSelectSkinDelegate_Common::SendSelectedSkin(int skinId) {
    MobaRoom::RoomHelper::SendSelectedSkin(skinId);
}

void BattleRoomSelectSkinDelegate_Common::TipBuySkin(int skinId) {
    ShopItemManager& shop = ShopItemManager::Instance();
    const ShopItem* const goods = shop.GetTypeShopItemById(GoodsType::Skin, skinId);
    const SkinItemData* const row = SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    // Both pointers are dereferenced below, so a skin missing from the shop or from the skin table
    // isn't offered.
    if (!goods || !row) return;
    shop.skinId = goods->id;
    shop.autoPutOnSkin = false;
    MessageBox::BuyHero(
        LobbyBuyHelper::CreateBuySkinCommon(*goods, *row, false, [self = Weak<This>(this), skinId] {
            if (self) self->SendSelectedSkin(skinId);   // the screen is still open
        }));
}
