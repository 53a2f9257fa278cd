/*
 * Counts notes per key; the flag is true from the first note until ClearInfo.
 */
#include "core/assets/unload_scene_data_mgr.h"

void UnloadSceneDataMgr::AddInfo(int key, int info) {
    const auto [note, isNew] = unloadInfo_.try_emplace(key, info);
    if (!isNew) ++note->second;
    unLoading_.SetValue(true);
}

void UnloadSceneDataMgr::ClearInfo() {
    unloadInfo_.clear();
    unLoading_.SetValue(false);
}

std::string UnloadSceneDataMgr::GetInfo() const {
    // Counts of 1 and 3 give "1__3__"; the keys are left out.
    std::string text;
    for (const auto& [key, count] : unloadInfo_) text += std::to_string(count) + "__";
    return text.empty() ? "NullInfo" : text;
}
