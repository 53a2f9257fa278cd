/*
 * Sends the queries about the player's legion, and applications to join one, through the templates
 * of LegionRequests, which fill in or check the legion's id.
 */
#include "lobby/legion/legion_requests.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"

using namespace GameMsg;

void LegionRequests::QueryMyLegion() { Tell(LegionQueryMyLegionInfoRequest()); }

void LegionRequests::QueryMembers() {
    LegionUIDataMgr& legion = LegionUIDataMgr::Instance();
    // Emptied before asking, so that members from an earlier answer don't linger while the new one
    // is pending.
    legion.lstLegionMemberListItemData.clear();
    legion.OnMembersChanged();
    Tell(LegionQueryLegionMembersRequest());
    QueryMemberActivity();
}

void LegionRequests::QueryMemberActivity() {
    Tell<&LegionQueryMemberPartInfoRequest::Props, &LegionQueryMemberPartInfoRequest::Type>(
        "title,totalActiveness,thisWeekActiveness,lastWeekActiveness,donateTime", 1);
}

void LegionRequests::Apply(const std::string& legionId, const std::string& invitor) {
    LegionApplyLegionRequest request;
    // A nonempty id lets HasLegion pass for a player without a legion.
    request.LegionId = legionId;
    request.Invitor = invitor;
    AskInTurn(request);
}
