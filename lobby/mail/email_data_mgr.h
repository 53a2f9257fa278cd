#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "lobby/mail/email_data.h"
#include <array>

// The player's letters, in three boxes of a hundred each, the latest first. They stay while he fights.
class EmailDataMgr : public TDataSingleton<EmailDataMgr>, public IClear {
public:
    using Box = std::vector<Ref<EmailData>>;
    static constexpr std::size_t maxPerBox = 100;

    bool StartBusiness = false;   // EmailBusiness hears of new ones

    bool AddEmailData(std::vector<Ref<EmailData>> mails);   // false: some found their box full
    void DelEmailData(const std::string& id);
    // Takes over what a change tells. None: there is no such letter.
    Ref<EmailData> OnEmailUpdate(const EmailData& change);

    // The box that the player looks at.
    void SetCurList(EmailData::Tag box) { curList_ = box; }
    const Box& GetEmailList() const { return boxes_[curList_]; }
    Ref<EmailData> GetEmailByIndex(int index) const;    // none: there are fewer
    bool SetEmailIndexRedPointState(int index) const;   // that one is read

    bool CheckHasNew(EmailData::Tag box) const;   // not read, or with something to take
    bool HasNewEmail() const;
    bool CheckHasAttachments(EmailData::Tag box) const;
    bool HasAttachments() const;
    Box LettersToFetch() const;   // of the current box; where none brings anything, of the others

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::array<Box, 3> boxes_;
    EmailData::Tag curList_ = EmailData::System;
};
