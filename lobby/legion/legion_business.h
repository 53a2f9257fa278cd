/*
 * Declares a class without a public interface of its own. It is started through its base class,
 * BaseAppBusiness, and from then on works by handlers that OnStart connects to events. It has no
 * fields: what the handlers share is kept in LegionUIDataMgr. Messages are only declared by name,
 * which is enough because the handlers take them by reference.
 */
#pragma once
#include "core/app/universe_parts.h"

// Naming the underlying type allows an enum to be passed by value without its enumerators. It has
// to match the full definition, or compilation fails.
enum class LegionType : int;
namespace UIEnum {
enum class UserState : std::int32_t;
}
namespace GameMsg {
struct LegionQueryMemberPartInfoResponse;
struct LegionRelinguishViceCommanderResponse;
struct PushLegionInviteAdd;
struct PushLegionInviteRefuse;
struct PushLegionMemberAdd;
struct PushLegionMemberDel;
struct PushLegionMemberUpdate;
struct PushLegionUpdate;
struct UserGetRoleDetailResponse;
}   // namespace GameMsg

// Keeps the data of the player's legion in step with the lobby, and shows invitations into a legion.
class LegionBusiness final : public BaseAppBusiness {
    using This = LegionBusiness;
    void OnStart() override;
    void OnUserStateChange(UIEnum::UserState now, UIEnum::UserState last);
    void OnReconnect();

    void OnLegionUpdateData(const GameMsg::PushLegionUpdate& push);
    void OnType(LegionType type);
    void OnMembershipChange();
    void OnLegionMemberUpdate(const GameMsg::PushLegionMemberUpdate& push);
    void OnLegionMemberDel(const GameMsg::PushLegionMemberDel& push);
    void OnLegionMemberAdd(const GameMsg::PushLegionMemberAdd& push);
    void OnLegionMemberPartInfo(const GameMsg::LegionQueryMemberPartInfoResponse& answer);
    void OnDisAppointCallBack(const GameMsg::LegionRelinguishViceCommanderResponse& answer);
    void OnLegionUserRoleInfoDetailCallback(const GameMsg::UserGetRoleDetailResponse& answer);
    void OnResetMemberListSortType();

    void OnMyApplyListCallBack();
    void OnLegionPrepareErrorRefreshList();
    void OnInvitation(const GameMsg::PushLegionInviteAdd& push);
    void OnInvitationRefused(const GameMsg::PushLegionInviteRefuse& push);
    void OnInviteClick(const std::string& friendId);
};
