/*
 * Collects an application with personal details, a voice sample and photos, and sends it to the
 * lobby. The sample comes from holding the record gesture, whose result arrives later in
 * OnRecorded, or from a chosen file; both end in SetRecording. isRecording_, cancelled_ and
 * tooLong_ carry the state of a press over to that result. OnSubmit sends the details with upload
 * paths, and OnAnswer starts the upload after the check and closes the panel after the final
 * answer.
 */
#include "lobby/profile/photos/lobby_va_approve_panel.h"
#include "base/text.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_root.h"
#include "lobby/chat/events.h"
#include "lobby/profile/events.h"
#include "lobby/windows/rule_data.h"
#include "native/packages/file_manager.h"
#include "net/ask_lobby.h"
#include "platform/device/device.h"
#include "platform/device/events.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/role.h"

using namespace GameUI;
namespace Event = SocialityEventDefine;
using Permission = DeviceDefine::DevicePermissionType;
using PermissionCode = DeviceDefine::DevicePermissionCode;

static constexpr int minSeconds = 2, maxSeconds = 30;   // of a recording

void LobbyVaApprovePanel::OnInit(UIPanel&) {
    recordGesture->onTouchDown.Add(bind<&This::OnPress>(this));
    recordGesture->onTouchDrag.Add(bind<&This::OnDrag>(this));
    recordGesture->onTouchUp.Add(bind<&This::OnRelease>(this));
}

void LobbyVaApprovePanel::OnShow() {
    Listen<&This::OnFileChosen>(Event::OpenFileExplore);
    Listen<&This::OnRecorded>(Event::MediaRecordResult);
    Listen<&This::OnRecordState>(Event::MediaRecordState);
    Listen<&This::OnPlayed>(Event::MediaPlayResult);
    Listen<&This::OnAnswer>(Event::VaApproveSuccess);
    Listen<&This::OnPermission>(NormalEvent::PERMISSION_UPDATED);
    if (const RuleData* const rule = RuleDataManager::Instance().GetRuleData(ERuleType::SoundApprove))
        ruleText->SetText(rule->Content());
    HideTip();
    recordText->SetText(LocalText("VaApprove_BeginRecord"));
    pictureArea->Begin();
}

// Clears the personal data from the screen and from memory.
void LobbyVaApprovePanel::OnHide() {
    if (maxLengthTimer_) Core()->Timer().RemoveTimer(std::exchange(maxLengthTimer_, {}));
    // Stopping can still produce a result, so the recording is marked as cancelled for OnRecorded.
    // The music event is raised with true, as on a normal release.
    if (std::exchange(isRecording_, false)) {
        cancelled_ = true;
        AnySDK::Instance().StopRecordAudio();
        Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, true);
    }
    for (const auto* const field : {&nameInputField, &identityInputField, &cellPhoneInputField})
        (*field)->SetText("");
    SetRecording("", 0);
    pictureArea->End();
}

// ---- The recording

void LobbyVaApprovePanel::SetRecording(const std::string& path, std::int64_t seconds) {
    // Path and length change together. An empty path means that there is no recording, which hides
    // the playback control and makes FaultHint refuse the form.
    recordPath_ = path;
    recordLength_ = seconds;
    playVoice->SetActive(!path.empty());
    playVoice->SetVoiceInfo(int(seconds), path, UIPlayVoice::voiceType);
}

void LobbyVaApprovePanel::ShowTip(FingerType finger) {
    // The rows follow the order of FingerType, which is used as the index: FINGER_DRAG is 2 and
    // picks the third row.
    static constexpr struct {
        const char *tip, *label;
    } words[] = {{"", "VaApprove_ReRecord"},
                 {"VaApprove_FingerDragUpCancel", "VaApprove_EndRecord"},
                 {"VaApprove_FingerUpCancel", "VaApprove_CancelRecord"},
                 {"VaApprove_TooShort", "VaApprove_ReRecord"}};
    using enum FingerType;
    tipArea->SetActive(finger != NONE);
    tipRecordImage->SetActive(finger == FINGER_DOWN);
    tipCancelImage->SetActive(finger == FINGER_DRAG);
    tipWarnImage->SetActive(finger == TALK_TOO_SHORT);
    tipText->SetText(LocalText(words[int(finger)].tip));
    recordText->SetText(LocalText(words[int(finger)].label));
}

void LobbyVaApprovePanel::OnPress() {
    if (!Device::Instance().CheckPermission(Permission::Voip)) {
        // Repeated presses don't ask again until OnPermission has the answer. This press records
        // nothing; the player has to press once more after granting.
        if (!std::exchange(isAskingPermission_, true))
            Device::Instance().RequestPermission(Permission::Voip, PermissionCode::Voip);
        return;
    }
    // A second touch during a recording mustn't restart it or reset its flags and timer.
    if (std::exchange(isRecording_, true)) return;
    cancelled_ = tooLong_ = false;
    recordImage->CrossFadeColor({0.6f, 0.6f, 0.6f, 1}, 0, true, true);
    Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, false);
    ShowTip(FingerType::FINGER_DOWN);
    // Playback ends first, or it could be heard in the recording.
    AnySDK::Instance().StopPlayAudio();
    AnySDK::Instance().StartRecordAudio();
    maxLengthTimer_ = Core()->Timer().AddTimer(maxSeconds * 1000, bind<&This::OnMaxLength>(this));
}

void LobbyVaApprovePanel::OnPermission(int code) {
    if (code != int(PermissionCode::Voip)) return;
    // Asking becomes possible again, even after a refusal.
    isAskingPermission_ = false;
    if (!Device::Instance().CheckPermission(Permission::Voip)) Window::Hint("VaApprove_PermissionConfirm");
}

void LobbyVaApprovePanel::OnDrag(const Gesture& gesture) {
    if (!isRecording_) return;
    constexpr float cancelDistance = 80;   // above the first touch
    // Dividing by the scale gives UI units: at scale 2, moving up 200 pixels counts as 100 and
    // cancels, while 150 counts as 75 and doesn't. Moving back down withdraws the cancellation.
    cancelled_ = (gesture.position.y - gesture.start.y) / UIRoot::Instance().Scale() > cancelDistance;
    ShowTip(cancelled_ ? FingerType::FINGER_DRAG : FingerType::FINGER_DOWN);
}

// Ends the recording as if the finger had been lifted; the real release later finds isRecording_
// false and stops nothing.
void LobbyVaApprovePanel::OnMaxLength() {
    tooLong_ = true;
    OnRelease();
}

void LobbyVaApprovePanel::OnRelease() {
    recordImage->CrossFadeColor({}, 0, true, true);
    if (maxLengthTimer_) Core()->Timer().RemoveTimer(std::exchange(maxLengthTimer_, {}));
    // Presses that only asked for permission, and releases after the time limit, end here. The
    // finished recording is delivered to OnRecorded.
    if (!std::exchange(isRecording_, false)) return;
    AnySDK::Instance().StopRecordAudio();
    Raise(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM, true);
}

void LobbyVaApprovePanel::OnRecorded(const RecordPathArgs& recorded) {
    enum { Done = 0, Failed = -1, Denied = -3, Refused = -4 };
    // HideTip does nothing while isRecording_ is set, so the flag is cleared first.
    isRecording_ = false;
    HideTip();
    if (recorded.code == Denied || recorded.code == Refused || recorded.code == Failed) {
        SetRecording("", 0);
        return Window::Hint(recorded.code == Failed ? "VaApprove_RecordFailRetry"
                                                    : "VaApprove_PermissionConfirm");
    }
    if (recorded.code != Done) return;
    // Cancelling discards the previous recording too, unlike a recording that is too short.
    if (std::exchange(cancelled_, false)) {
        SetRecording("", 0);
        return Window::Hint("VaApprove_CancelRecordSucc");
    }
    if (recorded.length < minSeconds * 1000) {   // keeps the previous recording
        ShowTip(FingerType::TALK_TOO_SHORT);
        // If a new recording has begun within that second, HideTip leaves its tip alone.
        Core()->Timer().AddTimer(1000, whileShown.bind<&This::HideTip>(this));
        return;
    }
    // Reaching the time limit isn't a failure: the recording is kept and just the hint differs.
    // Its length is cut to whole seconds, so 2900 ms is stored as 2.
    Window::Hint(std::exchange(tooLong_, false) ? "VaApprove_TooLong" : "VaApprove_RecordSucc");
    SetRecording(recorded.path, recorded.length / 1000);
}

void LobbyVaApprovePanel::OnRecordState(MediaState state) {
    if (state == MediaState::Error) Window::Hint("VaApprove_Error");
    if (state == MediaState::Unknown) Window::Hint("VaApprove_UnknownError");
}

void LobbyVaApprovePanel::OnPlayed(int code) {
    static constexpr std::pair<int, const char*> faults[] = {{-4, "NpPlayMediaResult_PermissionRefused"},
                                                             {-3, "NpPlayMediaResult_PermissionDenied"},
                                                             {-1, "NpPlayMediaResult_Fail"}};
    for (const auto& [fault, hint] : faults)
        if (code == fault) Window::Hint(hint);
}

// ---- A file instead

void LobbyVaApprovePanel::OnFile() { AnySDK::Instance().OpenFileExplore("", AnySDKDefine::FileType::Audio); }

void LobbyVaApprovePanel::OnFileChosen(const SinglePathArgs& file) {
    // A failed choice keeps the current recording, whereas an empty path removes it.
    if (file.code != 0) return Window::Hint("Msg_SelectVolumPackageFail");
    if (file.path.empty()) return SetRecording("", 0);
    const double size = FileManager::Instance().GetFileSizeMB(file.path);
    if (size >= 1) return Window::Hint(LocalText("VaApprove_FileSizeTooLong", size));
    // Whole seconds are compared with the limits, so 30,900 ms counts as 30 and passes, while
    // 1,999 ms counts as 1 and is too short. Zero milliseconds is tested apart to give its own
    // hint.
    const std::int64_t milliseconds = AnySDK::Instance().GetAudioLength(file.path),
                       seconds = milliseconds / 1000;
    if (milliseconds == 0) return Window::Hint("File.NoSound");   // such as an MP3 on a desktop
    if (seconds > maxSeconds) return Window::Hint("VaApprove_FileLengthTooLong");
    if (seconds < minSeconds) return Window::Hint("VaApprove_FileLengthToShort");
    Window::Hint("VaApprove_UpLoadFileSucc");
    SetRecording(file.path, seconds);
    recordText->SetText(LocalText("VaApprove_ReRecord"));
}

// ---- The application

const char* LobbyVaApprovePanel::FaultHint() const {
    // The first fault in the order below is reported, so one hint appears at a time. Lengths are
    // counted in UTF-16 units: the identity needs 9, the phone 9 or 10.
    const std::size_t identity = Utf16Length(identityInputField->Text()),
                      phone = Utf16Length(cellPhoneInputField->Text());
    if (nameInputField->Text().empty()) return "Nameplate_VaApprove_NameEmpty";
    if (identity == 0) return "Nameplate_VaApprove_IdentityEmpty";
    if (identity != 9) return "Nameplate_VaApprove_IdentityError";
    if (phone == 0) return "Nameplate_VaApprove_CellPhoneEmpty";
    if (phone < 9 || phone > 10) return "Nameplate_VaApprove_CellPhoneError";
    if (UserInfoManager::Instance().Level.Value() < VoiceActor::minLevel) return "NamePlate.ApproveLimit";
    return recordPath_.empty() ? "Nameplate_VaApprove_RecordEmpty" : nullptr;
}

void LobbyVaApprovePanel::OnSubmit() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player) return;
    if (player->VaApprove.IsUploading) return Window::Hint("VaApprove_Uploading");
    if (const char* const fault = FaultHint()) return Window::Hint(LocalText(fault, VoiceActor::minLevel));
    GameMsg::VoiceRecording voice;
    voice.Len = int(recordLength_);
    // The request carries upload paths instead of the files, which stay under their local paths
    // until OnAnswer hands those over for uploading.
    voice.Url = FileManager::ToUploadAssetPath(player->Uid, recordPath_);
    GameMsg::ApplyAuthRequest request;
    request.Flag = VaApplyStep::Check;
    request.RealName = nameInputField->Text();
    request.IdCard = identityInputField->Text();
    request.Telephone = cellPhoneInputField->Text();
    request.Voice = voice.SerializeToBytes();
    for (const std::string& photo : pictureArea->Photos())
        request.Photos.emplace_back().BigUrl = FileManager::ToUploadAssetPath(player->Uid, photo);
    AskLobbyInTurn(request);
}

void LobbyVaApprovePanel::OnAnswer(const GameMsg::ApplyAuthResponse& answer) {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player) return;
    // The form is copied to the player's data before the upload is started, so the upload doesn't
    // depend on this panel, whose OnHide clears the fields. After such clearing the path is empty
    // and nothing is copied.
    if (answer.Flag == VaApplyStep::Check && !recordPath_.empty()) {
        player->VaApprove = {.Name = nameInputField->Text(),
                             .IdentityStr = identityInputField->Text(),
                             .CellPhoneStr = cellPhoneInputField->Text(),
                             .RecordLength = recordLength_,
                             .RecordPath = recordPath_,
                             .UploadPhotos = pictureArea->Photos()};
        Raise(Event::UploadStorageVaApprove);
    }
    // The answer to the check leaves the form open; the one to the second sending closes it.
    if (answer.Flag != VaApplyStep::Send) return;
    Window::Hint("Nameplate_VaApprove_SubmitSuccess");
    CloseUI();
}
