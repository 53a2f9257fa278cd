#include "lobby/legion/legion_requests.h"
#include "net/messages/legion_members.h"
#include "net/messages/legions.h"

using namespace GameMsg;

void LegionRequests::QueryMyLegion() {
    Send(Id::LegionQueryMyLegionInfo, LegionQueryMyLegionInfoRequest(), false);
}
void LegionRequests::QueryMembers() {
    LegionUIDataMgr& legion = LegionUIDataMgr::Instance();
    legion.lstLegionMemberListItemData.clear();
    legion.MembersChanged();
    Send(Id::LegionQueryLegionMembers, LegionQueryLegionMembersRequest(), false);
    QueryMemberActivity();
}
void LegionRequests::QueryMemberActivity() {
    LegionQueryMemberPartInfoRequest request;
    request.Props = "title,totalActiveness,thisWeekActiveness,lastWeekActiveness,donateTime";
    request.Type = 1;
    Send(Id::LegionQueryMemberPartInfo, request, false);
}
void LegionRequests::Apply(const std::string& legionId, const std::string& invitor, bool waits) {
    LegionApplyLegionRequest request;
    request.LegionId = legionId;
    request.Invitor = invitor;
    Send(Id::LegionApplyLegion, request, waits);
}
