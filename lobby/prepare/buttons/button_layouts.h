#pragma once
#include "base/clear.h"
#include "base/fields.h"
#include "base/singleton.h"
#include <map>

// The player's layouts of the skill buttons in battles. There are four, called pages, and each hero can be
// bound to one of them; all others use the default layout. The lobby stores both pages and bindings.
//
// A page has several numbers: its index from 0, the id from 1001 under which it is stored, the DiySkillMode
// from 1 that a battle uses (0 is the default layout), and the id from 1006 under which its heroes are
// stored.

// Which button is at each of the panel's places: button numbers from 0 to 11, in the battle's order.
struct SkillDiyInfo {
    static constexpr int buttons = 12;
    static const std::vector<int>& Default();   // each button at the place with its own number

    int PageID = 0;
    std::string PageName;   // chosen by the player, or empty
    std::vector<int> DiySkillLst = std::vector<int>(buttons);
    HAS_FIELDS;
    bool HasEachButton() const;   // each exactly once
};

class SkillButtonDiyManager : public TDataSingleton<SkillButtonDiyManager>, public IClear {
public:
    // Replaces the page's last state. False if there is no such page or the data is invalid.
    bool AddSkillDiyInfo(int pageID, SkillDiyInfo info);
    const SkillDiyInfo* GetSkillDiyInfo(int pageID) const;   // null if the player never changed it
    void Clear() override { layouts_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    std::map<int, SkillDiyInfo> layouts_;
};

struct SkillDiyHelper {
    static constexpr int EncodePage(int mode) { return mode + 1000; }
    static constexpr int DecodePage(int pageID) { return pageID % 1001; }   // the page's index
    static std::string PageName(int index);                                 // as shown to players
};

// The heroes bound to each page, as stored by the lobby.
class SkillPositionDataMgr : public TDataSingleton<SkillPositionDataMgr>, public IClear {
public:
    const std::vector<int>& Get(int bind) const;
    int GetBindPage(int heroId) const;   // -1 if none

    void OnSucceed(int bind, std::vector<int> heroes, int version) {
        bound_[bind] = {std::move(heroes), version};
    }

    int SkillPositionVersion(int bind) const;   // 0 if the lobby hasn't reported it yet
    void Clear() override { bound_.clear(); }

protected:
    void OnUnload() override { Clear(); }

private:
    struct Bound {
        std::vector<int> heroes;
        int version = 0;
    };

    std::map<int, Bound> bound_;
};

struct SkillPositionHelper {
    static void SaveUserSetting(int bind, const std::vector<int>& heroes);
    static std::string ListToString(const std::vector<int>& heroes);
    static std::vector<int> StringToList(std::string_view text);   // skips anything that isn't a number

    static constexpr int noPage = 5;
    // A page's index from its mode.
    static constexpr int GetDiyPage(int mode) { return mode >= 1 && mode <= 4 ? mode - 1 : noPage; }
    static int ModeOf(int bind);             // 0 if it isn't a page's id
    static int GetSkillPosPage(int index);   // the id under which its heroes are stored
};
