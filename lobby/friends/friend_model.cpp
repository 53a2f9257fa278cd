/*
 * Looks up the chat and the state of the selected friend by CurSelectUid at the time of the call,
 * so a new selection takes effect at once. The unread number is a stored copy that
 * RefreshUnreadMsgNum must renew.
 */
#include "lobby/friends/friend_model.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/chat/private_chat.h"
#include "lobby/players/summoner_mgr.h"

FriendChatData* FriendModel::curData() const {
    return PrivateChatDataMgr::Instance().GetChatData(CurSelectUid.Value());
}

ChatData* FriendModel::GetDataBy(int index) const {
    FriendChatData* const chat = curData();
    return chat ? chat->GetDataByIndex(index) : nullptr;
}

bool FriendModel::IsOutLine() const {
    const Ref<Summoner> selected = SummonerMgr::Instance().GetSummoner(CurSelectUid.Value());
    // A player without a record counts as not offline.
    return selected && selected->SummonerState == SummonerState::OutLine;
}

bool FriendModel::RefreshUnreadMsgNum() {
    // Read first, as SetValue overwrites it: 2 before and 5 now gives true, 5 and 5 gives false.
    const int before = CurUnreadMsgNum.Value();
    CurUnreadMsgNum.SetValue(PrivateChatDataMgr::Instance().GetCurrentFriendUnreadNum(CurSelectUid.Value()));
    return CurUnreadMsgNum.Value() != before;
}

void FriendModel::ClearSelect() {
    CurSelectUid.SetValue("");
    CurUnreadMsgNum.SetValue(0);
}

void FriendModel::Clear() {
    ClearSelect();
    BannedBtnActive.SetValue(false);
    Refresh.SetValue(false);
    qjTalkType.SetValue(QJTalkType::NONE);
    BaseModel::Clear();
}
