/*
 * Keeps the letters in one list per tag, with the front of a list as its top row. Incoming letters
 * are sorted, filtered and put at the front, while updates change the stored letter in place, so
 * whoever holds the same Ref sees the change. Questions about one box look it up by tag, and those
 * about the whole mailbox ask the same for each entry of allBoxes.
 */
#include "lobby/mail/email_data_mgr.h"

static constexpr EmailData::Tag allBoxes[] = {EmailData::System, EmailData::Legion, EmailData::BattleTeam};

// The result refers to the caller's id, so the id must outlive it.
static auto WithId(const std::string& id) {
    return [&](const Ref<EmailData>& mail) { return mail->id == id; };
}

bool EmailDataMgr::AddEmailData(std::vector<Ref<EmailData>> mails) {
    // Oldest first, because each letter goes in at the front: times 2, 3, 1 end up as 3, 2, 1. The
    // order holds within one call only.
    std::ranges::stable_sort(mails, {}, [](const auto& mail) { return mail->sendTime; });
    bool allFit = true;
    for (const Ref<EmailData>& mail : mails) {
        // A tag without a box would index past boxes_. Such a letter is dropped, and the result
        // stays true.
        if (std::ranges::count(allBoxes, mail->tag) == 0) continue;
        Box& box = boxes_[int(mail->tag)];
        // Erasing before the size check lets a letter that is sent again replace its old copy even
        // in a full box.
        std::erase_if(box, WithId(mail->id));
        if (box.size() < maxPerBox)
            box.insert(box.begin(), mail);
        else
            allFit = false;
    }
    return allFit;
}

void EmailDataMgr::DelEmailData(const std::string& id) {
    for (Box& box : boxes_) std::erase_if(box, WithId(id));
}

Ref<EmailData> EmailDataMgr::OnEmailUpdate(const EmailData& change) {
    for (const Box& box : boxes_) {
        const auto found = std::ranges::find_if(box, WithId(change.id));
        if (found == box.end()) continue;
        // A value of 0 or -1 changes nothing, so a read letter can't become unread again.
        if (change.read >= 1) (*found)->read = change.read;
        // An empty list takes the attachments away, while no list keeps them.
        if (change.attachments) (*found)->attachments = change.attachments;
        return *found;
    }
    return nullptr;
}

Ref<EmailData> EmailDataMgr::GetEmailByIndex(int index) const {
    const Box& box = GetEmailList();
    return index >= 0 && index < int(box.size()) ? box[index] : nullptr;
}

bool EmailDataMgr::SetEmailIndexRedPointState(int index) const {
    const Ref<EmailData> mail = GetEmailByIndex(index);
    return mail && mail->read == 1;
}

bool EmailDataMgr::CheckHasNew(EmailData::Tag box) const {
    return std::ranges::any_of(boxes_[int(box)],
                               [](const auto& mail) { return mail->read == 0 || mail->HasAttachments(); });
}

bool EmailDataMgr::HasNewEmail() const {
    return std::ranges::any_of(allBoxes, [this](auto box) { return CheckHasNew(box); });
}

bool EmailDataMgr::CheckHasAttachments(EmailData::Tag box) const {
    return std::ranges::any_of(boxes_[int(box)], [](const auto& mail) { return mail->HasAttachments(); });
}

bool EmailDataMgr::HasAttachments() const {
    return std::ranges::any_of(allBoxes, [this](auto box) { return CheckHasAttachments(box); });
}

EmailDataMgr::Box EmailDataMgr::LettersToFetch() const {
    // Both results may include letters without attachments, so the caller still has to check each
    // one.
    if (CheckHasAttachments(curList_)) return GetEmailList();
    Box all;
    for (const Box& box : boxes_) all.insert(all.end(), box.begin(), box.end());
    return all;
}

void EmailDataMgr::Clear() {
    for (Box& box : boxes_) box.clear();
}
