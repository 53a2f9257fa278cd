#pragma once
#include "core/app/universe_parts.h"
#include "lobby/mail/email_data.h"

// Takes what letters bring, one after the other, and shows it; deletes letters; and tells of new ones.
class EmailBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;

    void OnEmailAdd(std::vector<Ref<EmailData>>& mails);
    void OnEmailUpdate(EmailData& change);
    void DelEmailByItem(const EventArg& mail);
    void OnDelEmailResponse(const std::string& id);

    void FetchItem(const Ref<EmailData>& mail);
    void QuicklyFetch();   // all of the box that the player looks at
    void FetchItemOfList();
    void Fetch(std::vector<Ref<EmailData>> mails, bool quickly);
    void OnFetchResponse(int code);

    std::vector<Ref<EmailData>> fetchList_;   // the lobby was asked for the first
    std::vector<EmailAttachments> fetched_;   // what that one brings
    bool quickly_ = false;                    // letters are deleted once they are empty
};
