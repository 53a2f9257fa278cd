#pragma once
#include "base/notifier.h"
#include "core/app/port.h"
#include <string>

// TODO(legion): asked of it, see core/app/port.h.
namespace Ports {
PORT(LegionUIDataMgr, IsInLegion, bool());
struct LegionSummary {
    std::string name, iconPath, job;   // job: the player's rank in it
    int level = 0;
};
PORT(LegionUIDataMgr, Summary, LegionSummary());              // of the player's
PORT(LegionMedalDataMgr, IconPath, std::string(int medal));   // of a legion's badge; empty: there is none
PORT(LegionUIDataMgr, LegionId, std::string());               // of the player's; empty: he has none
PORT(LegionUIDataMgr, BanTalkTime, std::int64_t());           // until when he may not write there, in seconds
PORT(LegionUIDataMgr, Lmoney,
     TSimpleNotifier<int>*());   // of the player's own membership; none without a legion
PORT(LegionUIDataMgr, LegionRedImageTag, TSimpleNotifier<int>*());   // above 0: there is something to see
PORT(LegionUIDataMgr, SetRecordInviteLegionId,
     void(const std::string&));   // of which the player is about to see the card
PORT(LegionMemberItemDataMgr, MemberName, std::string(int job));   // of a rank in a legion
}   // namespace Ports
