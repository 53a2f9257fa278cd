#include "lobby/friends/friend_model.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/friends/ports.h"
#include "lobby/players/summoner_mgr.h"

using FriendPorts::PrivateChatDataMgr;

Ref<Object> FriendModel::curData() const { return PrivateChatDataMgr::GetChatData(CurSelectUid.Value()); }
Ref<Object> FriendModel::GetDataBy(int index) const {
    return PrivateChatDataMgr::GetDataByIndex(CurSelectUid.Value(), index);
}
bool FriendModel::IsOutLine() const {
    const Ref<Summoner> selected = SummonerMgr::Instance().GetSummoner(CurSelectUid.Value());
    return selected && selected->SummonerState == SummonerState::OutLine;
}
bool FriendModel::RefreshUnreadMsgNum() {
    const int before = CurUnreadMsgNum.Value();
    CurUnreadMsgNum.SetValue(PrivateChatDataMgr::GetCurrentFriendUnreadNum(CurSelectUid.Value()));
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
