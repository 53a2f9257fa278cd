#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <string>
#include <vector>

namespace GameMsg {
struct QueryServerConfigResponse;
struct NoticeDownloadResponse;
}   // namespace GameMsg

// The lobby's notice board. The server lists its parts when the lobby is entered; the contents come when the
// player opens one, and the device keeps them for him. A part whose contents have changed since is unread.
class NoticeMgr : public TDataSingleton<NoticeMgr>, public IClear {
public:
    struct NoticeItemData {
        int id = 0;
        std::string name, md5;   // of the contents as they are now
        std::string localMD5;    // of those that the device has
        std::string title, content;
        enum { Text = 1, Image };
        int type = Text;   // of an image the content is its path
        std::string buttonName;
        std::string skipId;   // where the button leads: the number of a screen, or an address
        std::string bucketName;
        bool IsRead() const { return localMD5 == md5; }
    };

    int NoticeCount() const { return int(noticeItem_.size()); }
    const NoticeItemData* Item(int index) const;      // by their ids; null: there is none
    bool IsRedPoint() const { return isRedPoint_; }   // some part is unread

    void InitNoticeData(const GameMsg::QueryServerConfigResponse& answer);
    void GetNoticeContentData(const GameMsg::NoticeDownloadResponse& answer);
    void SetNoticeRedPoint();   // looks for unread parts, and tells the screens
    void Clear() override;

protected:
    void OnLoad() override { Clear(); }
    void OnUnload() override { Clear(); }

private:
    std::vector<NoticeItemData> noticeItem_;
    bool isRedPoint_ = false;
};

void RegisterNoticeTasks();   // for guides
