#include "lobby/mail/email_business.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/home/events.h"
#include "lobby/items/reward_items.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/events.h"
#include "net/ask_lobby.h"
#include "net/messages/mail.h"

using GameUI::Window;
using Business = EmailBusiness;

static EmailDataMgr& Mails() { return EmailDataMgr::Instance(); }

void Business::OnStart() {
    Listen<&Business::DelEmailByItem>(LobbyEvent::LOBBY_EMAIL_DEL_REQUEST);
    Listen<&Business::OnDelEmailResponse>(LobbyEvent::LOBBY_EMAIL_DEL);
    Listen<&Business::QuicklyFetch>(LobbyEvent::LOBBY_EMAIL_QUICK_FETCH);
    Listen<&Business::FetchItem>(LobbyEvent::LOBBY_EMAIL_FETCH_REQUEST);
    Listen<&Business::OnFetchResponse>(LobbyEvent::LOBBY_EMAIL_FETCH);
    Listen<&Business::OnEmailUpdate>(LobbyEvent::LOBBY_EMAIL_UPDATE);
    Listen<&Business::OnEmailAdd>(LobbyEvent::LOBBY_EMAIL_ADD);
    Mails().StartBusiness = true;
}
void Business::OnEnd() {
    fetchList_.clear();
    asked_.clear();
    Mails().StartBusiness = false;
}

void Business::OnEmailAdd(std::vector<Ref<EmailData>>& mails) {
    if (mails.empty()) return;
    if (!Mails().AddEmailData(mails)) Window::Hint("Email.IsFull");
    Raise(Core().UI().IsShow("LobbyEmailPanelTab") ? LobbyEvent::LOBBY_EMAIL_REFRESH
                                                   : LobbyEvent::LOBBY_EMAIL_NEWEMAILHINT_REFRESH,
          mails);
    Raise(LobbyEvent::LOBBY_RED_STATE);
}
void Business::OnEmailUpdate(const Ref<EmailData>& mail) {
    Raise(LobbyEvent::LOBBY_EMAIL_REFRESH_STATE, mail);
}

// ---- Deleting

void Business::DelEmailByItem(const EventArg& argument) {
    const auto* const mail = argument.As<EmailData>();
    if (!mail) return GameLogging::Error("Can't delete a letter: none given");
    if (mail->HasAttachments()) return Window::Hint("Email.DelHint");
    if (mail->read == 0) return Window::Hint("Email.DelHint2");
    TellLobby<&GameMsg::EmailDelEmailRequest::EmailId>(mail->id);
}
void Business::OnDelEmailResponse(const std::string&) { Raise(LobbyEvent::LOBBY_EMAIL_REFRESH); }

// ---- Taking attachments

void Business::FetchItem(const Ref<EmailData>& mail) { Fetch(mail, false); }
void Business::QuicklyFetch() {
    fetchList_ = Mails().LettersToFetch();
    FetchItemOfList();
}
void Business::FetchItemOfList() {
    std::erase_if(fetchList_, [](const auto& mail) { return !mail->HasAttachments(); });
    if (fetchList_.empty()) return;
    const Ref<EmailData> next = fetchList_.front();
    fetchList_.erase(fetchList_.begin());
    Fetch(next, true);
}
void Business::Fetch(const Ref<EmailData>& mail, bool quickly) {
    if (!mail->HasAttachments()) return;
    asked_[mail->id] = {mail, *mail->attachments, quickly};
    AskLobbyInTurn<&GameMsg::EmailFetchAttachmentsRequest::EmailId>(mail->id);
}
void Business::OnFetchResponse(int code) {
    GameMsg::EmailFetchAttachmentsRequest asked;
    const auto known =
        code == 0 && AnsweredRequest(asked) ? asked_.extract(*asked.EmailId) : AskedLetters::node_type();
    if (!known) return;
    const auto& [mail, brings, quickly] = known.mapped();
    mail->attachments.emplace();
    std::vector<GameUI::GetItemData> rewards;
    for (const EmailAttachments& given : brings)
        if (auto reward = ItemHelper::CreateItemData(given.type, given.data, given.num))
            rewards.push_back(std::move(*reward));
    const bool shown = !rewards.empty();
    if (shown)
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.SussesGet"),
             .itemData = std::move(rewards),
             .okCallBack = quickly ? bind<&Business::FetchItemOfList>(this) : GameUI::Answer<>()});
    if (quickly) {
        mail->read = 1;
        DelEmailByItem(mail);
    }
    Raise(LobbyEvent::LOBBY_EMAIL_BUTTON_REFRESH);
    Raise(LobbyEvent::LOBBY_EMAIL_REFRESH_STATE);
    if (quickly && !shown) FetchItemOfList();   // there is no window to be closed first
}
