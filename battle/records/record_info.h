#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "base/vector.h"
#include "battle/records/record_files.h"
#include <map>

// What recorder and replay share. It is loaded only where the feature switch SupportRecord is on; from then
// on the client records.
class RecordInfoManager : public TDataSingleton<RecordInfoManager> {
public:
    // What goes on; any thread may ask.
    static SimulationPlayState Model() { return model; }
    static void SetModel(SimulationPlayState to) { model = to; }
    static bool IsPlay() { return model == SimulationPlayState::Play || model == SimulationPlayState::Pause; }
    static bool CanRec() { return model == SimulationPlayState::Rec; }

    const std::string& CacheDirectory();   // the name of this run's folder

    // Where the next package of this run's record comes: in the part of that number.
    int fileIndex = 0;
    std::int64_t CurWriteFileStreamPosition = 0;

    // What the replay has of its record.
    std::string playDirectoryPath;
    std::string damage;       // why it ends early, if it does
    bool startPlay = false;   // enough is loaded
    int FirstFrame = 0, LastFrame = 0,
        totalCacheNum = 0;                  // of the packages that were loaded, and their number
    TSimpleNotifier<int> PlayNumNotifier;   // those that were played
    TSimpleNotifier<int> FrameNotifier;     // a new value is played
    TSimpleNotifier<int> PlayVelocity{1};   // frames of the record in one of the client
    bool Play_Intelligent = false;          // skips what has no inputs
    bool FastForward_Intelligent = false;   // does so now
    void OnRunSceneInvoke();                // it goes on from another place

    // What the tester has chosen.
    bool NotBattleTime = false;
    bool AutoBackLobby = false;   // what a battle's end asks is answered after a while
    int GameNum = 0, PauseTime = 0;
    Vector2 PLAY_RESOLUTION;   // of the screen on which the record is played; 0: that of the client
    Vector2 PlayResolution() const;

protected:
    void OnLoad() override;
    void OnUnload() override { model = SimulationPlayState::NONE; }

private:
    static inline std::atomic<SimulationPlayState> model = SimulationPlayState::NONE;
    std::string cacheDirectory_;
};

// Where records lie: in Rec/ of the cache, each run in a folder of its own.
struct RecordDefine {
    static std::string curCacheRecPath();   // this run's
    static std::string GetCacheRecPath(std::string_view fileName);
    static std::string PartName(int index) { return Format("Part_{0}.rec", index); }
    static constexpr const char* cacheContentsName = "Contents.rec";
    static std::vector<std::string> FindAssets();   // the folders of all runs, by their paths
};

// What is loaded of the record that is played.
class RecordDataMgr : public TDataSingleton<RecordDataMgr> {
public:
    void AddFramePackageData(RecordFramePackageData package);               // one for a frame
    std::optional<RecordFramePackageData> GetFramePackageData(int frame);   // takes it out
    const RecordFramePackageData* Find(int frame) const;
    void FramePackageDataClear() { packages_.clear(); }

    std::vector<FrameData> ListRunSceneData;   // the places from which it can be played

protected:
    void OnUnload() override {
        packages_.clear();
        ListRunSceneData.clear();
    }

private:
    std::map<int, RecordFramePackageData> packages_;
};
