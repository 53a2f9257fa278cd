#include "lobby/settings/lobby_push_notification_panel.h"
#include "lobby/home/lobby_data.h"
#include "lobby/settings/events.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/settings.h"
#include "net/net_manager.h"

namespace GameUI {
static void Ask(int id, const GameMsg::Message& request) {
    NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, true);
}

std::array<std::pair<UICheckBox*, int>, 6> LobbyPushNotificationPanel::Boxes() const {
    using Push = PushNotificationManager;
    return {{{activity.get(), Push::Activy},
             {rune.get(), Push::Rune},
             {firstWin.get(), Push::FirstWin},
             {update.get(), Push::Update},
             {maintenance.get(), Push::Maintenance},
             {friends.get(), Push::Friend}}};
}
void LobbyPushNotificationPanel::OnShow() {
    Ask(GameMsg::ELobbyMsgProto::GetPushSetting, GameMsg::GetPushSettingRequest());
    Listen<&This::InitCheckBoxState>(LobbyEvent::LOBBY_PUSH_NOTIFICATION_SET_VIEW);
}
void LobbyPushNotificationPanel::InitCheckBoxState() {
    for (const auto& [box, bit] : Boxes()) box->SetIsOn(PushNotificationManager::Instance().Setting & bit);
}
void LobbyPushNotificationPanel::OnOkBtnClick() {
    GameMsg::SetPushSettingRequest request;
    request.Setting = 0;
    for (const auto& [box, bit] : Boxes()) request.Setting |= box->isOn() ? bit : 0;
    Ask(GameMsg::ELobbyMsgProto::SetPushSetting, request);
    CloseUI();
}
}   // namespace GameUI
