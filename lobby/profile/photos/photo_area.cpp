/*
 * Shows a player's photos in a list and lets the owner of the wall add, enlarge and remove them.
 * paths_ mixes photos from the server, photos still on the device and empty strings for free
 * places, and the keys of thumbs_ mark those on the device. Choosing or taking a photo comes back
 * as an event, changes paths_ and, on the wall, hands the new files to the uploader through the
 * actor's UploadPath. When the lobby has answered, RefreshPhotoWallView leads to SetMainData,
 * which rebuilds the list. UIPhotoArea_1x3 adds the views for the states of a voice actor's
 * approval.
 */
#include "lobby/profile/photos/photo_area.h"
#include "core/app/core_util.h"
#include "core/assets/events.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/friends/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/role/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/events.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"

namespace GameUI {
namespace Event = SocialityEventDefine;

static VoiceActor* LocalActor() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    return player ? &player->VoiceActor : nullptr;
}

// Looks only at the local player's own photos, so it tells server photos from device photos just
// on that player's wall. Without a local player, no path counts as being on the server.
static bool IsOnServer(const std::string& path) {
    const VoiceActor* const actor = LocalActor();
    return actor && actor->IndexPhoto(path) >= 0;
}

void UIPhotoAreaBase::PhotoAreaUIListItemBusiness::OnRefresh() {
    const auto path = Entry(area_.paths_);
    // An empty path stands for a free place, which offers the add button on the player's own wall
    // and shows nothing on another's.
    path_ = path ? *path : "";
    const bool isOwn = area_.IsPlayer(), hasPhoto = !path_.empty();
    loadProgress->SetActive(false);
    bigImage->SetTexture(nullptr);
    addPictureButton->SetActive(isOwn && !hasPhoto);
    showBigButton->SetActive(hasPhoto);
    bigImage->SetActive(hasPhoto);
    if (!hasPhoto) return;
    // A photo on the device is shown from a reduced copy that is made once and kept in thumbs_, so
    // refreshing the row again doesn't load the file again.
    if (isOwn && !IsOnServer(path_)) {
        const Vector2 size = pictureComponent->rectTransform().Size();
        Ref<Texture>& thumb = area_.thumbs_[path_];
        if (!thumb) thumb = ResourcesMgr::Instance().GetNativeThumbTexture(path_, int(size.x), int(size.y));
        bigImage->SetTexture(thumb);
        // OnLoaded reads the proportions from the size of the image, so that has to be the
        // texture's own size by then.
        bigImage->SetNativeSize();
        return OnLoaded();
    }
    loadProgress->SetActive(true);
    bigImage->SetTextureAsync(path_, true, bind<&PhotoAreaUIListItemBusiness::OnLoaded>(this),
                              LoadType::Http);
}

// Fills the place, and keeps the proportions.
void UIPhotoAreaBase::PhotoAreaUIListItemBusiness::OnLoaded() {
    // The shorter side of the photo takes the length of the matching side of the place, and the
    // other side follows in proportion. In a place of 100 x 100, a photo of 400 x 200 becomes 200
    // x 100, and one of 200 x 400 becomes 100 x 200. A size of zero is left alone, as it would
    // lead to a division by zero.
    const Vector2 size = bigImage->UiRect().Size(), place = pictureComponent->rectTransform().Size();
    if (size.x > 0 && size.y > 0)
        bigImage->UiRect().SetSize(size.x > size.y ? Vector2(size.x * place.y / size.y, place.y)
                                                   : Vector2(place.x, size.y * place.x / size.x));
    loadProgress->SetActive(false);
}

void UIPhotoAreaBase::PhotoAreaUIListItemBusiness::OnProgress(const LoadProgressArgs& loading) {
    // The event reaches each row, whichever file is loading, so a row picks out its own by path.
    if (!path_.empty() && loading.key == path_) loadProgress->SetFillAmount(loading.progress);
}

void UIPhotoAreaBase::PhotoAreaUIListItemBusiness::OnAdd() { area_.Add(); }
void UIPhotoAreaBase::PhotoAreaUIListItemBusiness::OnShowBig() { area_.Enlarge(Index()); }

void UIPhotoAreaBase::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
    GameEventManager::Instance().AddEventListener(LevelEventDefine::ELE_IFS_LOAD_PROGRESS,
                                                  bind<&UIPhotoAreaBase::OnProgress>(this));
}

void UIPhotoAreaBase::OnDispose() {
    GameEventManager::Instance().RemoveEventListener(LevelEventDefine::ELE_IFS_LOAD_PROGRESS,
                                                     bind<&UIPhotoAreaBase::OnProgress>(this));
    UIContainer::OnDispose();
}

// Passes the progress on to the rows. An index may have no list item, and such rows are skipped.
void UIPhotoAreaBase::OnProgress(const LoadProgressArgs& loading) {
    for (int i = 0; i < list->Count(); ++i)
        if (const UIListItem* const item = list->GetListItemAtIndex(i))
            if (auto* const photo = dynamic_cast<PhotoAreaUIListItemBusiness*>(item->Business()))
                photo->OnProgress(loading);
}

// The test for an empty uid_ keeps a wall that has no owner yet from counting as the player's own
// while PlayerUid is empty too.
bool UIPhotoAreaBase::IsPlayer() const { return !uid_.empty() && uid_ == SummonerMgr::Instance().PlayerUid; }

std::vector<std::string> UIPhotoAreaBase::Photos() const {
    std::vector<std::string> photos = paths_;
    std::erase(photos, "");
    return photos;
}

bool UIPhotoAreaBase::IsEmpty() const { return Photos().empty(); }

void UIPhotoAreaBase::GeneratePhotos(const std::string& uid) {
    if (uid.empty()) return GameLogging::Error("Can't show photos: no player id");
    uid_ = uid;
    SetMainData();
}

void UIPhotoAreaBase::SetMainData() {
    const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(uid_);
    if (!society) return GameLogging::Error("Can't show the photos of unknown player {0}", uid_);
    society_ = society;
    if (society_->Type != SocietyType::VoiceActor) return;
    VoiceActor& actor = society_->VoiceActor;
    // This must come before the copying below, which takes a path in thumbs_ as a photo that is
    // still to be uploaded. With Photos a, b, k, shown paths a, b, c, d and an UploadPath of c,
    // the thumbnail of c goes and the list becomes a, b, k, d. While an upload is running, nothing
    // is dropped and its photos stay visible.
    if (!actor.IsUploading)   // the uploaded ones are among the photos by now
        for (const std::string& path : std::exchange(actor.UploadPath, {})) RecycleTexture(path);
    std::vector<std::string> photos = actor.Photos;   // plus those added since
    std::ranges::copy_if(paths_, std::back_inserter(photos),
                         [this](const std::string& path) { return thumbs_.contains(path); });
    SetPhotoList(photos);
}

void UIPhotoAreaBase::SetPhotoList(const std::vector<std::string>& serverList) {
    constexpr std::size_t maxPhotos = SocietyMgr::MaxPhotoNum;
    paths_ = serverList;
    // The player's own list is filled up with empty paths to exactly MaxPhotoNum entries, so that
    // each free place gets a row with an add button. The lists of others keep their length.
    if (IsPlayer()) {
        if (paths_.size() > maxPhotos) paths_.clear();
        paths_.resize(maxPhotos);
    }
    allEmptyImage->SetActive(!IsPlayer() && IsEmpty());
    list->Show(paths_);
}

void UIPhotoAreaBase::AddListener() {
    // SetAuthAction calls this each time the approval view is refreshed, so old subscriptions are
    // dropped first; otherwise one event would be handled several times.
    whileChanging_.Clear();
    ListenTo<&UIPhotoAreaBase::OnAlbum>(whileChanging_, this, Event::OpenPhotoAlbum);
    ListenTo<&UIPhotoAreaBase::OnCamera>(whileChanging_, this, Event::OpenTakePhoto);
    ListenTo<&UIPhotoAreaBase::OnDelete>(whileChanging_, this, Event::DeleteSelectedPhoto);
    ListenTo<&UIPhotoAreaBase::SetMainData>(whileChanging_, this, Event::RefreshPhotoWallView);
}

void UIPhotoAreaBase::RemoveListener() {
    // Photos added while an earlier batch was under way were not handed over then, so this is
    // tried once more before the changes end.
    NotifyUploadPath();
    StopChanging();
}

void UIPhotoAreaBase::StopChanging() {
    // Each call below removes one entry, which ends the loop. The key is copied because
    // RecycleTexture takes the entry that owns it out of the map.
    whileChanging_.Clear();
    while (!thumbs_.empty()) RecycleTexture(std::string(thumbs_.begin()->first));
}

void UIPhotoAreaBase::RecycleTexture(const std::string& path) {
    // A path without a thumbnail is ignored, so callers may also pass photos that are on the
    // server.
    if (const auto thumb = thumbs_.extract(path))
        ResourcesMgr::Instance().RecycleNativeTexture(thumb.mapped());
}

void UIPhotoAreaBase::NotifyUploadPath() {
    VoiceActor* const actor = LocalActor();
    // One batch at a time: UploadPath stays filled after the files have been uploaded, until
    // SetMainData has taken it over, and overwriting it earlier would lose track of the thumbnails
    // to recycle.
    if (!IsPlayer() || !actor || actor->IsUploading || !actor->UploadPath.empty()) return;
    actor->UploadPath = Photos();
    // If nothing remains, the event is still raised, but UploadPhotoWall returns at once on an
    // empty list.
    std::erase_if(actor->UploadPath, IsOnServer);
    Raise(Event::PersonalPhotoWallUpload);
}

void UIPhotoAreaBase::Add() {
    const VoiceActor* const actor = LocalActor();
    if (!IsPlayer() || !actor) return;
    if (actor->IsUploading) return Window::Hint("VaApprove_Uploading");
    SocietyMgr::Instance().PhotoWallList = Photos();
    // Leaves just the photos that are on the device. OnAlbum treats the answer as the whole new
    // selection of these, not as an addition.
    std::erase_if(SocietyMgr::Instance().PhotoWallList, IsOnServer);
    Core()->UI().Show("LobbyChosePhotoPanel", {photoPurpose = purpose_});
}

void UIPhotoAreaBase::Enlarge(int index) {
    CheckPictureData pictures;
    pictures.Uid = uid_;
    // The row's index also fits Photos(), which leaves out the free places, because those are kept
    // at the end of paths_.
    pictures.SelectIndex = index;
    pictures.Type = IsPlayer() ? CheckPictureData::Own_PhotoWall : CheckPictureData::Other_PhotoWall;
    pictures.PathList = Photos();
    Core()->UI().Show("LobbyNpCheckPicturePanel", {viewedPictures = pictures});
}

void UIPhotoAreaBase::OnAlbum(const MultiPathArgs& selection) {
    if (selection.code != 0)
        return GameLogging::Error("Can't get a photo from the device's album: {0}", selection.code);
    // The selection replaces the device photos chosen before. With a, b on the server, c, d chosen
    // earlier and d, e selected now, the thumbnail of c is recycled and the wall shows a, b, d, e.
    for (const std::string& path : Photos())
        if (!IsOnServer(path) && !std::ranges::count(selection.paths, path)) RecycleTexture(path);
    std::vector<std::string> photos;
    // A form starts from the selection alone, and leaves the uploading to whoever sends the form.
    if (purpose_ == ChooseType::PhotoWall && LocalActor()) photos = LocalActor()->Photos;
    photos.insert(photos.end(), selection.paths.begin(), selection.paths.end());
    SetPhotoList(photos);
    if (purpose_ == ChooseType::PhotoWall) NotifyUploadPath();
}

void UIPhotoAreaBase::OnCamera(const SinglePathArgs& photo) {
    if (photo.code != 0)
        return GameLogging::Error("Can't get a photo from the device's camera: {0}", photo.code);
    const auto free = std::ranges::find(paths_, "");
    // Without a free place the photo is ignored, which keeps the list at its fixed length.
    if (free == paths_.end()) return;
    *free = photo.path;
    list->RefreshAll();
    if (purpose_ == ChooseType::PhotoWall) NotifyUploadPath();
}

void UIPhotoAreaBase::OnDelete(const std::string& path) {
    if (path.empty()) return;
    // Files handed to the uploader can't be withdrawn, so they stay until the wall has been
    // refreshed after the upload.
    if (LocalActor() && std::ranges::count(LocalActor()->UploadPath, path))
        return Window::Hint("VaApprove_Uploading");
    // Only a photo on the server needs a request; for one on the device, IndexPhoto is negative
    // and the photo is just taken off the list. If the request can't be made, the wall stays as it
    // is.
    if (const int place = LocalActor() ? LocalActor()->IndexPhoto(path) : -1; place >= 0) {
        using Request = GameMsg::HandlePhotoWallRequest;
        if (!AskLobby<&Request::Type, &Request::DelPos>(PhotoWallAction::Remove, {place})) return;
        // The answer names places, not paths, so OnHandlePhotoWallCallback looks the path up here.
        SocietyMgr::Instance().PhotoWallDic = {{place, path}};   // the previous removal has been answered
    }
    const std::string removed = path;   // a copy, as the event's text may belong to the list
    const auto shown = std::ranges::find(paths_, removed);
    if (shown == paths_.end()) return;
    RecycleTexture(removed);
    // Later photos move up and a free place is added at the end: a, b and two free places become b
    // and three free places when a is removed.
    paths_.erase(shown);
    paths_.emplace_back();
    list->RefreshAll();
    Raise(Event::RefreshBigPhotoView, removed);
}

void UIPhotoForm::Begin() {
    // Makes IsPlayer true, so that SetPhotoList offers free places. It has to be set before that
    // call.
    uid_ = SummonerMgr::Instance().PlayerUid;
    purpose_ = ChooseType::Approve;
    SetPhotoList({});
    AddListener();
}

Ref<UIPhotoArea_1x3> UIPhotoArea_1x3::Create() {
    // The result is null if the template yields a component of another type.
    return dynamic_cast<UIPhotoArea_1x3*>(CreateUIComponent(UIPath).get());
}

void UIPhotoArea_1x3::OnShow() {
    UIPhotoAreaBase::OnShow();
    ListenTo<&UIPhotoArea_1x3::SetAuthAction>(listening_, this, Event::RefreshAuthView);
    ListenTo<&UIPhotoArea_1x3::RefreshVaFans>(listening_, this, Event::RefreshFocusCountView,
                                              Event::RefreshSelfFocusCountView);
}

void UIPhotoArea_1x3::OnHide() {
    listening_.Clear();
    // Hiding the wall is what hands over photos not yet uploaded.
    RemoveListener();
    UIPhotoAreaBase::OnHide();
}

void UIPhotoArea_1x3::GeneratePhotos(const std::string& uid) {
    UIPhotoAreaBase::GeneratePhotos(uid);
    SetAuthAction();
}

void UIPhotoArea_1x3::SetAuthAction() {
    const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(uid_);
    if (!society) return;
    society_ = society;
    RefreshVaFans();
    const bool isOwn = IsPlayer();
    const auto show = [&](const Ctl<UIComponent>& view) {
        // Compares addresses, so exactly the view passed in is visible and the other two are
        // hidden.
        for (const auto* const each : {&authZero, &authOne, &authTen}) (*each)->SetActive(each == &view);
        normalPlayer->SetActive(isOwn);
        normalOther->SetActive(!isOwn);
    };
    switch (society_->Type) {
    case SocietyType::VoiceActor: {
        const VoiceActor& actor = society_->VoiceActor;
        show(authTen);
        popularityText->SetText(LocalText("Nameplate_Popularity", actor.Popularity));
        playVoice->SetVoiceInfo(int(actor.Voice.Length), actor.Voice.Path, UIPlayVoice::voiceType);
        if (!isOwn) return;
        AddListener();
        // GeneratePhotos has loaded the photos already, but after RefreshAuthView the player may
        // have only just become a voice actor, and the list was not filled before that.
        return SetMainData();
    }
    case SocietyType::Verifying: {
        // Others can't see that an approval is pending; they get the same view as for an ordinary
        // player.
        if (!isOwn) return show(authZero);
        show(authOne);
        const DateTime requestDate = LobbyTimerFormat::StampToDateTime(society_->AuthTime);
        dateTimeText->SetText(LocalText("VaApprove_ApproveDateTime", requestDate.Year(), requestDate.Month(),
                                        requestDate.Day()));
        return RemoveListener();
    }
    case SocietyType::Normal:
        show(authZero);
        if (!isOwn) return;
        RemoveListener();
        levelLimitText->SetActive(society_->Level() < VoiceActor::minLevel);
        levelLimitText->SetText(LocalText("VaApprove_LevelLimit", society_->Level()));
        return;
    default: return;
    }
}

void UIPhotoArea_1x3::RefreshVaFans() {
    if (!society_) return;
    const VoiceActor& actor = society_->VoiceActor;
    focusButton->SetActive(society_->Type == SocietyType::VoiceActor);
    focusSelectedImage->SetActive(actor.Focus);
    // Can't be pressed on the player's own wall, nor once the actor is followed.
    focusButton->SetInteractable(!actor.Focus && !IsPlayer());
    vaFansNumText->SetText(LocalText("VoiceActorFocusNumDes", actor.FocusCount));
}

void UIPhotoArea_1x3::OnApproveBtnClick() {
    if (!society_) return;
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (society_->Level() < VoiceActor::minLevel) return Window::Hint("VaApprove_InsufficientLevel", 2);
    // While an earlier application is being uploaded, its data is still in VaApprove, so no second
    // form is opened.
    if (player && player->VaApprove.IsUploading) return Window::Hint("VaApprove_Uploading", 2);
    Core()->UI().Show("LobbyVaApprovePanel");
}

void UIPhotoArea_1x3::OnFocusBtnClick() {
    // Only asks. The button and the number change in RefreshVaFans when one of the focus events
    // arrives.
    if (society_) Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, society_->Uid);
}
}   // namespace GameUI
