#include "platform/sdk/official_user_sdk.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/events/ui_event_manager.h"
#include "net/recovery/server_info_manager.h"
#include "net/transport/transporter_tcp.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "platform/sdk/secret_text.h"

namespace {
// Accounts are stored by server: a friend who hosts one could read any password that is sent there. The
// certificate identifies the server, as its address may change. Those on this machine share an account.
std::string KeyForServer(PrefsDefine::Key key) {
    const std::string &address = ServerInfoManager::Address, &fingerprint = TransporterTCP::tls.fingerprint;
    if (address.empty() || address == "127.0.0.1") return std::string(key);
    return Format("{0}@{1}", key, fingerprint.empty() ? address : fingerprint);
}

std::string StoredPassword() {
    return PrefsDataManager::ReadString(KeyForServer(PrefsDefine::WinSDKPassword));
}
}   // namespace

void OfficialUserSDK::Login() {
    const std::string stored = StoredPassword();
    if (!SecretText::IsProtected(stored)) return AnySDKMono::Instance().onOfficalLogin();
    SecretText::WhenReady([this, stored, asked = std::make_shared<bool>(false)] {
        if (SceneUniverseMgr::Instance().IsGuest()) return;   // the player has no account
        if (!std::exchange(*asked, true)) return AnySDKMono::Instance().onOfficalLogin();
        // The password may only become known now, while the player is typing it.
        if (StoredPassword() == stored && !IsLogin()) Raise(LobbyEvent::SDK_PASSWORD_KNOWN);
    });
}

void OfficialUserSDK::Logout() { AnySDKMono::Instance().onOfficalLogout(); }
bool OfficialUserSDK::IsLogin() { return UserInfoManager::Instance().isLoggedIn; }

MaybeText OfficialUserSDK::GetSid() {
    if (!unstoredPassword_.empty()) return unstoredPassword_;
    const std::string stored = StoredPassword();
    if (stored.empty() || SecretText::IsProtected(stored)) return SecretText::Reveal(stored);
    SaveSid(stored);   // stored by an older version, unencrypted
    return stored;
}

void OfficialUserSDK::SaveSid(const Text& sid) {
    unstoredPassword_ = sid;
    PrefsDataManager::WriteData(KeyForServer(PrefsDefine::WinSDKPassword), "");
    if (sid.empty()) return;
    SecretText::WhenReady([this, sid] {
        if (unstoredPassword_ != sid) return;   // it has changed meanwhile
        const std::string stored = SecretText::Protect(sid);
        PrefsDataManager::WriteData(KeyForServer(PrefsDefine::WinSDKPassword), stored);
        if (!stored.empty()) unstoredPassword_ = "";
        PrefsDataManager::Save();
    });
}

MaybeText OfficialUserSDK::GetUid() {
    return PrefsDataManager::ReadString(KeyForServer(PrefsDefine::WinSDKAccount));
}

void OfficialUserSDK::SaveUid(const Text& uid) {
    PrefsDataManager::WriteData(KeyForServer(PrefsDefine::WinSDKAccount), uid);
}
