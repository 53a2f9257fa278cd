#pragma once
#include "base/singleton.h"
#include "protocol/messages/goods.h"
#include <cstdint>
#include <vector>

namespace GameMsg {
struct StoreQueryStoreDetailResponse;
struct StoreRuneLotteryResponse;
struct PushRuneLotteryReset;
}   // namespace GameMsg

constexpr bool IsTenDraw(RuneMasterBuyType type) { return int(type) % 2 == 0; }

// Draws of runes, for gold or for pebbles: the prices, the time of the next free draw, and how many are left
// today and until a good rune is guaranteed.
struct RuneMasterUIData {
    int oneTimePrice = 0, tenTimePrice = 0;   // 0: not yet received from the lobby
    std::int64_t freeData = 0;   // time of the next free draw, by the lobby's clock, in milliseconds
    int remainTimeMustGet = 0, mustGetBase = 0;
    int dayLimitNum = -1, dayLimitNumMax = 0;   // draws today; the daily limit
    std::int64_t TimeToFreeDraw() const;   // milliseconds until the next free draw; below 1000: available now
    void Count(int draws) { remainTimeMustGet = mustGetBase ? mustGetBase - draws % mustGetBase : 0; }
};

class RuneMasterUIDataMgr : public TDataSingleton<RuneMasterUIDataMgr> {
public:
    RuneMasterBuyType buyType = RuneMasterBuyType::GoldOne;   // the latest draw
    RuneMasterUIData MoneyUIData, CMoneyUIData;               // gold, pebbles
    std::vector<int> resultRuneItems;                         // drawn, but not yet shown to the player

    void SendCallbackDetailInfoRefresh(const GameMsg::StoreQueryStoreDetailResponse& answer);
    void SendCallbackBuyResult(const GameMsg::StoreRuneLotteryResponse& answer);
    void PushCallBackDayNumReset(const GameMsg::PushRuneLotteryReset& push);
    bool SendRuneMasterBuy() const;   // false if another request is waiting for its response
    static void AskForPrices();

    void CheckRedImage() const;      // notifies the screens whether a free draw is available
    bool GetRedPointState() const;   // whether one is
    bool GetRuneMasterRedPointState(RuneMasterBuyType type) const;

protected:
    void OnUnload() override { *this = {}; }
};
