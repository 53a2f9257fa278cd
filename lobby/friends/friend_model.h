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

// How the button is held with which a friend is sent a spoken message.
enum class QJTalkType : int { NONE, FINGER_DOWN, FINGER_DRAG, TALK_TOO_SHORT, TALK_TOO_LONG };

// The friend with whom the player chats, for all screens that show friends.
class FriendModel : public GameData::BaseModel {
public:
    TSimpleNotifier<std::string> CurSelectUid;   // empty: with nobody
    TSimpleNotifier<bool> BannedBtnActive;       // the player may not chat
    TSimpleNotifier<int> CurUnreadMsgNum;        // from that friend
    TSimpleNotifier<bool> Refresh;               // changes whenever the screens are to be drawn anew
    TSimpleNotifierEnum<QJTalkType> qjTalkType;
    Weak<GameUI::UIScroll> chatScroll;   // of the messages, while that screen is there

    FriendChatData* curData() const;        // what was said between the two; null: nothing
    ChatData* GetDataBy(int index) const;   // a message of that
    bool IsOutLine() const;                 // that friend isn't here
    bool RefreshUnreadMsgNum();             // whether it has changed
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
