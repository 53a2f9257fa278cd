#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <string>
#include <vector>

namespace GameMsg {
struct QueryServerConfigResponse;
struct NoticeDownloadResponse;
}   // namespace GameMsg

// The lobby's notice board. The server lists its parts when the player enters the lobby. Contents are
// requested when the player opens a part, and are kept on the device. A part counts as unread if its contents
// have changed since.
class NoticeMgr : public TDataSingleton<NoticeMgr>, public IClear {
public:
    struct NoticeItemData {
        int id = 0;
        std::string name, md5;   // md5: of the current contents
        std::string localMD5;    // of the contents on the device
        std::string title, content;
        enum { Text = 1, Image };
        int type = Text;   // for an image, content is its path
        std::string buttonName;
        std::string skipId;   // where the button leads: the number of a screen, or an address
        std::string bucketName;
        bool IsRead() const { return localMD5 == md5; }
    };

    int NoticeCount() const { return int(noticeItem_.size()); }
    const NoticeItemData* Item(int index) const;      // in order of id; null if there is none
    bool IsRedPoint() const { return isRedPoint_; }   // whether a part is unread

    void InitNoticeData(const GameMsg::QueryServerConfigResponse& answer);
    void GetNoticeContentData(const GameMsg::NoticeDownloadResponse& answer);
    void SetNoticeRedPoint();   // checks for unread parts and notifies the screens
    void Clear() override;

protected:
    void OnLoad() override { Clear(); }
    void OnUnload() override { Clear(); }

private:
    std::vector<NoticeItemData> noticeItem_;
    bool isRedPoint_ = false;
};

void RegisterNoticeTasks();   // for guides
