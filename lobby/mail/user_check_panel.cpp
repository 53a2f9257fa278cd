/*
 * Shows the latest waiting request and passes the player's answer on. The panel has no queue of
 * its own: OnRefreshPanel raises an event whose listener fills in the last request, and hides the
 * panel if there is none. The three buttons deal with curData_ and then call Next, which has the
 * request removed and fetches another.
 */
#include "lobby/mail/user_check_panel.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/panels/events.h"
#include "core/sound/wwise_controller.h"
#include "lobby/chat/chat_data.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_message_business.h"

using namespace GameUI;

void UserCheckPanel::OnShow() {
    Listen<&UserCheckPanel::OnRefreshPanel>(LobbyEvent::LOBBY_MESSAGE_REFRESH);
    // OnHide has set curData_ to null, so the first request counts as new and the buttons start
    // locked.
    OnRefreshPanel(true);
    WwiseHelper::PostUISoundEvent("ui_add_friend_panel");
    Core()->UI().Hide("LobbyIniviteCodePanel");
}

void UserCheckPanel::OnHide() {   // other windows wait for this, however it was closed
    // The panel may close before OnReadable has unlocked the buttons, so that is made up for here.
    SetAnswerable(true);
    curData_ = nullptr;
    Raise(LobbyEvent::LOBBY_COMMON_WINDOW_USERCHECKPANEL_CLOSE);
}

// hasNew is true when a request may have arrived. After an answer it is false, so an invitation
// may follow a friend request and the buttons aren't locked.
void UserCheckPanel::OnRefreshPanel(bool hasNew) {
    UserLastMessageArgs last;
    Raise(LobbyEvent::LOBBY_USER_MESSAGE_GETLASTMESSAGE, last);
    // An invitation into a room doesn't replace a friend request.
    if (hasNew && curData_ && curData_->MsgType() == IUserMessageData::MakeFriend && last.data &&
        last.data->MsgType() == IUserMessageData::InviteGame)
        return;
    // The words count too: the same type and id with another text is a new request, while a
    // refresh without a change locks nothing.
    const auto key = [](const IUserMessageData& question) {
        return std::tuple(question.MsgType(), question.MsgID(), question.MsgContent());
    };
    const bool isNew = hasNew && last.data && (!curData_ || key(*curData_) != key(*last.data));
    curData_ = last.data;
    if (!curData_) return Core()->UI().Hide("UserCheckPanel");
    titleText->SetText(curData_->GetMessageTitle());
    for (const auto* const text : {&contentText, &contentText1})
        (*text)->SetText(curData_->GetMessageContext());
    const std::string message = curData_->MsgContent();
    content->SetText(message.empty() ? "" : ChatTools::CheckChatString(message));
    contentText->SetActive(message.empty());
    contentText1->SetActive(!message.empty());
    content->SetActive(!message.empty());
    contentImage->SetActive(!message.empty());
    // Only friend requests can be postponed.
    closeButton->SetActive(curData_->MsgType() == IUserMessageData::MakeFriend);
    if (isNew) {   // the player may be about to answer the previous one, or to press something below
        constexpr int readingTimeMs = 500;
        SetAnswerable(false);
        Core()->Timer().AddTimer(readingTimeMs, whileShown.bind<&UserCheckPanel::OnReadable>(this));
    }
    Raise(LobbyEvent::LOBBY_COMMON_WINDOW_USERCHECKPANEL_SHOW);
}

void UserCheckPanel::SetAnswerable(bool answerable) {
    for (const auto* const button : {&okButton, &cancelButton, &closeButton})
        (*button)->SetInteractable(answerable);
}

void UserCheckPanel::OnClickOKButton() {
    // A reference of its own, as confirming or changing the scene may hide the panel, and OnHide
    // clears curData_.
    const Ref<IUserMessageData> message = curData_;
    if (!message) return;
    if (message->MsgType() == IUserMessageData::InviteGame && UserInfoManager::Instance().IsInBattleDetail())
        SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    message->ConfirmMessage();
    Next(message);
}

void UserCheckPanel::OnClickCancelButton() {
    const Ref<IUserMessageData> message = curData_;
    if (message) message->RefuseMessage();
    Next(message);
}

void UserCheckPanel::OnClickCloseButton() {
    const Ref<IUserMessageData> message = curData_;
    // The request is neither confirmed nor refused, only moved to the friend manager.
    if (message)
        SummonerFriendMgr::Instance().KeepRequest(
            {message->MsgID(), message->MsgName(), message->MsgContent()});
    Next(message);
}

void UserCheckPanel::Next(const Ref<IUserMessageData>& answered) {
    // Must come before the refresh, which would otherwise get the same request again.
    if (answered) Raise(LobbyEvent::LOBBY_USER_MESSAGE_REMOVE, answered);
    OnRefreshPanel(false);
}
