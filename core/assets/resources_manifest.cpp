/*
 * Passes requests on to the package functions, which look up an asset by a hash of its path that
 * ignores case.
 */
#include "core/assets/resources_manifest.h"
#include "base/text.h"
#include "native/packages/ifs.h"

void ResourcesManifest::Load() { IFS_LoadResManifest(ManifestPath); }

bool ResourcesManifest::Exist(std::string_view path) const {
    return IFS_ExistRes(JavaHashCodeIgnoreCase(path));
}
