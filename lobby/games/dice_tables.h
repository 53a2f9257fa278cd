#pragma once
#include "core/assets/table_mgr.h"

// How the dice board's places, tasks and texts look. The lobby decides what happens there.

struct RichBossActive {
    int id = 0;
    std::string activeName, activeDes;   // text keys
    int diceNumLimit = 0, collectNumLimit = 0;
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Des() const;
};

struct RichBossActiveObj {
    std::vector<RichBossActive> staticData;
    std::vector<std::string> language;   // text keys of what the mascot says
    HAS_FIELDS;
};

class RichBossActiveData : public TSingleton<RichBossActiveData> {
public:
    const RichBossActive* GetActive(int id);   // null if there is none
    std::string GetRandomLanguage();

private:
    const RichBossActiveObj& Table();
    std::optional<RichBossActiveObj> table_;
};

enum class BoxType : int {
    None = -1,
    Normal,
    Special,      // a big prize
    Multi = 10,   // doubles the rewards ahead
    GiveBack,     // nothing
    MoveForward,
    MoveBack
};

enum class BoxItemBelong : int { Default, Prop, Rune };      // the table that contains its item
enum class EffectType : int { None, FullScene, Locality };   // over the whole screen; on the place

struct RichBossEvent {   // a kind of place
    static constexpr int start = 1;

    int id = 0;
    std::string name, description;   // text keys
    BoxType type{};
    int num = 0;          // how many places forward or back
    bool multi = false;   // its reward can be doubled
    int prop = 0;         // the item shown there; at the start, the die itself
    BoxItemBelong belong{};
    std::string boxPath;   // its background
    int effectID = 0;      // played when the piece stops there; 0: none
    EffectType effectType{};
    float effectTime = 0;   // seconds until the reward
    float scale = 1;        // of the item
    int replaceProp = 0;    // shown at the start once the piece has left it
    float replaceScale = 1;
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};

struct RichBossEventObj {
    std::vector<RichBossEvent> dataList;
    HAS_FIELDS;
};

struct RichBossEventData : TableMgr<RichBossEventData, &RichBossEventObj::dataList, &RichBossEvent::id> {
    static constexpr const char* path =
        "Assets/EditorResources/configs/RichBoss/Event/AllRichBossEvent.asset";
    const RichBossEvent* GetRichBossEvent(int id);   // null if there is none
};

struct RichBossTaskItem {   // a task that earns dice
    int id = 0;
    std::string name, descripts;   // text keys
    std::string iconPath;
    int function = 0;                    // the jump to where it is done; 0: none
    int activeAward = 0, expAward = 0;   // dice; no experience so far
    int condition = 0;                   // how often
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};

struct RichBossTaskObj {
    std::vector<RichBossTaskItem> taskItem;
    HAS_FIELDS;
};

struct RichBossTaskData : TableMgr<RichBossTaskData, &RichBossTaskObj::taskItem, &RichBossTaskItem::id> {
    static constexpr const char* path = "Assets/EditorResources/configs/RichBoss/Task/AllRichBossTask.asset";
    const std::vector<RichBossTaskItem>& Tasks();
};
