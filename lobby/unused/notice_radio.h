#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include <optional>

// Not used yet. Lines to scroll across the screen.
struct NoticeRadioItem {
    int id = 0;
    std::string noticeRadioContent;
    HAS_FIELDS;
};

struct NoticeRadioData {
    std::vector<NoticeRadioItem> lsRadioData;
    HAS_FIELDS;
};

struct NoticeRadioDataObject {
    NoticeRadioData staticData;
    HAS_FIELDS;
};

class NoticeRadioMgr : public TDataSingleton<NoticeRadioMgr> {
public:
    const NoticeRadioData* GetNoticeRadio();   // read on first use; null if there is no table

protected:
    void OnUnload() override { data_.reset(); }

private:
    std::optional<NoticeRadioData> data_;
};
