#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"
#include "native/voice/voice_engine.h"

struct VoicedChatArgs;

// The login data for the voice service, in QJCHAT_LOGIN_INIT. appId and appKey are encrypted.
struct GVoiceInfoArgs {
    std::string appId, appKey, url;
};

// Mutes or unmutes a user for the player, in QJCHAT_VOIP_MUTE_USER.
struct OperateMuteArgs {
    std::string gUid;   // the user's
    bool isMute = false;
};

// The engine for live voice chat. A room's name is its conference id, a member's name the player's uid.
class GVoiceManager : public TSingleton<GVoiceManager> {
public:
    using TSingleton<GVoiceManager>::Init;
    static constexpr int noEngine = -1;
    int Init(const std::string& appId, const std::string& appKey, const std::string& openId,
             const std::string& url);

    void Poll() {
        if (engine_) engine_->Poll();
    }

    void Pause() {
        if (engine_) engine_->Pause();
    }

    void Resume() {
        if (engine_) engine_->Resume();
    }

    int JoinTeamRoom(const std::string& room);
    int QuitTeamRoom(const std::string& room);
    int SetSpeaker(bool open);
    int SetMic(bool open);
    int ForbidMemberVoice(const std::string& uid, bool enable, const std::string& room);
    void Mute(const std::vector<std::string>& uids, const std::string& room);   // and nobody else in the room
    static std::string GetKey();   // the key to the credentials that the lobby sends

private:
    std::unique_ptr<VoiceEngine> engine_;
};

enum class QJCHatState { NONE, SUCCESS, FAIL, CANCEL, Leave };

// Voice chat in the current room.
class QJChatManager : public TDataSingleton<QJChatManager>, public IClear {
public:
    std::string ConferenceID;   // the room's name there; empty if it has none
    void SetConference(const std::string& id);
    bool IsInited = false, IsMicrophoneOpened = false;
    bool IsVoipOpened = false;   // the player hears the room's voices
    QJCHatState ConferenceState{};
    bool IsInConference() const { return ConferenceState == QJCHatState::SUCCESS; }
    bool HearsOrSpeaks() const { return IsVoipOpened || IsMicrophoneOpened; }   // a device may lack either
    bool IsWorking() const { return IsInited && ConferenceState != QJCHatState::FAIL; }

    // Whom the player has muted in the room. The device keeps the list, in case the client is restarted.
    bool IsMuteUser(const std::string& uid) const { return std::ranges::count(muted_, uid) > 0; }
    void SetUserMute(const std::string& uid, bool mute);   // takes effect once they join
    void RemoveAllMuteUser();
    const std::vector<std::string>& Muted() const { return muted_; }
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<std::string> muted_;
};

class QJChatBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnLoginInit(const GVoiceInfoArgs& service);
    void OnEnterConference(const VoicedChatArgs& room);
    void OnReconnectConference(const VoicedChatArgs& room);
    void OnExitConference();
    void OnRooms(int count);   // the player's rooms after a lost connection
    void OnBattleEnd();
    void OnSelfVoipJoin(const std::string& code);
    void OnSelfVoipLeave();
    void OnOpenVoip() { Request(PendingRequest::Voip); }
    void OnOpenMicrophone() { Request(PendingRequest::Microphone); }
    void OnCloseVoip();
    void OnCloseMicrophone();
    void OnPermissionUpdate(int code);
    void OnMute(const OperateMuteArgs& player);

    enum class PendingRequest { Nothing, Voip, Microphone };
    void Request(PendingRequest request);
    void Open(PendingRequest request);
    void EnterConference();
    void ExitConference();
    void ClearVoipConferenceState();
    void OnJoinFailed();
    void SetVoip(bool open);
    void SetMicrophone(bool open);
    PendingRequest pendingRequest_{};   // waits for permission to record
    std::string pendingRoom_;           // where the player was then
};

namespace GameUI {
// Two buttons in a battle: one to hear the others, one to speak.
class QJVoipPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> speakerButton{this, "SpeakerBtn", click<&QJVoipPanel::OnClickSpeakerBtn>},
        microphoneButton{this, "MicrophoneBtn", click<&QJVoipPanel::OnClickMicrophoneBtn>};
    Ctl<UIComponent> tipRectTransform{this, "TipAction"};
    Ctl<UIImage> speakerButtonBg{this, "speakerBtnBg"}, microphoneButtonBg{this, "microphoneBtnBg"};
    void OnShow() override;
    void ResetPosition();
    void RefreshVoipState();
    void OnClickSpeakerBtn();
    void OnClickMicrophoneBtn();
};
}   // namespace GameUI

void RegisterVoiceRooms();
