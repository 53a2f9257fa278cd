/*
 * Reads the tables of nameplate parts and answers lookups by id. The FIELDS lists name the members
 * of each row and file type, and the text getters translate the stored strings when called.
 * CustomStaticManager copies the lists of ids when it loads; its lookups then go to the row
 * managers, and use the lists just to find a default.
 */
#include "lobby/profile/nameplate/custom_tables.h"
#include "engine/text/localization.h"

// The order of the emblems has its own file, apart from the ids in CustomItemId.
struct GeneralCampIdData {
    std::vector<int> campItemId;
    HAS_FIELDS;
};

struct GeneralCampIdDataObject {
    GeneralCampIdData campIdData;
    HAS_FIELDS;
};
FIELDS(CustomNameplateData, FIELD(id), FIELD(iconPath), FIELD(smallIconPath), FIELD(scoreBgPath), FIELD(type),
       FIELD(des), FIELD(propName), FIELD(sortId))
FIELDS(CustomNamePlateDataObject, FIELD(staticData))
FIELDS(CustomNpDecorateData, FIELD(id), FIELD(nPDecoratePath), FIELD(type), FIELD(des), FIELD(propName),
       FIELD(sortId), FIELD(partsType), FIELD(nPId))
FIELDS(CustomNpDecorateDataObject, FIELD(staticCustomNpDecorateData))
FIELDS(CustomNpInterestLabelData, FIELD(id), FIELD(des), FIELD(sortId))
FIELDS(CustomNpInterestLabelDataObject, FIELD(staticData))
FIELDS(GeneralCampData, FIELD(campId), FIELD(name), FIELD(iconPath))
FIELDS(GeneralCampDataObject, FIELD(campItemData))
FIELDS(GeneralCampIdData, FIELD(campItemId))
FIELDS(GeneralCampIdDataObject, FIELD(campIdData))
FIELDS(CustomNameplateItemId, FIELD(customNamePlateId))
FIELDS(CustomNpDecorateId, FIELD(customNpDecorateItemId))
FIELDS(CustomNpInterestLabelItemId, FIELD(customNpInterestLabelId))
FIELDS(CustomItemId, FIELD(customNamePlateItemId), FIELD(customNpDecorateId), FIELD(customNpInterestLabelId))

std::string CustomNameplateData::Des() const { return LocalTextOr(des); }
std::string CustomNameplateData::PropName() const { return LocalTextOr(propName); }
std::string CustomNpDecorateData::Des() const { return LocalTextOr(des); }
std::string CustomNpDecorateData::PropName() const { return LocalTextOr(propName); }
std::string CustomNpInterestLabelData::Des() const { return LocalTextOr(des); }
std::string GeneralCampData::Name() const { return LocalTextOr(name); }

std::vector<int> GeneralCampDataMgr::GetGeneralCampIdData() {
    const auto file = ResourcesMgr::Instance().GetRes<GeneralCampIdDataObject>(
        "Assets/EditorResources/configs/Item/GeneralCamp/GeneralCampIdData");
    // A missing file gives an empty list, so callers can loop over the result without a check.
    return file ? file->campIdData.campItemId : std::vector<int>();
}

void CustomStaticManager::OnLoad() {
    // Without the file ids_ stays empty. Lookups by a real id still work then, but a search for
    // the free default finds nothing in the list.
    if (const auto file = ResourcesMgr::Instance().GetRes<CustomItemId>(
            "Assets/EditorResources/configs/Item/CustomItemId/CustomItemId.asset"))
        ids_ = *file;
}

// Takes the first row in list order whose type is Free. With the ids 12, 15 and 18, where 12 is
// Sold and 15 is Free, id 0 gives row 15. Ids without a row are passed over.
template <class Mgr> static auto* Find(int id, const std::vector<int>& all) {
    if (id != 0) return Mgr::Instance().Get(id);
    for (const int each : all)
        if (const auto* const row = Mgr::Instance().Get(each); row && row->type == CustomSource::Free)
            return row;
    // With no free row in the list, this falls back to a row 0, which may not exist, so callers
    // must check for null.
    return Mgr::Instance().Get(0);
}

const CustomNameplateData* CustomStaticManager::GetPlayerCustomNameplateData(int id) const {
    return Find<CustomNameplateMgr>(id, ids_.customNamePlateItemId.customNamePlateId);
}

const CustomNpDecorateData* CustomStaticManager::GetPlayerCustomNpDecorateData(int id) const {
    return Find<CustomNpDecorateMgr>(id, ids_.customNpDecorateId.customNpDecorateItemId);
}

std::vector<std::string>
CustomStaticManager::GetPlayerCustomNpInterestLabelData(const std::vector<int>& ids) const {
    std::vector<std::string> labels;
    // The texts keep the order of the ids. Skipped ids leave no gap, so a text's position can
    // differ from that of its id.
    for (const int id : ids)
        if (const auto* const label = CustomNpInterestMgr::Instance().Get(id)) labels.push_back(label->Des());
    return labels;
}
