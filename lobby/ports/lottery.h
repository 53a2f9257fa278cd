#pragma once
#include "base/notifier.h"
#include "core/app/port.h"

// TODO(lottery): asked of it, see core/app/port.h.
namespace Ports {
namespace GoldStoreManager {
enum MoneyType { Money, EMoney, StoneGold, CMoney };
}
PORT(GoldStoreManager, SetMoneyValue, void(MoneyType, int value));   // shown once the draw was
PORT(GoldStoreManager, TakeGolding, bool());   // whether a draw was going on; it isn't any more
PORT(GoldStoreManager, SetSkillPoint, void(int));
PORT(GoldStoreManager, SetSkillPointCopy, void(int));
PORT(GoldStoreManager, SetForgingCount, void(int item, int count));

PORT(LobbyLuckyDialDataMgr, ActivityBtn, TSimpleNotifier<bool>*());
PORT(LobbyLuckyDialHelper, ShowPanel, void());
}   // namespace Ports
