#pragma once
#include "core/app/universe_parts.h"
#include "lobby/ranks/ranked_player.h"
#include <vector>

namespace GameMsg {
struct RankListGetHeroSuperiorityRankSelfResponse;
struct RankListGetWorldHeroSuperiorityRankTop100Response;
}   // namespace GameMsg

// A player among the best with one hero.
struct RankListGreatPlayerUIData : RankedPlayer {
    float winRate = 0;   // 0 to 1
    int winCount = 0;
    float greatPlayerPoint = 0;
};

// The best players of each hero in each season. The lists are kept while their screen is open; the device
// remembers the selected hero.
class RankListGreatPlayerUIDataMgr : public TDataSingleton<RankListGreatPlayerUIDataMgr>, public IClear {
public:
    using List = std::vector<RankListGreatPlayerUIData>;

    int selectedSeasonType = 0;
    int selectedHeroType() const;
    void SetSelectedHeroType(int heroId);

    // The list for the selected hero and season. With isSelf, it has only the player's own row, or none.
    const List& GetData(bool isSelf) const;
    void AddGreatPlayerUIData(List rows, int season, int heroId, bool isSelf);
    void Clear() override { lists_.clear(); }

protected:
    void OnLoad() override;
    void OnUnload() override { Clear(); }

private:
    struct Key {
        int season, heroId;
        bool isSelf;
        auto operator<=>(const Key&) const = default;
    };

    std::map<Key, List> lists_;
};

// Requests missing lists when their page is about to show them.
class RankListGreatPlayerBusiness final : public BaseSceneBusiness {
    using This = RankListGreatPlayerBusiness;
    void OnStart() override;
    bool IsShown() const;
    void OnSelectHero(int heroId);
    void OnShowSelectHeroPanel();
    void OnSelectSeason(int season);
    void OnTopPlayers(const GameMsg::RankListGetWorldHeroSuperiorityRankTop100Response& answer);
    void OnOwnRank(const GameMsg::RankListGetHeroSuperiorityRankSelfResponse& answer);
    void CheckDataForRefreshView();
    void CheckDataForRefreshViewSelf();
    void ClearUIData();
};
