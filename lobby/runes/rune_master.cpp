/*
 * Keeps what the lobby says about rune draws for gold and for pebbles, and tells the screens when
 * it changes. The detail answer fills both RuneMasterUIData records from the tables and the
 * server's counters; a draw's answer then updates single fields and collects the runes won, and a
 * push replaces the day counts. CheckRedImage turns the prices and free times into one event for
 * the red point.
 */
#include "lobby/runes/rune_master.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_tables.h"
#include "net/ask_lobby.h"
#include "protocol/messages/lotteries.h"
#include "protocol/messages/store.h"

using namespace GameMsg;
constexpr std::int64_t second = 1000;

std::int64_t RuneMasterUIData::TimeToFreeDraw() const { return freeData - Clocks::Lobby().Now(); }

void RuneMasterUIDataMgr::SendCallbackDetailInfoRefresh(const StoreQueryStoreDetailResponse& answer) {
    const auto& detail = answer.Detail;
    const auto row = [](int id) {
        const RuneMasterData* const data = RuneMasterDataMgr::Instance().GetRuneMasterData(id);
        return data ? *data : RuneMasterData();
    };
    const RuneMasterData pebble = row(1), pebbles = row(2), gold = row(3), golds = row(4);
    // The server's times are in seconds and freeData is in milliseconds, so 90 becomes 90000. The
    // 0 after it is remainTimeMustGet, which Count fills in below.
    MoneyUIData = {gold.moneyCost,         golds.moneyCost, detail.RuneMoneyTime * second, 0, gold.mustGet,
                   detail.RuneMoneyDayNum, gold.dayLimit};
    CMoneyUIData = {
        pebble.goldCost,         pebbles.goldCost, detail.RuneCmoneyTime * second, 0, pebble.mustGet,
        detail.RuneCmoneyDayNum, pebble.dayLimit};
    // Count divides by mustGetBase, so the records must be filled first. With a base of 10, 23
    // draws leave 10 - 3 = 7, and 20 draws start again at 10.
    MoneyUIData.Count(detail.RuneMoneyNum);
    CMoneyUIData.Count(detail.RuneCmoneyNum);
    for (const RedPointType point : {RedPointType::RuneMasterRedPoint, RedPointType::RuneMasterGoldRedPoint,
                                     RedPointType::RuneMasterCMoneyRedPoint})
        RedPointMgr::Instance().SetInitSourceRedData(point, RedPointInitStateSource::BusinessServer);
    CheckRedImage();
    Raise(LobbyEvent::RUNEMASTER_SHOWRESULTPANEL, false);
}

void RuneMasterUIDataMgr::SendCallbackBuyResult(const StoreRuneLotteryResponse& answer) {
    // A field that the answer leaves out keeps its old value.
    if (answer.HasRuneMoneyNum) MoneyUIData.Count(answer.RuneMoneyNum);
    if (answer.HasRuneCmoneyNum) CMoneyUIData.Count(answer.RuneCmoneyNum);
    if (answer.HasRuneMoneyTime) MoneyUIData.freeData = answer.RuneMoneyTime * second;
    if (answer.HasRuneCmoneyTime) CMoneyUIData.freeData = answer.RuneCmoneyTime * second;
    if (answer.HasRuneMoneyDayNum) MoneyUIData.dayLimitNum = answer.RuneMoneyDayNum;
    if (answer.HasRuneCmoneyDayNum) CMoneyUIData.dayLimitNum = answer.RuneCmoneyDayNum;
    buyType = AnsweredRequest<&StoreRuneLotteryRequest::Type>(buyType);
    // Ids are appended, so any left from an earlier draw stay in front.
    for (const auto& rune : answer.Reward) resultRuneItems.push_back(rune.RuneId);
    Raise(LobbyEvent::RUNEMASTER_SHOWRESULTPANEL, true);
    CheckRedImage();
}

// Neither the prices nor the free times change here, so the red point needs no new check.
void RuneMasterUIDataMgr::PushCallBackDayNumReset(const PushRuneLotteryReset& push) {
    MoneyUIData.dayLimitNum = push.RuneMoneyDayNum;
    CMoneyUIData.dayLimitNum = push.RuneCmoneyDayNum;
    Raise(LobbyEvent::RUNEMASTER_SHOWRESULTPANEL, false);
}

bool RuneMasterUIDataMgr::SendRuneMasterBuy() const {
    return AskLobby<&StoreRuneLotteryRequest::Type>(buyType);
}

void RuneMasterUIDataMgr::AskForPrices() { AskLobbyInTurn(StoreQueryStoreDetailRequest()); }

void RuneMasterUIDataMgr::CheckRedImage() const {
    Raise(LobbyEvent::RUNEMASTER_HASFREE_REDPOINT_REFRESH, GetRedPointState());
}

// Before the detail answer the prices are 0 and so is freeData, which would otherwise pass for a
// free draw long since due.
bool RuneMasterUIDataMgr::GetRedPointState() const {
    return MoneyUIData.oneTimePrice && CMoneyUIData.oneTimePrice &&
           std::min(MoneyUIData.TimeToFreeDraw(), CMoneyUIData.TimeToFreeDraw()) < 1;
}

bool RuneMasterUIDataMgr::GetRuneMasterRedPointState(RuneMasterBuyType type) const {
    const RuneMasterUIData& kind = type == RuneMasterBuyType::GoldOne ? MoneyUIData : CMoneyUIData;
    return kind.oneTimePrice && kind.TimeToFreeDraw() < second;
}
