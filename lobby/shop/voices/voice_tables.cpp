/*
 * Reads the announcer tables: one row file for each pack, found through a manifest of ids, and a
 * list of sound names. The manifest is loaded with the table and decides which ids exist, while
 * the list of sounds is loaded at the first question about it and kept until unload.
 */
#include "lobby/shop/voices/voice_tables.h"
#include "core/assets/id_manifest.h"
#include "engine/text/localization.h"

FIELDS(VoiceItemData, FIELD(id), FIELD(name), FIELD(iconPath), FIELD(description), FIELD(defaultOwn),
       FIELD(bigPath))
FIELDS(VoiceItemDataObject, FIELD(staticData))
FIELDS(VoicePackageData, FIELD(listName))
FIELDS(VoicePackageDataObject, FIELD(staticData))

std::string VoiceItemData::Name() const { return LocalTextOr(name); }
std::string VoiceItemData::Description() const { return LocalTextOr(description); }

void VoiceItemDataMgr::OnLoad() { ids_ = IdManifestHelper::LoadIds(manifest); }

// Asks for a row only if the manifest lists the id. Callers that expect gaps pass false for log to
// keep the error log quiet.
const VoiceItemData* VoiceItemDataMgr::GetVoiceItemData(int id, bool log) {
    const VoiceItemData* const voice = std::ranges::count(ids_, id) ? Get(id) : nullptr;
    if (!voice && log) GameLogging::Error("Announcer {0} is missing from the announcer table", id);
    return voice;
}

std::vector<const VoiceItemData*> VoiceItemDataMgr::GetAllVoicePackageIDList() {
    std::vector<const VoiceItemData*> all;
    // Keeps the manifest's order and skips ids whose row can't be loaded.
    for (const int id : ids_)
        if (const VoiceItemData* const voice = GetVoiceItemData(id, false)) all.push_back(voice);
    return all;
}

bool VoicePackageDataMgr::IsVoicePackageEvent(const std::string& eventName) {
    if (!data_) {
        const auto file = ResourcesMgr::Instance().GetRes<VoicePackageDataObject>(
            "Assets/EditorResources/configs/VoicePackage/VoicePackage.asset");
        if (!file) GameLogging::Error("The announcer phrase table is missing");
        // A missing file is stored as an empty table, so the error is logged once and not at each
        // sound; every name then counts as not belonging to a pack.
        data_ = file ? file->staticData : VoicePackageData();
    }
    return std::ranges::count(data_->listName, eventName) > 0;
}
