/*
 * Handles the player's letters between the lobby's answers and the mail panels. Taking attachments
 * is a chain: QuicklyFetch fills fetchList_, Fetch remembers a letter in pendingFetches_ and asks
 * the lobby, and OnFetchResponse shows the items, deletes the letter and moves on to the next. A
 * letter taken singly goes the same way, but is neither deleted nor followed by another.
 */
#include "lobby/mail/email_business.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/items/reward_items.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/mail.h"

using namespace GameUI;

static EmailDataMgr& Mails() { return EmailDataMgr::Instance(); }

void EmailBusiness::OnStart() {
    Listen<&This::DelEmailByItem>(LobbyEvent::LOBBY_EMAIL_DEL_REQUEST);
    Listen<&This::OnDelEmailResponse>(LobbyEvent::LOBBY_EMAIL_DEL);
    Listen<&This::QuicklyFetch>(LobbyEvent::LOBBY_EMAIL_QUICK_FETCH);
    Listen<&This::OnFetchRequest>(LobbyEvent::LOBBY_EMAIL_FETCH_REQUEST);
    Listen<&This::OnFetchResponse>(LobbyEvent::LOBBY_EMAIL_FETCH);
    Listen<&This::OnEmailUpdate>(LobbyEvent::LOBBY_EMAIL_UPDATE);
    Listen<&This::OnEmailAdd>(LobbyEvent::LOBBY_EMAIL_ADD);
    Mails().StartBusiness = true;
}

void EmailBusiness::OnEnd() {
    fetchList_.clear();
    pendingFetches_.clear();
    Mails().StartBusiness = false;
}

void EmailBusiness::OnEmailAdd(const std::vector<Ref<EmailData>>& mails) {
    if (mails.empty()) return;
    // Even if the mailbox is full, the events below are raised.
    if (!Mails().AddEmailData(mails)) Window::Hint("Email.IsFull");
    Raise(Core().UI().IsShow("LobbyEmailPanelTab") ? LobbyEvent::LOBBY_EMAIL_REFRESH
                                                   : LobbyEvent::LOBBY_EMAIL_NEWEMAILHINT_REFRESH,
          mails);
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

void EmailBusiness::OnEmailUpdate(const Ref<EmailData>& mail) {
    Raise(LobbyEvent::LOBBY_EMAIL_REFRESH_STATE, mail);
}

// ---- Deleting

void EmailBusiness::DelEmailByItem(const EmailData& mail) {
    // The lobby is asked only about letters that are read and have nothing left to take;
    // OnFetchResponse relies on this check, too.
    if (mail.HasAttachments()) return Window::Hint("Email.DelHint");
    if (mail.read == 0) return Window::Hint("Email.DelHint2");
    TellLobby<&GameMsg::EmailDelEmailRequest::EmailId>(mail.id);
}

void EmailBusiness::OnDelEmailResponse() { Raise(LobbyEvent::LOBBY_EMAIL_REFRESH); }

// ---- Taking attachments

void EmailBusiness::OnFetchRequest(const Ref<EmailData>& mail) { Fetch(mail, false); }

void EmailBusiness::QuicklyFetch() {
    fetchList_ = Mails().LettersToFetch();
    FetchItemOfList();
}

void EmailBusiness::FetchItemOfList() {
    // Letters may have been emptied since the list was made, for example by a single request.
    std::erase_if(fetchList_, [](const auto& mail) { return !mail->HasAttachments(); });
    if (fetchList_.empty()) return;
    // A copy of the Ref, because erasing the first element would change what a reference to it
    // shows.
    const Ref<EmailData> next = fetchList_.front();
    fetchList_.erase(fetchList_.begin());
    Fetch(next, true);
}

void EmailBusiness::Fetch(const Ref<EmailData>& mail, bool deletesAfterwards) {
    if (!mail->HasAttachments()) return;
    // The attachments are copied because the answer brings only a code, and the letter's own list
    // may change before it arrives. A second request for the same letter replaces the entry.
    pendingFetches_[mail->id] = {mail, *mail->attachments, deletesAfterwards};
    AskLobbyInTurn<&GameMsg::EmailFetchAttachmentsRequest::EmailId>(mail->id);
}

void EmailBusiness::OnFetchResponse(int code) {
    if (code != 0) return;
    // Taking the entry out of the map makes a repeated answer harmless, as nothing is found the
    // second time. The node also keeps the letter and its list alive until the end of this method,
    // even when FetchItemOfList adds a new entry.
    const auto pending =
        pendingFetches_.extract(*AnsweredRequest<&GameMsg::EmailFetchAttachmentsRequest::EmailId>({}));
    if (!pending) return;
    const auto& [mail, attachments, deletesAfterwards] = pending.mapped();
    // An empty list, not a missing one: it says that nothing is left, and DelEmailByItem below
    // would otherwise refuse the letter.
    mail->attachments.emplace();
    std::vector<GetItemData> rewards;
    // Attachments from which no item can be made are left out, so rewards may stay empty.
    for (const EmailAttachments& attachment : attachments)
        if (auto reward = ItemHelper::CreateItemData(attachment.type, attachment.data, attachment.num))
            rewards.push_back(std::move(*reward));
    const bool hasRewards = !rewards.empty();
    // In a chain, the window's callback asks for the next letter, so the player sees the items of
    // one letter at a time.
    if (hasRewards)
        Window::GetItemHint(
            {.title = LocalText("WindowGetItem.Title.SussesGet"),
             .itemData = std::move(rewards),
             .okCallBack = deletesAfterwards ? bind<&This::FetchItemOfList>(this) : Answer<>()});
    if (deletesAfterwards) {
        // DelEmailByItem refuses unread letters, and the player may not have opened this one.
        mail->read = 1;
        DelEmailByItem(*mail);
    }
    Raise(LobbyEvent::LOBBY_EMAIL_BUTTON_REFRESH);
    Raise(LobbyEvent::LOBBY_EMAIL_REFRESH_STATE);
    if (deletesAfterwards && !hasRewards) FetchItemOfList();   // there is no window to be closed first
}
