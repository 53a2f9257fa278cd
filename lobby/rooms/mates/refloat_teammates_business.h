#pragma once
#include "core/app/universe_parts.h"
#include "lobby/rooms/messages/args.h"

namespace GameMsg {
struct GetCaughtRoleDocResponse;
}   // namespace GameMsg

// Keeps RefloatTeammatesMgr up to date: the mates the player has caught, the players who have caught them,
// and their answers.
class RefloatTeammatesBusiness final : public BaseAppBusiness {
    using This = RefloatTeammatesBusiness;

public:
    static constexpr const char *matePanel = "LobbyRefloatMatePanel", *invitedPanel = "LobbyBeRefloatPanel";

private:
    void OnStart() override;
    void OnCatchTeammatesSuccess(const RefloatTeammatesArgs& mates);
    void OnBeInviteGame(const Ref<InviteGameData>& invite);
    void OnRefuseInviteCallBack(const std::string& uid);
    void OnGetInviterDataCallback(const GameMsg::GetCaughtRoleDocResponse& answer);
    void SendCaughtRoleDocToLobby(const std::string& uid);
    void OnAgreeRoleInvite();
    void OnRoom();
    static void AutoRefuseLastInviter();
};
