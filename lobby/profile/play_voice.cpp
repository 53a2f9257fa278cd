/*
 * Plays a recording when its button is pressed, and shows the time and a moving fill. The press
 * raises MediaPlayBegin with the control itself, and the shown players that listen compare it with
 * themselves: the one that was pressed shows that it plays, the others show that they stopped.
 * Events from the device and the voice message service then report how it goes on.
 * startedByOwnButton_ tells whose recording it is, isPlaying_ whether it runs. Events are heard
 * only between OnShow and OnHide.
 */
#include "lobby/profile/play_voice.h"
#include "core/assets/core_res.h"
#include "core/assets/web_assets.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/events.h"
#include "lobby/profile/events.h"
#include "lobby/profile/society.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIPlayVoice::TimeTextState) {
    // The numbers must match the values of TimeTextState, as templates set the field by these
    // names.
    static constexpr EnumText texts[] = {{"Show", 0}, {"Hide", 1}};
    return texts;
}
FIELDS_ON(UIPlayVoice, UIContainer, FIELD_AS("keepTimeText", keepTimeTextActive_),
          FIELD_AS("keepPlayingEffect", keepPlayingEffectActive_))

void UIPlayVoice::OnInit() {
    UIContainer::OnInit();
    BindControls(*this);
}

void UIPlayVoice::SetVoiceInfo(int seconds, const std::string& path, PlayType playType) {
    recordPath_ = path;
    playType_ = playType;
    timeText->SetText(std::to_string(seconds) + "”");
}

void UIPlayVoice::OnShow() {
    UIContainer::OnShow();
    ShowStopped();
    ListenTo<&UIPlayVoice::OnBegin>(listening_, this, SocialityEventDefine::MediaPlayBegin);
    ListenTo<&UIPlayVoice::OnTalk>(listening_, this, NormalEvent::SDK_TALK_PLAY_CALLBACK);
    ListenTo<&UIPlayVoice::OnState>(listening_, this, SocialityEventDefine::MediaPlayState);
    ListenTo<&UIPlayVoice::OnResult>(listening_, this, SocialityEventDefine::MediaPlayResult);
}

void UIPlayVoice::OnHide() {
    // Listening ends first, so that events caused by stopping the sound no longer reach this
    // hidden control.
    listening_.Clear();
    AnySDK::Instance().StopPlayAudio();
    AnySDK::Instance().TalkStopVoice();
    SetIsPlaying(false);
    // A download that is still under way is dropped by OnFile because of this.
    startedByOwnButton_ = false;
    UIContainer::OnHide();
}

void UIPlayVoice::SetIsPlaying(bool playing) {
    // A stopped player shows a full picture, and OnUpdate changes the fill only while it plays.
    if (!playing) playingFill->SetFillAmount(1);
    // The argument is the reverse of playing: true once the recording has stopped.
    Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, !playing);
    playingEffect->SetActive(playing || keepPlayingEffectActive_);
    isPlaying_ = playing;
}

void UIPlayVoice::ShowPlaying() {
    SetIsPlaying(true);
    timeText->SetActive(keepTimeTextActive_ == TimeTextState::Show);
}

void UIPlayVoice::ShowStopped() {
    SetIsPlaying(false);
    // The time is always seen while stopped. keepTimeTextActive_ matters only in ShowPlaying.
    timeText->SetActive(true);
}

static constexpr int failed = -1;   // the device's error code

void UIPlayVoice::OnPlay() {
    using Permission = DeviceDefine::DevicePermissionType;
    if (recordPath_.empty()) return GameLogging::Error("Can't play a player's recording: there is none");
    // Without the permission this press only asks for it, and the recording has to be started by
    // another press. Other players aren't told to stop yet.
    if (!Device::Instance().CheckPermission(Permission::Storage))
        return Device::Instance().RequestPermission(Permission::Storage,
                                                    DeviceDefine::DevicePermissionCode::Storage);
    // This must come before the download starts: OnBegin sets startedByOwnButton_, without which
    // OnFile drops the file.
    Raise(SocialityEventDefine::MediaPlayBegin, this);
    if (playType_ == talkType)
        AnySDK::Instance().TalkPlayVoice(recordPath_);
    else
        Resource().GetResAsync<AudioAsset>(recordPath_, bind<&UIPlayVoice::OnFile>(this), LoadType::Http);
}

void UIPlayVoice::OnFile(Ref<AudioAsset> file) {
    if (!startedByOwnButton_) return;   // the player has left, or is listening to another recording
    // A failed download is treated like an error of the device, with a hint and the stopped look.
    if (!file) return OnResult(failed);
    AnySDK::Instance().PlayRecordAudio(file->path);
}

void UIPlayVoice::OnBegin(const Ref<UIPlayVoice>& player) {
    startedByOwnButton_ = player.get() == this;
    if (startedByOwnButton_)
        ShowPlaying();
    else
        ShowStopped();
}

void UIPlayVoice::OnState(MediaState state) {
    // The shown players all hear the device's state, so those that aren't playing ignore it.
    if (!isPlaying_ || state == MediaState::Unknown) return;
    if (state != MediaState::Running) return ShowStopped();
    // The fill starts from its first step again.
    fill_ = 0;
    ShowPlaying();
}

void UIPlayVoice::OnResult(int code) {
    constexpr int denied = -3, refused = -4;
    // Codes other than these three change nothing here.
    if (code != failed && code != denied && code != refused) return;
    Window::Hint(code == refused  ? "NpPlayMediaResult_PermissionRefused"
                 : code == denied ? "NpPlayMediaResult_PermissionDenied"
                                  : "NpPlayMediaResult_Fail");
    ShowStopped();
}

void UIPlayVoice::OnTalk(const std::string& result) {
    // The voice message service reports by text: "1" when it plays, "0" when it has ended, "-1"
    // when it failed. Other texts are ignored.
    if (result == "1") {
        SetIsPlaying(true);
    } else if (result == "0") {
        ShowStopped();
    } else if (result == "-1") {
        Window::Hint("NpPlayMediaResult_Fail");
        ShowStopped();
    }
}

void UIPlayVoice::OnUpdate(float elapse) {
    UIContainer::OnUpdate(elapse);
    // Time also counts while nothing plays, so after a long enough pause the first step comes at
    // the next update.
    secondsSinceFill_ += elapse;
    if (!startedByOwnButton_ || !isPlaying_ || secondsSinceFill_ <= SocietyMgr::FillInterval) return;
    secondsSinceFill_ = 0;
    // The remainder starts the steps over after the last one, for as long as the recording plays.
    playingFill->SetFillAmount(SocietyMgr::FillPercent[fill_++ % std::size(SocietyMgr::FillPercent)]);
}
}   // namespace GameUI
