#pragma once
#include "base/singleton.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/heroes/hero_views.h"
#include <functional>
#include <map>
#include <optional>

// How the player sorts heroes. Those that the player can use always come first.
enum class PreWarSortType : int { PROFICIENCY_HIGH, PROFICIENCY_LOW, TIME_LATER, TIME_EARLIER };

// A cell of the screen on which the player sorts heroes.
struct HeroSortViewData {
    enum class ViewCellType : int {
        PRE_CELL,      // an empty cell at the head of the grid, for a hero of the player's choice
        PRE_CELL_IN,   // a cell at the head of the grid, with a hero
        HERO_CELL
    };

    int heroId = 0;          // 0: none
    int index = 0;           // position of the cell
    HeroSlotState state{};   // without what an activity lends
    ViewCellType type{};
    std::string iconPath, name;
    GameData::HeroOccupationType occupationType{};
    std::int64_t getTime = 0;   // when the player got the hero
};

// The player's own order of heroes: up to eight at the head, and all others by the selected criterion. Used
// by the screen on which the player arranges them, and by the selection of a hero before a battle.
class HeroSortViewDataMgr : public TDataSingleton<HeroSortViewDataMgr> {
public:
    using Occupation = GameData::HeroOccupationType;
    static constexpr int PreCells = 8;

    // The order of heroes as stored by the lobby: 0 is a free cell at the head, -1003 one with hero 1003. Set
    // IsNew along with it. Afterwards, it contains the player's changes, to be saved.
    std::vector<int> ServerHeroIdList;
    PreWarSortType ServerSortType{};
    bool IsNew = false;

    // The cells at the head, followed by those of a role's heroes. Valid until the next call.
    const std::vector<HeroSortViewData>& GetHeroSortViewDataList(Occupation occupation, PreWarSortType sort);
    // The cells for selecting a hero: a random one, those at the head, all others.
    std::vector<HeroSlotViewInfo> GetHeroPreDataList(PreWarSortType sort);
    std::vector<int> GetCustomHeroes();   // only the heroes at the head, as negative ids

    using Done = std::function<void()>;
    // Adds a cell in front of the others at the head, or removes one. True if there can't be more.
    bool AddPreHero(int cell = 0, const Done& callback = {});
    bool RemovePreHero(int index, const Done& callback = {});
    bool IsCanDrag() const { return !preCells_.empty(); }
    bool RefreshAddBtnGray() const { return preCells_.size() >= PreCells; }

    // Called when the player drops a cell of the latest list on another one, or outside of the grid. The
    // callback receives whether anything has changed.
    void SwapSortPos(int dragged, std::optional<int> target, Occupation occupation, PreWarSortType sort,
                     const std::function<void(bool)>& callback = {});

protected:
    void OnUnload() override;

private:
    using Cells = std::vector<HeroSortViewData>;

    struct View {
        PreWarSortType sort{};
        Cells cells;
    };

    std::vector<int> AllCells();
    static HeroSortViewData CreateHeroSortViewData(int cell);
    static void SortHeroCellList(PreWarSortType sort, Cells& cells);
    static bool Drop(Cells& cells, std::size_t dragged, std::optional<std::size_t> target);

    std::vector<int> preCells_;   // in the format of ServerHeroIdList
    std::map<Occupation, View> views_;
};
