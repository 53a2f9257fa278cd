/*
 * Shows the player's notification choices as check boxes and sends them back as one number with a
 * bit for each box. Opening the panel requests the stored setting, the boxes are filled when the
 * view event arrives, and OK collects them again.
 */
#include "lobby/settings/lobby_push_notification_panel.h"
#include "lobby/common/lobby_data.h"
#include "lobby/settings/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/settings.h"

namespace GameUI {

// Reading and writing both go through this table, so a box is shown and saved with the same bit.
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
    AskLobbyInTurn(GameMsg::GetPushSettingRequest());
    Listen<&This::InitCheckBoxState>(LobbyEvent::LOBBY_PUSH_NOTIFICATION_SET_VIEW);
}

void LobbyPushNotificationPanel::InitCheckBoxState() {
    for (const auto& [box, bit] : Boxes()) box->SetIsOn(PushNotificationManager::Instance().Setting & bit);
}

void LobbyPushNotificationPanel::OnOkBtnClick() {
    GameMsg::SetPushSettingRequest request;
    // Starts from no bits and adds those of the checked boxes: with only the first two checked,
    // the result is Activy | Rune.
    request.Setting = 0;
    for (const auto& [box, bit] : Boxes()) request.Setting |= box->isOn() ? bit : 0;
    // If the request isn't accepted for sending, the panel stays open with the choices intact.
    if (AskLobby(request)) CloseUI();
}
}   // namespace GameUI
