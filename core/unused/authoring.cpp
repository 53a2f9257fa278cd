/*
 * Names the members of each authoring note as its fields; a member added to a note needs an entry
 * here too.
 */
#include "core/unused/authoring.h"

FIELDS(PathManifestDataObj::PathManifestData, FIELD(paths))
FIELDS(PathManifestDataObj, FIELD(staticData))
FIELDS(ResManifestObject, FIELD(resManifest))
FIELDS(LanguageSpace, FIELD(keyList), FIELD(dataList))
FIELDS(LanguageScriptObj, FIELD(spaceDesList), FIELD(spaceList))
FIELDS(PackTagSelection, FIELD(m_NotUIPanel), FIELD(m_Selected))
FIELDS(PathFlag, FIELD(textMesh))
