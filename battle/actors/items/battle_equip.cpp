/*
 * Works out what a hero's equipment contributes to new items, how many slots it takes and what to
 * suggest next. Items are grouped by kind, and recipes are walked recursively with a Budget, a
 * working copy of the amounts, so that one owned item isn't counted for two parts.
 * UpdateRecommendCanBuyItemList first chooses one or two pages of final items, then lets a Search
 * go down from them to something affordable that fits. UpdateRecommendData supplies the hero's
 * pages and should run before that.
 */
#include "battle/actors/items/battle_equip.h"
#include "base/fatal_define.h"
#include "battle/actors/equip_recommend.h"
#include "battle/world/battle_data_manager.h"
#include "core/settings/setting_mgr.h"
#include <numeric>

using Composition = DynamicCharacterEquipRecommend;

static const BattleItemData* Row(int item) { return BattleItemDataMgr::Instance().Get(item); }

static bool NeedsSlot(const BattleItemData& item) {
    return item.type != BattleItemType::Other && item.id != BattleItemSpecialIdDefine::Drug_Eye;
}

static bool ShowsTwoOffers() {
    return SettingMgr::Instance().CurrentSetting().RecommendMode.Value() == RecommendMode::TWO;
}

void EquipBuyPrice::AddSwappedPreEquipInfo(int equipID) {
    const auto end = swapped.begin() + std::ptrdiff_t(count);
    // Entries from `count` on are unused and mustn't be searched. Parts 5, 5 and 8 become {5, 2}
    // and {8, 1}.
    const auto known =
        std::find_if(swapped.begin(), end, [=](auto& part) { return part.equipID == equipID; });
    if (known != end)
        ++known->amount;
    else if (count < maxKinds)
        swapped[count++] = {equipID, 1};
}

// ---- Owned equipment

int BattleEquip::Kind::Count() const {
    return std::accumulate(slots.begin(), slots.end(), 0,
                           [](int sum, const Ref<BattleItemSlot>& slot) { return sum + slot->ItemCount; });
}

const BattleEquip::Kind* BattleEquip::Find(int item) const {
    const auto found = std::ranges::find(kinds_, item, &Kind::item);
    return found == kinds_.end() ? nullptr : &*found;
}

// Each kind returned has at least one slot, so Data() and slots[0] can be used. The pointers lead
// into kinds_ and become invalid when AddEquipItem inserts a new kind.
std::vector<const BattleEquip::Kind*> BattleEquip::Owned() const {
    std::vector<const Kind*> owned;
    for (const Kind& kind : kinds_)
        if (kind.Count() > 0) owned.push_back(&kind);
    return owned;
}

bool BattleEquip::AddEquipItem(const Ref<BattleItemSlot>& slot) {
    if (!NeedsSlot(slot->Data())) return false;
    const int item = slot->Data().id;
    auto kind = std::ranges::find(kinds_, item, &Kind::item);
    // A new kind goes to the end, which keeps the order of arrival. The iterator must be replaced,
    // as the insertion can move the vector's contents.
    if (kind == kinds_.end()) kind = kinds_.insert(kind, {item, {}});
    if (std::ranges::find(kind->slots, slot) == kind->slots.end()) kind->slots.push_back(slot);
    return true;
}

void BattleEquip::RemoveEquipItem(const Ref<BattleItemSlot>& slot) {
    for (Kind& kind : kinds_) std::erase(kind.slots, slot);   // the kind keeps its position in the order
}

void BattleEquip::AddPreBuyItem(int item) {
    const auto known = std::ranges::find(preBuy_, item, &PreBuy::item);
    if (known == preBuy_.end())
        preBuy_.push_back({item, 1});
    else
        ++known->amount;
}

void BattleEquip::Clear() {
    kinds_.clear();
    preBuy_.clear();
}

bool BattleEquip::HasItem(int item) const {
    if (const Kind* const kind = Find(item)) return kind->Count() > 0;
    return std::ranges::find(preBuy_, item, &PreBuy::item) != preBuy_.end();
}

// A failed call may leave a negative amount, which does no harm: with one item left, the first
// call returns true and leaves 0, the next returns false and leaves -1.
bool BattleEquip::Budget::Take(int item) {
    const auto found = std::ranges::find(left, item, &PreBuy::item);
    return found != left.end() && found->amount-- > 0;
}

BattleEquip::Budget BattleEquip::OwnedBudget() const {
    Budget budget;
    for (const Kind* const kind : Owned()) budget.left.push_back({kind->item, kind->Count()});
    return budget;
}

BattleEquip::Budget BattleEquip::RecommendBudget() const {
    Budget budget = OwnedBudget();
    budget.left.insert(budget.left.end(), preBuy_.begin(), preBuy_.end());
    return budget;
}

// The budget is shared by the whole recursion, so an owned item is used up once. An owned part
// ends the descent, as its own parts are already built into it. Example: the whole needs A and B,
// and A needs C; with B and C owned, `use` gets C and then B. A cycle in the recipes would never
// end.
template <class Use>
void BattleEquip::ForEachOwnedPart(const BattleItemData& whole, Budget& budget, const Use& use) {
    for (const int part : whole.children)
        if (const BattleItemData* const row = Row(part)) {
            if (budget.Take(part))
                use(*row);
            else
                ForEachOwnedPart(*row, budget, use);
        }
}

// A stack takes one slot, however many items it holds. A purchase under way reserves a slot but
// frees those of its parts: six single items, two of them parts of the purchase, give 6 + 1 - 2 =
// 5.
int BattleEquip::OwnedEquipAmount() const {
    int amount = 0;
    for (const Kind* const kind : Owned()) amount += kind->slots[0]->IsStackable() ? 1 : kind->Count();
    for (const PreBuy& bought : preBuy_) {
        const BattleItemData* const row = Row(bought.item);
        if (!row || row->maxStack > 1) continue;
        Budget budget = OwnedBudget();
        ++amount;
        ForEachOwnedPart(*row, budget, [&](const BattleItemData&) { --amount; });
    }
    return amount;
}

EquipBuyPrice BattleEquip::GetEquipBuyPrice(const BattleItemData& equip) const {
    EquipBuyPrice price;
    int parts = 0;
    Budget budget = OwnedBudget();
    ForEachOwnedPart(equip, budget, [&](const BattleItemData& part) {
        parts += part.price;
        price.AddSwappedPreEquipInfo(part.id);
    });
    // With a price of 3000 and owned parts worth 800 and 450, 1750 remain. Parts that cost more
    // than the whole make it free, not negative.
    price.buyPrice = std::max(0, equip.price - parts);
    return price;
}

EquipBuyCode BattleEquip::IsEquipCanAddedToGrid(const BattleItemData& equip,
                                                const EquipBuyPrice& price) const {
    using enum EquipBuyCode;
    if (!NeedsSlot(equip)) return SUCCESS;
    if (const Kind* const owned = Find(equip.id);
        owned && owned->Count() > 0 && owned->slots[0]->IsStackable())
        return owned->Count() >= equip.maxStack ? STACK_FULL : SUCCESS;
    if (OwnedEquipAmount() < slotCount) return SUCCESS;
    // A kind counts as used up if the recipe takes at least what its first slot holds: a single
    // item frees its slot, one out of a stack of three doesn't.
    for (const Kind* const kind : Owned())   // parts that are used up free their slots
        for (std::size_t i = 0; i < price.count; ++i)
            if (price.swapped[i].equipID == kind->item &&
                price.swapped[i].amount >= kind->slots[0]->ItemCount)
                return SUCCESS;
    return ROOM_NOT_ENOUGH;
}

// ---- Final items

void BattleEquip::UpdateRecommendData(EHeroRecomEquipBattleType battle, int heroId) {
    HeroRecomEquip = HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(battle, heroId);
    if (SelectedIndex < 0) SelectedIndex = HeroRecomEquip.SelectedIdx;
}

// Returns false if nothing is ordered, the pet already carries it, or it has no page; the caller
// then falls back to the recommended page.
bool BattleEquip::MakeAdvancePageItem() {
    const Ref<BattleBag> pets = BattlePlayerBagManager::ActivePlayerPetBag();
    if (AdvanceOrder == 0 || (pets && pets->HasPropType(AdvanceOrder))) return false;
    firstPage_ = BattleItemDataMgr::Instance().GetPageItemById(AdvanceOrder);
    secondPage_ = nullptr;
    return firstPage_;
}

void BattleEquip::MakeRecommendPageItem() {
    firstPage_ = secondPage_ = nullptr;
    const HeroRecomPageData* const page = HeroRecomEquip.GetCustomPage(SelectedIndex);
    if (!page) return;
    Budget budget = RecommendBudget();
    FindNextItems(*page, budget);
    if (OwnedEquipAmount() < slotCount) return;

    // No free slot: suggest building something from parts that don't belong to any final item.
    int alternative = 0;
    // The first kind whose first parent isn't left in the budget provides the alternative. The
    // loop still goes on, because a later kind that belongs to a final item keeps the page's
    // suggestions.
    for (const Kind* const kind : Owned()) {
        const BattleItemData& row = kind->Data();
        if (row.parents.empty()) continue;
        for (const int aim : page->Equips)
            if (Composition::IsChildOf(&row, Row(aim), true)) return;
        if (alternative == 0 && !budget.Take(row.parents[0])) alternative = row.parents[0];
    }
    if (alternative != 0) {
        firstPage_ = BattleItemDataMgr::Instance().GetPageItemById(alternative);
        secondPage_ = nullptr;
        return;
    }
    for (const PageItem** const aim : {&firstPage_, &secondPage_})
        if (IsInPreBuy(*aim)) *aim = nullptr;
}

// The first missing item of the page, or the first two.
void BattleEquip::FindNextItems(const HeroRecomPageData& page, Budget& budget) {
    // `last` skips a repeated missing item: if two offers are shown and the page is A, A, B with
    // no A owned, they are A and B. With one A owned, the first A is taken from the budget and the
    // second is offered.
    int last = 0;
    for (const int item : page.Equips) {
        if (budget.Take(item) || item == last || !Row(item)) continue;
        last = item;
        const int aim = UpgradeTarget(item);
        const PageItem* const pageItem =
            aim != 0 ? BattleItemDataMgr::Instance().GetPageItemById(aim) : nullptr;
        if (!pageItem) continue;
        if (firstPage_)
            secondPage_ = pageItem;
        else
            firstPage_ = pageItem;
        if (secondPage_ || !ShowsTwoOffers()) return;
    }
}

// In some groups one item is enough: an owned one is upgraded instead. Returns 0 if that one is final
// already.
int BattleEquip::UpgradeTarget(int item) const {
    // `item` must have a table row, which FindNextItems has checked. Items without a group (0 or
    // less) find no owned counterpart and stay the target.
    const BattleItemData* const row = Row(item);
    const BattleItemData* const owned = GetMaxLevelItem(row->uniRecommond);
    return !owned || Composition::IsChildOf(owned, row, true) ? item : Composition::GetFirstTopParent(owned);
}

const BattleItemData* BattleEquip::GetMaxLevelItem(int recommendGroup) const {
    const BattleItemData* highest = nullptr;
    for (const Kind* const kind : Owned())
        if (const BattleItemData& row = kind->Data();
            recommendGroup > 0 && row.uniRecommond == recommendGroup)
            if (!highest || row.level > highest->level) highest = &row;
    return highest;
}

bool BattleEquip::IsInPreBuy(const PageItem* page) const {
    if (!page) return false;
    for (const std::vector<int>& column : page->columns)
        for (const int item : column)
            if (std::ranges::find(preBuy_, item, &PreBuy::item) != preBuy_.end()) return true;
    return false;
}

const PageItem* BattleEquip::GetRecommendPage() {
    if (!ShowsTwoOffers() || !secondPage_) return firstPage_;
    // The result lives in a member and is overwritten by the next call. Columns are merged without
    // duplicates: 1, 2 and 2, 3 give 1, 2, 3. Columns beyond the third are left out.
    combinedPage_.columns.assign(3, {});
    for (const PageItem* const page : {firstPage_, secondPage_})
        for (std::size_t i = 0; page && i < std::min(page->columns.size(), combinedPage_.columns.size()); ++i)
            for (const int item : page->columns[i])
                if (std::ranges::find(combinedPage_.columns[i], item) == combinedPage_.columns[i].end())
                    combinedPage_.columns[i].push_back(item);
    return &combinedPage_;
}

// ---- What the hero can buy now

// Starts with the final item itself and continues with its parts, level by level; the most expensive
// affordable item of a level wins.
class BattleEquip::Search {
public:
    // One search serves both suggestions: the parts taken from its budget and the item found for
    // the first affect the second.
    Search(const BattleEquip& equip, int money)
        : equip_(equip), money_(money), budget_(equip.RecommendBudget()) {}

    RecommendEquip Find(const PageItem* page) {
        if (!page) return {};
        const auto column = std::ranges::find_if(page->columns.rbegin(), page->columns.rend(),
                                                 [](const std::vector<int>& one) { return !one.empty(); });
        // It may be the other suggestion already.
        if (column == page->columns.rend() || std::ranges::count(*column, found_)) return {};
        std::vector<int> missing = *column;
        // With 1000 to spend and a final item that costs 3000, the first pass finds nothing; of
        // its missing parts at 1200 and 800, the second pass picks the one at 800, with Top false.
        // The loop ends when no missing parts are left.
        for (bool top = true; !missing.empty(); top = false) {
            RecommendEquip best{.Top = top};
            for (const int item : missing) Try(item, best);
            if (best.Data) {
                found_ = best.Data->id;
                return best;
            }
            missing = MissingParts(missing);
        }
        return {};
    }

private:
    // An owned part counts for one final item only; the other one still misses it.
    std::vector<int> MissingParts(const std::vector<int>& wholes) {
        std::vector<int> missing;
        for (const int whole : wholes)
            if (const BattleItemData* const row = Row(whole))
                for (const int part : row->children)
                    if (!budget_.Take(part)) missing.push_back(part);
        return missing;
    }

    void Try(int item, RecommendEquip& best) {
        const BattleItemData* const row = Row(item);
        if (!row || item == found_) return;
        const EquipBuyPrice price = equip_.GetEquipBuyPrice(*row);
        if (price.buyPrice > money_ || equip_.IsEquipCanAddedToGrid(*row, price) != EquipBuyCode::SUCCESS)
            return;
        // Full prices are compared, not remaining ones: an item of 3000 with 400 left to pay beats
        // one of 1000 with 900 left. At equal prices the earlier one stays.
        if (!best.Data || best.Data->price < row->price) {
            best.Data = row;
            best.Price = price.buyPrice;
        }
    }

    const BattleEquip& equip_;
    const int money_;
    Budget budget_;
    int found_ = 0;
};

bool BattleEquip::OffersCanStay(int money) const {
    // An empty offer, or one that is merely a part, leads to a new search, as more money may now
    // allow a better item.
    const auto good = [&](const RecommendEquip& offer) {
        return offer.Data && offer.Top && !HasItem(offer.Data->id) && offer.Price <= money;
    };
    return good(FirstRecommendEquip) && good(SecondRecommendEquip);
}

void BattleEquip::UpdateRecommendCanBuyItemList(int money, bool force) {
    if (!force && OffersCanStay(money)) return;
    if (!MakeAdvancePageItem()) MakeRecommendPageItem();
    Search search(*this, money);
    FirstRecommendEquip = search.Find(firstPage_);
    SecondRecommendEquip = {};
    // If the first page yields nothing, the second page's item moves up, so a second suggestion
    // exists only together with a first.
    if (!FirstRecommendEquip.Data)
        FirstRecommendEquip = search.Find(secondPage_);
    else if (ShowsTwoOffers())
        SecondRecommendEquip = search.Find(secondPage_);
}

// ---- Equipment of all heroes

void BattleEquipManager::AddPlayerEquip(const DynamicCharacter& actor) {
    // operator[] creates an empty entry for a new actor, which is filled here; existing equipment
    // is kept.
    Ref<BattleEquip>& equip = equips_[actor.InstanceID()];
    if (!equip) equip = make<BattleEquip>();
}

Ref<BattleEquip> BattleEquipManager::GetPlayerEquip(int actorID) const {
    if (const auto found = equips_.find(actorID); found != equips_.end()) return found->second;
    GameLogging::Fatal(FatalDefine::BattleEquipException, "Actor {0} has no equipment", actorID);
    return nullptr;
}

Ref<BattleEquip> BattleEquipManager::ActivePlayerEquip() {
    const ActorRef& active = BattleDataManager::Instance().ActivePlayer.Value();
    return active ? Instance().GetPlayerEquip(active->InstanceID()) : nullptr;
}
