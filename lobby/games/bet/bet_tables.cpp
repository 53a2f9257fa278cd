/*
 * Reads the betting tables from one asset on first use and finds rows in them by id. Every lookup
 * goes through All(), so no caller has to load anything first. The pointers handed out lead into
 * the cache's own table and stay valid only until it is read again after an unload.
 */
#include "lobby/games/bet/bet_tables.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"

FIELDS(BetGameTeamData, FIELD(teamID), FIELD(teamName), FIELD(teamFlag))
FIELDS(BetGameSessionData, FIELD(sessionId), FIELD(sessionDes))
FIELDS(BetGameBindTaskData, FIELD(taskId), FIELD(taskName), FIELD(taskDes), FIELD(taskIcon),
       FIELD(rewardType), FIELD(rewardItem), FIELD(rewardNum), FIELD(rewardShowScale), FIELD(finishCondition),
       FIELD(skipId))
FIELDS(BetGameExchangeShopData, FIELD(exchangeId), FIELD(cateGory), FIELD(exchangeCostItem),
       FIELD(exchangeCostItemNum), FIELD(exchangeCostShowScale), FIELD(exchangeGotItem),
       FIELD(exchangeGotItemNum), FIELD(exchangeGotShowScale), FIELD(exchangeGotType),
       FIELD(exchangeTimesLimit))
FIELDS(BetGameSerializableObject, FIELD(BetGameTeamData), FIELD(BindTaskData), FIELD(ExchangeShopData),
       FIELD(SessionData), FIELD(BetTimesLimit), FIELD(CostLevel), FIELD(CostType))

std::string BetGameTeamData::TeamName() const { return LocalTextOr(teamName); }
std::string BetGameSessionData::SessionDes() const { return LocalTextOr(sessionDes); }

const BetGameSerializableObject& BetGameTableDataCache::All() {
    // The flag is set before the file is read, so a failed read isn't tried again until OnUnload
    // clears it.
    if (std::exchange(read_, true)) return table_;
    // Drops the rows of an earlier read. If the asset is missing, the defaults remain, such as a
    // BetTimesLimit of 200 and empty lists.
    table_ = {};
    if (const auto file = ResourcesMgr::Instance().GetRes<BetGameSerializableObject>(
            "Assets/EditorResources/configs/BetGame/BetGameSerializeAsset.asset"))
        table_ = *file;
    std::ranges::sort(table_.CostLevel);
    return table_;
}

// The result points into the list, so the list must outlive it. If an id occurs twice, the first
// row wins.
template <class List, class Id> static auto Find(const List& rows, int id, Id field) {
    const auto found = std::ranges::find(rows, id, field);
    return found == rows.end() ? nullptr : &*found;
}

const ::BetGameTeamData* BetGameTableDataCache::GetTeamData(int teamId) {
    return Find(All().BetGameTeamData, teamId, &::BetGameTeamData::teamID);
}

const BetGameBindTaskData* BetGameTableDataCache::GetTaskData(int taskId) {
    return Find(All().BindTaskData, taskId, &BetGameBindTaskData::taskId);
}

const BetGameExchangeShopData* BetGameTableDataCache::GetShopData(int goodsId) {
    return Find(All().ExchangeShopData, goodsId, &BetGameExchangeShopData::exchangeId);
}

const BetGameSessionData* BetGameTableDataCache::GetSessionData(int sessionId) {
    return Find(All().SessionData, sessionId, &BetGameSessionData::sessionId);
}
