/*
 * Runs the voice chat of rooms: which room the player is in, whether they hear and speak, and whom
 * they have muted. QJVoipPanel raises events, QJChatBusiness acts on them and calls GVoiceManager,
 * which wraps the engine; the engine's answers about joining and leaving return as events too.
 * QJChatManager holds the state that they share. A room is first set by OnEnterConference and
 * joined later, when the player opens the speaker or microphone, or on a login or reconnection if
 * they hear or speak already. Speaker and microphone are closed before leaving, and the room's
 * name is cleared last, as leaving needs it.
 */
#include "lobby/chat/voice_rooms.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/events.h"
#include "lobby/login/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/room_mgr.h"
#include "platform/device/device.h"
#include "platform/device/events.h"
#include "platform/sdk/encryption.h"
#include "platform/sdk/events.h"

using namespace GameUI;
namespace Event = QJChatEventDefine;
using enum QJCHatState;

// ---- The engine

int GVoiceManager::Init(const std::string& appId, const std::string& appKey, const std::string& openId,
                        const std::string& url) {
    // A later login reuses the engine; where Create is empty, Init gives up with noEngine.
    if (!engine_ && VoiceEngine::Create) engine_ = VoiceEngine::Create();
    if (!engine_) return noEngine;
    // The callbacks are set before the engine's Init, so that they are in place for whatever it
    // reports.
    engine_->OnJoined = [](int code, const std::string& room, int member) {
        GameLogging::Info("Joined voice room {0}: {1}, member {2}", room, code, member);
        Raise(NormalEvent::SDK_VOIP_JOIN_CALLBACK, std::to_string(code));
    };
    engine_->OnQuit = [](int code, const std::string& room, int member) {
        Raise(NormalEvent::SDK_VOIP_LEAVE_CALLBACK);
        GameLogging::Info("Left voice room {0}: {1}, member {2}", room, code, member);
    };
    engine_->OnMembers = [] {   // somebody new may have been muted or unmuted before
        const QJChatManager& voices = QJChatManager::Instance();
        Instance().Mute(voices.Muted(), voices.ConferenceID);
    };
    return engine_->Init(appId, appKey, openId, url);
}

static constexpr int roomTimeoutMs = 18'000;

// A result of 0 means that joining has begun; whether it succeeded comes later through OnJoined.
int GVoiceManager::JoinTeamRoom(const std::string& room) {
    return engine_ ? engine_->JoinTeamRoom(room, roomTimeoutMs) : noEngine;
}

int GVoiceManager::QuitTeamRoom(const std::string& room) {
    return engine_ ? engine_->QuitRoom(room, roomTimeoutMs) : noEngine;
}

static int LogIfFailed(const char* operation, int code) {
    if (code) GameLogging::Error("{0} in the voice room failed: {1}", operation, code);
    return code;
}

int GVoiceManager::SetSpeaker(bool open) {
    return LogIfFailed(open ? "OpenSpeaker" : "CloseSpeaker", engine_ ? engine_->SetSpeaker(open) : noEngine);
}

int GVoiceManager::SetMic(bool open) {
    return LogIfFailed(open ? "OpenMic" : "CloseMic", engine_ ? engine_->SetMic(open) : noEngine);
}

int GVoiceManager::ForbidMemberVoice(const std::string& uid, bool enable, const std::string& room) {
    if (!engine_) return noEngine;
    const auto members = engine_->Members(room);
    const auto member = std::ranges::find(members, uid, &VoiceEngine::Member::openId);
    // A player who isn't in the room gets the id -1 here. OnMute has saved the choice by then, and
    // OnMembers applies it when the members change.
    return engine_->ForbidMemberVoice(member == members.end() ? -1 : member->id, enable, room);
}

void GVoiceManager::Mute(const std::vector<std::string>& uids, const std::string& room) {
    // Sets muted and unmuted members alike, so that the engine is told the whole list. Init must
    // have made the engine before.
    for (const auto& member : engine_->Members(room))
        engine_->ForbidMemberVoice(member.id, std::ranges::count(uids, member.openId) > 0, room);
}

std::string GVoiceManager::GetKey() {
    constexpr std::size_t size = 32;
    std::string key = UserInfoManager::Instance().RoleId;
    key.resize(size, '0');
    return key;
}

// ---- The current room

// The key of the device's list: the room's name, then the muted players' uids, each in a line.
static std::string MutedKey() { return "MutedVoices_" + UserInfoManager::Instance().UID.Value(); }

void QJChatManager::SetUserMute(const std::string& uid, bool mute) {
    if (uid.empty()) return;
    // Erasing first keeps a uid from being listed twice and also serves for unmuting. With room r1
    // and the muted players 7 and 9, the device stores r1, 7 and 9 in three lines.
    std::erase(muted_, uid);
    if (mute) muted_.push_back(uid);
    std::string list = ConferenceID;
    for (const std::string& each : muted_) list += '\n' + each;
    PrefsDataManager::WriteData(MutedKey(), list);
    PrefsDataManager::Save();
}

void QJChatManager::RemoveAllMuteUser() {
    muted_.clear();
    PrefsDataManager::DeleteData(MutedKey());
}

void QJChatManager::SetConference(const std::string& id) {
    const std::vector<std::string> list = Split(PrefsDataManager::ReadString(MutedKey()), "\n");
    // After a restart ConferenceID is empty; if the stored list begins with the new room, the
    // player is back in it and gets the muted players again. A room that isn't the stored one, or
    // the current one once more, starts with nobody muted. The comparison has to come before
    // ConferenceID is overwritten.
    const bool isRestarted = id != ConferenceID && id == list[0];
    ConferenceID = id;
    if (isRestarted)
        muted_.assign(list.begin() + 1, list.end());
    else
        RemoveAllMuteUser();
}

// Also leaves the room: the engine would go on transmitting, and rejoin it by itself.
void QJChatManager::Clear() {
    GVoiceManager& service = GVoiceManager::Instance();
    if (IsMicrophoneOpened) service.SetMic(false);
    if (IsVoipOpened) service.SetSpeaker(false);
    if (!ConferenceID.empty()) service.QuitTeamRoom(ConferenceID);
    ConferenceState = NONE;
    IsInited = IsVoipOpened = IsMicrophoneOpened = false;
    ConferenceID.clear();
    // Cleared in memory but not on the device, so that SetConference can restore the list.
    muted_.clear();
}

static QJChatManager& Voices() { return QJChatManager::Instance(); }
static GVoiceManager& Service() { return GVoiceManager::Instance(); }

static bool CheckIsWorking() {
    if (!Voices().IsWorking()) Window::Hint("VoipSDK.InitFail");
    return Voices().IsWorking();
}

void QJChatBusiness::OnStart() {
    using This = QJChatBusiness;
    Listen<&This::OnLoginInit>(Event::QJCHAT_LOGIN_INIT);
    Listen<&This::OnEnterConference>(Event::QJCHAT_ENTER_VOIP_CONFERENCE);
    Listen<&This::OnExitConference>(Event::QJCHAT_EXIT_VOIP_CONFERENCE);
    Listen<&This::OnReconnectConference>(Event::QJCHAT_RECONNECT_VOIP_CONFERENCE);
    Listen<&This::OnOpenVoip>(Event::QJCHAT_OPEN_VOIP);
    Listen<&This::OnCloseVoip>(Event::QJCHAT_CLOSE_VOIP);
    Listen<&This::OnCloseMicrophone>(Event::QJCHAT_CLOSE_MICROPHONE);
    Listen<&This::OnOpenMicrophone>(Event::QJCHAT_OPEN_MICROPHONE);
    Listen<&This::OnMute>(Event::QJCHAT_VOIP_MUTE_USER);
    Listen<&This::OnSelfVoipJoin>(NormalEvent::SDK_VOIP_JOIN_CALLBACK);
    Listen<&This::OnSelfVoipLeave>(NormalEvent::SDK_VOIP_LEAVE_CALLBACK);
    Listen<&This::OnPermissionUpdate>(NormalEvent::PERMISSION_UPDATED);
    Listen<&This::OnRooms>(LobbyEvent::QUERY_CONNECTION_INFO);
    Listen<&This::OnBattleEnd>(LevelEventDefine::BATTLE_CLIENT_END);
    // The client only logs out once the player has closed the notice about it.
    Listen<&This::OnExitConference>(UILogicEventDefine::UILogicEvent_BeKickedByServer);
}

void QJChatBusiness::OnLoginInit(const GVoiceInfoArgs& service) {
    const std::string key = GVoiceManager::GetKey();
    const int code = Service().Init(AESEncryptionTools::AESDecrypt(service.appId, key).value_or(""),
                                    AESEncryptionTools::AESDecrypt(service.appKey, key).value_or(""),
                                    UserInfoManager::Instance().UID.Value(), service.url);
    if (code) GameLogging::Info("The voice room service returned {0}", code);
    Voices().IsInited = code == 0;
    if (code != 0) {
        Voices().ConferenceState = FAIL;
        return;
    }
    // Undoes an earlier failure; another state, such as that of a joined room, is kept.
    if (Voices().ConferenceState == FAIL) Voices().ConferenceState = NONE;
    if (!Voices().ConferenceID.empty() && Voices().HearsOrSpeaks()) EnterConference();
}

// ---- Joining and leaving

void QJChatBusiness::EnterConference() {
    QJChatManager& voices = Voices();
    // Leaves first if already in, because this also serves to join the same room again after a
    // lost connection.
    if (voices.IsInConference()) Service().QuitTeamRoom(voices.ConferenceID);
    // A failure to begin joining is handled at once; a later one arrives in OnSelfVoipJoin.
    if (!voices.ConferenceID.empty() && Service().JoinTeamRoom(voices.ConferenceID) != 0) OnJoinFailed();
}

void QJChatBusiness::ExitConference() {   // also while the player is still joining
    if (!Voices().ConferenceID.empty()) Service().QuitTeamRoom(Voices().ConferenceID);
    // Whoever taps again before the answer has to join again.
    if (Voices().IsInConference()) Voices().ConferenceState = Leave;
}

void QJChatBusiness::OnEnterConference(const VoicedChatArgs& room) {
    if (room.Conferenceid.empty()) return;
    // The old room has to be left before SetConference replaces its name. Nothing is joined yet:
    // that waits for Open.
    if (room.Conferenceid != Voices().ConferenceID) ExitConference();
    Voices().SetConference(room.Conferenceid);
}

void QJChatBusiness::OnReconnectConference(const VoicedChatArgs& room) {
    // The same room skips SetConference, which would forget the muted players.
    if (room.Conferenceid != Voices().ConferenceID) OnEnterConference(room);
    if (Voices().IsWorking() && Voices().HearsOrSpeaks()) EnterConference();
}

void QJChatBusiness::OnExitConference() {
    ClearVoipConferenceState();   // still needs the room's name
    Voices().ConferenceID.clear();
}

// The lobby removed the player from the room while they were disconnected.
void QJChatBusiness::OnRooms(int count) {
    if (count == 0 && !Voices().ConferenceID.empty()) OnExitConference();
}

void QJChatBusiness::ClearVoipConferenceState() {
    // Closes the devices and leaves, but the room's name remains, so that the room can still be
    // joined again after a battle.
    OnCloseVoip();
    Voices().RemoveAllMuteUser();
    Raise(Event::QJCHAT_UPDATE_SPEAKER_VIEW);
}

void QJChatBusiness::OnBattleEnd() {   // players who stay together keep talking
    const auto& rooms = MobaRoom::RoomMgr::Instance().AllRoom();
    const auto social = [](const auto& room) {
        return room->RoomInfo->RoomTarget == MobaRoom::RoomTarget::Soclial;
    };
    // A single room with that target is enough to keep the voices on.
    if (std::ranges::none_of(rooms, social)) ClearVoipConferenceState();
}

void QJChatBusiness::OnSelfVoipJoin(const std::string& code) {
    if (code != "0") return OnJoinFailed();
    Voices().ConferenceState = SUCCESS;
    // Players may have been muted before joining, so the list is applied as soon as the room is
    // entered.
    Service().Mute(Voices().Muted(), Voices().ConferenceID);
    UIEventManager::Instance().RaiseAsyncEvent(Event::QJCHAT_UPDATE_VIEW);
}

void QJChatBusiness::OnJoinFailed() {
    // Goes first, because ExitConference may set Leave, which would overwrite FAIL.
    OnCloseVoip();
    Voices().ConferenceState = FAIL;
    Window::Hint("VoipSDK.InitFail");
}

void QJChatBusiness::OnSelfVoipLeave() { Voices().ConferenceState = Leave; }

// ---- Speaker and microphone

using Permission = DeviceDefine::DevicePermissionType;
using PermissionCode = DeviceDefine::DevicePermissionCode;

void QJChatBusiness::Request(PendingRequest request) {
    // While the player is being asked for the permission, further taps are ignored and the first
    // request is kept.
    if (!CheckIsWorking() || pendingRequest_ != PendingRequest::Nothing) return;
    if (Device::Instance().CheckPermission(Permission::Voip)) return Open(request);
    pendingRequest_ = request;
    // Remembered because the room may change before the answer; the request then lapses in
    // OnPermissionUpdate.
    pendingRoom_ = Voices().ConferenceID;
    Device::Instance().RequestPermission(Permission::Voip, PermissionCode::Voip);
}

void QJChatBusiness::OnPermissionUpdate(int code) {
    if (code != int(PermissionCode::Voip)) return;
    // Cleared before the checks below, so that a refusal doesn't block later requests.
    const PendingRequest request = std::exchange(pendingRequest_, PendingRequest::Nothing);
    if (request == PendingRequest::Nothing) return;
    if (!Device::Instance().CheckPermission(Permission::Voip))
        return Window::Hint("VaApprove_PermissionConfirm");
    if (pendingRoom_ == Voices().ConferenceID) Open(request);
}

void QJChatBusiness::Open(PendingRequest request) {
    if (!Voices().IsInConference()) EnterConference();
    // Checked again, since EnterConference may just have failed.
    if (!Voices().IsWorking()) return;
    // Both requests turn on speaker and microphone: a speaker request sets the speaker even if it
    // is marked open, a microphone request leaves an open one alone.
    if (request == PendingRequest::Voip || !Voices().IsVoipOpened) SetVoip(true);
    SetMicrophone(true);
    // Players who want to hear the others read about that, even if a microphone is missing, too.
    if (request == PendingRequest::Voip && !Voices().IsVoipOpened) Window::Hint("VoipSDK.NoSpeaker");
    Raise(Event::QJCHAT_UPDATE_VIEW);
}

// The device may have no speaker or no microphone.
void QJChatBusiness::SetVoip(bool open) {
    const int code = Service().SetSpeaker(open);
    // The flag changes on success alone, and the setting takes the flag, not the wish: if opening
    // a closed speaker fails, both end up off.
    if (code == 0) Voices().IsVoipOpened = open;
    if (code != 0 && open) Window::Hint("VoipSDK.NoSpeaker");
    SettingMgr::Instance().CurrentSetting().Voip.SetValue(Voices().IsVoipOpened);
}

void QJChatBusiness::SetMicrophone(bool open) {
    if (Service().SetMic(open) != 0) {
        if (open) Window::Hint("VoipSDK.NoMicrophone", 5);
        // After a failure the flag keeps its old value and no event is raised, as
        // VoiceRecordBusiness would report it to the lobby as a change.
        return;
    }
    Voices().IsMicrophoneOpened = open;
    Raise(Event::QJLOBBY_CHAT_SUMMONER_MICROPHONE, open);
}

// Also while the player is still joining: otherwise the others would hear them as soon as they are in.
void QJChatBusiness::OnCloseVoip() {
    // Goes through SetMicrophone so that the listeners hear of it, and skips a closed one, which
    // spares a needless report.
    if (Voices().IsMicrophoneOpened) SetMicrophone(false);
    if (Voices().IsVoipOpened) SetVoip(false);
    ExitConference();
    Raise(Event::QJCHAT_UPDATE_VIEW);
}

void QJChatBusiness::OnCloseMicrophone() {
    // The speaker and the room stay as they are.
    SetMicrophone(false);
    Raise(Event::QJCHAT_UPDATE_VIEW);
}

void QJChatBusiness::OnMute(const OperateMuteArgs& player) {
    if (!CheckIsWorking() || player.gUid.empty()) return;
    Voices().SetUserMute(player.gUid, player.isMute);   // also if they haven't turned on the voices yet
    Service().ForbidMemberVoice(player.gUid, player.isMute, Voices().ConferenceID);
    Raise(Event::QJCHAT_UPDATE_SPEAKER_VIEW);
}

// ---- The buttons

// In battles, both are beside the chat, one below the other.
void QJVoipPanel::ResetPosition() {
    if (!Proxy()->Context() || Proxy()->Context()->Name() != "QJVoipPanel_Battle") return;
    const auto place = [](UIComponent& control, Vector2 position) {
        // Positions count from the parent's upper left corner and go down with smaller y, so the
        // speaker at -57 lies 54 units below the microphone at -3.
        constexpr Vector2 topLeft{0, 1};
        RectObject& rect = control.rectTransform();
        rect.SetAnchors(topLeft, topLeft);
        rect.SetPivot(topLeft);
        rect.SetAnchoredPosition(position);
    };
    place(*microphoneButton, {-55, -3});
    place(*speakerButton, {-55, -57});
    place(*tipRectTransform, {0, -30});
}

void QJVoipPanel::OnShow() {
    ResetPosition();
    Listen<&QJVoipPanel::RefreshVoipState>(Event::QJCHAT_UPDATE_VIEW);
    // Shows the current state at once, as the event reports later changes.
    RefreshVoipState();
}

void QJVoipPanel::RefreshVoipState() {
    UITools::SetGray(*speakerButtonBg, !Voices().IsVoipOpened);
    UITools::SetGray(*microphoneButtonBg, !Voices().IsMicrophoneOpened);
}

void QJVoipPanel::OnClickSpeakerBtn() {
    // Just raises the request. The icon changes with QJCHAT_UPDATE_VIEW, so it stays gray if the
    // speaker couldn't be opened.
    Raise(Voices().IsVoipOpened ? Event::QJCHAT_CLOSE_VOIP : Event::QJCHAT_OPEN_VOIP);
}

void QJVoipPanel::OnClickMicrophoneBtn() {
    Raise(Voices().IsMicrophoneOpened ? Event::QJCHAT_CLOSE_MICROPHONE : Event::QJCHAT_OPEN_MICROPHONE);
}

void RegisterVoiceRooms() {
    UniverseClasses::Add<QJChatManager, QJChatBusiness>();
    PanelClasses::Add<QJVoipPanel>();
    GameApp::AddPart({.name = "GVoiceManager",
                      .update = [](float) { Service().Poll(); },
                      .pause =
                          [](bool paused) {
                              // Polling goes on in each update, but pausing is left out if voice
                              // chat isn't supported.
                              if (!DefineConfigMgr::SupportVoip) return;
                              if (paused)
                                  Service().Pause();
                              else
                                  Service().Resume();
                          }});
}
