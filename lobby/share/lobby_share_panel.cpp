/*
 * Shows the section for the kind of thing being shared, renders the marked area of the screen into
 * a JPEG file and hands that to the platform's SDK. ShareBtn goes through Capture, which waits for
 * the end of the frame and raises an event that leads to OnCapture, while the platform buttons
 * call ShareTo directly. Both ways meet in ShareTo, which saves the picture, starts waiting and
 * sets a timeout. The result comes back through OnShareResult, which ends the waiting, and a
 * success is reported to the lobby. The path of the picture decides whether it is rendered again,
 * so NewFile must run whenever the contents change.
 */
#include "lobby/share/lobby_share_panel.h"
#include "base/fatal_define.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/render/jpeg.h"
#include "engine/render/renderer.h"
#include "lobby/records/battle_details.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/share/events.h"
#include "native/packages/file_manager.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "protocol/messages/events.h"
#include "protocol/messages/tasks.h"

namespace GameUI {

// The section for each kind, and the screen that it shows, if any.
constexpr struct {
    // roots_ is built in this order, and ShowData matches the two by index. An entry with a screen
    // also needs a control named like its root plus "Parent", such as
    // "BattleDetailsSharePanelParent". GetSkinShare and ActivityShare have no entry, as ShowData
    // treats them separately.
    ShareType type;
    const char *root, *screen = nullptr;
} sections[] = {
    {ShareType::RankUpgradeShare, "RankUpgradeSharePanel"},
    {ShareType::RecordShare, "BattleDetailsSharePanel", "BattleDetailsSharePanel"},
    {ShareType::HonorShare, "HonorSharePanel"},
    {ShareType::GetHeroShare, "GetHeroSharePanel"},
    {ShareType::GetAlchemy, "GetAichemySharePanel"},
    {ShareType::NamePlateMedal, "NamePlateMedalSharePanel"},
    {ShareType::EasterEggActive, "EasterEggSharePanel"},
    {ShareType::CouponShare, "CouponPanel"},
    {ShareType::FriendInvite, "FriendInviteSharePanel"},
    {ShareType::NamePlateUpgradeShare, "NameplateUpgradeSharePanel", "ShareGetNameplateUpgaredPanel"},
    {ShareType::LastSeasonBaseInfo, "LastSeasonBaseInfoPanel", "LobbyLastSeasonBaseInfoPanel"},
    {ShareType::LastSeasonDetailInfo, "LastSeasonDetailInfoPanel", "LobbyLastSeasonDetailInfoPanel"},
    {ShareType::NewSeasonAdvertise, "NewSeasonAdvertisePanel", "LobbyNewSeasonAdvertisePanel"},
    {ShareType::BetGame, "BetGameSharePanel"},
    {ShareType::HeroBooking, "HeroBookingSharePanel"},
    {ShareType::FullScaleTask, "FullScaleTaskPanel"},
    {ShareType::BestWizardActive, "BestWizardPanel"},
};

LobbySharePanel::LobbySharePanel() {
    for (const auto& section : sections) roots_.emplace_back(this, section.root);
    // Looks for "qrcode1" to "qrcode5" and one with a name of its own. They are optional, so
    // OnInit has to test each before using it.
    for (int i = 1; i <= 5; ++i) qrCodes_.emplace_back(this, Format("qrcode{0}", i), optional);
    qrCodes_.emplace_back(this, "bestWizardqrcode", optional);
}

void LobbySharePanel::OnInit(UIPanel&) {
    for (const auto& code : qrCodes_)
        if (code) code->SetActive(DefineConfigMgr::SupporShareQrCode);
    shareHonorPanel.radioBattleTypeHonor->onValueChanged.Add(bind<&This::OnMold>(this));
}

void LobbySharePanel::OnShow() {
    type_ = GetIntentValue(sharedKind);
    NewFile();
    Listen<&This::OnCapture>(LobbyEvent::CAPTURE_SCREENIMAGE);
    Listen<&This::OnShareResult>(NormalEvent::SDK_SHARE_CALLBACK);
    Listen<&This::OnBattle>(LobbyEvent::LOBBY_SHARE_BATTLERESULT);
    ShowData();
}

void LobbySharePanel::OnHide() {
    // Cancels a capture that is still waiting for the end of the frame: OnCapture then finds the
    // flag cleared and shares nothing.
    isCapture_ = false;
    // The timer is set just while a result is awaited, so it tells whether there is still a
    // waiting state to end.
    if (hideLoadingTimer_) HideLoading();
    if (const Ref<UIUniverse> sub = sub_.get()) HideSub(sub.get());
    sub_ = nullptr;
}

void LobbySharePanel::NewFile() {
    // The time in the name makes it a new path, for which SaveImage finds no file and so renders a
    // picture.
    shareImagePath_ =
        FileManager::Instance().GetCachePath(Format("share_{0}.jpg", FileManager::ToFileTimeUtc()));
}

// ---- The contents

void LobbySharePanel::ShowData() {
    // Skins are shown in the section for heroes. type_ itself stays unchanged, because
    // SetShareData below needs to know which of the two it is.
    const ShareType shownType = type_ == ShareType::GetSkinShare ? ShareType::GetHeroShare : type_;
    for (std::size_t i = 0; i < roots_.size(); ++i) {
        roots_[i]->SetActive(sections[i].type == shownType);
        if (sections[i].type == shownType && sections[i].screen)
            sub_ = ShowSub(sections[i].screen, std::string(sections[i].root) + "Parent");
    }
    radioBattleTypeDetail->SetActive(shownType == ShareType::RecordShare);
    shareHonorPanel.radioBattleTypeHonor->SetActive(shownType == ShareType::HonorShare);
    // This section isn't in the table, so the loop above doesn't switch it.
    shareActivityPanel.lanternSharePanel->SetActive(shownType == ShareType::ActivityShare);
    switch (type_) {
    case ShareType::RankUpgradeShare: return shareRankUpgradePanel.SetShareData();
    case ShareType::RecordShare: return OnBattle();
    case ShareType::HonorShare: return shareHonorPanel.SetShareData();
    case ShareType::ActivityShare: return shareActivityPanel.SetShareData();
    case ShareType::GetHeroShare:
    case ShareType::GetSkinShare: return shareGetHeroOrSkinPanel.SetShareData(type_);
    case ShareType::GetAlchemy: return shareGetAlchemyPanel.SetShareData();
    case ShareType::NamePlateMedal: return shareMedalPanel.SetShareDate();
    case ShareType::CouponShare: return lobbyshareCouponPanel.SetShareData();
    case ShareType::FriendInvite: return lobbyShareFriendInvitePanel.SetShareData();
    default: return;
    }
}

// Runs when a record is first shown, and again when LOBBY_SHARE_BATTLERESULT is raised, so that
// the text follows the current details.
void LobbySharePanel::OnBattle() {
    battleTypeText->SetText(
        LocalText(DetailsHelper::GetBattleTypeName(BaseDetailsDataMgr::Instance().detailsModel->rType)));
    battleTypeText->SetActive(radioBattleTypeDetail->isOn());
}

void LobbySharePanel::OnMold() {
    NewFile();   // the picture has changed
    battleTypeText->SetActive(radioBattleTypeDetail->isOn());
    shareHonorPanel.ShowBattleType();
}

// ---- The picture

void LobbySharePanel::OnShare() {
    // Hidden first, as these windows would otherwise be in the picture.
    for (const char* const window : {"WindowHintPanel", "WindowConfirmPanel"}) Core()->UI().Hide(window);
    // Further taps are ignored until OnCapture or OnHide clears the flag, so one capture is
    // started at a time.
    if (std::exchange(isCapture_, true)) return;
    Engine::Get().Routines().Start(*Proxy(), Capture());
}

Routine LobbySharePanel::Capture() {
    co_await EndOfFrame{};   // everything is drawn as the player sees it
    Raise(LobbyEvent::CAPTURE_SCREENIMAGE);
}

void LobbySharePanel::OnCapture() {
    // The flag makes sure that the event leads to sharing only if this panel asked for it, and
    // only once for each request.
    if (std::exchange(isCapture_, false)) ShareTo(AnySDKDefine::SharePlatformType::SystemShare);
}

void LobbySharePanel::OnToggleClick(UIButton& button) {
    using enum AnySDKDefine::SharePlatformType;
    // The platform is recognized by the name of the button in the layout, so renaming a button
    // there changes it to Unknown. It is kept in a field for ReportShare.
    sharePlatformType_ = button.Name() == "Facebook"    ? Facebook
                         : button.Name() == "Messenger" ? Messenger
                                                        : Unknown;
    ShareTo(sharePlatformType_);
}

void LobbySharePanel::ShareTo(AnySDKDefine::SharePlatformType platform) {
    // Comes before the waiting starts, so that nothing shown during the wait can get into the
    // picture.
    const bool saved = SaveImage();
    waiting_.Begin();
    constexpr int timeoutMs = 9000;
    // The timer of an earlier share must go first, or it would end the waiting of this one too
    // soon.
    Core()->Timer().RemoveTimer(hideLoadingTimer_);
    hideLoadingTimer_ = Core()->Timer().AddTimer(timeoutMs, bind<&This::HideLoading>(this));
    ShareContent content;
    content.ImagePath = shareImagePath_;
    content.ShareContentType = AnySDKDefine::SDK_SHARE_CONTENT_TYPE_IMAGE;
    // Without a picture, or if the SDK refuses it, no callback can be counted on. Reporting the
    // failure here takes the usual path, which ends the waiting and tells the player.
    if (!saved || !AnySDK::Instance().ShareContent(platform, content))
        OnShareResult(std::string(AnySDKDefine::SDK_SHARE_RESULT_FAIL));
}

bool LobbySharePanel::SaveImage() {
    FileManager& files = FileManager::Instance();
    // The same contents are rendered only once: sharing them to a second platform reuses the file.
    if (files.IsFileExist(shareImagePath_)) return true;
    // The area is scaled up to the width of the screen.
    auto* const camera = const_cast<Camera*>(UIRoot::Instance().Camera());
    const auto corner = [&](UIComponent& mark) {
        return camera->WorldToScreen(mark.UiRect().PositionWorld()).XY();
    };
    const Vector2 from = corner(*leftDownPos), to = corner(*rightTopPos), screen = Renderer::ScreenSize();
    // At least one pixel each way, so that the division below can't be by zero if the marks
    // coincide.
    const Vector2 area{std::max(1.f, to.x - from.x), std::max(1.f, to.y - from.y)};
    // The whole screen is rendered larger and the area then cut out of it. For a screen of 1000 by
    // 500 and an area of 500 by 400 the scale is 2: the target is 2000 by 1000 and the picture
    // 1000 by 800. The second value keeps the longer side of the target within Texture::maxSize.
    const float scale = std::min(screen.x / area.x, Texture::maxSize / std::max(screen.x, screen.y));
    const Ref<RenderTarget> target = make<RenderTarget>(int(scale * screen.x), int(scale * screen.y));
    // The camera draws into the target for this one rendering. Its previous target has to be put
    // back, or the interface would go on drawing into the picture.
    const Ref<RenderTarget> before = std::exchange(camera->target, target);
    Renderer::Get().Render(*camera);
    camera->target = before;

    const Image all = Renderer::Get().Device().Read(target);
    // Corners outside the image are moved to its edge, and the size below is cut to what remains,
    // so that the copying stays within the image.
    const int left = std::clamp(int(from.x * scale), 0, all.width),
              bottom = std::clamp(int(from.y * scale), 0, all.height);
    Image picture{std::min(int(area.x * scale), all.width - left),
                  std::min(int(area.y * scale), all.height - bottom),
                  {}};
    // Happens, for example, if the area begins beyond the right edge: left is then all.width, and
    // no width remains.
    if (picture.width <= 0 || picture.height <= 0) {
        GameLogging::Fatal(FatalDefine::LobbySharePanelNullException,
                           "There is nothing on the screen to share");
        return false;
    }
    // Copied row by row, because the rows of the full image are longer than those of the picture.
    // Each pixel takes four bytes.
    for (int y = 0; y < picture.height; ++y) {
        const std::uint8_t* const row = all.At(left, bottom + y);
        picture.rgba.insert(picture.rgba.end(), row, row + std::size_t(picture.width) * 4);
    }
    const std::vector<std::uint8_t> jpeg = EncodeJpeg(picture, 100);
    return files.WriteFile(shareImagePath_, {reinterpret_cast<const char*>(jpeg.data()), jpeg.size()});
}

// ---- The result

void LobbySharePanel::OnShareResult(const std::string& code) {
    Engine::Get().Routines().Start(*Proxy(), ShowResult(code));
}

// Takes the code by value: the routine continues after the caller has returned, when a reference
// might no longer be valid.
Routine LobbySharePanel::ShowResult(std::string code) {
    co_await Seconds{0.5f};
    // Ends the waiting for every result, including codes that match none of the cases below and so
    // show no hint.
    HideLoading();
    if (code == AnySDKDefine::SDK_SHARE_RESULT_SUCCESS) {
        Window::Hint("Share.Result.Success");
        ReportShare();
    } else if (code == AnySDKDefine::SDK_SHARE_RESULT_FAIL ||
               code == AnySDKDefine::SDK_SHARE_RESULT_NOT_SUPPORT_PLATFORM)
        Window::Hint("Share.Result.Fail");
    else if (code == AnySDKDefine::SDK_SHARE_RESULT_NO_APP)
        Window::Hint("Share.Result.NoAPP");
    else if (code == AnySDKDefine::SDK_SHARE_RESULT_NO_NET)
        Window::Hint("Share.Result.NoNet");
}

void LobbySharePanel::ReportShare() {
    // Activities have a request of their own and don't send the general one below.
    if (type_ == ShareType::ActivityShare) return void(TellLobby(GameMsg::LanternShareRequest()));
    GameMsg::TaskCompleteActionRequest request;
    request.ShareGame = 1;
    request.ShareType = int(sharePlatformType_);
    request.ShareContent = type_ == ShareType::BetGame ? 2 : type_ == ShareType::EasterEggActive ? 1 : 0;
    TellLobby(request);
}

void LobbySharePanel::HideLoading() {
    // Sets the field to null as well, so that OnHide can tell that the waiting is over.
    Core()->Timer().RemoveTimer(std::exchange(hideLoadingTimer_, nullptr));
    waiting_.End();
}
}   // namespace GameUI
