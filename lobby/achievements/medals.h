#pragma once
#include "base/clear.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include <deque>
#include <map>
#include <set>

// An honour for the player's nameplate.
struct MedalData {
    int id = 0;
    std::string medalName, medalType, medalDes;   // keys; see below
    std::string medalPath;                        // its picture
    HAS_FIELDS;
    std::string MedalName() const;   // in the player's language
    std::string MedalDes() const;
};
struct MedalScriptObj {
    MedalData staticData;
    HAS_FIELDS;
};
// All medals, by their kinds.
struct MedalIDCollectOfType {
    std::string type;
    std::vector<int> idList;
    HAS_FIELDS;
};
struct MedalManifest {
    std::vector<std::string> typeList;
    std::vector<MedalIDCollectOfType> collectList;   // of each
    HAS_FIELDS;
};
// What is to be done for each medal.
struct MedalTaskData {
    int taskID = 0;
    std::string description;
    int taskType = 0;
    std::vector<int> numList;
    int targetMedal = 0;
    int totalNum = 0;   // so often
    HAS_FIELDS;
};
struct MedalToTask {
    int medal = 0;
    std::vector<MedalTaskData> taskData;
    HAS_FIELDS;
};
struct MedalTaskManifest {
    std::vector<int> medals;
    std::vector<MedalToTask> medalToTask;   // of each
    HAS_FIELDS;
};

// The medals that there are, and those that the player has.
class NamePlateMedalDataMgr : public RowFilesMgr<NamePlateMedalDataMgr, &MedalScriptObj::staticData>,
                              public IClear {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/np_medal/medal_{0}.asset",
                                *missing = "";

    const std::vector<std::string>& GetMetalTypeFormManifest() const { return manifest_.typeList; }
    const std::vector<int>& GetMedalOfType(const std::string& type) const;   // none, with a line in the log
    const MedalData* GetMedalData(int medalID) { return Get(medalID); }      // null: there is none
    std::vector<int> AllMedalAfterSort() const;     // those that he has come first, the latest of them on top
    static std::vector<int> GetCustomMedalData();   // on his nameplate

    // What the lobby tells of him. Times are seconds since 1970.
    void ClearGotMedalData();
    void SetGotMedalData(int medalID, std::int64_t completeTime) { degreeDataDic_[medalID] = completeTime; }
    void SetNewMedalData(int medalID);   // once: a lobby may tell it again
    void ClearMedalTask() { taskCacheDic_.clear(); }
    void SetMedalTask(int taskID, int num) { taskCacheDic_[taskID] = num; }

    bool MedalBeGot(int medalID) const { return degreeDataDic_.contains(medalID); }
    std::string GetMetalGetDate(int medalID) const;   // empty: he hasn't got it
    float GetMedalDegree(int medalID) const;          // from 0 on; 1 or more: done. -1: nobody knows
    bool IsNewMedal(int medalID) const { return std::ranges::count(newMedalList_, medalID) > 0; }
    void ClearNewMedal() { newMedalList_.clear(); }   // he has seen them

    std::deque<int> completeMedalShowQueue;   // that wait for the window which shows them
    bool inShow = false;                      // it is open

    void SendChangeMedalToServer(const std::vector<int>& medals) const;
    void Clear() override;

protected:
    void OnLoad() override;

private:
    MedalManifest manifest_;
    MedalTaskManifest tasks_;
    std::map<int, std::int64_t> degreeDataDic_;   // when he got them
    std::map<int, int> taskCacheDic_;             // how often he has done what
    std::vector<int> newMedalList_;
    std::set<int> told_;   // as new
};

// Shows the player a medal that he has just got.
class LobbyNamePlateMedalBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnMedalAdd();
};
