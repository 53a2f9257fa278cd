#pragma once
#include "core/app/universe_parts.h"
#include "lobby/mail/email_data.h"

// Takes what letters bring, one after the other, and shows it; deletes letters; and tells of new ones.
class EmailBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;

    void OnEmailAdd(std::vector<Ref<EmailData>>& mails);
    void OnEmailUpdate(const Ref<EmailData>& mail);
    void DelEmailByItem(const EventArg& mail);
    void OnDelEmailResponse(const std::string& id);

    void FetchItem(const Ref<EmailData>& mail);
    void QuicklyFetch();      // all of the box that the player looks at
    void FetchItemOfList();   // of those
    void Fetch(const Ref<EmailData>& mail, bool quickly);
    void OnFetchResponse(int code);

    std::vector<Ref<EmailData>> fetchList_;   // for which the lobby hasn't been asked yet
    struct Asked {
        Ref<EmailData> mail;
        std::vector<EmailAttachments> brings;
        bool quickly = false;   // it is deleted once it is empty
    };
    using AskedLetters = std::map<std::string, Asked>;   // by their ids
    AskedLetters asked_;
};
