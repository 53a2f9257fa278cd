/*
 * Shows another player's nameplate, with or without a wall of photos, and lets photos be viewed,
 * deleted, reported or picked from camera and album. The nameplate page completes an arriving
 * profile with the team and punishment its opener passed, then raises the event that shows it. The
 * viewer works on its own list of paths: deleting raises an event, and the list shrinks when the
 * deletion is announced. Native textures are kept by path until the viewer hides.
 */
#include "lobby/profile/photos/np_check_panels.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_requests.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;
namespace Event = SocialityEventDefine;

// ---- Another player's nameplate

void NpCheckPage::OnInit(UIPanel& panel) {
    nameplate_ = UINamePlate::Create();
    if (nameplate_) panel.AddChild(nameplate_.get(), "NamePlateArea");
}

void NpCheckPage::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(nameplate_, {})); }

void NpCheckPage::OnShow() {
    uid_ = GetIntentValue(passedUid_);
    if (uid_.empty()) return GameLogging::Error("Can't show a nameplate: no player id");
    // If the nameplate can't be filled, the listeners below aren't registered either.
    if (!nameplate_ || !CardLines::ShowOther(*nameplate_, uid_)) return;
    const auto punishment = GetIntentValue(playerPunishment);
    CardLines::ShowPunishment(*nameplate_, punishment);
    CardLines::ShowTeam(*nameplate_, GetIntentValue(playerTeam));
    ShowButtons();
    Listen<&NpCheckPage::ShowButtons>(LobbyEvent::FRIEND_ADD_SUCCESS);
    Listen<&NpCheckPage::CloseUI>(Event::DeleteFriendSuccToCloseNp);
    Listen<&NpCheckPage::OnProfile>(LobbyEvent::LOBBY_USER_SEARCH_DONE);
}

void NpCheckPage::ShowButtons() { addFriendButton->SetActive(!SummonerMgr::Instance().ContainsFriend(uid_)); }

void NpCheckPage::OnAddFriend() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().GetSociety(uid_);
    if (!player) return;
    if (SummonerMgr::Instance().ContainsFriend(uid_)) {   // became a friend meanwhile
        Window::Hint("Msg_AlreadyBeFriend");
        return ShowButtons();
    }
    Core()->UI().Show("LobbyFriendTipInfoPanel", {recipientName = player->Name(), recipientUid = uid_});
}

void NpCheckPage::OnDetail() {
    if (!uid_.empty()) FriendRequests::ObserveUserInfo(uid_);
}

void NpCheckPage::OnProfile(UserBaseInfoData& profile) {
    // The search event can bring the profile of a player other than the one shown here.
    if (profile.uid != uid_) return;
    // With a punishType of 0 the profile keeps its own punishData, while the team is replaced in
    // either case.
    if (const auto punishment = GetIntentValue(playerPunishment); punishment.punishType)
        profile.punishData = punishment;
    profile.TeamData = GetIntentValue(playerTeam);
    // Set before the event, as its handler opens the profile panel.
    ObserveUserInfoMgr::Instance().showType = ShowUserInfoType::Other;
    Raise(LobbyEvent::LOBBY_ObserveShowUserInfoPanel, &profile);
}

// ---- Walls of photos

static Ref<UIPhotoArea_1x3> AddWall(UIPanel& panel) {
    const Ref<UIPhotoArea_1x3> wall = UIPhotoArea_1x3::Create();
    if (wall) panel.AddChild(wall.get(), "WallArea");
    return wall;
}

void LobbyNpPictureWallPanel_Other::OnInit(UIPanel& panel) {
    NpCheckPage::OnInit(panel);
    wall_ = AddWall(panel);
}

void LobbyNpPictureWallPanel_Other::OnShow() {
    NpCheckPage::OnShow();
    // The base has just set uid_, which the wall needs.
    if (wall_ && SocietyMgr::Instance().GetSociety(uid_)) wall_->GeneratePhotos(uid_);
}

void LobbyNpPictureWallPanel_Other::OnDeinit() {
    UIComponent::RecycleUIComponent(std::exchange(wall_, {}));
    NpCheckPage::OnDeinit();
}

// ---- Viewing photos one by one

void LobbyNpCheckPicturePanel::OnShow() {
    pictures_ = GetIntentValue(viewedPictures);
    const bool others = pictures_.Type == CheckPictureData::Other_PhotoWall;
    deleteButton->SetActive(!others);
    reportButton->SetActive(others);
    picturePageList->Show(pictures_.PathList);
    Listen<&This::OnDeleted>(Event::RefreshBigPhotoView);
    Core()->Timer().AddTimer(50, whileShown.bind<&This::OnFirst>(this));   // when the pages are laid out
    ShowArrows();
}

void LobbyNpCheckPicturePanel::OnHide() {
    // Gives back the textures that the pages cached and empties the cache, so the next showing
    // starts afresh.
    for (const auto& [path, texture] : std::exchange(textures_, {}))
        ResourcesMgr::Instance().RecycleNativeTexture(texture);
}

void LobbyNpCheckPicturePanel::OnUpdate() {
    if (UIPage->isScrolling()) ShowArrows();
}

void LobbyNpCheckPicturePanel::Turn(int page) {
    // A page out of range leaves the view where it is.
    if (page >= 0 && page < int(pictures_.PathList.size())) UIPage->SetToPageNum(page);
    ShowArrows();
}

void LobbyNpCheckPicturePanel::ShowArrows() {
    // With three photos, page 0 has just the right arrow, page 1 both and page 2 just the left. An
    // empty list has neither.
    const int page = UIPage->CurrentPage(), count = int(pictures_.PathList.size());
    leftButton->SetActive(count > 1 && page > 0);
    rightButton->SetActive(page + 1 < count);
}

std::string LobbyNpCheckPicturePanel::Current() const {
    // A single photo is taken as page 0 whatever the view reports. A negative page turns into a
    // huge unsigned number, fails the range check and gives an empty path.
    const auto page = std::size_t(pictures_.PathList.size() == 1 ? 0 : UIPage->CurrentPage());
    return page < pictures_.PathList.size() ? pictures_.PathList[page] : "";
}

void LobbyNpCheckPicturePanel::OnDelete() {
    const std::string path = Current();
    if (path.empty()) return GameLogging::Error("Can't delete a photo: none selected");
    Raise(Event::DeleteSelectedPhoto, path);
}

void LobbyNpCheckPicturePanel::OnDeleted(const std::string& path) {
    if (!std::erase(pictures_.PathList, path)) return;
    if (pictures_.PathList.empty()) return CloseUI();
    picturePageList->Show(pictures_.PathList);
    // If the last of three photos was deleted while page 2 was shown, min(2, 1) turns to page 1.
    Turn(std::min(UIPage->CurrentPage(), int(pictures_.PathList.size()) - 1));
}

void LobbyNpCheckPicturePanel::OnReport() {
    const std::string path = Current();
    const char* const fault = pictures_.Uid.empty() ? "Can't report a photo: no player id"
                              : pictures_.Uid == SocietyMgr::Instance().PlayerId
                                  ? "Can't report the player's own photo"
                              : path.empty() ? "Can't report a photo: none selected"
                                             : nullptr;
    if (fault) return GameLogging::Error(fault);
    AskLobbyInTurn<&GameMsg::ReportPhotoWallPhotoRequest::TargetId,
                   &GameMsg::ReportPhotoWallPhotoRequest::BigUrl>(pictures_.Uid, path);
}

void LobbyNpCheckPicturePanel::PicPageListUIListItemBusiness::OnRefresh() {
    const auto path = Entry(panel.pictures_.PathList);
    if (!path) return;
    // The lookup inserts an empty entry, which is erased if no native texture is found, so the
    // cache holds loaded textures alone. The path is then loaded over HTTP, with Fit as the
    // callback.
    Ref<Texture>& texture = panel.textures_[*path];
    if (!texture) texture = ResourcesMgr::Instance().GetNativeTexture(*path);
    if (!texture) {
        panel.textures_.erase(*path);
        photoImage->SetTextureAsync(*path, true, bind<&PicPageListUIListItemBusiness::Fit>(this),
                                    LoadType::Http);
        return;
    }
    photoImage->SetTexture(texture);
    photoImage->SetNativeSize();
    Fit();
}

void LobbyNpCheckPicturePanel::PicPageListUIListItemBusiness::Fit() {
    const Vector2 size = photoImage->UiRect().Size(),
                  room = panel.UIPage->rectTransform().Size() - Vector2(40, 30);
    // Keeps the proportions: in a room of 1000 by 600, a picture of 2000 by 600 is scaled by
    // min(0.5, 1) to 1000 by 300. Smaller ones are enlarged. An empty size is skipped, as it would
    // divide by zero.
    if (size.x > 0 && size.y > 0)
        photoImage->UiRect().SetSize(size * std::min(room.x / size.x, room.y / size.y));
}

// ---- From the camera or the album

void LobbySendPhotoPanel::OnCamera() {
    // The clipping panel is shown before the camera opens, so it is there when the photo arrives.
    Core()->UI().Show("LobbyCustomHeadClipPanel");
    AnySDK::Instance().OpenTakePhoto();
}

void LobbySendPhotoPanel::OnAlbum() {
    Core()->UI().Show("LobbyCustomHeadClipPanel");
    AnySDK::Instance().OpenPhotoAlbum(1, {});
}

void LobbyChosePhotoPanel::OnCamera() {
    CloseUI();
    AnySDK::Instance().OpenTakePhoto();
}

void LobbyChosePhotoPanel::OnAlbum() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    const bool isPhotoWall = GetIntentValue(photoPurpose) == ChooseType::PhotoWall;
    // Photos already on the wall reduce how many can be picked: with 2 there, MaxPhotoNum - 2. For
    // another purpose the full MaxPhotoNum is offered.
    const int photoCount = isPhotoWall && player ? int(player->VoiceActor.Photos.size()) : 0;
    AnySDK::Instance().OpenPhotoAlbum(SocietyMgr::MaxPhotoNum - photoCount,
                                      SocietyMgr::Instance().PhotoWallList);
    CloseUI();
}
