/*
 * Runs the windows in which the player picks portraits, photos, interests and emblems, and the one
 * that describes locked things. Panels with lists hand them to CustomManager::CreateView, and the
 * rows here read the kind's sortList and pass taps to Choose. A photo goes from the album's
 * selection to the tailor, is saved as a PNG and uploaded, and its key is then sent to the lobby.
 * The description panel works from the data that its opener put in the intent.
 */
#include "lobby/profile/nameplate/custom_panels.h"
#include "core/assets/resources_mgr.h"
#include "core/events/game_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate/custom_kinds.h"
#include "lobby/profile/nameplate/custom_tables.h"
#include "lobby/profile/society.h"
#include "lobby/windows/rule_data.h"
#include "native/packages/file_manager.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;

// ---- The frame around the pages

void LobbyCustomPanel::OnInit(UIPanel&) {
    using enum RedPointType;
    for (const RedPointType point : {CustomNpBoxRedPoint, CustomNpWindowHeadRedPoint, CustomNpHeadBoxRedPoint,
                                     CustomNpDecorationRedPoint})
        RedPointMgr::Instance().SetInitSourceRedData(point, RedPointInitStateSource::BusinessServer);
}

void LobbyCustomPanel::OnShow() {
    Listen<&LobbyCustomPanel::ShowRedPoints>(LobbyEvent::REFRESH_CUSTOM_REDPOS);
    // The event reports later changes only, so the present state is drawn once here.
    ShowRedPoints();
}

void LobbyCustomPanel::ShowRedPoints() {
    const auto lit = [](RedPointType point) { return RedPointMgr::Instance().GetRedTypeState(point); };
    headRedImage->SetActive(lit(RedPointType::CustomNpWindowHeadRedPoint));
    headBoxRedImage->SetActive(lit(RedPointType::CustomNpHeadBoxRedPoint));
    nameplateBoxRedImage->SetActive(lit(RedPointType::CustomNpBoxRedPoint));
    // This image may be missing, unlike the other three.
    if (decorationBoxRedImage)
        decorationBoxRedImage->SetActive(lit(RedPointType::CustomNpDecorationRedPoint));
}

// ---- Portraits

void LobbyCustomHeadPanel::OnShow() {
    CustomManager::Instance().CreateView(CustomType::Head, *windowHeadList);
    CustomManager::Instance().CreateView(CustomType::HeadCustom, *customHeadList);
    // Hides the photo section while both the level and the VIP level are too low. Its list is
    // filled in any case.
    customHead->SetActive(CustomServerManager::GetIsOpenCustomState());
}

void LobbyCustomHeadPanel::OnPhoto() { Core()->UI().Show("LobbySendPhotoPanel"); }

void LobbyCustomHeadPanel::OnRule() {
    Core()->UI().Show("LobbyRuleDesPanel", {ruleType = ERuleType::CustomHead});
}

void LobbyCustomHeadClipPanel::OnInit(UIPanel& panel) {
    // The tailor is made once and serves each showing until OnDeinit. It can be null, which the
    // methods below test for.
    photoTailor_ = UIPhotoTailor::Create();
    if (photoTailor_) panel.AddChild(photoTailor_.get(), "PhotoTailor");
}

void LobbyCustomHeadClipPanel::OnShow() {
    Listen<&This::OnAlbum>(SocialityEventDefine::OpenPhotoAlbum);
    Listen<&This::OnCamera>(SocialityEventDefine::OpenTakePhoto);
}

void LobbyCustomHeadClipPanel::OnHide() {
    AnySDK::Instance().ForgetPhotoAlbum();   // a photo chosen now would go to the photo wall
    // The exchange empties the member, so that Load doesn't recycle the same texture again at the
    // next showing.
    if (selectTexture_) ResourcesMgr::Instance().RecycleNativeTexture(std::exchange(selectTexture_, {}));
    // The panel may close during an upload, while the button is still grey; the next showing needs
    // it back.
    UITools::SetButtonGray(okButton.get(), false);
}

void LobbyCustomHeadClipPanel::OnDeinit() {
    UIComponent::RecycleUIComponent(std::exchange(photoTailor_, {}));
}

void LobbyCustomHeadClipPanel::OnAlbum(const MultiPathArgs& selection) {
    // No paths means that nothing was chosen, so the player is taken back. If there are several,
    // the first is used.
    if (selection.paths.empty())
        Leave();
    else
        Load(selection.paths[0]);
}

void LobbyCustomHeadClipPanel::Load(const std::string& path) {
    // The earlier photo goes back before its only reference here is overwritten.
    if (selectTexture_) ResourcesMgr::Instance().RecycleNativeTexture(selectTexture_);
    selectTexture_ = ResourcesMgr::Instance().GetNativeTexture(path);
    // Without a texture, the panel stays open and OnOk does nothing, so the player can choose
    // again.
    if (!selectTexture_) return Window::Hint("File.NoPhoto");
    if (photoTailor_) photoTailor_->SetTexture(selectTexture_);
}

void LobbyCustomHeadClipPanel::OnOk() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    const Ref<Texture> photo = selectTexture_ && photoTailor_ ? photoTailor_->GetTailoredTexture() : nullptr;
    // Returns before the button turns grey, as no upload would follow to restore it.
    if (!photo || !player) return;
    UITools::SetButtonGray(okButton.get(), true);   // until it is uploaded
    FileManager& files = FileManager::Instance();
    // Named by the time, so that successive photos go to different files.
    const std::string path = files.GetCachePath(FileManager::ToFileTimeUtc() + ".png");
    const auto png = EncodePng({photo->Width(), photo->Height(), photo->Pixels()});
    // Written before the upload starts, because UploadFile is given the path and not the picture.
    files.WriteFile(path, std::string(png.begin(), png.end()));
    // Does nothing once the player has left, as the photo isn't wanted any more.
    const Callback<void(const std::string&, CollectTaskState)> uploaded =
        whileShown.bind<&This::OnUploaded>(this);
    UploadMgr::Instance().UploadFile(path, player->Uid,
                                     [uploaded](const std::string& key, CollectTaskState state) {
                                         if (uploaded) uploaded(key, state);
                                     });
}

void LobbyCustomHeadClipPanel::OnUploaded(const std::string& key, CollectTaskState state) {
    using Request = GameMsg::NameplateChangeLookFaceRequest;
    if (state != CollectTaskState::Success) {
        // The panel stays open with the photo still loaded, so the player can try again.
        UITools::SetButtonGray(okButton.get(), false);
        return;
    }
    // The lobby gets just the key of the stored photo, which is why this waits for the upload to
    // succeed. The portrait pages are refreshed later, by the event that CustomBusiness listens
    // to.
    AskLobbyInTurn<&Request::LookFace, &Request::CustomLookFace>(UserHeadGenerateMgr::CustomId, key);
    Leave();
}

void LobbyCustomHeadClipPanel::Leave() {
    Core()->UI().Hide("LobbySendPhotoPanel");   // the panel that led here
    CloseUI();
    Raise(LobbyEvent::LOBBY_SET_NAMEPLATE_TAB_TYPE);
}

// ---- Interests

static CustomNpInterestLabel& Interests() {
    // The cast holds because MakeCustomKinds puts a CustomNpInterestLabel under this key. Change
    // the two together.
    return static_cast<CustomNpInterestLabel&>(CustomManager::Instance().Kind(CustomType::InterestLable));
}

void LobbyCustomInterestLabelPanel::OnShow() {
    CustomManager::Instance().CreateView(CustomType::InterestLable, *listContent);
    // Rows refresh the number as well, but a list without rows would leave it unset.
    RefreshNum();
}

void LobbyCustomInterestLabelPanel::RefreshNum() {
    // Counts the local choices, including those that the lobby hasn't confirmed.
    labelCountText->SetText(LocalText("NamePlate.InterestNumFormat", int(Interests().countList.size())));
}

void LobbyCustomInterestLabelPanel::Row::OnRefresh() {
    const auto shown = Entry(Interests().sortList);
    if (!shown) return;
    const int id = *shown;
    const auto* const label = CustomNpInterestMgr::Instance().Get(id);
    // True just for interests that aren't chosen once the limit is reached. With three chosen out
    // of three, those rows keep their colour and can be deselected, while the others turn grey.
    const bool full = !Interests().IsUsable(id);
    text->SetText(label ? label->Des() : "");
    text->SetColor(full ? Color{0.5f, 0.5f, 0.5f, 1} : Color());
    UITools::SetGray(*background, full);
    checkmark->SetActive(Interests().IsWorn(id));
    // A choice redraws the rows through RefreshAll, so the number follows without an event of its
    // own.
    panel.RefreshNum();
}

void LobbyCustomInterestLabelPanel::Row::OnClick() {
    if (const auto id = Entry(Interests().sortList)) Interests().Choose(*id);
}

// ---- Emblems

void LobbyCustomCampPanel::LobbyChangeGeneralCampListItemBusiness::OnRefresh() {
    const CustomBase& camps = CustomManager::Instance().Kind(CustomType::GeneralCamp);
    const auto shown = Entry(camps.sortList);
    // 0 marks a row without an emblem, which OnClick ignores.
    camp = shown ? *shown : 0;
    const GeneralCampData* const row = GeneralCampDataMgr::Instance().Get(camp);
    if (!row) return;
    campNameText->SetText(row->Name());
    campImage->SetSpriteAsync(row->iconPath);
    UITools::SetGray(*campImage, !camps.IsUsable(camp));
    // Hidden for an emblem that is owned but not worn, where neither text applies.
    getText->SetActive(camps.IsWorn(camp) || !camps.IsUsable(camp));
    // Worn is tested first, so a worn emblem that the player no longer owns still reads as worn.
    getText->SetText(LocalText(camps.IsWorn(camp) ? "Skin.Dressed" : "Legion.Name.NotGet"));
}

void LobbyCustomCampPanel::LobbyChangeGeneralCampListItemBusiness::OnClick() {
    if (camp) CustomManager::Instance().Kind(CustomType::GeneralCamp).Choose(camp);
}

// ---- Locked things

void LobbyHeadBoxDesPanel::OnShow() {
    const auto data = GetIntentValue(describedThing);
    // The button uses an item from the bag, so it appears only if the opener found one.
    typeCoinButton->SetActive(data.IsUnlockActivity);
    switch (data.Type) {
    case CustomType::Head:
        // Id 0 counts as no portrait. The picture is loaded over HTTP here, whereas the other
        // kinds use the default source.
        if (const auto* const head = data.Id ? UserHeadDataMgr::Instance().GetUserHeadData(data.Id) : nullptr)
            ShowDescription("Msg_HeadDes", head->HintName(), head->Des(), head->headPath, LoadType::Http);
        break;
    case CustomType::HeadBox:
        // If the table has no row, the texts and the picture are left as they are.
        if (const auto* const box = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(data.Id))
            ShowDescription("Msg_HeadBoxDes", box->PropName(), box->Des(), box->headBoxPath);
        break;
    case CustomType::NameplateBox:
        if (const auto* const frame = CustomStaticManager::Instance().GetPlayerCustomNameplateData(data.Id))
            ShowDescription("Msg_NpBoxDes", frame->PropName(), frame->Des(), frame->smallIconPath);
        break;
    case CustomType::DecorationBox:
        if (const auto* const row = CustomStaticManager::Instance().GetPlayerCustomNpDecorateData(data.Id))
            ShowDescription("Msg_DecorateDes", row->PropName(), row->Des(), row->nPDecoratePath);
        break;
    default: break;
    }
}

void LobbyHeadBoxDesPanel::ShowDescription(const char* title, const std::string& name,
                                           const std::string& description, const std::string& picture,
                                           LoadType from) {
    titleText->SetText(LocalText(title));
    nameText->SetText(name);
    descText->SetText(description);
    iconImage->SetSpriteAsync(picture, from);
}

void LobbyHeadBoxDesPanel::OnUnlock() {
    // UseFromBag searches the bag again, so nothing is used if the item has gone since the panel
    // opened. The intent is read before the panel closes.
    UseFromBag(GetIntentValue(describedThing).UnLockId);
    CloseUI();
}
