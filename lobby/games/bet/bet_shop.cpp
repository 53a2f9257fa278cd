/*
 * Works out the states of tasks and shop goods from two sources: the tables, which list everything
 * on offer, and the maps with what the lobby has reported. An id missing from a map isn't an error
 * but counts as untouched. Nothing here is cached: states, orders and notifications are computed
 * on each call, with the player's money read from BetGameDataMgr.
 */
#include "lobby/games/bet/bet_shop.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/heroes/summoner_user_heroes.h"

static const BetGameSerializableObject& Table() { return BetGameTableDataCache::Instance().All(); }

// Looks up without inserting. An unreported task comes back as a default one, in progress with a
// count of 0.
BetGameTaskCache::ActiveTask BetGameTaskCache::Get(int taskId) const {
    const auto found = tasks.find(taskId);
    return found == tasks.end() ? ActiveTask() : found->second;
}

bool BetGameTaskCache::IsHaveTaskCanGot() const {
    return std::ranges::any_of(tasks,
                               [](const auto& task) { return task.second.State == TaskState::CanGot; });
}

std::vector<int> BetGameTaskCache::Sorted() const {
    std::vector<int> ids;
    for (const BetGameBindTaskData& task : Table().BindTaskData) ids.push_back(task.taskId);
    // The enum values give the order: CanGot is 1, InDoing 2, HaveGot 3. If task 7 can be
    // collected, 3 is finished and 5 is unreported, the result is 7, 5, 3.
    std::ranges::sort(ids, {}, [&](int id) { return std::pair(Get(id).State, id); });
    return ids;
}

const BetGameExchangeShopData* BetGameExchangeShop::Special() {
    const auto& rows = Table().ExchangeShopData;
    const auto found = std::ranges::find(rows, BetGameShopExchangeCategory::SpecialReward,
                                         &BetGameExchangeShopData::cateGory);
    return found == rows.end() ? nullptr : &*found;
}

// Whether the player owns the hero or skin permanently, and whether they have it at all.
static std::pair<bool, bool> Owns(const BetGameExchangeShopData& data) {
    SummonerUserHeroManager& heroes = SummonerUserHeroManager::Instance();
    if (data.exchangeGotType == BetGameShopExchangeGoodsType::Hero) {
        const SummonerUserHero* const hero = heroes.GetSummonerUserHeroByID(data.exchangeGotItem);
        return {hero && hero->IsOwnedForever(), hero && hero->IsOwn};
    }
    // Goods of any type but Hero are looked up as a skin, by way of the hero it belongs to. If
    // either is missing, both answers are false.
    const SummonerUserHero* const hero = heroes.GetSummonerUserHeroBySkinID(data.exchangeGotItem);
    const SummonerHeroSkin* const skin = hero ? hero->GetHeroSkin(data.exchangeGotItem) : nullptr;
    return {skin && skin->IsOwnedForever(), skin && skin->IsOwn};
}

GoodsState BetGameExchangeShop::StateOf(const BetGameExchangeShopData& data) const {
    const auto found = goods.find(data.exchangeId);
    const int times = found == goods.end() ? 0 : found->second.ExchangeTimes, limit = data.exchangeTimesLimit;
    const bool over = limit != -1 && times >= limit,
               affordable = BetGameDataMgr::Instance().HaveMoney >= data.exchangeCostItemNum;
    if (data.cateGory == BetGameShopExchangeCategory::SpecialReward) {
        const auto [forGood, isOwned] = Owns(data);
        if (forGood || over) return GoodsState::HaveGot;
        // A hero or skin owned for a limited time gives WaitGot, even if the player has enough
        // money.
        return affordable && !isOwned ? GoodsState::CanGot : GoodsState::WaitGot;
    }
    // The first match wins. With a limit of 3 and too little money, 0 exchanges give NeverGot, 1
    // gives WaitGot and 3 give TimeExhaust; with enough money, 0 and 1 both give CanGot.
    return over          ? GoodsState::TimeExhaust
           : affordable  ? GoodsState::CanGot
           : limit == -1 ? GoodsState::NoTimeLimit
           : times == 0  ? GoodsState::NeverGot
                         : GoodsState::WaitGot;
}

std::vector<const BetGameExchangeShopData*> BetGameExchangeShop::NormalExchangeGoods() const {
    std::vector<const BetGameExchangeShopData*> sorted;
    for (const BetGameExchangeShopData& row : Table().ExchangeShopData)
        if (row.cateGory == BetGameShopExchangeCategory::NormalReward) sorted.push_back(&row);
    // Sorts by the numeric value of GoodsState, so reordering that enum reorders the shop.
    std::ranges::stable_sort(sorted, {}, [&](const BetGameExchangeShopData* row) {
        return std::pair(StateOf(*row), row->exchangeCostItemNum);
    });
    return sorted;
}

bool BetGameExchangeShop::IsHaveGoodsToExchange() const {
    const auto wanted = [&](const BetGameExchangeShopData& row) {
        const auto found = goods.find(row.exchangeId);
        return found != goods.end() && found->second.ShowAlertSwitch;
    };
    const auto& rows = Table().ExchangeShopData;
    const bool hasWanted = std::ranges::any_of(rows, wanted);
    // Goods the player has marked count even if nothing has changed since the last look. The
    // special reward is among the rows checked.
    return (hasWanted || hasUnseenChanges) &&
           std::ranges::any_of(rows, [&](const BetGameExchangeShopData& row) {
               return (!hasWanted || wanted(row)) && StateOf(row) == GoodsState::CanGot;
           });
}
