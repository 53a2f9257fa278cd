/*
 * Shows the history of world broadcasts and sends new ones, for which the player needs an item.
 * Sending runs from OnSend through its checks to Send, which an event can call as well. The input
 * isn't cleared there: ShowNumber empties it once the item count has dropped. Each row holds two
 * chat bars, right for the player's own messages and left for the others, and a refresh shows one
 * of them.
 */
#include "lobby/chat/screens/lobby_world_channel_panel.h"
#include "base/regex_tools.h"
#include "core/app/user_info_manager.h"
#include "core/assets/ui_asset_set.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/events.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/main/broadcasts/broadcast_business.h"
#include "lobby/main/events.h"

namespace GameUI {
static BroadcastWorldChannelMgr& History() { return BroadcastWorldChannelMgr::Instance(); }

void LobbyWorldChannelPanel::OnInit(UIPanel&) {
    chatScroll->KeepBottom = true;
    inputField->SetValueChangeListener(bind<&This::OnValueChange>(this));
    // Worked out at each call, so the rows follow the view's width: a view of 800 gives rows of
    // 735 by 120.
    chatList->GetCellSizeByIndex = [this](int) { return Vector2{chatScroll->UiRect().Rect().w - 65, 120}; };
}

void LobbyWorldChannelPanel::OnStart() {
    // Bound to whileStarted_ rather than whileShown, so these handlers aren't tied to the panel
    // being in view.
    ListenTo<&This::Send>(whileStarted_, this, LobbyEvent::LOBBY_REFRESH_SEND_BROAD_SERVER);
    ListenTo<&This::ShowNumber>(whileStarted_, this, LobbyEvent::LOBBY_REFRESH_BROADCAST_NUMBER);
    ListenTo<&This::ShowAll>(whileStarted_, this, LobbyEvent::LOBBY_RESET_WORLDCHANNEL_VIEW);
    ListenTo<&This::OnPlayers>(whileStarted_, this, LobbyEvent::LOBBY_REFRESH_WORLD_BROADCAST_PLAYER_INFO);
    ShowSub("LobbyNearbyPlayerPanel", "FriendList");
}

void LobbyWorldChannelPanel::OnShow() {
    ShowNumber();
    chatScroll->ScrollToBottom();
    ShowAll();
}

void LobbyWorldChannelPanel::OnHide() { chatScroll->KeepBottom = true; }

void LobbyWorldChannelPanel::ShowNumber() {
    // A change from 3 to 2 empties the input, while one from 2 to 5 keeps the text. The exchange
    // returns the old count for the comparison and stores the new one.
    const int number = BroadcastWorldChannelMgr::IsHaveBroadCastItem();
    const bool wasSent =
        number < std::exchange(hornCount_, number);   // if it rose, the player only bought some
    broadcastNumberText->SetText(number > 1 ? std::to_string(number) : "");
    if (wasSent) inputField->SetText("");
}

void LobbyWorldChannelPanel::ShowAll() { chatList->SetCount(History().BroadWorldChannelCount()); }

void LobbyWorldChannelPanel::OnPlayers() {
    // The players' details can arrive while the panel is hidden, and the view is then not held at
    // the bottom.
    chatScroll->KeepBottom = Core()->UI().IsShow("LobbyWorldChannelPanel");
    chatList->RefreshAll();
}

// ---- Sending

void LobbyWorldChannelPanel::OnValueChange(const std::string& text) {
    // Setting the text can lead here again, but a text that fits passes the check, which ends the
    // circle.
    if (!RegexTools::CheckCharLen(text, maxWidth))
        inputField->SetText(RegexTools::TrimString(text, maxWidth));
}

// The order of the checks decides which answer the player gets: with no item left, a text that is
// too long still brings up the offer.
void LobbyWorldChannelPanel::OnSend() {
    const BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    const std::string& text = inputField->Text();
    if (broadcasts.IsBanned()) return Window::Hint(broadcasts.BannedHint());
    if (text.empty()) return Window::Hint("LobbyBroadcastInput");
    if (SensitiveWord::Instance().IsContainsFilterChar(text)) return Window::Hint("Lobby_SendBroadCastHint");
    if (BroadcastWorldChannelMgr::IsHaveBroadCastItem() < 1) return BroadcastBusiness::OfferItem();
    // The hint names two limits, so a maxWidth of 60 would be given as 30 and 60.
    if (!RegexTools::CheckCharLen(text, maxWidth))
        return Window::Hint(LocalText("Login.RoleNameToLong", maxWidth / 2, maxWidth));
    // If the other panel is shown first, the text stays in the input, and Send reads it from there
    // when its event arrives.
    if (broadcasts.IsOneControl)
        Core()->UI().Show("WindowSendBroadCastHintPanel");
    else
        Send();
}

void LobbyWorldChannelPanel::Send() { BroadcastBusiness::SendText(inputField->Text()); }

// ---- Messages

Ref<Content> LobbyWorldChannelPanel::LobbyWorldChannelIndex::ShownContent() const {
    // Both callers check for null before they use the message.
    return History().GetWorldChannelContent(Index());
}

void LobbyWorldChannelPanel::LobbyWorldChannelIndex::OnInit() {
    right_.Init(*self);
    left_.Init(*other);
    if (other->headButton) other->headButton->onClick.Add(bind<&LobbyWorldChannelIndex::OnHead>(this));
}

void LobbyWorldChannelPanel::LobbyWorldChannelIndex::OnRefresh() {
    const Ref<Content> message = ShownContent();
    if (!message) return;
    // Own messages count as a player's whatever their type, others only as Prop. The rest show a
    // type name instead of a head and level.
    const bool isOwn = message->isMeSendBroad, byPlayer = isOwn || message->type == BroadcastType::Prop;
    self->SetActive(isOwn);
    other->SetActive(!isOwn);
    UIChatBar& view = isOwn ? *self : *other;
    if (view.nameBar) view.nameBar->SetPlayer(byPlayer ? *message : PlayerLook());
    if (view.userHead) {
        view.userHead->SetActive(byPlayer);
        if (byPlayer) PlayerRow::ShowHead(*view.userHead, message->lookFace);
    }
    if (view.headBoxImage) {
        view.headBoxImage->SetActive(byPlayer);
        if (byPlayer) PlayerRow::ShowHeadBox(*view.headBoxImage, message->headFrame);
    }
    if (view.levelComponent) view.levelComponent->SetActive(byPlayer);
    if (view.levelText) view.levelText->SetText(std::to_string(message->playLevel));
    const std::string type = byPlayer ? "" : BroadcastHelpTools::GetBroadcastTypeName(message->type);
    // Both bars are written, so the hidden one keeps no old type name if the row is later used for
    // another message.
    for (UIText* const text : {left_.broadTypeNameText.get(), right_.broadTypeNameText.get()}) {
        text->SetActive(!byPlayer);
        text->SetText(type);
    }
    for (const auto& [image, index] : {std::pair(broadImage.get(), message->broadType),
                                       {left_.chatBgImage.get(), message->spriteIconBgType},
                                       {right_.chatBgImage.get(), message->spriteIconBgType}})
        if (const auto* const sprites = image->Owner().Get<UISpriteSet>())
            image->SetUISpriteSetIndex(*sprites, index);
    LobbyPubChatIndex::Fit(view, message->content, message->time,
                           panel_.chatScroll->UiRect().Rect().w - view.TextMaxW(), isOwn ? -20.f : 20.f);
}

void LobbyWorldChannelPanel::LobbyWorldChannelIndex::OnHead() {
    // Nothing opens for a message without a role ID, nor for the player's own.
    const Ref<Content> message = ShownContent();
    if (message && !message->playRoleId.empty() &&
        message->playRoleId != UserInfoManager::Instance().UID.Value())
        PlayerRow::ShowNameplate(message->playRoleId);
}
}   // namespace GameUI
