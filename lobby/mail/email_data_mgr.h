#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/mail/email_data.h"
#include <array>

// The player's letters, in three boxes of up to a hundred each, latest first. They are kept during battles.
class EmailDataMgr : public TDataSingleton<EmailDataMgr>, public IClear {
public:
    using Box = std::vector<Ref<EmailData>>;
    static constexpr std::size_t maxPerBox = 100;

    bool StartBusiness = false;   // EmailBusiness handles new letters

    bool AddEmailData(std::vector<Ref<EmailData>> mails);   // false if a box was too full for some
    void DelEmailData(const std::string& id);
    // Applies an update. Null if there is no such letter.
    Ref<EmailData> OnEmailUpdate(const EmailData& change);

    // The box that is open on the screen.
    void SetCurList(EmailData::Tag box) { curList_ = box; }
    const Box& GetEmailList() const { return boxes_[int(curList_)]; }
    Ref<EmailData> GetEmailByIndex(int index) const;    // null if there are fewer
    bool SetEmailIndexRedPointState(int index) const;   // whether that letter has been read

    bool CheckHasNew(EmailData::Tag box) const;   // unread letters, or attachments
    bool HasNewEmail() const;
    bool CheckHasAttachments(EmailData::Tag box) const;
    bool HasAttachments() const;
    Box LettersToFetch() const;   // from the open box, or from the others if it has no attachments

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::array<Box, 3> boxes_;
    EmailData::Tag curList_ = EmailData::System;
};
