#pragma once
#include "base/singleton.h"
#include <cstdint>
#include <vector>

namespace GameMsg {
struct StoreQueryStoreDetailResponse;
struct StoreRuneLotteryResponse;
struct PushRuneLotteryReset;
}   // namespace GameMsg

enum class RuneMasterBuyType : int { GoldOne = 1, GoldTen, MoneyOne, MoneyTen, PebbleOne, PebbleTen };
constexpr bool IsMany(RuneMasterBuyType type) { return int(type) % 2 == 0; }

// Draws of runes, for gold or for pebbles: what they cost, when the next one is free, how many are left today
// and until a good rune is sure.
struct RuneMasterUIData {
    int oneTimePrice = 0, tenTimePrice = 0;   // 0: the lobby hasn't told yet
    std::int64_t freeData = 0;                // of the lobby's clock, in milliseconds
    int remainTimeMustGet = 0, mustGetBase = 0;
    int dayLimitNum = -1, dayLimitNumMax = 0;   // drawn today, of so many
    std::int64_t ClockTime() const;             // until the free one; below 1000: it is there
    void Count(int draws) { remainTimeMustGet = mustGetBase ? mustGetBase - draws % mustGetBase : 0; }
};
class RuneMasterUIDataMgr : public TDataSingleton<RuneMasterUIDataMgr> {
public:
    RuneMasterBuyType buyType = RuneMasterBuyType::GoldOne;   // the last one
    RuneMasterUIData MoneyUIData, CMoneyUIData;               // gold, pebbles
    std::vector<int> resultRuneItems;                         // what was drawn, until he has seen it

    void SendCallbackDetailInfoRefresh(const GameMsg::StoreQueryStoreDetailResponse& answer);
    void SendCallbackBuyResult(const GameMsg::StoreRuneLotteryResponse& answer);
    void PushCallBackDayNumReset(const GameMsg::PushRuneLotteryReset& push);
    bool SendRuneMasterBuy() const;   // false: another request waits for its answer
    static void AskForPrices();

    void CheckRedImage() const;      // tells the screens whether a free one waits
    bool GetRedPointState() const;   // it does
    bool GetRuneMasterRedPointState(RuneMasterBuyType type) const;

protected:
    void OnUnload() override { *this = {}; }
};
