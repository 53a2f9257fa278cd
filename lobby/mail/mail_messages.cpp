/*
 * Turns messages from the lobby into changes to EmailDataMgr and into events for the panels. The
 * table at the end ties each message type to its handler. Whole lists and single new letters take
 * the same path through MakeMail and Deliver; deletions and updates go to EmailDataMgr directly
 * and raise their events afterwards.
 */
#include "core/events/ui_event_manager.h"
#include "engine/text/told_text.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/mail/mail_module.h"
#include "lobby/mail/user_report.h"
#include "net/receivers.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/players.h"

// Receives the lobby's messages about letters and reports.
namespace {
using namespace GameMsg;

template <class List> std::vector<EmailAttachments> Attachments(const List& list) {
    std::vector<EmailAttachments> attachments;
    for (const auto& attachment : list)
        attachments.push_back({ShopItemType(attachment.Type), attachment.Data, attachment.Num});
    return attachments;
}

// Takes an entry of the full list as well as a pushed letter, since both have the same field
// names.
template <class M> Ref<EmailData> MakeMail(const M& letter) {
    const Ref<EmailData> mail = make<EmailData>();
    mail->id = *letter.Id;
    mail->sendId = *letter.SendId;
    mail->sendName = *letter.SendName;
    mail->sendTime = letter.SendTime;
    mail->title = ToldText(*letter.Title);
    mail->content = ToldText(*letter.Content);
    mail->read = letter.Read;
    if (letter.HasCommand) {
        std::vector<std::string> command;
        for (const auto& word : letter.Command) command.push_back(*word);
        // The result is ignored on purpose of delivery: a letter whose command can't be parsed
        // still arrives with its title, content and attachments.
        LobbyEmailHelper::TryParseCommand(*mail, command);
    }
    mail->attachments = Attachments(letter.Attachments);
    // The tag isn't checked here. AddEmailData drops letters whose tag has no box.
    mail->tag = letter.Tag;
    return mail;
}

void InitRedPoints(std::initializer_list<RedPointType> types) {
    for (const RedPointType type : types)
        RedPointMgr::Instance().SetInitSourceRedData(type, RedPointInitStateSource::BusinessServer);
}

// In the lobby, EmailBusiness handles new letters; at other times, they are only stored.
void Deliver(std::vector<Ref<EmailData>> mails) {
    if (EmailDataMgr::Instance().StartBusiness)
        Raise(LobbyEvent::LOBBY_EMAIL_ADD, mails);
    else
        EmailDataMgr::Instance().AddEmailData(std::move(mails));
}

void OnAll(const EmailQueryEmailsResponse& answer) {
    EmailDataMgr::Instance().Clear();   // the letters known so far may be another account's
    std::vector<Ref<EmailData>> mails;
    for (const auto& letter : answer.Emails) mails.push_back(MakeMail(letter));
    using enum RedPointType;
    InitRedPoints({EmailRed, EmailSystemRedPoint, EmailLegionRedPoint, EmailBattleTeamRedPoint});
    Deliver(std::move(mails));
}

void OnNew(const PushEmailAdd& push) {
    // The push has the fields of a letter itself, so it becomes a list of one for Deliver.
    std::vector<Ref<EmailData>> mails{MakeMail(push)};
    using enum RedPointType;
    InitRedPoints({EmailRed, EmailSystemRedPoint, EmailLegionRedPoint});
    Deliver(std::move(mails));
}

// The letter is removed before the events are raised, so listeners that read EmailDataMgr no
// longer find it.
void OnDeleted(const PushEmailDel& push) {
    EmailDataMgr::Instance().DelEmailData(*push.Id);
    Raise(LobbyEvent::LOBBY_EMAIL_DEL, *push.Id);
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

void OnChanged(const PushEmailUpdate& push) {
    EmailData change;
    change.id = *push.Id;
    // -1 stands for "not in this message", as OnEmailUpdate ignores values below 1.
    change.read = push.HasRead ? push.Read : -1;
    // No value means unchanged, whereas an empty list would remove the attachments. A push with
    // only Read = 1 therefore marks the letter as read and keeps its gifts.
    change.attachments.reset();
    if (push.HasAttachments) change.attachments = Attachments(push.Attachments);
    // An unknown id gives null, and then no update is announced. The red points are refreshed in
    // either case.
    if (const Ref<EmailData> mail = EmailDataMgr::Instance().OnEmailUpdate(change))
        Raise(LobbyEvent::LOBBY_EMAIL_UPDATE, mail);
    Raise(LobbyEvent::LOBBY_RED_STATE);
}

// Nothing in the answer is used; listeners learn only that it has come.
void OnFetched(const EmailFetchAttachmentsResponse&) { Raise(LobbyEvent::LOBBY_EMAIL_FETCH, 0); }

void OnReport(const UserReportBadActionResponse& answer) {
    UserReportArgs args{UserReportArgs::MSG_RESPONSE, ReportType(answer.SubmitType), *answer.TargetId,
                        answer.WarningTimes};
    Raise(LobbyEvent::USER_REPORT_ACTION, args);
}

// The answers to read and delete requests have no handler, so they change no letter here.
// PushEmailUpdate and PushEmailDel do that.
constexpr Receiver receivers[] = {
    Receive<EmailQueryEmailsResponse>().Tip().Call<OnAll>(),
    Receive<EmailSetReadResponse>().Tip(),
    Receive<EmailFetchAttachmentsResponse>().Tip().Call<OnFetched>(),
    Receive<EmailDelEmailResponse>().Tip(),
    Receive<PushEmailAdd>().Call<OnNew>(),
    Receive<PushEmailDel>().Call<OnDeleted>(),
    Receive<PushEmailUpdate>().Call<OnChanged>(),
    Receive<UserReportBadActionResponse>().Tip().Call<OnReport>(),
};
}   // namespace

// The table is static, so the span stays valid as long as the program runs.
std::span<const Receiver> MailReceivers() { return receivers; }
