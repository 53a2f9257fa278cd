/*
 * Loads a table of recommended equipment for each of two battle types, and keeps for each hero the
 * default pages beside a copy that the player can change. Both start with the same items at the
 * same indexes, which is what HasCustom compares. A hero that is looked up but not listed gets a
 * stored copy of hero 1000's pages. Great players' pages are kept apart and replaced hero by hero
 * with each answer. The lists of heroes by role are rebuilt on the first request after they are
 * marked dirty.
 */
#include "lobby/prepare/items/hero_recom_equip.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/shop/shop_items.h"
#include "protocol/messages/hero_equipment.h"

// The format of the tables.
struct HeroRecomEquipPage {
    std::string name, desc;
    // A page holds six items, so SetEquips drops those after the sixth.
    std::vector<int> equips;
    HAS_FIELDS;
};

struct HeroRecomEquipConfig {
    int heroId = 0;
    std::vector<HeroRecomEquipPage> recommes;
    HAS_FIELDS;
};

struct HeroRecomEquipConfigObj {
    std::vector<HeroRecomEquipConfig> AllHeroEquips;
    HAS_FIELDS;
};
// These names are also the keys in the table files, so renaming a member means changing the tables
// too.
FIELDS(HeroRecomEquipPage, FIELD(name), FIELD(desc), FIELD(equips))
FIELDS(HeroRecomEquipConfig, FIELD(heroId), FIELD(recommes))
FIELDS(HeroRecomEquipConfigObj, FIELD(AllHeroEquips))

// ---- A page

HeroRecomPageData::HeroRecomPageData(std::string name, std::string desc, const std::vector<int>& equips)
    : Name(std::move(name)), Desc(std::move(desc)) {
    SetEquips(equips);
}

void HeroRecomPageData::SetEquips(const std::vector<int>& equips) {
    // Without this, a shorter list would leave old items behind it: {9} over {6, 5, 4, 3, 2, 1}
    // must give {9, 0, 0, 0, 0, 0}.
    Equips = {};
    std::copy_n(equips.begin(), std::min(equips.size(), Equips.size()), Equips.begin());
}

// ---- A hero's pages

template <class Pages> static auto PageAt(Pages& pages, int index) {
    // The size is cast to int so that a negative index is compared as a signed number. The pointer
    // leads into the vector, and is const if the pages are.
    if (index >= 0 && index < int(pages.size())) return &pages[index];
    GameLogging::Error("There is no equipment page at index {0}", index);
    return static_cast<decltype(&pages[0])>(nullptr);
}

HeroRecomPageData* HeroRecomEquipData::GetCustomPage(int index) { return PageAt(Customs, index); }

const HeroRecomPageData* HeroRecomEquipData::GetDefaultPage(int index) const {
    return PageAt(Defaults, index);
}

bool HeroRecomEquipData::HasCustom() const {
    // Pages are compared by index and by their items alone: a new name is no difference, but
    // default page 1's items on page 0 are.
    for (std::size_t i = 0; i < Customs.size(); ++i)
        if (i >= Defaults.size() || !Customs[i].Equals(Defaults[i])) return true;
    return false;
}

void HeroRecomEquipData::SetCustomEquips(HeroRecomPageData& page, const std::vector<int>& equips) const {
    // The items are stored before the search because Equals compares the stored form, cut or
    // filled up with zeros to six.
    page.SetEquips(equips);
    const auto same = std::ranges::find_if(
        Defaults, [&](const HeroRecomPageData& defaultPage) { return defaultPage.Equals(page); });
    // If several default pages have these items, the first one gives the description.
    page.Desc = same == Defaults.end() ? "" : same->Desc;
}

// ---- All heroes

static HeroRecomEquipData CreateRecomDataByConfig(const HeroRecomEquipConfig& config) {
    HeroRecomEquipData data{.HeroId = config.heroId};
    for (const HeroRecomEquipPage& page : config.recommes) {
        const std::string desc = LocalTextOr(page.desc);
        data.Defaults.emplace_back(LocalTextOr(page.name), desc, page.equips);
        // The number is the count after the default page was added, so the names start with 1.
        // Adding the custom page first would start them with 0.
        data.Customs.emplace_back(
            Format("{0}{1}", LocalText("RecommendEquip.EquipPage"), data.Defaults.size()), desc, page.equips);
    }
    return data;
}

void HeroRecomEquipDataMgr::OnLoad() {
    LoadConfig(BattleType::Normal5V5,
               "Assets/EditorResources/configs/EquipRecommend/herorecomequip_normal5v5.asset");
    LoadConfig(BattleType::SingleWay5V5,
               "Assets/EditorResources/configs/EquipRecommend/herorecomequip_singleway.asset");
}

void HeroRecomEquipDataMgr::Clear() {
    // Reloading the tables is what drops the player's changes, since LoadConfig empties each
    // battle's map. References from GetHeroRecomEquipData are invalid after this.
    greatPlayers_.clear();
    OnLoad();
}

void HeroRecomEquipDataMgr::LoadConfig(BattleType battle, const char* path) {
    std::map<int, HeroRecomEquipData>& heroes = recoms_[battle];
    // Emptied before the table is fetched: if that is missing, no hero keeps data from an earlier
    // load.
    heroes.clear();
    const auto table = ResourcesMgr::Instance().GetRes<HeroRecomEquipConfigObj>(path);
    if (!table) return GameLogging::Error("The recommended equipment table is missing: {0}", path);
    for (const HeroRecomEquipConfig& hero : table->AllHeroEquips)
        if (!heroes.emplace(hero.heroId, CreateRecomDataByConfig(hero)).second)
            GameLogging::Error("Hero {0} appears twice in the recommended equipment table; using the first",
                               hero.heroId);
    // If the table lacks hero 1000, its first hero stands in. With only hero 1001 in it, 1000 gets
    // the pages of 1001, and so does any other hero that is looked up. An empty table has no first
    // hero to take.
    if (table->AllHeroEquips.empty() || heroes.contains(DEFAULT_EQUIP)) return;
    HeroRecomEquipData first = CreateRecomDataByConfig(table->AllHeroEquips[0]);
    first.HeroId = DEFAULT_EQUIP;
    heroes.emplace(DEFAULT_EQUIP, std::move(first));
}

// The reference stays valid while other heroes are added, as a std::map doesn't move its entries.
HeroRecomEquipData& HeroRecomEquipDataMgr::GetHeroRecomEquipData(BattleType battle, int heroId) {
    std::map<int, HeroRecomEquipData>& heroes = recoms_[battle];
    if (const auto found = heroes.find(heroId); found != heroes.end()) return found->second;
    GameLogging::Warn("Hero {0} has no recommended equipment for battle type {1}", heroId, int(battle));
    // If the table was missing or empty, this creates an entry without pages, so callers must
    // expect that GetCustomPage returns null.
    HeroRecomEquipData copy = heroes[DEFAULT_EQUIP];
    copy.HeroId = heroId;
    // Storing the copy gives the hero pages of its own, and limits the warning to the first
    // lookup.
    return heroes.emplace(heroId, std::move(copy)).first->second;
}

void HeroRecomEquipDataMgr::SetLsGodPlayerEquip(
    const GameMsg::UserQueryHeroSuperiorityEquipResponse& answer) {
    GreatPlayers& players = greatPlayers_[answer.HeroId];
    // Replaces the pages of an earlier answer; otherwise they would add up.
    players = {.pages = {}, .editTime = answer.EditEquipTimes, .limitTime = answer.LimitTimes};
    const HeroRecomEquipData& heroData = GetHeroRecomEquipData(BattleType::Normal5V5, answer.HeroId);
    for (const auto& player : answer.Res) {
        // The name is the page's index in the list, from "0". The win rate is a fraction: 0.5 is
        // shown as 50.00.
        HeroRecomPageData page(std::to_string(players.pages.size()),
                               LocalText("PreWar.Equip.Share.GreatPlayerDesc", player.WinTimes, "\t\t\t\t",
                                         Format("{0:F2}", player.WinRate * 100)),
                               player.Equips);
        // An empty first slot counts as no equipment at all. The first default page for Normal5V5
        // is shown instead.
        if (page.Equips[0] == 0 && !heroData.Defaults.empty()) page.Equips = heroData.Defaults[0].Equips;
        page.PlayerUid = *player.RoleId;
        page.Player = PlayerLook::Of(player);
        page.PlayerLevel = player.Level;
        players.pages.push_back(std::move(page));
    }
}

// ---- Heroes with editable pages

bool HeroRecomEquipHeroMgr::IsEnableEdit(int heroId) {
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, heroId);
    return goods && goods->getWay != ShopItem::LimitedGoods;
}

const std::vector<int>& HeroRecomEquipHeroMgr::GetHeroesByType(ERecomEquipHeroType type) {
    // The flag is reset as it is read, so one change causes one rebuild. The returned list is
    // valid until the next rebuild; a type without heroes gets an empty one.
    if (std::exchange(dirty_, false)) RefreshHeroes();
    return heroes_[type];
}

void HeroRecomEquipHeroMgr::RefreshHeroes() {
    using Role = GameData::HeroOccupationType;
    using enum ERecomEquipHeroType;
    static constexpr std::pair<Role, ERecomEquipHeroType> groups[] = {
        {Role::Tank, Tank},   {Role::Soldier, Soldier}, {Role::Assassin, Assassin},
        {Role::Magic, Magic}, {Role::Shooter, Shooter}, {Role::Assist, Assist}};
    heroes_.clear();
    const std::vector<int> limited = ShopItemManager::Instance().GetLimitHeroList();
    for (const int id : HeroItemDataMgr::Instance().GetAllHeroId()) {
        const HeroItemData* const hero = HeroItemDataMgr::Instance().Get(id);
        // Limited heroes are skipped before both steps below, so they aren't listed under Owner
        // either, even if the player has them.
        if (!hero || std::ranges::find(limited, id) != limited.end()) continue;
        for (const auto& [role, group] : groups)
            if (role == hero->occupationType) heroes_[group].push_back(id);
        // A hero that the player has is listed twice: under its role and here.
        if (SummonerUserHeroManager::Instance().HasSummonerHero(id)) heroes_[Owner].push_back(id);
    }
}
