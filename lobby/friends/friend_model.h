#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/panels/base_model.h"

struct ChatData;
class FriendChatData;
namespace GameUI {
class UIScroll;
}

// State of the button that records voice messages to friends.
enum class QJTalkType : int { NONE, FINGER_DOWN, FINGER_DRAG, TALK_TOO_SHORT, TALK_TOO_LONG };

// The friend that the player chats with, shared by all screens that show friends.
class FriendModel : public GameData::BaseModel {
public:
    TSimpleNotifier<std::string> CurSelectUid;   // empty: nobody
    TSimpleNotifier<bool> BannedBtnActive;       // the player is banned from chatting
    TSimpleNotifier<int> CurUnreadMsgNum;        // from that friend
    TSimpleNotifier<bool> Refresh;               // toggled whenever the screens must be redrawn
    TSimpleNotifierEnum<QJTalkType> qjTalkType;
    Weak<GameUI::UIScroll> chatScroll;   // scroll view of the messages, while its screen exists

    FriendChatData* curData() const;        // the chat with that friend; null if there is none
    ChatData* GetDataBy(int index) const;   // a message in that chat
    bool IsOutLine() const;                 // whether that friend is offline
    bool RefreshUnreadMsgNum();             // returns whether it has changed
    void OnRefresh() { Refresh.SetValue(!Refresh.Value()); }
    void ClearSelect();
    void Clear() override;
};

class LobbyFriendDataMgr : public TDataSingleton<LobbyFriendDataMgr>, public IClear {
public:
    const Ref<FriendModel> friendModel = make<FriendModel>();
    void Clear() override { friendModel->Clear(); }

protected:
    void OnUnload() override { Clear(); }
};

inline FriendModel& LobbyFriendModel() { return *LobbyFriendDataMgr::Instance().friendModel; }
