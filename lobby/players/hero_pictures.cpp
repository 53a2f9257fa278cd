#include "lobby/players/hero_pictures.h"
#include "core/assets/id_manifest.h"
#include "engine/text/localization.h"

FIELDS(CharactorCardData, FIELD(m_iSkinID), FIELD(cardPath), FIELD(cardDesc))
FIELDS(CharactorCardDataObject, FIELD(staticData))
FIELDS(CharactorMinimapHeadData, FIELD(m_iRoleID), FIELD(m_headIconPath))
FIELDS(CharactorMinimapHeadDataObject, FIELD(staticData))

std::string CharactorCardData::CardDesc() const { return LocalTextOr(cardDesc); }

namespace {
constexpr const char* basePath = "Assets/EditorResources/configs/minimapHead/";
}

void CharactorMinimapHeadDataMgr::OnLoad() {
    IdManifest_ = IdManifestHelper::LoadIds(Format("{0}minimapIdManifest.asset", basePath));
}
void CharactorMinimapHeadDataMgr::PrecacheData(int actorID) {
    const bool listed = std::find(IdManifest_.begin(), IdManifest_.end(), actorID) != IdManifest_.end();
    if (!listed || heads_.count(actorID)) return;
    if (const auto file = ResourcesMgr::Instance().GetRes<CharactorMinimapHeadDataObject>(
            Format("{0}minimap_{1}.asset", basePath, actorID)))
        heads_[actorID] = file->staticData;
}
CharactorMinimapHeadData* CharactorMinimapHeadDataMgr::GetData(int actorID) {
    const auto known = heads_.find(actorID);
    return known == heads_.end() ? nullptr : &known->second;
}
