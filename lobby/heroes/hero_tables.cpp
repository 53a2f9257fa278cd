/*
 * Gives access to the tables of heroes, their skins and phrases, and experience per level. The
 * table of ids decides which heroes exist and in which order they are listed; details come from
 * the item table and are filtered by what the shop offers. The id table is loaded on first use,
 * the experience table in OnLoad. Lookups of unknown heroes or levels return null, an empty list
 * or a default number rather than failing.
 */
#include "lobby/heroes/hero_tables.h"
#include "engine/text/localization.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/shop/shop_items.h"
#include <numeric>
using GameData::HeroOccupationType;

FIELDS(HeroItemData, FIELD(heroID), FIELD(name), FIELD(locationType), FIELD(fixedPos1), FIELD(fixedPos2),
       FIELD(atkAttri), FIELD(magicAttri), FIELD(defenseAttri), FIELD(diffAttri), FIELD(squareHeadPath),
       FIELD(roundHeadPath), FIELD(heroCardPath), FIELD(markSoundID), FIELD(heroStory), FIELD(jobIconPath),
       FIELD(heroSlogan), FIELD(occupationType), FIELD(sortId), FIELD(ways))
FIELDS(HeroItemDataObject, FIELD(staticData))
FIELDS(IdData, FIELD(heroId), FIELD(isNew), FIELD(defaultSkinId), FIELD(skinsId), FIELD(talksId))
FIELDS(HeroIDDataObject::HeroIDData, FIELD(heroData))
FIELDS(HeroIDDataObject, FIELD(staticData))
FIELDS(HeroEXPData, FIELD(expData), FIELD(levelExp))
FIELDS(HeroEXPDataObject, FIELD(staticData))

std::string HeroItemData::Name() const { return LocalTextOr(name); }
std::string HeroItemData::FixedPos1() const { return LocalTextOr(fixedPos1); }
std::string HeroItemData::FixedPos2() const { return LocalTextOr(fixedPos2); }
std::string HeroItemData::HeroStory() const { return LocalTextOr(heroStory); }
std::string HeroItemData::HeroSlogan() const { return LocalTextOr(heroSlogan); }

std::vector<const HeroItemData*> HeroItemDataMgr::GetOccupationHero(HeroOccupationType occupation) const {
    std::vector<const HeroItemData*> heroes;
    for (const int id : GetAllHeroId()) {
        const HeroItemData* const hero = Get(id);
        if (!hero || (occupation != HeroOccupationType::All && hero->occupationType != occupation)) continue;
        // Stricter than the list for sorting heroes: one without a shop item is left out here.
        const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, id);
        if (goods && goods->getWay != ShopItem::LimitedGoods) heroes.push_back(hero);
    }
    return heroes;
}

std::vector<int> HeroItemDataMgr::GetAllHeroId() const {
    std::vector<int> ids;
    for (const IdData& hero : HeroIDDataMgr::Instance().HeroIdData()) ids.push_back(hero.heroId);
    return ids;
}

const std::vector<IdData>& HeroIDDataMgr::HeroIdData() {
    static const std::vector<IdData> none;
    // A failed load isn't remembered, so the next call tries again. Until it succeeds, callers get
    // the static empty list, which keeps the returned reference valid.
    if (!heroIDData_)
        if (auto file = ResourcesMgr::Instance().GetRes<HeroIDDataObject>(path))
            heroIDData_ = std::move(file->staticData);
    return heroIDData_ ? heroIDData_->heroData : none;
}

const IdData* HeroIDDataMgr::Find(int heroId) {
    const auto& heroes = HeroIdData();
    const auto found = std::ranges::find(heroes, heroId, &IdData::heroId);
    return found == heroes.end() ? nullptr : &*found;
}

std::vector<int> HeroIDDataMgr::GetHeroSkinsId(int heroId) {
    const IdData* const hero = Find(heroId);
    return hero ? hero->skinsId : std::vector<int>();
}

// Returns 0 for an unknown hero, which GetHeroSkinsIdByServer takes as having no standard skin.
int HeroIDDataMgr::GetHeroDefaultSkinId(int heroId) {
    const IdData* const hero = Find(heroId);
    return hero ? hero->defaultSkinId : 0;
}

std::vector<int> HeroIDDataMgr::GetHeroSkinsIdByServer(int heroId) {
    const auto& goods = ShopItemManager::Instance().GetAllShopItemByType(GoodsType::Skin);
    // Checked before the standard skin is added, so without skins in the shop even that one is
    // missing from the result.
    if (goods.empty()) {
        GameLogging::Warn("The shop has no skins, so hero {0} has none", heroId);
        return {};
    }
    std::vector<int> skins;
    // Comes first in the result, ahead of the others in the shop's order, and needs no shop item.
    if (const int standardSkinId = GetHeroDefaultSkinId(heroId); standardSkinId > 0)
        skins.push_back(standardSkinId);
    for (const ShopItem& item : goods) {
        if (item.getWay == ShopItem::LimitedGoods) continue;
        const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(item.id);
        if (skin && skin->heroID == heroId) skins.push_back(skin->id);
    }
    return skins;
}

int HeroIDDataMgr::RandomHeroTalkId(int heroId) {
    // Both bounds of the distribution are inclusive: three phrases give 0 to 2. An empty list must
    // be ruled out first, because size() - 1 would wrap around to a huge index.
    if (const IdData* const hero = Find(heroId); hero && !hero->talksId.empty())
        return hero
            ->talksId[std::uniform_int_distribution<std::size_t>(0, hero->talksId.size() - 1)(random_)];
    GameLogging::Warn("Hero {0} has no phrases", heroId);
    return 1;
}

int HeroEXPData::GetLevelEXP(int level) const {
    return level >= 0 && level < int(levelExp.size()) ? levelExp[level] : 0;
}

// Turns the experience per level into running totals: {100, 150, 200} gives {100, 250, 450}, so
// GetLevelEXP(1) returns 250. The totals are appended, so levelExp has to be empty beforehand.
void HeroEXPData::CalculateLevelEXP() {
    std::partial_sum(expData.begin(), expData.end(), std::back_inserter(levelExp));
}

void HeroEXPDataMgr::OnLoad() {
    // If the file can't be loaded, heroEXPData_ stays as it was.
    if (auto file = ResourcesMgr::Instance().GetRes<HeroEXPDataObject>(path))
        heroEXPData_ = std::move(file->staticData);
}
