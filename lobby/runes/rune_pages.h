#pragma once
#include "base/notifier.h"
#include "base/ordered_map.h"
#include "lobby/runes/rune_tables.h"

// A rune that the player owns, in so many copies.
class Rune : public Object {
public:
    Rune(int runeId, int tableId)
        : RuneID(runeId), Data(RuneItemDataMgr::Instance().GetRuneItemData(tableId)) {}

    const int RuneID;                 // the server's; 0: it is only shown
    const RuneItemData* const Data;   // null: the tables don't know it
    int StackNum = 0;
    std::vector<RuneAttribute> RuneSubAttribute, RuneWashAttribute;   // beyond that of its kind
    std::map<int, int> dicRunePageInlayNum;                           // how many copies each page holds
    bool IsNew = false;                                               // since he last looked at it
};

// A page has thirty places for runes, in four categories. Each opens with a level of the player.
struct RuneHole : Object {
    RuneHole(int pos, int index) : Pos(pos), Index(index), IsNextMark(index == 0) {}
    const int Pos;     // the level that opens it, 1 to 30
    const int Index;   // in its category
    TSimpleNotifier<bool> IsLock{true};
    TSimpleNotifier<bool> IsNextMark;   // it is the next of its category to open
    TSimpleNotifier<Ref<::Rune>> Rune;
    bool IsInlay() const { return Rune.Value() && !IsLock.Value(); }
};
RuneType RuneTypeOfHole(int pos);   // None: there is no such place
struct RuneSkill : Object {
    explicit RuneSkill(const RuneSkillData& data) : Data(data) {}
    const RuneSkillData& Data;
    TSimpleNotifier<bool> Active;   // the page uses it
    int SkillID() const { return Data.id; }
};
struct RuneCategory : Object {
    explicit RuneCategory(RuneType type);   // with its holes, closed, and its skills
    const RuneType Type;
    std::vector<Ref<RuneHole>> LstRuneHole;
    std::vector<Ref<RuneSkill>> LstRuneSkill;
    TSimpleNotifier<int> Level;   // of all its runes, added up
};

// What all runes of a page together improve.
struct RunePageAttr {
    RuneAttributeType RuneAttrType = RuneAttributeType::None;
    int RunePageAttrValue = 0;   // in hundredths

    std::string RuneAttrName() const;
    std::string RuneAttrValue() const;   // for rich text, with its sign
    bool IsNeedSign() const;             // it is told in percent
    std::string GetRuneAttributeDes() const;
    static float GetAttrValue(int hundredths);   // what players see
};

struct RunePage : Object {
    RunePage(int id, std::string_view name);   // as the server tells it
    const int RunePageID;
    std::string RunePageName;
    std::vector<Ref<RuneCategory>> LstRuneCategory;   // one for each kind, in their order
    std::vector<RunePageAttr> LstRunePageAttr;
    TSimpleNotifier<int> RuneTotalLevel;

    int GetRuneAttrValue(RuneAttributeType type) const;   // 0: nothing improves that
    std::vector<int> GetRunePassives() const;             // the skills that it uses
};

// What the player last did with a hole, of which the answer comes later.
enum class RuneOperateType : int { Inlay, Replace, UnUnlay };
// The view beside the page.
enum class RunePageAuxiliaryType : int {
    None,
    RunePageInlayBagPanel,
    RunePageReplacePanel,
    RunePageInfoPanel,
    RuneSkillBagPanel,
    RuneReplaceBagPanel,
    RuneUpgradePanel
};

// All runes of the player.
class RuneMgr : public TDataSingleton<RuneMgr> {
public:
    OrderedMap<int, Ref<Rune>> DicRune;                           // by their ids
    TSimpleNotifierEnum<RuneType> InlayRuneType{RuneType::All};   // which the bag beside a page shows
    RuneOperateType runeOperateType{};

    Ref<Rune> GetRune(int runeId) const;   // none: he hasn't got it
    int GetRuneHaveNumber(int tableId) const;

protected:
    void OnLoad() override { OnUnload(); }
    void OnUnload() override;
};

// The player's rune pages, by their ids, and which of them the screens show.
class RunePageMgr : public TDataSingleton<RunePageMgr> {
public:
    OrderedMap<int, Ref<RunePage>> DicRunePage;
    TSimpleNotifier<Ref<RunePage>> RunePageNotifier;   // the current one
    TSimpleNotifier<Ref<RuneHole>> CurRuneHole;        // chosen in there
    TSimpleNotifier<Ref<RuneSkill>> CurRuneSkill;      // chosen, or activated last
    TSimpleNotifierEnum<RunePageAuxiliaryType> RuneAuxiliaryType;
    TSimpleNotifier<bool> HasResponseRunePage;   // the lobby has told of them

    const Ref<RunePage>& CurRunePage() const { return RunePageNotifier.Value(); }
    int CurRunePageID() const { return CurRunePage() ? CurRunePage()->RunePageID : 0; }
    Ref<RunePage> GetRunePage(int pageId) const;   // none: there is none

protected:
    void OnUnload() override;
};

// The change of a rune that VIEW_RUNE_Change tells of.
struct RuneArgs {
    enum ActionType { None, Add, Update, Del };
    int id = 0;
    ActionType actionType{};
};
