#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// A short guide to one feature, which plays when the player opens that for the first time. The lobby keeps
// which ones have played.
struct FunctionGuideData {
    int key = 0;            // also of what the lobby keeps
    std::string behavior;   // its tree
    int needLevel = 0;      // of the player
    HAS_FIELDS;
};
struct FunctionGuideDataObj {
    std::vector<FunctionGuideData> datas;
    HAS_FIELDS;
};
class FunctionGuideDataMgr
    : public TableMgr<FunctionGuideDataMgr, &FunctionGuideDataObj::datas, &FunctionGuideData::key>,
      public IReLoad,
      public IClear {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/FunctionGuides/functionguides.asset",
                                *missing = "There is no list of what explains itself: {0}";
    bool NeedLoad() const override { return true; }
    void Clear() override { finished_.clear(); }

    // It is time for it, and it hasn't played. Not before the lobby has told.
    bool IsNeedGuide(int key);
    void SetFinished(int key, bool finished);
    bool IsDirty() const { return finished_.empty(); }   // the lobby hasn't told of any

private:
    std::map<int, bool> finished_;
};

struct FunctionGuideHelper {
    static constexpr int RuneGuide = 10010, RuneShopGuide = 10011, MainFriendGuide = 10012;
    static constexpr const char* finishFlag = "finished";
    static void Check(int key);   // plays it, if it is needed
};

void RegisterFunctionGuides();
