/*
 * Shows the letters of EmailDataMgr in three panels, and red points on the tabs. The panels share
 * their code and differ only in their Kind. Opening one makes its box the current list, from which
 * the count, the rows and the delete button then read. Presses don't change letters here: they
 * raise events or tell the lobby, and the refresh events draw the result.
 */
#include "lobby/mail/mailboxes.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/time_helper.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/common/top_bar.h"
#include "lobby/mail/events.h"
#include "lobby/mail/message_system_email_panel.h"
#include "net/ask_lobby.h"
#include "protocol/messages/mail.h"

namespace GameUI {
namespace {
EmailDataMgr& Mails() { return EmailDataMgr::Instance(); }
bool IsLit(RedPointType type) { return RedPointMgr::Instance().GetRedTypeState(type); }

using enum RedPointType;
// A panel keeps a reference to its Kind, so these constants have to outlive the panels. Only the
// system box offers gifts from any box, which matches LettersToFetch, and only it pauses after a
// deletion.
constexpr MailboxPanel::Kind system{EmailData::System, EmailSystemIndexRedPoint, true, nullptr, 500};
constexpr MailboxPanel::Kind legion{EmailData::Legion, EmailLegionIndexRedPoint, false, "Email.MonthDay", 0};
constexpr MailboxPanel::Kind team{EmailData::BattleTeam, EmailBattleTeamIndexRedPoint, false,
                                  "Email.MonthDay", 0};

// The day of a letter, by this device's calendar.
std::string DayOf(std::int64_t sendTime, const char* oldDate) {
    const DateTime sent = LobbyTimerFormat::StampToDateTime(sendTime),
                   now = LobbyTimerFormat::StampToDateTime(LobbyTimerFormat::GetTimeStamp());
    // Counts calendar days, not spans of 24 hours: a letter sent at 23:30 is from yesterday at
    // 00:30.
    const auto days = (now.Date() - sent.Date()) / std::chrono::days(1);
    // A letter dated ahead of this device's clock gives a negative number and counts as today's.
    if (days <= 0) return LocalText("Email.Today");
    if (days == 1) return LocalText("Email.Yesterday");
    return oldDate ? LocalText(oldDate, sent.Month(), sent.Day())
                   : TimeHelper::GetTimeString(sendTime, "EmailTime");
}
}   // namespace

LobbyEmailPanel::LobbyEmailPanel() : MailboxPanel(system) {}
LobbyLegionEmailPanel::LobbyLegionEmailPanel() : MailboxPanel(legion) {}
LobbyBattleTeamEmailPanel::LobbyBattleTeamEmailPanel() : MailboxPanel(team) {}

// ---- The tabs

void LobbyEmailPanelTab::OnInit(UIPanel& panel) { UINavigation::AddTo(panel, "Title.Email"); }

void LobbyEmailPanelTab::OnShow() {
    Listen<&LobbyEmailPanelTab::Refresh>(LobbyEvent::LOBBY_RED_STATE);
    // The event reports later changes only, so the present state has to be drawn once here.
    Refresh();
}

void LobbyEmailPanelTab::Refresh() {
    systemRedImage->SetActive(IsLit(EmailSystemRedPoint));
    friendMsnRedImage->SetActive(IsLit(EmailFriendAddRedPoint));
    legionRedImage->SetActive(IsLit(EmailLegionRedPoint));
    teamReadImage->SetActive(IsLit(EmailBattleTeamRedPoint));
}

// ---- A box

void MailboxPanel::OnShow() {
    // Has to come before Refresh, which would otherwise show the box that was open before.
    Mails().SetCurList(kind_.box);
    Refresh();
    Listen<&MailboxPanel::Refresh>(LobbyEvent::LOBBY_EMAIL_REFRESH);
    Listen<&MailboxPanel::Refresh>(LobbyEvent::LOBBY_EMAIL_REFRESH_STATE);
    Listen<&MailboxPanel::RefreshButtons>(LobbyEvent::LOBBY_EMAIL_BUTTON_REFRESH);
}

void MailboxPanel::OnHide() { Raise(LobbyEvent::LOBBY_EMAIL_NEWEMAILHINT_REFRESH); }

void MailboxPanel::Refresh() {
    const auto count = Mails().GetEmailList().size();
    emailBoxStateText->SetText(Format("{0}/{1}", count, EmailDataMgr::maxPerBox));
    letterList->Show(Mails().GetEmailList());
    RefreshButtons();
}

void MailboxPanel::RefreshButtons() {
    // An empty box offers no gifts, even if the system box could take them from another one.
    const bool empty = Mails().GetEmailList().empty(),
               hasGifts = !empty &&
                          (kind_.anyBox ? Mails().HasAttachments() : Mails().CheckHasAttachments(kind_.box));
    notEmail->SetActive(empty);
    deleteEmailButton->SetActive(!empty);
    getItemButton->SetActive(hasGifts);
    // The button stands at 230 next to the one for gifts, and at 445 without it.
    deleteEmailButton->UiRect().SetPositionUi({hasGifts ? 230.f : 445.f, 0});
}

void MailboxPanel::OnGetItems() { Raise(LobbyEvent::LOBBY_EMAIL_QUICK_FETCH); }

void MailboxPanel::OnDelete() {
    // Each press asks for the top letter only. An empty box would give null here, but
    // RefreshButtons hides the button then.
    Raise(LobbyEvent::LOBBY_EMAIL_DEL_REQUEST, Mails().GetEmailByIndex(0));
    if (kind_.pause) DelayedBtn(*deleteEmailButton, kind_.pause);
}

void MailboxPanel::Row::OnRefresh() {
    curEmailData_ = Mails().GetEmailByIndex(Index());
    // The box may have become shorter than the index of this row.
    if (!curEmailData_) return;
    // All rows share one type of red point, so it must be set for this index before IsLit reads it
    // below.
    RedPointMgr::Instance().SetListItemRedPoint(kind_.read, Index());
    emailTitleText->SetSupportRichText(curEmailData_->SupportsRichText());
    emailTitleText->SetText(curEmailData_->title);
    howLongText->SetText(DayOf(curEmailData_->sendTime, kind_.oldDate));
    newIcon->SetActive(curEmailData_->read == 0);
    readIcon->SetActive(IsLit(kind_.read));
}

void MailboxPanel::Row::OnClick() {
    // Holds the letter until the end, even if the row is cleared or refreshed meanwhile.
    const Ref<EmailData> mail = curEmailData_;
    if (!mail) return;
    // The stored letter stays unread until the lobby's update arrives and OnEmailUpdate marks it.
    if (mail->read == 0) TellLobby<&GameMsg::EmailSetReadRequest::EmailId>(mail->id);
    Core()->UI().Show("MessageSystemEmailPanel", {openedLetter = mail});
}
}   // namespace GameUI
