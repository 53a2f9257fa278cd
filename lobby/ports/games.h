/*
 * Declares the calls and result types through which other code can ask three activities for their
 * state or have them open a panel. Most calls return plain values.
 */
#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "core/app/port.h"

// TODO(games): asked of the bet game, the shooter and the dice board; see core/app/port.h.
namespace Ports {
namespace BetGameDataMgr {
enum BetGameActiveState { NotOpen, InDoin, Close };
}
PORT(BetGameDataMgr, ActiveOpenDateTime, DateTime());
PORT(BetGameDataMgr, ActiveCloseDateTime, DateTime());
// Returned as a plain int, while BetGameActiveState is unscoped, so the two compare without a
// cast: NotOpen is 0, InDoin 1, Close 2.
PORT(BetGameDataMgr, ActiveState, int());
PORT(BetGameDataMgr, IsShowActiveRedPoint, bool());
PORT(BetGameDataMgr, IsShowTaskRedPoint, bool());
PORT(BetGameDataMgr, IsShowShopRedPoint, bool());
PORT(BetGameDataMgr, IsShowRecordRedPoint, bool());
PORT(BetGameDataMgr, IsShowDailyRecordRedPoint, bool());
PORT(BetGameDataMgr, IsShowChampionRecordRedPoint, bool());
PORT(BetGameExchangeShop, IsOpen, bool());
PORT(BetGameExchangeShop, UpdateSpecialGoodsState, void());
PORT(BetGameExchangeShop, JudgeHaveGoodToExchange, void(bool));

// Gives a pointer to the notifier, not the bool it holds.
PORT(LobbyPowerfulShooterDataMgr, ActivityBtn, TSimpleNotifier<bool>*());
PORT(PowerFulShooterHelper, ShowPanel, void());

PORT(RichBossDataMgr, IsActiveOpen, bool());
PORT(RichBossDataMgr, CurrentHaveDice, int());
PORT(RichBossDataMgr, DiceNumLimit, int());
PORT(RichBossDataMgr, IsHaveTaskCanGot, bool());
}   // namespace Ports
