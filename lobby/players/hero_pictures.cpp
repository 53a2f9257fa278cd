/*
 * Loads the minimap pictures of chosen roles ahead of time and hands them out by role id. The
 * manifest read in OnLoad says which ids have a file; PrecacheData must run before GetData, which
 * only looks in the map.
 */
#include "lobby/players/hero_pictures.h"
#include "core/assets/id_manifest.h"
#include "engine/text/localization.h"

FIELDS(CharacterCardData, FIELD(m_iSkinID), FIELD(cardPath), FIELD(cardDesc))
FIELDS(CharacterCardDataObject, FIELD(staticData))
FIELDS(CharacterMinimapHeadData, FIELD(m_iRoleID), FIELD(m_headIconPath))
FIELDS(CharacterMinimapHeadDataObject, FIELD(staticData))

std::string CharacterCardData::CardDesc() const { return LocalTextOr(cardDesc); }

namespace {
constexpr const char* basePath = "Assets/EditorResources/configs/minimapHead/";
}

void CharacterMinimapHeadDataMgr::OnLoad() {
    idManifest_ = IdManifestHelper::LoadIds(Format("{0}minimapIdManifest.asset", basePath));
}

void CharacterMinimapHeadDataMgr::PrecacheData(int actorID) {
    const bool listed = std::find(idManifest_.begin(), idManifest_.end(), actorID) != idManifest_.end();
    if (!listed || heads_.count(actorID)) return;
    // A file that can't be loaded leaves no entry, so GetData returns null and a later call tries
    // again.
    if (const auto file = ResourcesMgr::Instance().GetRes<CharacterMinimapHeadDataObject>(
            Format("{0}minimap_{1}.asset", basePath, actorID)))
        heads_[actorID] = file->staticData;
}

CharacterMinimapHeadData* CharacterMinimapHeadDataMgr::GetData(int actorID) {
    const auto found = heads_.find(actorID);
    // Points into the map: precaching further roles leaves it valid, but OnUnload ends it.
    return found == heads_.end() ? nullptr : &found->second;
}
