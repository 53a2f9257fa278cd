#include "platform/sdk/official_user_sdk.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/secret_text.h"

void OfficialUserSDK::Login() { AnySDKMono::Instance().onOfficalLogin(); }
void OfficialUserSDK::Logout() { AnySDKMono::Instance().onOfficalLogout(); }
bool OfficialUserSDK::IsLogin() { return UserInfoManager::Instance().isLoggedIn; }

MaybeText OfficialUserSDK::GetSid() {
    if (!unstored_.empty()) return unstored_;
    const std::string stored = PrefsDataManager::ReadString(PrefsDefine::WinSDKPassword);
    if (stored.empty() || SecretText::IsProtected(stored)) return SecretText::Reveal(stored);
    SaveSid(stored);   // by an older version, as it was typed
    return stored;
}
void OfficialUserSDK::SaveSid(const Text& sid) {
    const std::string stored = sid.empty() ? sid : SecretText::Protect(sid);
    PrefsDataManager::WriteData(PrefsDefine::WinSDKPassword, stored);
    unstored_ = stored.empty() ? sid : "";
}
MaybeText OfficialUserSDK::GetUid() { return PrefsDataManager::ReadString(PrefsDefine::WinSDKAccount); }
void OfficialUserSDK::SaveUid(const Text& uid) {
    PrefsDataManager::WriteData(PrefsDefine::WinSDKAccount, uid);
}
