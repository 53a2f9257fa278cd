/*
 * Builds the sorted grid of heroes and applies the player's changes to its head. The state behind
 * it is preCells_, a list of numbers in which 0 is an empty cell and a negative id a placed hero.
 * AllCells exchanges it with the lobby's list and appends the remaining heroes,
 * CreateHeroSortViewData turns the numbers into cells, and SortHeroCellList orders them.
 * SwapSortPos works on the list last built for a role, so GetHeroSortViewDataList has to be called
 * first with the same role and criterion.
 */
#include "lobby/heroes/hero_sorting.h"
#include "engine/text/localization.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/shop/shop_items.h"
using CellType = HeroSortViewData::ViewCellType;

namespace {
SummonerUserHeroManager& Heroes() { return SummonerUserHeroManager::Instance(); }

// Includes what an activity lends, unlike the state stored in a cell. Used for sorting and for the
// selection before a battle.
HeroSlotState StateInRoom(const SummonerUserHero& hero) {
    return hero.State(AllHeroAndSkinActivity::LendsHero(hero.HeroId));
}

int SortId(PreWarSortType sort, int heroId) {
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(heroId);
    if (!hero) {
        GameLogging::Error("The lobby sent no data for hero {0}; sorting it last", heroId);
        return 0;
    }
    const int rank = RankOf(StateInRoom(*hero)), mastery = MasteryMgr::Instance().Mastery(heroId);
    switch (sort) {
    // The factor keeps mastery from outweighing rank as long as it is below 100,000,000: rank 2
    // with mastery 3000 gives 200,003,000, above anything of rank 1. An int has room for ranks up
    // to 20 this way.
    case PreWarSortType::PROFICIENCY_HIGH: return rank * 100'000'000 + mastery;
    // The list is sorted in descending order, so mastery is subtracted to put low values first: at
    // rank 2, mastery 10 gives 199,999,990 and precedes mastery 3000 with 199,997,000.
    case PreWarSortType::PROFICIENCY_LOW: return rank * 100'000'000 - mastery;
    default: return rank;
    }
}

// Heroes that aren't simply for sale are only shown to players who can use them.
bool IsCandidate(int heroId) {
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, heroId);
    // A hero without a shop item, or with getWay 0, is shown whether owned or not.
    if (!goods || goods->getWay == 0) return true;
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(heroId);
    if (!hero) GameLogging::Error("The lobby sent no data for hero {0}; not shown", heroId);
    return hero && (hero->IsOwn || AllHeroAndSkinActivity::LendsHero(heroId));
}

void AssignIndexes(std::vector<HeroSortViewData>& cells) {
    for (std::size_t i = 0; i < cells.size(); ++i) cells[i].index = int(i);
}

// Reverses CreateHeroSortViewData for cells at the head: hero 1003 becomes -1003, and an empty
// cell, whose heroId is 0, stays 0.
int Encoded(const HeroSortViewData& cell) {
    return cell.type == CellType::PRE_CELL_IN ? -cell.heroId : cell.heroId;
}
}   // namespace

void HeroSortViewDataMgr::OnUnload() {
    ServerHeroIdList.clear();
    preCells_.clear();
    views_.clear();
}

// The whole grid: the cells at the head, then all other heroes.
std::vector<int> HeroSortViewDataMgr::AllCells() {
    // A new list from the lobby is adopted once; after that, the copy goes the other way and
    // exposes the player's changes. A list set without IsNew would be overwritten here.
    if (std::exchange(IsNew, false))
        preCells_ = ServerHeroIdList;
    else
        ServerHeroIdList = preCells_;
    std::vector<int> cells = preCells_;
    // Heroes at the head are stored negated, hence the search for -hero. With preCells_ {0, -1003}
    // and candidates 1002 and 1003, the result is {0, -1003, 1002}.
    for (const int hero : HeroItemDataMgr::Instance().GetAllHeroId())
        if (std::ranges::find(preCells_, -hero) == preCells_.end() && IsCandidate(hero))
            cells.push_back(hero);
    return cells;
}

HeroSortViewData HeroSortViewDataMgr::CreateHeroSortViewData(int cell) {
    if (cell == 0) return {.type = CellType::PRE_CELL, .name = LocalText("EmptyGrid")};
    HeroSortViewData view{.heroId = std::abs(cell),
                          .type = cell < 0 ? CellType::PRE_CELL_IN : CellType::HERO_CELL};
    const HeroItemData* const data = HeroItemDataMgr::Instance().GetHeroItemData(view.heroId);
    const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(view.heroId);
    // The cell keeps its id and type even without data, so a hero at the head isn't lost when
    // SwapSortPos encodes the cells again.
    if (!data || !hero) return view;
    view.state = hero->State();
    view.iconPath = data->squareHeadPath;
    view.name = data->Name();
    view.occupationType = data->occupationType;
    view.getTime = hero->GetTime;
    return view;
}

void HeroSortViewDataMgr::SortHeroCellList(PreWarSortType sort, Cells& cells) {
    // Moves the cells at the head to the front in their present order and returns the range behind
    // them, so the sorting below can't touch the player's own order.
    const auto heroes = std::ranges::stable_partition(
        cells, [](const HeroSortViewData& cell) { return cell.type != CellType::HERO_CELL; });
    if (sort < PreWarSortType::PROFICIENCY_HIGH || sort > PreWarSortType::TIME_EARLIER) return;
    std::map<int, int> sortIds;
    // Computed once per hero, because the sort calls its projection repeatedly, and SortId does
    // lookups and may log an error.
    for (const HeroSortViewData& cell : heroes) sortIds[cell.heroId] = SortId(sort, cell.heroId);
    std::ranges::stable_sort(heroes, std::greater(), [&](const HeroSortViewData& cell) {
        const std::int64_t time = sort == PreWarSortType::TIME_LATER     ? cell.getTime
                                  : sort == PreWarSortType::TIME_EARLIER ? -cell.getTime
                                                                         : 0;
        // Compared in descending order: rank and mastery, then time, then the higher id. For
        // TIME_EARLIER the time is negated, so 100 comes before 200 because -100 is greater than
        // -200.
        return std::tuple(sortIds[cell.heroId], time, cell.heroId);
    });
}

const std::vector<HeroSortViewData>& HeroSortViewDataMgr::GetHeroSortViewDataList(Occupation occupation,
                                                                                  PreWarSortType sort) {
    Cells cells;
    for (const int id : AllCells()) {
        HeroSortViewData cell = CreateHeroSortViewData(id);
        // Cells at the head pass for every role. SwapSortPos rebuilds preCells_ from this list, so
        // a cell left out here would be lost there.
        if (occupation == Occupation::All || cell.type != CellType::HERO_CELL ||
            cell.occupationType == occupation)
            cells.push_back(std::move(cell));
    }
    SortHeroCellList(sort, cells);
    AssignIndexes(cells);
    return (views_[occupation] = {sort, std::move(cells)}).cells;
}

std::vector<HeroSlotViewInfo> HeroSortViewDataMgr::GetHeroPreDataList(PreWarSortType sort) {
    std::vector<HeroSlotViewInfo> slots{{.heroId = -1, .state = HeroSlotState::RandomHero}};
    for (const HeroSortViewData& cell : GetHeroSortViewDataList(Occupation::All, sort)) {
        if (cell.heroId == 0) continue;
        HeroSlotViewInfo& slot = slots.emplace_back();
        slot.heroId = cell.heroId;
        slot.preSelect = cell.type == CellType::PRE_CELL_IN;
        const SummonerUserHero* const hero = Heroes().GetSummonerUserHeroByID(cell.heroId);
        if (hero && HeroItemDataMgr::Instance().GetHeroItemData(cell.heroId)) slot.state = StateInRoom(*hero);
    }
    return slots;
}

std::vector<int> HeroSortViewDataMgr::GetCustomHeroes() {
    // Called for its side effect: it adopts a list that the lobby has just sent. Its result isn't
    // needed.
    AllCells();
    std::vector<int> heroes = preCells_;
    std::erase(heroes, 0);
    return heroes;
}

bool HeroSortViewDataMgr::AddPreHero(int cell, const Done& callback) {
    // When the head is full, nothing is inserted and the callback isn't called.
    if (RefreshAddBtnGray()) return true;
    preCells_.insert(preCells_.begin(), cell);
    if (callback) callback();
    return RefreshAddBtnGray();
}

bool HeroSortViewDataMgr::RemovePreHero(int index, const Done& callback) {
    if (index < 0 || index >= int(preCells_.size())) return RefreshAddBtnGray();
    preCells_.erase(preCells_.begin() + index);
    if (callback) callback();
    return RefreshAddBtnGray();
}

// False if nothing changes.
bool HeroSortViewDataMgr::Drop(Cells& cells, std::size_t dragged, std::optional<std::size_t> target) {
    HeroSortViewData& from = cells[dragged];
    const bool isOnHero = !target || cells[*target].type == CellType::HERO_CELL;
    if (from.type == CellType::PRE_CELL_IN && isOnHero) {   // the hero leaves the head
        // An empty cell stays behind, so the head keeps its length. The hero is taken out before
        // push_back, which may reallocate the cells and invalidate the reference.
        HeroSortViewData hero = std::exchange(from, CreateHeroSortViewData(0));
        hero.type = CellType::HERO_CELL;
        cells.push_back(std::move(hero));
        return true;
    }
    if (from.type == CellType::PRE_CELL) return true;
    if (isOnHero) return false;
    // Swaps the hero with the previous contents of the cell.
    const bool isFromHead = from.type == CellType::PRE_CELL_IN;
    HeroSortViewData& to = cells[*target];
    std::swap(from, to);
    to.type = CellType::PRE_CELL_IN;
    // A hero from the grid that lands on an empty cell has swapped it into the grid, where it must
    // vanish. If the cell held a hero, that one becomes an ordinary cell instead. Between two
    // cells at the head, the swap is enough.
    if (!isFromHead && from.type == CellType::PRE_CELL)
        cells.erase(cells.begin() + std::ptrdiff_t(dragged));
    else if (!isFromHead)
        from.type = CellType::HERO_CELL;
    return true;
}

void HeroSortViewDataMgr::SwapSortPos(int dragged, std::optional<int> target, Occupation occupation,
                                      PreWarSortType sort, const std::function<void(bool)>& callback) {
    const auto view = views_.find(occupation);
    const auto fits = [&](int index) { return index >= 0 && index < int(view->second.cells.size()); };
    // The check for end() must come first, since fits dereferences the iterator.
    if (view == views_.end() || view->second.sort != sort || !fits(dragged) || (target && !fits(*target)))
        return GameLogging::Error("Can't move a hero: the list has changed");
    Cells& cells = view->second.cells;
    if (!Drop(cells, dragged, target)) {
        if (callback) callback(false);
        return;
    }
    AssignIndexes(cells);
    preCells_.clear();
    for (const HeroSortViewData& cell : cells)
        if (cell.type != CellType::HERO_CELL) preCells_.push_back(Encoded(cell));
    // Rebuilds the full list from the new preCells_, which also updates ServerHeroIdList through
    // AllCells. If the role is All, this replaces the contents of cells, so they mustn't be used
    // afterwards.
    GetHeroSortViewDataList(Occupation::All, sort);
    if (callback) callback(true);
}
