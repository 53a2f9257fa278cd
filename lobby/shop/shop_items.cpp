/*
 * Holds the goods of each store as the lobby sent them and derives from them the lists that
 * screens show. SetShopItems and SetRecommendItems sort the goods on arrival, and the getters
 * filter or reorder copies, relying on that first order. Items work out their own sale and
 * discount periods from limitTime with the lobby's clock. For heroes and skins, one set of
 * templates joins the goods with their table rows and with what the player owns; other stores use
 * SortedItems, which also needs the counts in RechargeUIDataMgr.
 */
#include "lobby/shop/shop_items.h"
#include "base/numbers.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/runes/rune_tables.h"
#include "lobby/shop/events.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/shop_tables.h"
#include "native/battle/skin_ids.h"
#include "net/ask_lobby.h"
#include "protocol/messages/store.h"
#include <cmath>

// ---- Periods of sale

namespace {
// Both days belong to the period. End is one day after the beginning of the last day, so that the
// last day counts in full.
struct Period {   // whole days, from limitTime
    int first, last;
    DateTime Begin() const { return ActivityHelper::ConvertToDateTime(first); }
    DateTime End() const { return ActivityHelper::ConvertToDateTime(last) + std::chrono::days(1); }
};

std::optional<Period> PeriodOf(const std::string& limitTime) {
    const auto days = SplitNonEmpty(limitTime, "-");
    // Empty if there are fewer than two parts or if one of the first two isn't a number. Callers
    // then treat the goods as having no period.
    if (days.size() < 2) return {};
    const auto first = ParseNumber<int>(days[0]), last = ParseNumber<int>(days[1]);
    return first && last ? std::optional(Period{*first, *last}) : std::nullopt;
}
}   // namespace

int ShopTimeMgr::CheckDay(int day, int count, int loopDay) {
    // Days left in the current round of sale. Of every count days, the first loopDay are on sale:
    // with 7 and 3, day 8 is day 1 of its round and leaves 2, while day 12 is day 5 and gives 0
    // instead of -2. Without a count there is a single round.
    return std::max(loopDay - (count > 0 ? day % count : day), 0);
}

int ShopTimeMgr::SetLoopTimes(int count, int loopDay, const std::string& limitTime) {
    const auto period = PeriodOf(limitTime);
    if (!period) return 0;
    const DateTime now = TimeHelper::LobbyNow();
    if (now < period->Begin() || now >= period->End()) return 0;
    // This comes before the round is computed, so the result is 1 even if the last day falls into
    // a pause, or into the start of a round with more days.
    if (now >= period->End() - std::chrono::days(1)) return 1;   // the last day always counts
    // The first day of the period is day 0, which gives the full loopDay.
    return CheckDay(int((now.Date() - period->Begin()) / std::chrono::days(1)), count, loopDay);
}

int ShopItem::ShelvesDayNum() const {
    if (limitType != ShopBuyLimitType::Loop || round.size() < 2) return 0;
    // The two numbers are the days on sale and the days of pause. 3 and 4 make a round of 7 days,
    // of which the first 3 count.
    return ShopTimeMgr::SetLoopTimes(round[0] + round[1], round[0], limitTime);
}

// The table comes from the lobby, and stores may arrive while the player returns to a battle.
std::string ShopItem::GetWayName() const { return ShopGetWayItemDataMgr::Instance().GetWayDes(getWay); }

bool ShopItem::IsGoodsHasTimeLimit() const {
    if (limitType == ShopBuyLimitType::Loop) return IsLoopItem();
    const auto period = PeriodOf(limitTime);
    const DateTime now = TimeHelper::LobbyNow();
    // Goods with any other kind of limit give false, even if their limitTime holds a period that
    // is running.
    return limitType == ShopBuyLimitType::TimeLimit && period && period->Begin() <= now &&
           now <= period->End();
}

int ShopItem::GetDayInterval() const {
    if (limitType == ShopBuyLimitType::Loop) return ShelvesDayNum();
    const auto period = PeriodOf(limitTime);
    if (!period) return 0;
    // A day that has begun counts as a whole one: 2.25 days left give 3, and half a day gives 1.
    // The result isn't cut off at 0, so 1.5 days after the end it is -1. The beginning isn't
    // checked.
    return int(std::ceil(
        std::chrono::duration<float, std::chrono::days::period>(period->End() - TimeHelper::LobbyNow())
            .count()));
}

bool ShopItem::IsGoodDiscountTimeOK() const {
    // Only a time limit can end a discount here. Goods sold in rounds or without a limit keep
    // theirs as long as discount is at least 1.
    return discount >= 1 && (limitType != ShopBuyLimitType::TimeLimit || IsGoodsHasTimeLimit());
}

std::string ShopItem::GetNewHandDataString() const {
    const auto period = PeriodOf(limitTime);
    if (!period) return limitTime;
    // The last four digits are month and day: a number ending in 0415 gives 4 and 15. A text that
    // can't be read as a period is returned unchanged.
    return LocalText("Shop.NewHandData", period->first / 100 % 100, period->first % 100,
                     period->last / 100 % 100, period->last % 100);
}

// ---- The goods

bool ShopItemManager::QueryShopStoreItemsData(GoodsType store, bool isWait) {
    if (IsHasQueryShopStoreItems(store)) {
        // Goods that are already here are announced by the event at once, so a caller can wait for
        // it in both cases. The result tells whether a request was sent.
        Raise(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK, store);
        return false;
    }
    GameMsg::StoreQueryStoreItemsRequest request;
    request.StoreType = int(store);
    // If AskLobby doesn't take the request, it goes out through TellLobby, so true is returned
    // either way.
    if (!isWait || !AskLobby(request)) TellLobby(request);   // screens request several stores at once
    return true;
}

void ShopItemManager::SetShopItems(GoodsType store, std::vector<ShopItem> goods) {
    if (goods.empty() && !IsHasQueryShopStoreItems(store)) return;   // will be requested again the next time
    // Highest position first; equal positions keep the lobby's order. GoodsForChips and
    // GetVipShopItemExceptSkin build on this order.
    std::ranges::stable_sort(goods, std::greater(), &ShopItem::position);
    // Replaces the old elements, so a pointer from GetTypeShopItemById must not be kept across a
    // new answer.
    items_[store] = std::move(goods);
}

void ShopItemManager::SetRecommendItems(std::vector<ShopItem> goods) {
    recommended_.clear();
    // Sorting before the split leaves both groups in order of position.
    std::ranges::stable_sort(goods, std::greater(), &ShopItem::position);
    for (ShopItem& item : goods) {
        const bool isCharacter = item.goodsType == GoodsType::Hero || item.goodsType == GoodsType::Skin ||
                                 item.goodsType == GoodsType::Pet;
        recommended_[isCharacter ? RecommendType::HeroAndSkin : RecommendType::Prop].push_back(
            std::move(item));
    }
}

static const std::vector<ShopItem>& FindList(const auto& lists, auto key) {
    // One shared empty list lets the getters return a reference for a store that hasn't arrived.
    // Using find also avoids adding an entry for it.
    static const std::vector<ShopItem> none;
    const auto found = lists.find(key);
    return found == lists.end() ? none : found->second;
}

const std::vector<ShopItem>& ShopItemManager::GetAllShopItemByType(GoodsType store) const {
    return FindList(items_, store);
}

const std::vector<ShopItem>& ShopItemManager::GetRecommendItemByType(RecommendType type) const {
    return FindList(recommended_, type);
}

const ShopItem* ShopItemManager::GetTypeShopItemById(GoodsType store, int id) const {
    const auto& goods = GetAllShopItemByType(store);
    const auto found = std::ranges::find(goods, id, &ShopItem::id);
    // Null if the store hasn't arrived or doesn't sell the goods. The pointer leads into the
    // stored list.
    return found == goods.end() ? nullptr : &*found;
}

std::vector<int> ShopItemManager::GetLimitHeroList() const {
    std::vector<int> heroes;
    for (const ShopItem& item : GetAllShopItemByType(GoodsType::Hero))
        if (item.getWay == ShopItem::LimitedGoods) heroes.push_back(item.id);
    return heroes;
}

std::vector<ShopItem> ShopItemManager::GetVipShopItemExceptSkin() const {
    constexpr int skin = 108320;
    // A copy, because the stored list must stay ordered by position. The stable sort keeps that
    // order among goods of the same VIP level.
    std::vector<ShopItem> goods = GetAllShopItemByType(GoodsType::VIP);
    std::erase_if(goods, [](const ShopItem& item) { return item.id == skin; });
    std::ranges::stable_sort(goods, {}, &ShopItem::vipLev);
    return goods;
}

void ShopItemManager::Clear() {
    curHeroOccu = curSkinOccu = {};
    items_.clear();
    recommended_.clear();
    DicShopRewardNumber.clear();
    awaitedPurchase_ = selectShopId = 0;
    // Actions still waiting are dropped without being run; a response that comes later finds none.
    purchases_.clear();
}

// ---- Sorting

static bool OwnedForever(const SummonerUserHero* hero) { return hero && hero->IsOwnedForever(); }

bool ShopItemManager::FindHas(int findId) {
    const PropItemData* const item = PropItemDataMgr::Instance().GetPropItemById(findId);
    if (!item) return false;
    auto& heroes = SummonerUserHeroManager::Instance();
    // The same field holds a hero's id or a skin's id, and firstSkinId divides the two ranges. A
    // hero has to be owned permanently to count.
    if (item->intParam < firstSkinId) return OwnedForever(heroes.GetSummonerUserHeroByID(item->intParam));
    const SummonerUserHero* const hero = heroes.GetSummonerUserHeroBySkinID(item->intParam);
    return hero && hero->IsOwnThisSkin(item->intParam);
}

std::vector<ShopItem> ShopItemManager::SortedItems(GoodsType store) const {
    // The order of these values is the order on screen, since they are the first sort key.
    enum Place { ForSale, SoldOut, Owned };
    const auto place = [store](const ShopItem& item) {
        const auto& recharge = RechargeUIDataMgr::Instance();
        int count = recharge.BoughtCount(store, item.id);
        switch (store) {
        case GoodsType::VIP:
        case GoodsType::OtherProp:
        case GoodsType::PropNewHand:
        case GoodsType::HotSell:
            // Owned goods go last even if their limit isn't used up, so this comes before the
            // count is looked at.
            if (FindHas(item.id)) return Owned;
            break;
        // Purchases of the same nameplate in the hot sale use up the same limit: with a limit of
        // 5, 2 bought here and 3 there make it sold out.
        case GoodsType::Nameplate: count += recharge.BoughtCount(GoodsType::HotSell, item.id); break;
        case GoodsType::EyeSkin: return EyeSkinDataMgr::Instance().HasEyeSkin(item.id) ? Owned : ForSale;
        case GoodsType::HeadBox:
            return std::ranges::count(UserInfoManager::Instance().lsHeadBoxId, item.id) ? Owned : ForSale;
        default: return ForSale;
        }
        // A count of 0 means there is no limit.
        return item.count != 0 && count == item.count ? SoldOut : ForSale;
    };
    std::vector<ShopItem> goods = GetAllShopItemByType(store);
    std::ranges::stable_sort(goods, {}, [&](const ShopItem& item) {
        // The negative second key puts higher positions first: goods for sale at 30 and 10 give
        // (0, -30) and (0, -10), and both precede sold out ones at 90 with (1, -90). Eye skins go
        // by id instead, highest first.
        return std::pair(place(item), store == GoodsType::EyeSkin ? -item.id : -item.position);
    });
    return goods;
}

// ---- Heroes and skins: for both, their row, their role, and whether the player owns them permanently

namespace {
// Heroes and Skins offer the same static members, which the templates below use as their Kind. A
// change to one's interface has to be made in the other too.
struct Heroes {
    static constexpr GoodsType store = GoodsType::Hero;
    static const HeroItemData* Row(int id) { return HeroItemDataMgr::Instance().GetHeroItemData(id); }
    static const HeroItemData* HeroOf(const HeroItemData& row) { return &row; }

    static std::optional<bool> Owned(int id) {   // none if the lobby hasn't sent the hero
        const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(id);
        if (!hero) GameLogging::Error("The lobby sent no data for hero {0}, sold in the shop", id);
        // An empty result differs from false: SelectWares leaves such a hero out instead of
        // offering it. One that is owned only for a time gives false and stays on offer.
        return hero ? std::optional(hero->IsOwnedForever()) : std::nullopt;
    }
};

struct Skins {
    static constexpr GoodsType store = GoodsType::Skin;
    static const SkinItemData* Row(int id) { return SkinItemDataMgr::Instance().GetSkinItemData(id); }
    static const HeroItemData* HeroOf(const SkinItemData& row) { return Heroes::Row(row.heroID); }

    static std::optional<bool> Owned(int id) {
        const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroBySkinID(id);
        if (!hero)
            GameLogging::Error("The lobby sent no data for the hero of skin {0}, sold in the shop", id);
        // Two things can be missing, the hero or the skin in its list, and each has its own
        // message. In both cases the skin isn't shown.
        const SummonerHeroSkin* const skin = hero ? hero->GetHeroSkin(id) : nullptr;
        if (hero && !skin) GameLogging::Error("The lobby sent no data for skin {0}, sold in the shop", id);
        return skin ? std::optional(skin->IsOwnedForever()) : std::nullopt;
    }
};

struct Wares {
    std::vector<ShopItem> open, owned;
};

// Splits a store's goods into those still open and those owned permanently; each part keeps the
// store's order.
template <class Kind, class Wanted> Wares SelectWares(const Wanted& wanted) {
    Wares wares;
    for (const ShopItem& item : ShopItemManager::Instance().GetAllShopItemByType(Kind::store)) {
        const auto* const row = Kind::Row(item.id);
        // The filter runs before the ownership check, so missing data is logged only for goods
        // that were wanted. Goods without a table row are skipped, which means that ids taken from
        // the result have one.
        if (!row || !wanted(item, *row)) continue;
        if (const auto isOwned = Kind::Owned(item.id)) (*isOwned ? wares.owned : wares.open).push_back(item);
    }
    return wares;
}

std::vector<int> Ids(const std::vector<ShopItem>& goods) {
    std::vector<int> ids;
    for (const ShopItem& item : goods) ids.push_back(item.id);
    return ids;
}

template <class Kind> std::vector<int> IdsForRole(ShopItemManager::Role role) {
    const auto wanted = [role](const ShopItem& item, const auto& row) {
        const HeroItemData* const hero = Kind::HeroOf(row);
        // A skin has the role of its hero. If the hero's row is missing, the skin appears only
        // under All.
        return item.getWay != ShopItem::LimitedGoods &&
               (role == ShopItemManager::Role::All || (hero && hero->occupationType == role));
    };
    auto [open, owned] = SelectWares<Kind>(wanted);
    open.insert(open.end(), owned.begin(), owned.end());
    return Ids(open);
}

template <class Kind> std::vector<ShopItem> GoodsForChips() {   // lowest position first; owned ones last
    auto [open, owned] =
        SelectWares<Kind>([](const ShopItem& item, const auto&) { return item.nowChip != 0; });
    // Only the open goods are turned around. Open ones at 30, 20 and 10 with owned ones at 25 and
    // 5 come out as 10, 20, 30, 25, 5.
    std::ranges::reverse(open);
    open.insert(open.end(), owned.begin(), owned.end());
    return open;
}

template <class Kind> auto Rows(const std::vector<int>& ids) {
    std::vector<decltype(Kind::Row(0))> rows;
    // An id without a row would put a null pointer into the list, so the ids should have passed
    // SelectWares.
    for (const int id : ids) rows.push_back(Kind::Row(id));
    return rows;
}
}   // namespace

std::vector<int> ShopItemManager::GetOccupationHero(Role role) const { return IdsForRole<Heroes>(role); }
std::vector<int> ShopItemManager::GetOccupationSkin(Role role) const { return IdsForRole<Skins>(role); }

std::vector<const HeroItemData*> ShopItemManager::GetAllHeroItem() const {
    return Rows<Heroes>(CurHeroOccupationId());
}

std::vector<const SkinItemData*> ShopItemManager::GetAllSkinItem() const {
    return Rows<Skins>(CurSkinOccupationId());
}

std::vector<ShopItem> ShopItemManager::GetHeroChipData() const { return GoodsForChips<Heroes>(); }
std::vector<ShopItem> ShopItemManager::GetSkinChipData() const { return GoodsForChips<Skins>(); }

std::vector<const HeroItemData*> ShopItemManager::GetChipHeroItem() const {
    return Rows<Heroes>(Ids(GetHeroChipData()));
}

std::vector<const SkinItemData*> ShopItemManager::GetChipSkinItem() const {
    return Rows<Skins>(Ids(GetSkinChipData()));
}

std::vector<int> ShopItemManager::SetShopRunes(RuneType type) const {
    std::vector<int> runes;
    for (const ShopItem& item : GetAllShopItemByType(GoodsType::Rune)) {
        const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(item.id);
        // Checked before the type, so a missing rune is reported whichever type was asked for. It
        // is left out of the result.
        if (!rune) GameLogging::Error("Rune {0}, sold in the shop, is missing from the rune table", item.id);
        if (rune && (type == RuneType::All || type == rune->runeType)) runes.push_back(item.id);
    }
    return runes;
}

std::vector<const HeroItemData*> ShopItemManager::GetHeroItemData(Role role) const {
    const auto rank = [](const HeroItemData* data) {
        const auto* const hero = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(data->heroID);
        if (!hero) GameLogging::Error("The lobby sent no data for hero {0}, sold in the shop", data->heroID);
        HeroSlotState state = hero ? hero->State(hero->IsAllHero) : HeroSlotState::None;
        if (state == HeroSlotState::DayFreeLock) state = HeroSlotState::DayFree;   // using it doesn't move it
        // With std::greater, each part sorts from high to low: the state's rank first, then
        // mastery, then the id, which settles ties. The sort calls this for its comparisons, so
        // one missing hero can be logged several times.
        return std::tuple(RankOf(state), MasteryMgr::Instance().Mastery(data->heroID), data->heroID);
    };
    // These heroes come from the hero table, not from the shop's goods, so heroes that aren't on
    // sale are included.
    auto heroes = HeroItemDataMgr::Instance().GetOccupationHero(role);
    std::ranges::sort(heroes, std::greater(), rank);
    return heroes;
}
