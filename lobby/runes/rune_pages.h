#pragma once
#include "base/notifier.h"
#include "base/ordered_map.h"
#include "lobby/runes/rune_tables.h"

// A rune that the player owns, with the number of copies.
class Rune : public Object {
public:
    Rune(int runeId, int tableId)
        : RuneID(runeId), Data(RuneItemDataMgr::Instance().GetRuneItemData(tableId)) {}

    const int RuneID;                 // the server's id; 0: only for display
    const RuneItemData* const Data;   // null if the tables don't have it
    int StackNum = 0;
    std::vector<RuneAttribute> RuneSubAttribute, RuneWashAttribute;   // beyond the main attribute
    std::map<int, int> dicRunePageInlayNum;                           // number of copies in each page
    bool IsNew = false;                                               // since the player last looked at it
};

// A page has thirty holes for runes, in four categories. Each hole opens at a certain player level.
struct RuneHole : Object {
    RuneHole(int pos, int index) : Pos(pos), Index(index), IsNextMark(index == 0) {}
    const int Pos;     // the level that opens it, 1 to 30
    const int Index;   // within its category
    TSimpleNotifier<bool> IsLock{true};
    TSimpleNotifier<bool> IsNextMark;   // the next hole of its category to open
    TSimpleNotifier<Ref<::Rune>> Rune;
    bool IsInlay() const { return Rune.Value() && !IsLock.Value(); }
};

RuneType RuneTypeOfHole(int pos);   // None if there is no such hole

struct RuneSkill : Object {
    explicit RuneSkill(const RuneSkillData& data) : Data(data) {}
    const RuneSkillData& Data;
    TSimpleNotifier<bool> Active;   // the page uses it
    int SkillID() const { return Data.id; }
};

struct RuneCategory : Object {
    explicit RuneCategory(RuneType type);   // creates its holes, all locked, and its skills
    const RuneType Type;
    std::vector<Ref<RuneHole>> LstRuneHole;
    std::vector<Ref<RuneSkill>> LstRuneSkill;
    TSimpleNotifier<int> Level;   // total of all its runes
};

// The total effect of all runes in a page on one attribute.
struct RunePageAttr {
    RuneAttributeType RuneAttrType = RuneAttributeType::None;
    int RunePageAttrValue = 0;   // in hundredths

    std::string RuneAttrName() const;
    std::string RuneAttrValue() const;   // for rich text, with its sign
    bool IsNeedSign() const;             // shown in percent
    std::string GetRuneAttributeDes() const;
    static float GetAttrValue(int hundredths);   // as shown to players
};

struct RunePage : Object {
    RunePage(int id, std::string_view name);   // as sent by the server
    const int RunePageID;
    std::string RunePageName;
    std::vector<Ref<RuneCategory>> LstRuneCategory;   // one for each kind, in RuneType order
    std::vector<RunePageAttr> LstRunePageAttr;
    TSimpleNotifier<int> RuneTotalLevel;

    int GetRuneAttrValue(RuneAttributeType type) const;   // 0 if nothing improves it
    std::vector<int> GetRunePassives() const;             // the skills in use
};

// The player's last change to a hole, still waiting for its response.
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

// All of the player's runes.
class RuneMgr : public TDataSingleton<RuneMgr> {
public:
    OrderedMap<int, Ref<Rune>> DicRune;                           // by id
    TSimpleNotifierEnum<RuneType> InlayRuneType{RuneType::All};   // the kind that the bag beside a page shows
    RuneOperateType runeOperateType{};

    Ref<Rune> GetRune(int runeId) const;   // null if the player doesn't have it
    int GetRuneHaveNumber(int tableId) const;

protected:
    void OnLoad() override { OnUnload(); }
    void OnUnload() override;
};

// The player's rune pages by id, and the one that the screens show.
class RunePageMgr : public TDataSingleton<RunePageMgr> {
public:
    OrderedMap<int, Ref<RunePage>> DicRunePage;
    TSimpleNotifier<Ref<RunePage>> RunePageNotifier;   // the current one
    TSimpleNotifier<Ref<RuneHole>> CurRuneHole;        // selected in the current page
    TSimpleNotifier<Ref<RuneSkill>> CurRuneSkill;      // selected, or activated last
    TSimpleNotifierEnum<RunePageAuxiliaryType> RuneAuxiliaryType;
    TSimpleNotifier<bool> HasResponseRunePage;   // the lobby has sent them

    const Ref<RunePage>& CurRunePage() const { return RunePageNotifier.Value(); }
    int CurRunePageID() const { return CurRunePage() ? CurRunePage()->RunePageID : 0; }
    Ref<RunePage> GetRunePage(int pageId) const;   // null if there is none

protected:
    void OnUnload() override;
};

// Argument of VIEW_RUNE_Change.
struct RuneArgs {
    enum ActionType { None, Add, Update, Del };
    int id = 0;
    ActionType actionType{};
};
