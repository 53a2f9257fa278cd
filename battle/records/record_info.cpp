/*
 * Keeps the state that recorder and replay share, finds the folders of recorded runs, and holds
 * loaded packages by frame. OnLoad creates this run's folder before it turns recording on.
 * Packages enter the map as parts are read and leave it when they are taken out for playing.
 */
#include "battle/records/record_info.h"
#include "base/date_time.h"
#include "base/game_logging.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include <filesystem>

void RecordInfoManager::OnLoad() {
    PlayNumNotifier.SetValue(0);
    FrameNotifier.SetValue(0);
    PlayVelocity.SetValue(1);
    FileManager::Instance().CreateDirectory(RecordDefine::curCacheRecPath());
    // Recording is on unless it was switched off in the console.
    if (PrefsDataManager::ReadBool(PrefsDefine::RecordIsOpen, true)) SetModel(SimulationPlayState::Rec);
}

const std::string& RecordInfoManager::CacheDirectory() {
    if (!cacheDirectory_.empty()) return cacheDirectory_;
    const std::string name = DateTime::Now().ToString("'Rec_'yyyy_M_d_H_mm_ss");
    // Must be set before the loop: curCacheRecPath() calls this method again, which would
    // otherwise recurse without end. If X exists, X_2 is tried, then X_3.
    cacheDirectory_ = name;
    for (int i = 2; FileManager::Instance().IsDirectoryExist(RecordDefine::curCacheRecPath()); ++i)
        cacheDirectory_ = Format("{0}_{1}", name, i);   // another run started in the same second
    return cacheDirectory_;
}

// Width and height are chosen separately: 1280 by 0 gives a width of 1280 and the screen's own
// height.
Vector2 RecordInfoManager::PlayResolution() const {
    const Vector2 screen = Engine::Get().ScreenSize();
    return {PLAY_RESOLUTION.x > 0 ? PLAY_RESOLUTION.x : screen.x,
            PLAY_RESOLUTION.y > 0 ? PLAY_RESOLUTION.y : screen.y};
}

void RecordInfoManager::OnRunSceneInvoke() {
    LastFrame = FirstFrame = totalCacheNum = 0;
    startPlay = false;
    PlayNumNotifier.SetValue(0);
    FrameNotifier.SetValue(0);
}

std::string RecordDefine::curCacheRecPath() {
    return FileManager::Instance().GetRecPath(RecordInfoManager::Instance().CacheDirectory());
}

std::string RecordDefine::GetCacheRecPath(std::string_view fileName) {
    return FileManager::CombinePath(curCacheRecPath(), fileName);
}

std::vector<std::string> RecordDefine::FindAssets() {
    std::vector<std::string> folders;
    // With an error code instead of exceptions, a missing directory just gives an empty list.
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(FileManager::Instance().GetRecPath(), none))
        if (entry.is_directory(none) && entry.path().filename().string().starts_with("Rec_"))
            folders.push_back(entry.path().string());
    // Sorts as text, not by time: within a year, month 10 comes before month 9, as months have no
    // leading zero.
    std::ranges::sort(folders);
    return folders;
}

void RecordDataMgr::AddFramePackageData(RecordFramePackageData package) {
    // Copied first, because the package is moved away before the message below needs the number.
    const int frame = package.Frame;
    if (!packages_.emplace(frame, std::move(package)).second)
        GameLogging::Error("The recording contains frame {0} twice; using the first", frame);
}

const RecordFramePackageData* RecordDataMgr::Find(int frame) const {
    const auto found = packages_.find(frame);
    return found == packages_.end() ? nullptr : &found->second;
}

std::optional<RecordFramePackageData> RecordDataMgr::GetFramePackageData(int frame) {
    // Frame 0 gives nothing, even if a package is stored under it; Find() makes no such exception.
    const auto found = frame ? packages_.find(frame) : packages_.end();
    if (found == packages_.end()) return {};
    return std::move(packages_.extract(found).mapped());
}
