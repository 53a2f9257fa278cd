/*
 * Describes the fields of the rune tables for loading and answers the lookups that take more than
 * finding a row by its id. Recommended sets are stored as numbered members and become an array on
 * request. The manifest with the heroes is read at the first call and kept, while the shop's
 * attributes are collected and sorted at each call. Texts stay keys in the rows and are translated
 * when asked for.
 */
#include "lobby/runes/rune_tables.h"
#include "core/assets/id_manifest.h"
#include "engine/text/localization.h"

FIELDS(RuneAttribute, FIELD(attributeType), FIELD(attributeValue))
FIELDS_ON(RuneItemData, BaseItemData, FIELD(runeType), FIELD(runeMainAttribute), FIELD(runeQuality),
          FIELD(level), FIELD(buyChip))
FIELDS(RuneItemDataObject, FIELD(staticData))
FIELDS(RuneSkillData, FIELD(skillName), FIELD(id), FIELD(runeDes), FIELD(typeName), FIELD(openRuneSkillLevel),
       FIELD(runeSkillType), FIELD(runeSkillIconPath))
FIELDS(RuneSkillDataObject, FIELD(staticData))
FIELDS(RuneMasterData, FIELD(index), FIELD(name), FIELD(goldCost), FIELD(moneyCost), FIELD(mustGet),
       FIELD(freeTime), FIELD(dayLimit))
FIELDS(RuneMasterDataObject, FIELD(staticData))
FIELDS(RunePageItemData, FIELD(id), FIELD(price))
FIELDS(RunePageItemDataObject, FIELD(runePageData))

#define RECOMMENDED(number)                                                                                  \
    FIELD(fixed##number), FIELD(fireRuneType##number##Id), FIELD(woodRuneType##number##Id),                  \
        FIELD(waterRuneType##number##Id), FIELD(windRuneType##number##Id)
FIELDS(RuneRecommendData, FIELD(id), FIELD(heroName), RECOMMENDED(One), RECOMMENDED(Two), RECOMMENDED(Three),
       RECOMMENDED(Four), RECOMMENDED(Five))
#undef RECOMMENDED
FIELDS(RuneRecommendItemDataObject, FIELD(staticData))
FIELDS(RuneRecommendManifest::RuneRecommendItemIDItemData, FIELD(itemIds))
FIELDS(RuneRecommendManifest, FIELD(runeRecommendItemData))
FIELDS(RuneShopAttributeData, FIELD(id), FIELD(des), FIELD(sortID))
FIELDS(RuneShopAttributeDataObject, FIELD(staticData))

std::array<RuneRecommendData::Set, 5> RuneRecommendData::Sets() const {
// RECOMMENDED(One) becomes a Set of fixedOne and the fire, wood, water and wind ids of that
// number. Callers can tell the four kinds apart only by this order, so it must stay the same.
#define RECOMMENDED(number)                                                                                  \
    Set {                                                                                                    \
        fixed##number, {                                                                                     \
            fireRuneType##number##Id, woodRuneType##number##Id, waterRuneType##number##Id,                   \
                windRuneType##number##Id                                                                     \
        }                                                                                                    \
    }
    return {RECOMMENDED(One), RECOMMENDED(Two), RECOMMENDED(Three), RECOMMENDED(Four), RECOMMENDED(Five)};
#undef RECOMMENDED
}

const std::vector<int>& RuneRecommendItemDataMgr::Heroes() {
    if (!manifest_) {
        auto file = ResourcesMgr::Instance().GetRes<RuneRecommendManifest>(
            "Assets/EditorResources/configs/Item/RuneRecommendItem/RuneRecommendManifest.asset");
        // If the manifest can't be loaded, an empty one is stored: the list is empty then, and
        // later calls don't try the file again.
        manifest_ = file ? std::move(*file) : RuneRecommendManifest();
    }
    return manifest_->runeRecommendItemData.itemIds;
}

std::vector<const RuneShopAttributeData*> RuneShopAttributeItemDataMgr::All() {
    std::vector<const RuneShopAttributeData*> rows;
    // An id without a row is left out, so the list can be shorter than the manifest.
    for (const int id : IdManifestHelper::LoadIds(manifestPath))
        if (const auto* const row = Get(id)) rows.push_back(row);
    // Rows with equal sortID keep the order of the loaded ids.
    std::ranges::stable_sort(rows, {}, &RuneShopAttributeData::sortID);
    return rows;
}

std::string RuneSkillData::SkillName() const { return LocalTextOr(skillName); }
std::string RuneSkillData::RuneDes() const { return LocalTextOr(runeDes); }
std::string RuneSkillData::TypeName() const { return LocalTextOr(typeName); }

const RunePageItemData* RunePageItemDataMgr::GetRunePageItemData(int index) const {
    const RunePageItemData* const row = Get(index);
    // The fallback is the last row as stored, whatever its id. With rows 0 to 4, index 7 finds no
    // row and gets row 4. If the table is empty, row is null and is returned as it is.
    return row || All().empty() ? row : &All().back();
}
