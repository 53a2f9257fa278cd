/*
 * Shows an invitation as the inviter's card with a countdown, and sends the player's answer. The
 * invitation and the inviter's record stay in RefloatTeammatesMgr and are looked up again when
 * needed, so the panel keeps only the card, its timers and a few flags. An invitation first blocks
 * the agree button; the view update then fills the card, starts the countdown and, half a second
 * later, lets the player agree. Running out of time counts as a refusal.
 */
#include "lobby/rooms/mates/lobby_be_refloat_panel.h"
#include "lobby/friends/events.h"
#include "lobby/friends/partner_args.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"

namespace GameUI {
using namespace GameMsg;
namespace Event = SocialityEventDefine;

namespace {
constexpr int photoAction = 1012, cardAction = 1016;
const Ref<InviteGameData>& Invitation() { return RefloatTeammatesMgr::Instance().InviteData; }
}   // namespace

void LobbyBeRefloatPanel::OnInit(UIPanel& panel) {
    card_ = UINamePlateInvite::Create();
    // The panel can still be answered without a card, which is why SetInfo and OnRefreshVaFans
    // check for it.
    if (!card_) return;
    panel.AddChild(card_.get(), "NpArea");
    card_->UiRect().SetPositionUi({0, -25});
    card_->UiRect().SetScale({0.9f, 0.9f, 1});
    card_->photoButton->onClick.Add(bind<&This::OnPhotoBtnClick>(this));
    card_->focusButton->onClick.Add(bind<&This::OnFocusBtnClick>(this));
}

// The member is emptied before the card is given back, so that nothing here can use a recycled
// one.
void LobbyBeRefloatPanel::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(card_, nullptr)); }

void LobbyBeRefloatPanel::OnShow() {
    agreed_ = false;
    // Blocks the agree button and shows the full time, but starts no countdown:
    // OnUpdateViewBeRefloat does that.
    OnInvited(Invitation());
    Listen<&This::OnInvited>(RefloatMateEventDefine::RefloatInviteGame);
    Listen<&This::OnUpdateViewBeRefloat>(RefloatMateEventDefine::UpdateViewBeRefloat);
    Listen<&This::OnRequestRefloaterPhotoWallData>(Event::RequestRefloaterPhotoWallData);
    Listen<&This::OnRefreshVaFans>(Event::RefreshFocusCountView);
    if (UAComponent* const slide = photoArea->GetTool<UAComponent>())
        slide->OnStageAction.Add(whileShown.bind<&This::OnUACallBack>(this));
    // Photos may still be open from the last time the panel was shown. The callback is added
    // first, so that the stages of this closing can reach OnUACallBack.
    CloseImmediately();
}

void LobbyBeRefloatPanel::OnHide() {
    StopTimer();
    AnySDK::Instance().StopPlayAudio();
}

// ---- The answer

RefloatTeammatesData* LobbyBeRefloatPanel::Inviter() {
    RefloatTeammatesMgr& mates = RefloatTeammatesMgr::Instance();
    return mates.TryGetCaughtMate(mates.CurInviterUid);
}

// Until the new inviter's card can be read, the player would agree to somebody else than the one they see.
void LobbyBeRefloatPanel::OnInvited(const Ref<InviteGameData>& invite) {
    if (invite != Invitation()) return;   // this one isn't shown
    agreeButton->SetInteractable(false);
    Core()->Timer().RemoveTimer(readingTimer_);
    ShowSeconds(RefloatTeammatesMgr::ConfirmTime);
}

void LobbyBeRefloatPanel::OnReadable() { agreeButton->SetInteractable(true); }

void LobbyBeRefloatPanel::OnUpdateViewBeRefloat() {
    // The old countdown has to end first, as two repeating timers would take off two seconds at a
    // time. With an unknown inviter no new one starts.
    StopTimer();
    SetInfo();
    if (!Inviter()) return;
    constexpr int readingTimeMs = 500;
    Core()->Timer().RemoveTimer(readingTimer_);
    readingTimer_ = Core()->Timer().AddTimer(readingTimeMs, whileShown.bind<&This::OnReadable>(this));
    ShowSeconds(RefloatTeammatesMgr::ConfirmTime);
    timer_ = Core()->Timer().AddTimer(1000, bind<&This::OnSecond>(this), true);
}

void LobbyBeRefloatPanel::SetInfo() {
    const RefloatTeammatesData* const inviter = Inviter();
    if (!inviter) return GameLogging::Error("Can't show an invitation: its sender is unknown");
    if (card_) card_->SetInfo(NamePlateInviteInfo::GetInfo(*inviter));
    // The photos, and the panels below, may belong to an inviter who was shown before.
    CloseImmediately();
    for (const char* const panel : {"LobbyNpCheckPicturePanel", "LobbyCustomHeadReportLookFacePanel"})
        if (Core()->UI().IsShow(panel)) Core()->UI().Hide(panel);
}

void LobbyBeRefloatPanel::ShowSeconds(int seconds) {
    secondsLeft_ = seconds;
    ignoreText->SetText(LocalText("RefloatTeammates_BeCaughtIgnore", seconds));
}

// Runs once a second. From ten, the first tick shows 9 and the tenth shows 0, which refuses just
// as a click on the ignore button does.
void LobbyBeRefloatPanel::OnSecond() {
    ShowSeconds(secondsLeft_ - 1);
    if (secondsLeft_ <= 0) OnIgnoreBtnClick();
}

void LobbyBeRefloatPanel::StopTimer() {
    // Emptying timer_ along with the removal means that a second call finds nothing to remove.
    if (const Ref<ITimer> timer = std::exchange(timer_, nullptr)) Core()->Timer().RemoveTimer(timer);
}

void LobbyBeRefloatPanel::OnAgreeBtnClick() {
    if (const Ref<InviteGameData>& invite = Invitation()) invite->ConfirmMessage();
    agreed_ = true;
    CloseUI();
}

void LobbyBeRefloatPanel::OnIgnoreBtnClick() {
    // Once the player has agreed, a late tick or click must not send a refusal as well.
    if (agreed_) return;
    if (const Ref<InviteGameData>& invite = Invitation()) {
        invite->RefuseMessage();
        RefloatTeammatesMgr::Instance().CurInviterUid.clear();   // the inviter has been answered
    }
    CloseUI();
}

// ---- A voice actor's photos

void LobbyBeRefloatPanel::OnPhotoBtnClick() {
    const RefloatTeammatesData* const inviter = Inviter();
    if (!inviter) return;
    if (showsPhotos_) return Slide(-1);
    // Opening takes two steps: the type is set before the request goes out, and the photos slide
    // out only in OnRequestRefloaterPhotoWallData.
    SocietyMgr::Instance().CurObserverType = ObserverType::Photos;
    Raise(Event::ObserverNpInfoRequest, inviter->Uid);
}

void LobbyBeRefloatPanel::OnRequestRefloaterPhotoWallData() {
    if (const RefloatTeammatesData* const inviter = Inviter(); inviter && !showsPhotos_) {
        photoArea->GeneratePhotos(inviter->Uid);
        photoArea->SetActive(true);
        Slide(1);
    }
    // Reset even if no photos were opened, or the type would still say Photos at the next request.
    SocietyMgr::Instance().CurObserverType = ObserverType::NpDetail;
}

// Moves the photos and the card together, forwards or backwards. The flag changes at once and not
// at the end of the movement, so a click while the photos are still opening already closes them.
void LobbyBeRefloatPanel::Slide(float direction) {
    if (UAComponent* const photos = photoArea->GetTool<UAComponent>()) photos->Play(photoAction, direction);
    if (UAComponent* const card = npArea->GetTool<UAComponent>()) card->Play(cardAction, direction);
    showsPhotos_ = direction > 0;
}

// Starts the normal closing and then takes both actions straight to their end, so that a new card
// never appears beside moving photos.
void LobbyBeRefloatPanel::CloseImmediately() {
    if (!showsPhotos_) return;
    Slide(-1);
    for (UIComponent* const area : {static_cast<UIComponent*>(photoArea.get()), npArea.get()})
        if (UAComponent* const slide = area->GetTool<UAComponent>()) slide->Finish();
}

// Keeps the photos visible while they move and hides them once they are closed. With a time scale
// of -1, Begin shows the area and a later stage hides it; with 1, both show it. Stop changes
// nothing.
void LobbyBeRefloatPanel::OnUACallBack(UAComponent& action, UAComponent::EPlayStage stage) {
    if (stage != UAComponent::EPlayStage::Stop)
        photoArea->SetActive(stage == UAComponent::EPlayStage::Begin || action.TimeScale() >= 0);
}

void LobbyBeRefloatPanel::OnFocusBtnClick() {
    if (const RefloatTeammatesData* const inviter = Inviter())
        Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, inviter->Uid);
}

void LobbyBeRefloatPanel::OnRefreshVaFans(const FocusVaArgs& follow) {
    RefloatTeammatesData* const inviter = Inviter();
    if (!inviter) return;
    // Goes into the inviter's record as well as onto the card, so that the next SetInfo shows the
    // same numbers.
    inviter->Focus = follow.focus;
    inviter->FocusCount = follow.vaFansNum;
    if (card_) card_->SetInfo(NamePlateInviteInfo::GetInfo(*inviter));
}
}   // namespace GameUI
