#include "lobby/friends/friend_model.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/chat.h"

Ref<Object> FriendModel::curData() const {
    return Ports::PrivateChatDataMgr::GetChatData(CurSelectUid.Value());
}
Ref<Object> FriendModel::GetDataBy(int index) const {
    return Ports::PrivateChatDataMgr::GetDataByIndex(CurSelectUid.Value(), index);
}
bool FriendModel::IsOutLine() const {
    const Ref<Summoner> selected = SummonerMgr::Instance().GetSummoner(CurSelectUid.Value());
    return selected && selected->SummonerState == SummonerState::OutLine;
}
bool FriendModel::RefreshUnreadMsgNum() {
    const int before = CurUnreadMsgNum.Value();
    CurUnreadMsgNum.SetValue(Ports::PrivateChatDataMgr::GetCurrentFriendUnreadNum(CurSelectUid.Value()));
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
