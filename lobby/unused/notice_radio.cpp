/*
 * Loads the table of scrolling lines on demand and keeps it until the manager unloads.
 */
#include "lobby/unused/notice_radio.h"
#include "core/assets/resources_mgr.h"

FIELDS(NoticeRadioItem, FIELD(id), FIELD(noticeRadioContent))
FIELDS(NoticeRadioData, FIELD(lsRadioData))
FIELDS(NoticeRadioDataObject, FIELD(staticData))

const NoticeRadioData* NoticeRadioMgr::GetNoticeRadio() {
    // A failed load leaves data_ empty, so the next call tries again.
    if (!data_)
        if (auto table = ResourcesMgr::Instance().GetRes<NoticeRadioDataObject>(
                "Assets/EditorResources/configs/Item/NoticeRadio/item"))
            data_ = std::move(table->staticData);
    return data_ ? &*data_ : nullptr;
}
