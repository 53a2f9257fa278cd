/*
 * Reads id lists and web page entries from assets, using the field tables registered here.
 * H5PathMgr keeps the pages it has found, and SetH5URL passes their paths to the browser function.
 */
#include "core/assets/id_manifest.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"

FIELDS(IdManifestDataObj::IdManifestData, FIELD(ids))
FIELDS(IdManifestDataObj, FIELD(staticData))
FIELDS(KVStringSerializable, FIELD(key), FIELD(value))
FIELDS(ConsolingWordsObject, FIELD(staticData))
FIELDS(H5PathObject::H5PathData, FIELD(type), FIELD(path))
FIELDS(H5PathObject, FIELD(data))

std::vector<int> IdManifestHelper::LoadIds(const std::string& path) {
    if (auto manifest = ResourcesMgr::Instance().GetRes<IdManifestDataObj>(path))
        return std::move(manifest->staticData.ids);
    GameLogging::Error("The id list is missing: {0}", path);
    return {};
}

const H5PathObject::H5PathData* H5PathMgr::GetH5PathData(H5PathType type) {
    // Map entries don't move, so returned pointers stay valid until OnUnload clears the map.
    if (const auto found = pages_.find(type); found != pages_.end()) return &found->second;
    const auto table = ResourcesMgr::Instance().GetRes<H5PathObject>(path);
    // Type 1 is at index 0. A type of 0 wraps around to a huge index, which the range check
    // rejects.
    const std::size_t index = std::size_t(type) - 1;
    return table && index < table->data.size() ? &(pages_[type] = table->data[index]) : nullptr;
}

void H5PathHelp::SetH5URL(H5PathType type) {
    const auto* const page = H5PathMgr::Instance().GetH5PathData(type);
    // Without a page or a browser function, nothing happens.
    if (page && WebLoadUrl) WebLoadUrl(page->path);
}
