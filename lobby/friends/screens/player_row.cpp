#include "lobby/friends/screens/player_row.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/profile/heads.h"
#include "lobby/rooms/events.h"

namespace GameUI {
void PlayerRow::ShowHead(UIImage& head, int headId) {
    UserHeadDataMgr& heads = UserHeadDataMgr::Instance();
    const UserHeadData* data = heads.GetUserHeadData(headId);
    if (!data) data = heads.GetUserHeadData(1);   // rather than that of who was in this row before
    if (data) head.SetSpriteAsync(data->headPath, LoadType::Http);
}
void PlayerRow::ShowHeadBox(UIImage& frame, int headBoxId) {
    const UserHeadBoxData* const data = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(headBoxId);
    frame.SetActive(data != nullptr);
    if (data) frame.SetSpriteAsync(data->headBoxPath);
}
void PlayerRow::SetGray(UIText& text, bool gray) {
    constexpr Color quiet{0.5f, 0.5f, 0.5f, 1};
    text.SetColor(gray ? quiet : Color{1, 1, 1, 1});
}

void PlayerRow::ShowNameplate(const std::string& uid) {
    Raise(SocialityEventDefine::ObserverNpInfoRequest, uid);
}
void PlayerRow::ConfirmDelete(const Ref<Summoner>& known) {
    Window::Confirm(LocalText("Friend.Dele", known->SummonerInfo->Name),
                    {.title = "Message.Title", .okCallback = [known](bool yes) {
                         if (!yes) return;
                         known->IsFriend ? FriendRequests::Delete(known->InstanceID())
                                         : Window::Hint("Friend.Delete");
                     }});
}
}   // namespace GameUI
