/*
 * Fills in the offers that the purchase dialogs show, and gives hero, skin and pet offers the
 * function that buys them. The Create functions of LobbyBuyHelper combine the look of the goods
 * with their prices, and store a BuyAction that the dialog calls later with the chosen currency.
 * That action either raises a shop event with a Purchase or, for the discount shop, sends a
 * request through ShopBusiness. Item offers are filled by Init instead, which also works out how
 * many the player may still buy and the text that tells so.
 */
#include "lobby/shop/buy_parameters.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/runes/rune_tables.h"
#include "lobby/shop/events.h"
#include "lobby/shop/recharge_ui_data.h"
#include "protocol/messages/events.h"

using GameUI::Window;

// Each currency names the member of ShopItem that holds its price. A type that already has a price
// gets the new one.
void BuyParameter::SetPrices(const ShopItem& item, int buyTypes) {
    for (const ShopCurrency* const currency : CurrenciesOf(item, buyTypes))
        AddBuyType(currency->type, item.*currency->price);
}

// ---- Heroes, skins, pets

void BuyHeroParameter::SetHeroData(const HeroItemData& hero) {
    HeroId = hero.heroID;
    Name = hero.Name();
    // The picture shows the skin that the server's data names for this hero. Without such data the
    // hero's default skin is used, so the dialog can still open.
    const auto* const owned = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(HeroId);
    if (!owned) GameLogging::Error("The lobby sent no data for hero {0}; using its first skin", HeroId);
    const int skinId = owned ? owned->DefaultSkinId : DefaultSkin(HeroId);
    // If the skin is missing from the table, PicPath stays as it was and the offer goes on without
    // a picture.
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(skinId))
        PicPath = skin->skinPicturePath;
    else
        GameLogging::Fatal(FatalDefine::MessageBuyHeroPanelNullException,
                           "Skin {0} is missing from the skin table; its picture isn't shown", skinId);
}

void BuyHeroParameter::SetSkinData(const SkinItemData& skin) {
    // HeroId isn't set here, so it stays 0 in offers made from a skin.
    SkinId = skin.id;
    Name = skin.Name();
    PicPath = skin.skinPicturePath;
}

bool LobbyBuyHelper::CheckHeroIsSell(const ShopItem* item) {
    // For null this gives false without a hint, and for goods on sale true.
    if (!item || item->Is(ShopState::Sell)) return item;
    Window::Hint(item->getWay > 0 ? LocalText("Shop.GetWay", item->GetWayName())
                                  : LocalText("Shop.NotOnSale"));
    return false;
}

namespace {
// The action travels with the purchase instead of running here, because the outcome isn't known
// yet when the event is raised.
void Buy(EventWith<Purchase> event, int id, BuyServerType buyType, std::function<void()> action) {
    Purchase purchase{.id = id, .buyType = buyType, .action = std::move(action)};
    Raise(event, purchase);
}

// Takes no currency, since discounted goods are offered for diamonds only. Just one of the two ids
// is filled in, and any type other than Hero counts as a skin.
void BuyDiscounted(const DiscountStoreItem& item, std::function<void()> action) {
    GameMsg::QueryShopDiscountBuyRequest request;
    request.Type = item.type;
    if (item.type == DiscountStoreItem::Hero)
        request.HeroId = item.id;
    else
        request.SkinId = item.id;
    ShopBusiness::Buy(request, std::move(action));
}

void RunAction(const LobbyBuyHelper::Action& action) {
    // Calling an empty std::function throws, and callers may pass none.
    if (action) action();
}

// The part that hero and skin offers have in common. A discount replaces all the usual prices with
// a single one in diamonds, even if patches are allowed; otherwise the common currencies are
// offered, and patches only on request.
void SetGoods(BuyHeroParameter& parameter, const ShopItem& item, bool allowPatch,
              const std::optional<DiscountStoreItem>& discount) {
    parameter.GetWayId = item.getWay;
    parameter.ShopItemData = item;
    parameter.StoreItem = discount;
    if (discount)
        parameter.AddBuyType(BuyType::Diamond, discount->discountPrice);
    else
        parameter.SetPrices(item, BuyType::Common | (allowPatch ? BuyType::Patch : BuyType::None));
}
}   // namespace

BuyHeroParameter LobbyBuyHelper::CreateBuyHeroCommon(const ShopItem& item, const HeroItemData& hero,
                                                     bool allowPatch, Action action,
                                                     std::optional<DiscountStoreItem> discount) {
    BuyHeroParameter parameter;
    parameter.SetHeroData(hero);
    SetGoods(parameter, item, allowPatch, discount);
    // Everything is captured by value, because the dialog calls this after the references passed
    // in may be gone. Two ids are needed: the shop's goods are bought by their own id, while the
    // hint wants the hero's.
    parameter.BuyAction = [id = item.id, heroId = hero.heroID, action, discount](int buyType) {
        const auto show = [heroId] { Window::GetHeroHint(heroId); };
        if (discount) return BuyDiscounted(*discount, show);
        Buy(LobbyEvent::SHOP_BUY_HERO_STORE_HERO, id, ToServer(buyType), [=] {
            show();
            RunAction(action);
        });
    };
    return parameter;
}

BuyHeroParameter LobbyBuyHelper::CreateBuySkinCommon(const ShopItem& item, const SkinItemData& skin,
                                                     bool allowPatch, Action action,
                                                     std::optional<DiscountStoreItem> discount) {
    BuyHeroParameter parameter;
    parameter.Style = BuyHeroParameter::SkinStyle;
    parameter.SetSkinData(skin);
    SetGoods(parameter, item, allowPatch, discount);
    parameter.BuyAction = [id = item.id, skinId = skin.id, action, discount](int buyType) {
        // Used for both ways of buying, so the hint and the caller's action follow a discounted
        // purchase too.
        const auto done = [=] {
            Window::GetHeroSkinHint(skinId);
            RunAction(action);
        };
        if (discount) return BuyDiscounted(*discount, done);
        Buy(LobbyEvent::SHOP_BUY_SKIN_STORE_SKIN, id, ToServer(buyType), done);
    };
    return parameter;
}

BuyHeroParameter LobbyBuyHelper::CreateBuyHeroAndSkinCommon(const ShopItem& hero, const ShopItem& skin,
                                                            const SkinItemData& data, Action action) {
    BuyHeroParameter parameter;
    parameter.Style = BuyHeroParameter::HeroAndSkinStyle;
    parameter.SetSkinData(data);
    // One price for both: a hero for 450 and a skin for 300 are offered at 750 diamonds.
    // ShopItemData stays empty, as there is no single item to put there.
    parameter.AddBuyType(BuyType::Diamond, hero.nowEmoney + skin.nowEmoney);
    // The currency is ignored because diamonds are the only one offered. The skin is bought from
    // within the hero's action, so its purchase starts only after the hero's has reported back,
    // and the hint comes after both.
    parameter.BuyAction = [heroId = hero.id, skinId = skin.id, action](int) {
        Buy(LobbyEvent::SHOP_BUY_HERO_STORE_HERO, heroId, BuyServerType::Diamond, [=] {
            Buy(LobbyEvent::SHOP_BUY_SKIN_STORE_SKIN, skinId, BuyServerType::Diamond, [=] {
                Window::GetHeroSkinHint(skinId);
                RunAction(action);
            });
        });
    };
    return parameter;
}

BuyPetParameter LobbyBuyHelper::CreateBuyPetCommon(const ShopItem& item, const PetItemData& pet,
                                                   Action action) {
    BuyPetParameter parameter;
    parameter.Name = pet.Name();
    parameter.PicPath = pet.cardPath;
    parameter.QualityBox = pet.FramePath();
    parameter.SetPrices(item);
    // Unlike heroes and skins, a pet shows no hint of its own here; the caller's action is all
    // that follows.
    parameter.BuyAction = [id = item.id, action](int buyType) {
        Buy(LobbyEvent::SHOP_BUY_PET_STORE_PET, id, ToServer(buyType), [=] { RunAction(action); });
    };
    return parameter;
}

// ---- Items

void BuyItemParameter::Init(const GoodsLook& goods) {
    // Sets the look only: prices, ShopId and limits stay as they are.
    Name = goods.name;
    Desc = goods.description;
    PicPath = goods.icon;
    IcoScale = goods.scale;
    Level = goods.runeLevel;
    PropId = goods.id;
}

void BuyItemParameter::Init(const BaseItemData& item) {
    Name = item.Name();
    Desc = item.Description();
    PicPath = item.iconPath;
    IcoScale = item.icoScale;
    Style = Panel::StyleNormal;
    PropId = item.id;
    // Compares addresses, not just ids: an item from another table that happens to share a rune's
    // id must not get that rune's level.
    if (const auto* const rune = RuneItemDataMgr::Instance().GetRuneItemData(item.id); rune == &item)
        Level = rune->level;
}

void BuyItemParameter::SetRuneEssenceBuy(const BaseItemData& item, int buyTypes) {
    // The item has a single price of its own, so the same number is used for each of the two
    // currencies that buyTypes, a set of bits, contains.
    for (const int type : {BuyType::Diamond, BuyType::Coin})
        if (buyTypes & type) AddBuyType(type, item.buyMoney);
}

void BuyItemParameter::Init(const BaseItemData& item, const ShopItem* goods, int buyTypes,
                            PreferentialType quota) {
    Init(item);
    // Without shop goods there is no limit either: ShopId, MaxCount and StrLimited keep their
    // values.
    if (!goods) return SetRuneEssenceBuy(item, buyTypes);
    SetPrices(*goods, buyTypes);
    ShopId = goods->id;
    SetQuota(*goods, quota);
}

// Sets the sold-out mark, the largest number that can be chosen, and the text about the limit, all
// from how many the player has bought.
void BuyItemParameter::SetQuota(const ShopItem& goods, PreferentialType quota) {
    const auto boughtIn = [&](GoodsType store) {
        return RechargeUIDataMgr::Instance().BoughtCount(store, goods.id);
    };
    // The quota decides which store's purchases count. Nameplates add up two stores, so 2 bought
    // in one and 1 in the other make 3; head boxes and runes count as 0.
    const int boughtCount =
        quota == PreferentialType::HotSell   ? boughtIn(GoodsType::HotSell)
        : quota == PreferentialType::NewHand ? boughtIn(GoodsType::PropNewHand)
        : quota == PreferentialType::Prop || quota == PreferentialType::Other ? boughtIn(goods.goodsType)
        : quota == PreferentialType::Nameplate ? boughtIn(GoodsType::Nameplate) + boughtIn(GoodsType::HotSell)
                                               : 0;
    using enum ShopBuyLimitType;
    // A head box is sold out once the player owns it; other goods are when the number bought
    // equals the limit. This reads the member type and not the quota argument, so type has to be
    // set before Init is called.
    isSellOk = type == PreferentialType::HeadBox
                   ? std::ranges::count(UserInfoManager::Instance().lsHeadBoxId, goods.id) > 0
                   : goods.limitType != None && boughtCount == goods.count;
    // With 7 of 10 bought, 3 are left to choose. With all 10 bought the result is still 1, so the
    // dialog keeps a valid number, and a limit of 500 stays at the earlier MaxCount of 99.
    if (goods.limitType != None && goods.count > 0)
        MaxCount = std::clamp(goods.count - boughtCount, 1, MaxCount);
    const auto limited = [&](const char* key) { StrLimited = LocalText(key, boughtCount, goods.count); };
    switch (goods.limitType) {
    case None: StrLimited.clear(); break;
    case Perpetual: limited("PropBuyStatePerpetual"); break;
    case EveryDay: limited("PropStateEveryDay"); break;
    case Weekly: limited("PropStateWeekly"); break;
    case Loop: limited("PropStateTimeLimit1"); break;
    case TimeLimit:
        // These goods show when they are sold instead of how many were bought.
        StrLimited = LocalText("PropStateTimeLimit", goods.GetNewHandDataString());
        // Replaces the mark set above. A count of 0 must not mean sold out here, although 0 bought
        // would equal it.
        isSellOk = goods.count != 0 && boughtCount == goods.count;
        break;
    }
}

std::string ShopPropItemHelper::GetQuotaType(ShopBuyLimitType type, const std::string& limitTime,
                                             bool isTimeLimit) {
    using enum ShopBuyLimitType;
    // A limitTime of "0" means that no period is set.
    const bool hasPeriod = limitTime != "0";
    switch (type) {
    case Perpetual: return LocalText(hasPeriod ? "PropStateTimeLimit1" : "PropBuyStatePerpetual");
    case EveryDay: return LocalText("PropStateEveryDay");
    case Weekly: return LocalText("PropStateWeekly");
    case TimeLimit:
        // The flag matters only if there is a period: with "0" the goods read as limited for good,
        // whatever isTimeLimit says.
        return LocalText(!hasPeriod    ? "PropBuyStatePerpetual"
                         : isTimeLimit ? "PropStateTimeLimit1"
                                       : "PropStateTimeLimit");
    // Without a period there is nothing to tell, so the text stays empty, as it does for goods
    // without a limit.
    case Loop: return hasPeriod ? LocalText("PropStateTimeLimit1") : "";
    default: return "";
    }
}
