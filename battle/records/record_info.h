#pragma once
#include "base/format.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "base/vector.h"
#include "battle/records/record_files.h"
#include <atomic>
#include <map>

// State shared by recorder and replay. It is loaded only if the feature switch SupportRecord is on; the
// client then starts recording.
class RecordInfoManager : public TDataSingleton<RecordInfoManager> {
public:
    // The current state; can be read from any thread.
    static SimulationPlayState Model() { return model_; }
    static void SetModel(SimulationPlayState to) { model_ = to; }

    static bool IsPlay() {
        return model_ == SimulationPlayState::Play || model_ == SimulationPlayState::Pause;
    }

    static bool CanRec() { return model_ == SimulationPlayState::Rec; }

    const std::string& CacheDirectory();   // name of this run's folder

    // Write position of the next package of this run's record: part and offset.
    int fileIndex = 0;
    std::int64_t CurWriteFileStreamPosition = 0;

    // Data of the record being played.
    std::string playDirectoryPath;
    std::string damage;       // why it ends early; empty if it doesn't
    bool startPlay = false;   // enough data is loaded
    // First and last loaded package, and number of loaded packages.
    int FirstFrame = 0, LastFrame = 0, totalCacheNum = 0;
    TSimpleNotifier<int> PlayNumNotifier;   // number of packages played
    TSimpleNotifier<int> FrameNotifier;     // a new value plays that frame
    TSimpleNotifier<int> PlayVelocity{1};   // frames of the record per frame of the client
    bool Play_Intelligent = false;          // skips frames without inputs
    bool FastForward_Intelligent = false;   // currently skipping
    void OnRunSceneInvoke();                // called when replay continues from another position

    // Options chosen by the tester.
    bool NotBattleTime = false;
    bool AutoBackLobby = false;   // continues automatically after a battle, and confirms questions
    int GameNum = 0, PauseTime = 0;
    Vector2 PLAY_RESOLUTION;   // screen size for the replay; 0: the client's
    Vector2 PlayResolution() const;

protected:
    void OnLoad() override;
    void OnUnload() override { model_ = SimulationPlayState::NONE; }

private:
    static inline std::atomic<SimulationPlayState> model_ = SimulationPlayState::NONE;
    std::string cacheDirectory_;
};

// Paths of records: in Rec/ of the cache, with a folder for each run.
struct RecordDefine {
    static std::string curCacheRecPath();   // this run's folder
    static std::string GetCacheRecPath(std::string_view fileName);
    static std::string PartName(int index) { return Format("Part_{0}.rec", index); }
    static constexpr const char* cacheContentsName = "Contents.rec";
    static std::vector<std::string> FindAssets();   // paths of all runs' folders
};

// The loaded packages of the record being played.
class RecordDataMgr : public TDataSingleton<RecordDataMgr> {
public:
    void AddFramePackageData(RecordFramePackageData package);               // one per frame
    std::optional<RecordFramePackageData> GetFramePackageData(int frame);   // also removes it
    const RecordFramePackageData* Find(int frame) const;
    void FramePackageDataClear() { packages_.clear(); }

    std::vector<FrameData> ListRunSceneData;   // positions from which it can be played

protected:
    void OnUnload() override {
        packages_.clear();
        ListRunSceneData.clear();
    }

private:
    std::map<int, RecordFramePackageData> packages_;
};
