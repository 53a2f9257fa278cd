#pragma once
#include "base/clear.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include <deque>
#include <map>
#include <set>

// A medal for the player's nameplate.
struct MedalData {
    int id = 0;
    std::string medalName, medalType, medalDes;   // text keys
    std::string medalPath;                        // picture
    HAS_FIELDS;
    std::string MedalName() const;   // in the player's language
    std::string MedalDes() const;
};

struct MedalScriptObj {
    MedalData staticData;
    HAS_FIELDS;
};

// All medals, grouped by kind.
struct MedalIDCollectOfType {
    std::string type;
    std::vector<int> idList;
    HAS_FIELDS;
};

struct MedalManifest {
    std::vector<std::string> typeList;
    std::vector<MedalIDCollectOfType> collectList;   // one for each entry of typeList
    HAS_FIELDS;
};

// What the player has to do for each medal.
struct MedalTaskData {
    int taskID = 0;
    std::string description;
    int taskType = 0;
    std::vector<int> numList;
    int targetMedal = 0;
    int totalNum = 0;   // how often it must be done
    HAS_FIELDS;
};

struct MedalToTask {
    int medal = 0;
    std::vector<MedalTaskData> taskData;
    HAS_FIELDS;
};

struct MedalTaskManifest {
    std::vector<int> medals;
    std::vector<MedalToTask> medalToTask;   // one for each entry of medals
    HAS_FIELDS;
};

// All medals, and which of them the player has.
class NamePlateMedalDataMgr : public RowFilesMgr<NamePlateMedalDataMgr, &MedalScriptObj::staticData>,
                              public IClear {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/np_medal/medal_{0}.asset";

    const std::vector<std::string>& GetMetalTypeFormManifest() const { return manifest_.typeList; }
    const std::vector<int>& GetMedalOfType(const std::string& type) const;   // empty and logged if unknown
    const MedalData* GetMedalData(int medalID) { return Get(medalID); }      // null if there is none
    std::vector<int> AllMedalAfterSort() const;     // owned medals first, highest id on top
    static std::vector<int> GetCustomMedalData();   // the medals on the player's nameplate

    // What the lobby reports about the player. Times are in seconds since 1970.
    void ClearGotMedalData();
    void SetGotMedalData(int medalID, std::int64_t completeTime) { degreeDataDic_[medalID] = completeTime; }
    void SetNewMedalData(int medalID);   // ignores repeats: the lobby may report a medal twice
    void ClearMedalTask() { taskCacheDic_.clear(); }
    void SetMedalTask(int taskID, int num) { taskCacheDic_[taskID] = num; }

    bool MedalBeGot(int medalID) const { return degreeDataDic_.contains(medalID); }
    std::string GetMetalGetDate(int medalID) const;   // empty if the player doesn't have it
    float GetMedalDegree(int medalID) const;          // progress from 0 to 1 (done) or more; -1 if unknown
    bool IsNewMedal(int medalID) const { return std::ranges::count(newMedalList_, medalID) > 0; }
    void ClearNewMedal() { newMedalList_.clear(); }   // once the player has seen them

    std::deque<int> completeMedalShowQueue;   // new medals that wait to be shown in WindowGetMedalPanel
    bool inShow = false;                      // that window is open

    void SendChangeMedalToServer(const std::vector<int>& medals) const;
    void Clear() override;

protected:
    void OnLoad() override;

private:
    MedalManifest manifest_;
    MedalTaskManifest tasks_;
    std::map<int, std::int64_t> degreeDataDic_;   // when each medal was earned
    std::map<int, int> taskCacheDic_;             // progress of each task
    std::vector<int> newMedalList_;
    std::set<int> reportedMedals_;
};

// Shows the player a new medal.
class LobbyNamePlateMedalBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnMedalAdd();
};
