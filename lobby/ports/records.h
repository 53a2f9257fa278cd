#pragma once
#include "base/object.h"
#include "core/app/port.h"

struct BattleRecordsData;

// TODO(records): asked of the records of battles, see core/app/port.h.
namespace Ports {
PORT(BaseDetailsDataMgr, Add, void(const Ref<BattleRecordsData>&));
PORT(BaseDetailsDataMgr, SetOtherTmpData, void(const Ref<BattleRecordsData>&));   // which is looked at
// Shows a battle of that player.
PORT(DetailsHelper, OnQueryBattleRecordBefore, void(const std::string& uid, const std::string& recordId));
PORT(LobbyPersonalRecordsMgr, OtherTmpData, Ref<BattleRecordsData>());
PORT(LobbyPersonalRecordsMgr, SetOtherTmpData, void(const Ref<BattleRecordsData>&));
PORT(LobbyPersonalRecordsMgr, RecordGameType, int());   // which battles the list of records shows; 0: all
PORT(LobbyPersonalRecordsMgr, Clear, void());
}   // namespace Ports
