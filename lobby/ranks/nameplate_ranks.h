#pragma once
#include "lobby/ranks/rank_lists.h"

// A player with the score of their nameplate.
struct NameplatePointRankListItem : RankedPlayer {
    int npScore = 0;
};

// The players with the best nameplates, among all players and among friends.
struct NameplatePointRankListItemDataMgr : TDataSingleton<NameplatePointRankListItemDataMgr> {
    using Lists = std::map<RankAreaType, std::vector<NameplatePointRankListItem>>;
    Lists NameplatePointRankListItemDatas;
    Lists SelfNameplatePointRankListItemDatas;   // the player's own row in each list, if any

    void ClearData() {
        NameplatePointRankListItemDatas.clear();
        SelfNameplatePointRankListItemDatas.clear();
    }

protected:
    void OnUnload() override { ClearData(); }
};
