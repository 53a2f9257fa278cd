/*
 * Lists what the shop sells and carries out purchases, coupon offers and gifts. Heroes and skins
 * come from their offers and everything else from a table, but all become a Ware, so listing,
 * pricing and buying share one set of rules. A purchase request goes through Buys to Buy, which
 * finds the ware, checks it, takes the payment, gives the goods and records the purchase if it is
 * limited. Counts are kept in the table bought, which also holds the coupon under negative ids;
 * gifts have their own table, which later decides who may be given more.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/items.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/runes.h"
#include "devserver/service.h"
#include "devserver/store.h"
#include "devserver/tables.h"
#include "protocol/messages/events.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/store.h"
#include <set>

// The shop. What it sells is in content/: heroes and skins in their files, all other goods in shop.json.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

using Store = GoodsType;
using enum ShopBuyLimitType;

// One thing for sale in one store. Each currency has its own price, and a ware can be sold for
// several of them.
struct Ware {
    Store store = Store::None;
    int id = 0;
    int gold = 0, diamonds = 0, pebbles = 0, fragments = 0;   // the price; 0: not sold for it
    int discount = 0;                                         // tenths of the price to pay; 0: all of it
    ShopBuyLimitType limit = None;
    int count = 0;         // the limit
    int vipLevel = 0;      // the required level
    int recommended = 0;   // its place among what the shop recommends; 0: not there
    bool isGift = false, isNew = false, isSold = true;
    HAS_FIELDS;

    // Rounds down: a price of 99 at discount 7 becomes 69.
    int Now(int price) const { return discount ? price * discount / 10 : price; }
};
// Neither isNew nor isSold is read from the table, so the wares in it are all sold and none is
// new.
FIELDS(Ware, COLUMN(store), COLUMN(id), FIELD(gold), FIELD(diamonds), FIELD(pebbles), FIELD(fragments),
       FIELD(discount), FIELD(limit), FIELD(count), FIELD(vipLevel), FIELD(recommended), FIELD(isGift))

// All except heroes and skins.
const Table<Ware> otherWares("configs/Shop/goods.json", "goods");

// Wares from the ladder are still listed, with their gold and diamond prices, but without
// fragments and with isSold off, which makes Buy refuse them.
Ware WareOf(Store store, int id) {   // a hero or skin
    const HeroOffer offer = OfferOf(id);
    const bool isSold = offer.access != "ladder";
    const GoodsKind kind = store == Store::Hero ? GoodsKind::Hero : GoodsKind::Skin;
    return {.store = store,
            .id = id,
            .gold = offer.gold,
            .diamonds = offer.diamonds,
            .fragments = isSold ? FragmentsFor(kind).count : 0,
            .discount = offer.discount,
            .recommended = offer.recommended,
            .isGift = isSold && offer.diamonds > 0,
            .isNew = isSold && offer.isNew,
            .isSold = isSold};
}

// Declared here because it and Featured call each other. That ends only if Featured is called with
// Hero or Skin, never with NewHero or NewSkin.
std::vector<Ware> WaresOf(Store store);

// What the page of new heroes or skins shows: the one meant for it, or else the last that is sold.
std::vector<Ware> Featured(Store store) {
    std::vector<Ware> featured;
    for (const Ware& ware : WaresOf(store))
        if (ware.isSold && (featured.empty() || !OfferOf(featured[0].id).isFeatured)) featured = {ware};
    for (Ware& ware : featured) {
        ware.isNew = true;
        ware.isGift = false;
    }
    return featured;
}

// Handlers pass store numbers from requests straight in here. A number that no case and no ware
// matches gives an empty list, which means an empty page or a refused purchase.
std::vector<Ware> WaresOf(Store store) {
    std::vector<Ware> wares;
    switch (store) {
    case Store::Hero:
        for (const int hero : AllHeroes()) wares.push_back(WareOf(store, hero));
        break;
    case Store::Skin:
        // One skin per hero is offered: the one whose id follows the default skin.
        for (const int hero : AllHeroes()) wares.push_back(WareOf(store, DefaultSkin(hero) + 1));
        break;
    case Store::NewHero: return Featured(Store::Hero);
    case Store::NewSkin: return Featured(Store::Skin);
    default:
        std::ranges::copy_if(*otherWares, std::back_inserter(wares),
                             [=](const Ware& ware) { return ware.store == store; });
    }
    return wares;
}

// Tells what a purchase in the store yields. Stores without a case here sell various goods, so
// there the id decides.
GoodsKind KindOf(Store store, int id) {
    switch (store) {
    case Store::Hero:
    case Store::NewHero: return GoodsKind::Hero;
    case Store::Skin:
    case Store::NewSkin: return GoodsKind::Skin;
    case Store::Rune: return GoodsKind::Rune;
    case Store::Pet: return GoodsKind::Pet;
    case Store::EyeSkin: return GoodsKind::EyeSkin;
    case Store::VoicePackage: return GoodsKind::Voice;
    default: return WornKind(id);
    }
}

// Fills the fields that the various store records have in common, with each price before and after
// the discount. A price of 0 stays 0, which is how the client sees that the ware isn't sold for
// that currency.
template <class Record> void Describe(const Ware& ware, int position, Record& goods) {
    goods.Id = ware.id;
    goods.Position = position;
    goods.Count = ware.count;
    goods.LimitType = ware.limit;
    goods.LimitTime = "0";
    goods.Discount = ware.discount;
    goods.OrgMoney = ware.gold;
    goods.NowMoney = ware.Now(ware.gold);
    goods.OrgEmoney = ware.diamonds;
    // The price as a gift is given in diamonds only, and is 0 for wares that can't be given.
    goods.GiveEmoney = ware.isGift ? ware.diamonds : 0;
    goods.GiveEmoneyDiscount = ware.Now(goods.GiveEmoney);
    goods.NowEmoney = ware.Now(ware.diamonds);
    goods.OrgCmoney = ware.pebbles;
    goods.NowCmoney = ware.Now(ware.pebbles);
    goods.OrgChip = ware.fragments;
    goods.NowChip = ware.Now(ware.fragments);
    goods.StoreFlag = (ware.isSold ? ShopState::Sell : 0) | (ware.isNew ? ShopState::NewShop : 0) |
                      (ware.isGift ? ShopState::Give : 0);
    goods.GetWay = ware.isSold ? 0 : ShopGetWay::Ladder;
    // Only some of the records have this field.
    if constexpr (requires { goods.VipLev; }) goods.VipLev = ware.vipLevel;
}

Code QueryItems(World&, Connection&, const StoreQueryStoreItemsRequest& request,
                StoreQueryStoreItemsResponse& answer) {
    answer.StoreType = request.StoreType;
    // Positions fall from 1000, so the first ware of the list has the highest.
    int position = 1000;
    for (const Ware& ware : WaresOf(Store(request.StoreType))) {
        auto& goods = answer.Store.emplace_back();
        Describe(ware, position--, goods);
        goods.IsSell = ware.isSold;
    }
    return Done;
}

Code QueryRecommended(World& world, Connection& client, const StoreQueryRecommendItemsRequest&,
                      StoreQueryRecommendItemsResponse& answer) {
    std::vector<Ware> recommended = *otherWares;
    // Each list goes in front of what is there, so the result is heroes, then skins, then all
    // others. The stable sort keeps that order among wares of equal rank.
    for (const Store store : {Store::Skin, Store::Hero}) {
        const std::vector<Ware> wares = WaresOf(store);
        recommended.insert(recommended.begin(), wares.begin(), wares.end());
    }
    std::ranges::stable_sort(recommended, {}, &Ware::recommended);
    int position = 100;
    for (const Ware& ware : recommended) {
        const GoodsKind kind = KindOf(ware.store, ware.id);
        // Wares of rank 0 sort first but aren't shown. Goods that the player owns are left out as
        // well, except plain items, which one can always buy more of. Skipped wares use up no
        // position.
        if (!ware.recommended || (kind != GoodsKind::Item && Owned(world, *client.role, {kind, ware.id})))
            continue;
        auto& goods = answer.Store.emplace_back();
        Describe(ware, position--, goods);
        goods.StoreType = int(ware.store);
        goods.IsHot = ware.store == Store::HotSell;
    }
    for (const auto& [picture, jump] : {std::pair("heroes", "2308"), {"skins", "2310"}}) {
        auto& offer = answer.Ad.emplace_back();
        offer.Key = std::string("Assets/EditorResources/ui/offers/") + picture + ".png";
        offer.SkipId = jump;
    }
    answer.StoreMd5 = "2";
    answer.AdMd5 = "2";
    return Done;
}

// Tells how many of the limited goods the player has had, so that the client can show what is
// left. Wares with a count of 0 are left out.
Code QueryDetail(World& world, Connection& client, const StoreQueryStoreDetailRequest&,
                 StoreQueryStoreDetailResponse& answer) {
    DescribeRuneDraws(world, *client.role, answer);
    for (const Store store :
         {Store::PropNewHand, Store::VIP, Store::Prop, Store::OtherProp, Store::HotSell, Store::Nameplate})
        for (const Ware& ware : WaresOf(store)) {
            // Nameplates are counted by what the player owns, however it was obtained; the others
            // by purchases within the period of their limit.
            const int count = store == Store::Nameplate
                                  ? Owned(world, *client.role, {GoodsKind::Nameplate, ware.id})
                                  : Bought(world, *client.role, store, ware.id, ware.limit);
            if (count == 0) continue;
            const auto tell = [&](auto& entry) {
                entry.Id = ware.id;
                entry.BuyCount = count;
            };
            if (store == Store::VIP) {
                tell(answer.Detail.VipStoreArr.emplace_back());
            } else {
                auto& entry = answer.Detail.PreferStoreArr.emplace_back();
                tell(entry);
                entry.StoreType = int(store);
            }
        }
    return Done;
}

// ---- Purchases

std::optional<DevServer::Goods> PriceOf(GoodsKind kind, const Ware& ware, int currency, int count) {
    using Price = std::optional<DevServer::Goods>;
    // The discount is applied to one piece and rounded before multiplying: 2 pieces at 300 with
    // discount 8 cost 2 * 240 = 480. A unit price of 0 gives no price at all instead of a free
    // ware, and Buy then refuses.
    const auto price = [&](GoodsKind money, int unitPrice, int item = 0) {
        return unitPrice ? Price({money, item, ware.Now(unitPrice) * count}) : Price();
    };
    switch (BuyServerType(currency)) {
    case BuyServerType::Coin: return price(GoodsKind::Gold, ware.gold);
    case BuyServerType::Diamond: return price(GoodsKind::Diamonds, ware.diamonds);
    case BuyServerType::Pebble: return price(GoodsKind::Pebbles, ware.pebbles);
    case BuyServerType::Patch:
        // Heroes and skins are each paid for with one common kind of fragment; other goods have
        // chips chosen by their id.
        return price(GoodsKind::Item, ware.fragments,
                     kind == GoodsKind::Hero   ? HeroFragment
                     : kind == GoodsKind::Skin ? SkinFragment
                                               : ChipsFor(ware.id));
    default: return {};
    }
}

// Everything that can be refused is checked before Pay, and Pay itself comes before Give, so a
// refusal costs nothing and no goods are given unpaid.
Code Buy(World& world, Role role, Store store, int id, int count, int currency) {
    const std::vector<Ware> wares = WaresOf(store);
    const auto ware = std::ranges::find(wares, id, &Ware::id);
    // The upper bound on count also keeps the product in PriceOf small.
    if (ware == wares.end() || !ware->isSold || count < 1 || count > 99) return Refused;
    if (ware->vipLevel > 0 && FindPlayer(world.database, role)->vipLevel < ware->vipLevel) return Refused;
    const DevServer::Goods goods{KindOf(store, id), id, count};
    // Pets are named separately as IsUnique alone doesn't decide for them. For such goods, the
    // second purchase is answered with SoldOut, as if a limit had been reached.
    const bool onlyOnce = IsUnique(goods.kind) || goods.kind == GoodsKind::Pet;
    if (onlyOnce && count > 1) return Refused;
    if (onlyOnce && Owned(world, role, goods)) return SoldOut;
    const int boughtCount = Bought(world, role, store, id, ware->limit);
    // A purchase is never filled in part: with a limit of 5 and 3 already bought, 2 more are fine,
    // but 3 are refused.
    if (ware->limit != None && boughtCount + count > ware->count) return SoldOut;
    const auto price = PriceOf(goods.kind, *ware, currency, count);
    if (!price) return Refused;
    if (const Code refusal = DevServer::Pay(world, role, *price)) return refusal;
    Give(world, role, goods);
    // Purchases without a limit leave no record, so Bought gives 0 for them and QueryDetail
    // doesn't list them.
    if (ware->limit == None) return Done;
    RecordPurchase(world, role, store, id, count);
    // Serves two types of push, of which only those with a StoreType name the store. The count is
    // the one read before the purchase plus this one, so the table isn't asked again.
    const auto tell = [&](auto push) {
        push.Id = id;
        push.BuyCount = boughtCount + count;
        if constexpr (requires { push.StoreType; }) push.StoreType = int(store);
        Push(world, role, push);
    };
    if (store == Store::VIP)
        tell(PushVipStoreUpsert());
    else
        tell(PushPreferentialUpsert());
    return Done;
}

// Each store has its own request; some requests name the store.
template <Store defaultStore, auto Goods, class Request, class Answer>
Code Buys(World& world, Connection& client, const Request& request, Answer& answer) {
    // The requests differ in their fields, so the template looks for each at compile time: without
    // Num one piece is bought, and without StoreType the default store is used. Goods points to
    // the member that holds the id, and BuyType is the currency.
    int count = 1;
    Store store = defaultStore;
    if constexpr (requires { request.Num; }) count = request.Num;
    if constexpr (requires { request.StoreType; }) store = Store(request.StoreType);
    // Stones are requested on the pets' page.
    if (defaultStore == Store::OtherProp && store == Store::Pet) store = Store::OtherProp;
    // Some answers repeat parts of the request; they are filled before buying and so are set even
    // if the purchase is refused.
    if constexpr (requires { answer.VoiceId; }) answer.VoiceId = request.VoiceId;
    if constexpr (requires { answer.SkinId; }) {
        answer.SkinId = request.SkinId;
        answer.BuyType = request.BuyType;
    }
    return Buy(world, *client.role, store, request.*Goods, count, request.BuyType);
}

// ---- The discount shop: each player has a coupon to buy three heroes or skins at half their price

enum { CouponUses = 3, Half = 50 };
// Both are kept as purchases in the hero store; being negative, they stay apart from the ids of
// heroes. The count of Coupon is the discount drawn, in tenths, while the counts of Use add up to
// the number of uses.
enum CouponRow { Coupon = -1, Use = -2 };   // ids among the goods bought by the player

std::vector<Ware> DiscountedWares() {
    std::vector<Ware> wares;
    for (const Store store : {Store::Hero, Store::Skin})
        std::ranges::copy_if(WaresOf(store), std::back_inserter(wares),
                             [](const Ware& ware) { return OfferOf(ware.id).takesCoupon; });
    return wares;
}

Code QueryDiscountShop(World& world, Connection& client, const QueryDiscountShopInfoRequest&,
                       QueryDiscountShopInfoResponse& answer) {
    answer.HasLimitedTimeStore = true;
    auto& shop = answer.LimitedTimeStore;
    shop.Id = 1;
    shop.StartTime = YearBegin();
    shop.EndTime = YearEnd();
    // Asked for without a limit, so both numbers cover all days and not just the period told
    // above.
    shop.Coupon = Bought(world, *client.role, Store::Hero, Coupon);
    shop.CouponUse = Bought(world, *client.role, Store::Hero, Use);
    shop.ConfigCouponUse = CouponUses;
    return Done;
}

Code DrawCoupon(World& world, Connection& client, const QueryShopDiscountRequest&,
                QueryShopDiscountResponse& answer) {
    answer.Coupon = Bought(world, *client.role, Store::Hero, Coupon);
    // Drawing again returns the stored value and adds no row, since Bought adds up the counts: a
    // second row of 5 would make it 10.
    if (answer.Coupon) return Done;   // the player has already drawn it
    answer.Coupon = Half / 10;
    RecordPurchase(world, *client.role, Store::Hero, Coupon, answer.Coupon);
    return Done;
}

Code QueryDiscounted(World&, Connection&, const QueryDiscountShopItemRequest&,
                     QueryDiscountShopItemResponse& answer) {
    for (const Ware& ware : DiscountedWares()) {
        const auto tell = [&](auto& goods) {
            goods.Price = ware.diamonds;
            // Half of the full price; the ware's own discount doesn't count here. An odd price is
            // rounded down: 599 becomes 299. BuyDiscounted charges by the same formula, so the two
            // must change together.
            goods.DiscountPrice = ware.diamonds * Half / 100;
        };
        if (IsHero(ware.id)) {
            auto& hero = answer.Heroes.emplace_back();
            hero.HeroId = ware.id;
            tell(hero);
        } else {
            auto& skin = answer.Skins.emplace_back();
            skin.SkinId = ware.id;
            tell(skin);
        }
    }
    return Done;
}

// The coupon must have been drawn and have uses left, and the hero or skin must not be owned yet.
// Taking the diamonds is the last step that can fail, so a failed purchase doesn't use up the
// coupon.
Code BuyDiscounted(World& world, Connection& client, const QueryShopDiscountBuyRequest& request,
                   QueryShopDiscountBuyResponse& answer) {
    const Role role = *client.role;
    const int uses = Bought(world, role, Store::Hero, Use);
    const std::vector<Ware> discounted = DiscountedWares();
    // Type 1 means a hero; any other value is taken as a skin.
    const auto ware =
        std::ranges::find(discounted, request.Type == 1 ? request.HeroId : request.SkinId, &Ware::id);
    if (ware == discounted.end() || !Bought(world, role, Store::Hero, Coupon)) return Refused;
    if (uses >= CouponUses) return SoldOut;
    const DevServer::Goods goods{IsHero(ware->id) ? GoodsKind::Hero : GoodsKind::Skin, ware->id};
    if (Owned(world, role, goods)) return SoldOut;
    if (!Take(world, role, {GoodsKind::Diamonds, 0, ware->diamonds * Half / 100})) return NoDiamonds;
    Give(world, role, goods);
    RecordPurchase(world, role, Store::Hero, Use, 1);
    answer.CouponUse = uses + 1;
    return Done;
}

// ---- Gifts: for diamonds, to friends and to those who already got one from the player

Code GiveAway(World& world, Connection& client, const StoreGiveFriendStoreItemRequest& request,
              StoreGiveFriendStoreItemResponse& answer) {
    const Role role = *client.role;
    const std::vector<Ware> wares = WaresOf(Store(request.StoreType));
    const auto ware = std::ranges::find(wares, request.ItemId, &Ware::id);
    const bool isGift = ware != wares.end() && ware->isGift && ware->diamonds > 0;
    if (!isGift || request.FriUids.empty() || request.FriUids.size() > 99) return Refused;
    const DevServer::Goods goods{KindOf(Store(request.StoreType), request.ItemId), request.ItemId};
    std::set<Role> takers;
    for (const MaybeText& uid : request.FriUids) {
        // Text that isn't a number becomes role 0 and then has to pass the same check as any
        // other.
        const Role taker = ParseNumber<Role>(*uid).value_or(0);
        // An earlier gift is enough, so a player who is no longer a friend can still be given
        // something.
        const bool isAllowed = world.database
                                   .Query("SELECT 1 FROM friends WHERE role = ? AND friend = ? UNION "
                                          "SELECT 1 FROM gifts WHERE giver = ? AND taker = ?",
                                          role, taker, role, taker)
                                   .Next();
        // A player named twice is Refused, and one who may not receive gifts is NotFriends. Only
        // allowed players reach the insertion.
        if (!isAllowed || !takers.insert(taker).second) return isAllowed ? Refused : NotFriends;
        // Collects those who already own goods that one can have only once. If there are any, the
        // answer names just them and nobody gets or pays anything.
        if (IsUnique(goods.kind) && Owned(world, taker, goods)) answer.FriUids.push_back(uid);
    }
    if (!answer.FriUids.empty()) return FriendHas;
    // The discounted price for each taker: 880 at discount 5 for three friends is 440 * 3 = 1320.
    if (!Take(world, role, {GoodsKind::Diamonds, 0, ware->Now(ware->diamonds) * int(takers.size())}))
        return NoDiamonds;
    const std::string giver = FindPlayer(world.database, role)->name;
    // The parts are separated by tabs: which text to use, who gave it, and what it is. Goods other
    // than heroes, skins and voices are told by name instead of by id.
    const std::string text =
        goods.kind == GoodsKind::Hero    ? Format("Hero\t{0}\t<Hero_{1}>", giver, goods.id)
        : goods.kind == GoodsKind::Skin  ? Format("Skin\t{0}\t<Skin_{1}>", giver, goods.id)
        : goods.kind == GoodsKind::Voice ? Format("Voice\t{0}\t<Voice.{1}>", giver, goods.id)
                                         : Format("Named\t{0}\t<{1}>", giver, ItemKindOf(goods.id).name);
    for (const Role taker : takers) {
        Give(world, taker, goods);
        SendMail(world, taker, {.title = "Told.Mail.Gift", .content = "Told.Mail.Gift." + text});
        // Adds a row for every gift, so the same pair can occur often; QueryGifts groups them.
        world.database.Do("INSERT INTO gifts (giver, taker) VALUES (?, ?)", role, taker);
    }
    answer.StoreType = request.StoreType;
    answer.ItemId = request.ItemId;
    // FriUids was empty up to here; on success it names all the takers, whereas with FriendHas it
    // names those who own the goods.
    answer.FriUids = request.FriUids;
    return Done;
}

Code QueryGifts(World& world, Connection& client, const StoreQueryLatelyGiftRecordsRequest&,
                StoreQueryLatelyGiftRecordsResponse& answer) {
    // The highest rowid of each taker stands for the latest gift, so the most recent takers come
    // first, each of them once. Players who can't be found are skipped after the limit applies, so
    // there may be fewer than 20.
    for (Rows row = world.database.Query("SELECT taker FROM gifts WHERE giver = ? GROUP BY taker "
                                         "ORDER BY MAX(rowid) DESC LIMIT 20",
                                         *client.role);
         row.Next();) {
        const auto player = FindPlayer(world.database, row.Number(0));
        if (!player) continue;
        auto& user = answer.Users.emplace_back();
        Describe(*player, user);
    }
    return Done;
}

// The last argument of BUYS is the request's member with the id of the goods. Prop occurs twice
// because purchases from the recommendations have a request of their own, with the id in GoodsId.
constexpr Service rows[] = {
    On<GiveAway>(),
    On<QueryGifts>(),
    On<QueryDiscountShop>(),
    On<DrawCoupon>(),
    On<QueryDiscounted>(),
    On<BuyDiscounted>(),
    On<QueryItems>(),
    On<QueryDetail>(),
    On<QueryRecommended>(),
#define BUYS(store, Request, Answer, goods) On<Buys<store, &Request::goods, Request, Answer>>()
    BUYS(Store::Hero, StoreBuyHeroStoreHeroRequest, StoreBuyHeroStoreHeroResponse, HeroId),
    BUYS(Store::Skin, StoreBuySkinStoreSkinRequest, StoreBuySkinStoreSkinResponse, SkinId),
    BUYS(Store::Rune, StoreBuyRuneStoreRuneRequest, StoreBuyRuneStoreRuneResponse, RuneId),
    BUYS(Store::Pet, StoreBuyPetStorePetRequest, StoreBuyPetStorePetResponse, PetId),
    BUYS(Store::VoicePackage, BuyVoicePackageStoreVoiceRequest, BuyVoicePackageStoreVoiceResponse, VoiceId),
    BUYS(Store::HeadBox, StoreBuyHeadBoxStoreHeadBoxRequest, StoreBuyHeadBoxStoreHeadBoxResponse, HeadId),
    BUYS(Store::EyeSkin, BuyEyeSkinRequest, BuyEyeSkinResponse, ItemId),
    BUYS(Store::VIP, StoreBuyVipStoreItemRequest, StoreBuyVipStoreItemResponse, ItemId),
    BUYS(Store::Prop, StoreBuyNormalStoreItemRequest, StoreBuyNormalStoreItemResponse, ItemId),
    BUYS(Store::OtherProp, BuyPreferentialStoreItemRequest, BuyPreferentialStoreItemResponse, ItemId),
    BUYS(Store::Prop, StoreQueryRecommendBuyItemsRequest, StoreQueryRecommendBuyItemsResponse, GoodsId),
#undef BUYS
};
}   // namespace

std::span<const Service> StoreServices() { return rows; }

Code BuyRune(World& world, Role role, int rune, int count, int currency) {
    return Buy(world, role, Store::Rune, rune, count, currency);
}

// A limit only changes the first day that counts: today, this week's Monday, or 0, which lets in
// all days. With no matching rows the sum is 0.
int Bought(World& world, Role role, GoodsType store, int id, ShopBuyLimitType limit) {
    const int firstDay = limit == EveryDay ? Today() : limit == Weekly ? DateNumber(Monday()) : 0;
    return Number(world.database.Query(
        "SELECT total(count) FROM bought WHERE role = ? AND store = ? AND id = ? AND day >= ?", role,
        int(store), id, firstDay));
}

// Stores the day with every purchase, whatever the limit; Bought applies the period when it reads.
void RecordPurchase(World& world, Role role, GoodsType store, int id, int count) {
    world.database.Do("INSERT INTO bought (role, store, id, day, count) VALUES (?, ?, ?, ?, ?)", role,
                      int(store), id, Today(), count);
}

// Only limits by day or week are told, as these are the counts that fall back when a new period
// begins. They are sent even at 0, so that a client which still shows yesterday's count learns of
// the change.
void TellLimits(World& world, Role role) {
    for (const Store store : {Store::Prop, Store::OtherProp, Store::HotSell})
        for (const Ware& ware : WaresOf(store)) {
            if (ware.limit != EveryDay && ware.limit != Weekly) continue;
            PushPreferentialUpsert push;
            push.Id = ware.id;
            push.BuyCount = Bought(world, role, store, ware.id, ware.limit);
            push.StoreType = int(store);
            Push(world, role, push);
        }
}
}   // namespace DevServer
