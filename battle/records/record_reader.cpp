/*
 * Feeds the replay from the part files of a record. OnPlay or a jump to a scene picks a part and
 * an offset, OnNextPart has a worker thread load it, and OnUpdate moves its packages into
 * RecordDataMgr until enough are ahead. A part that is used up is followed by the next, until none
 * is left or one is damaged. Only the loading of a part is synchronized between threads.
 */
#include "battle/records/record_reader.h"
#include "base/game_logging.h"
#include "base/thread_pool.h"
#include "battle/records/bytes.h"
#include "battle/records/events.h"
#include "native/packages/file_manager.h"
#include "net/net_manager.h"

namespace Event = SimulationPlayEventDefine;
static RecordInfoManager& Info() { return RecordInfoManager::Instance(); }

void RecordReadFileBusiness::OnStart() {
    Listen<&RecordReadFileBusiness::OnPlay>(Event::SimulationPlay_OnPlay);
    Listen<&RecordReadFileBusiness::OnRunSceneInvoke>(Event::SimulationPlay_RunSceneInvoke);
}

void RecordReadFileBusiness::OnPlay(const PlayStateCallback& callback) {
    ReadContents();
    playFileIndex_ = 0;
    filePosition_ = 0;
    Info().OnRunSceneInvoke();   // resets the previous replay
    RecordDataMgr::Instance().FramePackageDataClear();
    // Comes before the connections are dropped, so if there is no first part, the client keeps
    // them and doesn't enter play mode.
    if (!OnNextPart()) return callback(SimulationPlayState::PlayFail);
    NetManager::Instance().DisposeAllRemote();   // the record's connections replace them
    RecordInfoManager::SetModel(SimulationPlayState::Play);
    callback(SimulationPlayState::Play);
}

void RecordReadFileBusiness::ReadContents() {
    const std::string& folder = Info().playDirectoryPath;
    std::string path = FileManager::CombinePath(folder, RecordDefine::cacheContentsName);
    if (!FileManager::Instance().IsFileExist(path))
        path = RecordFileTools::FindPath(folder, "Contents_*.rec");
    // Without a contents file the list of scenes stays empty, but the parts can still be played
    // from the start.
    const std::string file = path.empty() ? "" : FileManager::Instance().ReadFile(path);
    auto& scenes = RecordDataMgr::Instance().ListRunSceneData;
    scenes.clear();
    try {
        for (std::string_view rest = file; !rest.empty();) scenes.push_back(TakeContents(rest));
    } catch (const EndOfBytes&) {
        GameLogging::Error("The table of contents of the recording is damaged: {0}", path);
    }
}

bool RecordReadFileBusiness::OnNextPart() {
    const std::string& folder = Info().playDirectoryPath;
    std::string path = FileManager::CombinePath(folder, RecordDefine::PartName(playFileIndex_));
    if (!FileManager::Instance().IsFileExist(path))
        path = RecordFileTools::FindPath(folder, Format("Part_{0}_*.rec", playFileIndex_));
    part_ = nullptr;
    isReading_ = false;
    Info().damage.clear();
    if (path.empty()) {
        GameLogging::Info("The recording has no part {0}; ending", playFileIndex_);
        return false;
    }
    part_ = std::make_shared<Part>();
    part_->path = path;
    // The job has its own reference, so the Part survives a jump that replaces part_ meanwhile.
    // `loaded` is set last, as OnUpdate reads the bytes once it sees it.
    ThreadPoolMgr::Instance().DoJob([part = part_] {
        part->bytes = RecordFileTools::ReadPart(part->path, part->isIntact);
        part->loaded = true;
    });
    return true;
}

void RecordReadFileBusiness::OnRunSceneInvoke(const RunSceneData& scene) {
    playFileIndex_ = scene.fileIndex;
    filePosition_ = scene.filePosition;
    Info().OnRunSceneInvoke();
    RecordDataMgr::Instance().FramePackageDataClear();
    OnNextPart();
}

void RecordReadFileBusiness::OnUpdate(float) {
    if (!part_ || !part_->loaded || RecordInfoManager::Model() != SimulationPlayState::Play) return;
    if (!std::exchange(isReading_, true)) {
        // The offset applies to one part; exchange() resets it so that the next is read from its
        // start. An offset of 5000 in a part of 3000 bytes is clamped to 3000, which leaves
        // nothing unread and leads on to the next part.
        const auto from = std::clamp<std::int64_t>(filePosition_, 0, std::int64_t(part_->bytes.size()));
        unread_ = std::string_view(part_->bytes).substr(std::exchange(filePosition_, 0) ? from : 0);
    }
    ReadPackages();
}

void RecordReadFileBusiness::ReadPackages() try {
    RecordInfoManager& info = Info();
    const auto ahead = [&] { return info.totalCacheNum - info.PlayNumNotifier.Value(); };
    // Reads at most 150 packages per update and stops at 251 ahead: with 200 ahead, it reads 51
    // more.
    for (int left = limitOnceCache; left > 0 && ahead() <= limitCache && !unread_.empty(); --left) {
        RecordFramePackageData package = TakePackage(unread_);
        info.LastFrame = std::max(info.LastFrame, package.Frame);
        info.FirstFrame = info.FirstFrame ? std::min(info.FirstFrame, package.Frame) : package.Frame;
        ++info.totalCacheNum;
        RecordDataMgr::Instance().AddFramePackageData(std::move(package));
    }
    if (!unread_.empty()) {
        // Needs more than 150 ahead, so a first update that reads exactly 150 doesn't start the
        // replay yet.
        info.startPlay |= ahead() > limitOnceCache;
        return;
    }
    // All packages before the damage have been taken by now; the handler below stops the loading
    // here.
    if (!part_->isIntact) throw EndOfBytes();
    // A short part may never bring 150 packages, so at its end a single one is enough to start.
    info.startPlay |= ahead() > 0;
    ++playFileIndex_;
    OnNextPart();
} catch (const EndOfBytes&) {
    OnDamaged();
}

// Stops there, as later parts wouldn't match what was played.
void RecordReadFileBusiness::OnDamaged() {
    Info().damage = Format("{0} is damaged; playing up to frame {1}", FileManager::GetFullName(part_->path),
                           Info().LastFrame);
    GameLogging::Error("{0}", Info().damage);
    part_ = nullptr;
    Info().startPlay |= Info().totalCacheNum > Info().PlayNumNotifier.Value();
}
