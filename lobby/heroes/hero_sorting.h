#pragma once
#include "base/singleton.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/heroes/hero_views.h"
#include <functional>
#include <map>
#include <optional>

// How the player wants his heroes sorted. Those whom he may play come first in any case.
enum class PreWarSortType : int { PROFICIENCY_HIGH, PROFICIENCY_LOW, TIME_LATER, TIME_EARLIER };

// A cell of the screen on which he does that.
struct HeroSortViewData {
    enum class ViewCellType : int {
        PRE_CELL,      // at the head of the grid, for a hero of his choice; empty
        PRE_CELL_IN,   // at the head of the grid, with a hero
        HERO_CELL
    };
    int heroId = 0;   // 0: none
    int index = 0;    // where the cell stands
    HeroSlotState state{};
    ViewCellType type{};
    std::string iconPath, name;
    GameData::HeroOccupationType occupationType{};
    std::int64_t getTime = 0;   // since when the player has him
};

// The player's own order of heroes: up to eight whom he has put first, and all others by the kind that he
// chose. The screen on which he makes it and the choice of a hero before a battle ask for it.
class HeroSortViewDataMgr : public TDataSingleton<HeroSortViewDataMgr> {
public:
    using Occupation = GameData::HeroOccupationType;
    static constexpr int PreCells = 8;

    // The order of heroes as the lobby keeps it for the player: 0 is a free cell at the head, -1003 one with
    // hero 1003. Set IsNew with it; what he changes then shows here, to be saved.
    std::vector<int> ServerHeroIdList;
    PreWarSortType ServerSortType{};
    bool IsNew = false;

    // The cells of a role's heroes, after those at the head. Until it is asked for again.
    const std::vector<HeroSortViewData>& GetHeroSortViewDataList(Occupation occupation, PreWarSortType sort);
    // The cells for the choice of a hero: any, those at the head, all others.
    std::vector<HeroSlotViewInfo> GetHeroPreDataList(PreWarSortType sort);
    std::vector<int> GetCustomHeroes();   // only those at the head, each as -1003

    using Done = std::function<void()>;
    // Makes one cell more at the head, before the others, or one less. True: there can't be more.
    bool AddPreHero(int cell = 0, const Done& callback = {});
    bool RemovePreHero(int index, const Done& callback = {});
    bool IsCanDrag() const { return !preCells_.empty(); }
    bool RefreshAddBtnGray() const { return preCells_.size() >= PreCells; }

    // The player drops a cell of the latest list on another one, or beside the grid. The callback hears
    // whether that did something.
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

    std::vector<int> preCells_;   // as ServerHeroIdList has them
    std::map<Occupation, View> views_;
};
