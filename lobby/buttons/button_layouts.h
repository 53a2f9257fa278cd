#pragma once
#include "base/clear.h"
#include "base/fields.h"
#include "base/singleton.h"
#include <map>

// Where the player wants the buttons of skills in a battle. He has four arrangements, called pages, and may
// bind each of his heroes to one of them; all others have the default one. The lobby keeps both.
//
// A page goes by several numbers: its index from 0, its id from 1001 with which it is kept, the DiySkillMode
// from 1 that a battle uses (0 is the default arrangement), and the id from 1006 under which its heroes are
// kept.

// Which button stands at each of the panel's places: the numbers of the buttons in the battle's order, 0
// to 11.
struct SkillDiyInfo {
    static constexpr int buttons = 12;
    static const std::vector<int>& Default();   // each button at the place of its own number

    int PageID = 0;
    std::string PageName;   // that the player gave it, or empty
    std::vector<int> DiySkillLst = std::vector<int>(buttons);
    HAS_FIELDS;
    bool HasEachButton() const;   // once
};

class SkillButtonDiyManager : public TDataSingleton<SkillButtonDiyManager>, public IClear {
public:
    // Takes the place of the page's last state. False: there is no such page, or it is broken.
    bool AddSkillDiyInfo(int pageID, SkillDiyInfo info);
    const SkillDiyInfo* GetSkillDiyInfo(int pageID) const;   // null: the player never changed it
    void Clear() override { dicSkillDiy_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, SkillDiyInfo> dicSkillDiy_;
};
struct SkillDiyHelper {
    static constexpr int EncodePage(int mode) { return mode + 1000; }
    static constexpr int DecodePage(int pageID) { return pageID % 1001; }   // its index
    static std::string PageName(int index);                                 // as players read it
};

// The heroes that are bound to pages, as the lobby has them.
class SkillPositionDataMgr : public TDataSingleton<SkillPositionDataMgr>, public IClear {
public:
    const std::vector<int>& Get(int bind) const;
    int GetBindPage(int heroId) const;   // or -1
    void OnSucceed(int bind, std::vector<int> heroes, int version) {
        dictBindInfos_[bind] = {std::move(heroes), version};
    }
    int SkillPositionVersion(int bind) const;   // 0: none was told yet
    void Clear() override { dictBindInfos_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    struct Bound {
        std::vector<int> heroes;
        int version = 0;
    };
    std::map<int, Bound> dictBindInfos_;
};
struct SkillPositionHelper {
    static void SaveUserSetting(int bind, const std::vector<int>& heroes);
    static std::string ListToString(const std::vector<int>& heroes);
    static std::vector<int> StringToList(std::string_view text);   // without what is no number

    static constexpr int noPage = 5;
    // A page's index, by its mode.
    static constexpr int GetDiyPage(int mode) { return mode >= 1 && mode <= 4 ? mode - 1 : noPage; }
    static int ModeOf(int bind);             // 0: it is none
    static int GetSkillPosPage(int index);   // the id of its heroes
};
