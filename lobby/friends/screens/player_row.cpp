/*
 * Draws portraits, frames and text colours for rows that show changing players, and handles their
 * nameplate and deletion requests. A portrait given by id is turned into a path and then takes the
 * same way as a photo, through a HeadPicture attached to the image. That tool lays a faceless
 * portrait over the image as an override sprite and removes it once the real one has loaded.
 */
#include "lobby/friends/screens/player_row.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/profile/heads.h"
#include "lobby/rooms/events.h"

namespace GameUI {
namespace {
// Shows portraits of changing players in one image. While a photo is loading, or if that fails, a faceless
// portrait is shown instead of the previous player's.
class HeadPicture final : public UIToolComponent {
public:
    void Show(const std::string& path) {
        // The stored path is empty as an optional at first, which differs from any string, even
        // "". The first call therefore sets the faceless portrait too. Showing the same path again
        // skips this block, so a loaded portrait doesn't flicker.
        if (std::exchange(path_, path) != path) {
            // Stops the load for the previous player first. Otherwise it could finish late and put
            // the wrong face in this row.
            Image().StopAsyncLoad();
            Image().SetSprite(nullptr);
            Image().SetOverrideSprite(
                ResourcesMgr::Instance().Share<Sprite>("Assets/EditorResources/ui/person.png"));
        }
        Image().SetSpriteAsync(path, false, bind<&HeadPicture::OnLoaded>(this), LoadType::Http);
    }

private:
    // The cast holds because ShowHead, the one place that adds this tool, takes a UIImage.
    UIImage& Image() const { return static_cast<UIImage&>(*GetUiComponent()); }

    void OnLoaded(const Ref<Sprite>& head) {
        // A failed load gives null, and the faceless portrait stays.
        if (head) Image().SetOverrideSprite(nullptr);
    }

    std::optional<std::string> path_;
};
}   // namespace

void PlayerRow::ShowHead(UIImage& head, const std::string& path) {
    // An image gets its tool on first use and keeps it. A new tool per call would forget the path
    // and reset the portrait each time.
    auto* const picture = head.GetTool<HeadPicture>();
    (picture ? *picture : head.AddTool<HeadPicture>()).Show(path);
}

void PlayerRow::ShowHead(UIImage& head, int headId) {
    const UserHeadData* const data = UserHeadDataMgr::Instance().GetUserHeadData(headId);
    ShowHead(head, data ? data->headPath : "");   // computer players have none
}

void PlayerRow::ShowHeadBox(UIImage& frame, int headBoxId) {
    const UserHeadBoxData* const data = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(headBoxId);
    // The frame is switched off for an id without an entry, and on again when the row is used for
    // a player who has one.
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

// The player and its SummonerInfo must not be null, since the name is read at once. The callback
// holds its own reference, so the player stays alive while the window is open, even if the row is
// gone.
void PlayerRow::ConfirmDelete(const Ref<Summoner>& player) {
    Window::Confirm(LocalText("Friend.Dele", player->SummonerInfo->Name),
                    {.title = "Message.Title", .okCallback = [player](bool yes) {
                         if (!yes) return;
                         // Checked when the answer comes and not when the window opens, because
                         // the friendship may have ended in between. In that case there is nothing
                         // to delete, and the player gets a hint.
                         if (player->IsFriend)
                             FriendRequests::Delete(player->InstanceID());
                         else
                             Window::Hint("Friend.Delete");
                     }});
}
}   // namespace GameUI
