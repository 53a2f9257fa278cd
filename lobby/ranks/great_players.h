#pragma once
#include "core/app/universe_parts.h"
#include "lobby/ranks/ranked_player.h"
#include <vector>

namespace GameMsg {
struct RankListGetHeroSuperiorityRankSelfResponse;
struct RankListGetWorldHeroSuperiorityRankTop100Response;
}   // namespace GameMsg

// Somebody who plays one hero better than others.
struct RankListGreatPlayerUIData : RankedPlayer {
    float winRate = 0;   // 0 to 1
    int winCount = 0;
    float greatPlayerPoint = 0;
};

// The best players of each hero in each season. The lists last as long as their screen is open, and the
// chosen hero for good.
class RankListGreatPlayerUIDataMgr : public TDataSingleton<RankListGreatPlayerUIDataMgr>, public IClear {
public:
    using List = std::vector<RankListGreatPlayerUIData>;

    int selectedSeasonType = 0;
    int selectedHeroType() const;
    void SetSelectedHeroType(int heroId);

    // The list for the chosen hero and season; that of the player himself has one row at most.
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

// Asks for the lists that aren't there when their page wants to show them.
class RankListGreatPlayerBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    bool IsShown() const;
    void OnSelectHero(int heroId);
    void OnShowSelectHeroPanel();
    void OnSelectSeason(int season);
    void RankNetCallBack(const GameMsg::RankListGetWorldHeroSuperiorityRankTop100Response& answer);
    void RankNetSelfCallBack(const GameMsg::RankListGetHeroSuperiorityRankSelfResponse& answer);
    void CheckDataForRefreshView();
    void CheckDataForRefreshViewSelf();
    void ClearUIData();
};
