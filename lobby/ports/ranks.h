#pragma once
#include "core/app/port.h"
#include <string>

// TODO(ranks): asked of the rank lists, see core/app/port.h.
namespace Ports {
namespace RankListUIDataMgr {
enum RankAreaType { all = 1, friends };
struct SelfRank {
    int rank = 0;
    std::string donRankIconPath;
};
}   // namespace RankListUIDataMgr
PORT(RankListUIDataMgr, selectedArea, int());
PORT(RankListUIDataMgr, GetSelfDonInMain, SelfRank());
PORT(RankListUIDataMgr, SetDirtyMySelfRank, void());
PORT(RankListUIDataMgr, isDirtyMySelfRankInMain, bool());   // it may have changed
PORT(RankListUIDataMgr, DirtyMySelfRankInMain, void());
}   // namespace Ports
