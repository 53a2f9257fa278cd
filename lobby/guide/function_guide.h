#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "protocol/messages/setting_flags.h"

// A short guide to one feature, played when the player opens the feature for the first time. The lobby stores
// which ones have been played.
struct FunctionGuideData {
    int key = 0;            // also the key of the setting that the lobby stores
    std::string behavior;   // its behavior tree
    int needLevel = 0;      // the player's level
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
    static constexpr const char* path = "Assets/EditorResources/configs/FunctionGuides/functionguides.asset";
    bool NeedLoad() const override { return true; }
    void Clear() override { finished_.clear(); }

    // Whether the player has reached the level and the guide hasn't been played. False until the lobby has
    // reported that.
    bool IsNeedGuide(int key);
    void SetFinished(int key, bool finished);
    bool IsDirty() const { return finished_.empty(); }   // the lobby hasn't reported any yet

private:
    std::map<int, bool> finished_;
};

struct FunctionGuideHelper {
    static constexpr int RuneGuide = UserSaveSettingDefine::RuneGuide,
                         RuneShopGuide = UserSaveSettingDefine::RuneShopGuide,
                         MainFriendGuide = UserSaveSettingDefine::MainFriendGuide;
    static constexpr const char* finishFlag = "finished";
    static void Check(int key);   // plays it if needed
};

void RegisterFunctionGuides();
