#pragma once
#include "core/app/universe_parts.h"
#include "lobby/mail/email_data.h"

// Takes the attachments of letters, one letter after another, and shows them; deletes letters; and reports
// new ones.
class EmailBusiness final : public BaseSceneBusiness {
    using This = EmailBusiness;
    void OnStart() override;
    void OnEnd() override;

    void OnEmailAdd(const std::vector<Ref<EmailData>>& mails);
    void OnEmailUpdate(const Ref<EmailData>& mail);
    void DelEmailByItem(const EmailData& mail);
    void OnDelEmailResponse();

    void OnFetchRequest(const Ref<EmailData>& mail);
    void QuicklyFetch();      // takes all attachments in the open mailbox or, if it has none, in the others
    void FetchItemOfList();   // asks the lobby for the next letter in fetchList_
    void Fetch(const Ref<EmailData>& mail, bool deletesAfterwards);
    void OnFetchResponse(int code);

    std::vector<Ref<EmailData>> fetchList_;   // letters still to be requested from the lobby

    struct PendingFetch {
        Ref<EmailData> mail;
        std::vector<EmailAttachments> attachments;
        bool deletesAfterwards = false;
    };

    using AskedLetters = std::map<std::string, PendingFetch>;   // by letter id
    AskedLetters pendingFetches_;
};
