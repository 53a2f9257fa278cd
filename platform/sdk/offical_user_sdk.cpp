/*
 * Keeps the account of a player who logs in without an SDK: login and logout go to AnySDKMono,
 * name and password to the preferences. The password is stored protected, and stays in memory if
 * that fails.
 */
#include "platform/sdk/offical_user_sdk.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/secret_text.h"

void OfficalUserSDK::Login() { AnySDKMono::Instance().onOfficalLogin(); }
void OfficalUserSDK::Logout() { AnySDKMono::Instance().onOfficalLogout(); }
bool OfficalUserSDK::IsLogin() { return UserInfoManager::Instance().isLogined; }

MaybeText OfficalUserSDK::GetSid() {
    // Set only if protecting failed, in which case the preferences hold no password.
    if (!unstored_.empty()) return unstored_;
    const std::string stored = PrefsDataManager::ReadString(PrefsDefine::WinSDKPassword);
    if (stored.empty() || SecretText::IsProtected(stored)) return SecretText::Reveal(stored);
    // Stores it again in protected form, so this branch is taken once if protecting works.
    SaveSid(stored);   // by an older version, as it was typed
    return stored;
}
void OfficalUserSDK::SaveSid(const Text& sid) {
    // An empty password erases the stored one.
    const std::string stored = sid.empty() ? sid : SecretText::Protect(sid);
    PrefsDataManager::WriteData(PrefsDefine::WinSDKPassword, stored);
    // Protect returned nothing: the password lasts until the program ends and never reaches the
    // disk unprotected.
    unstored_ = stored.empty() ? sid : "";
}
MaybeText OfficalUserSDK::GetUid() { return PrefsDataManager::ReadString(PrefsDefine::WinSDKAccount); }
void OfficalUserSDK::SaveUid(const Text& uid) {
    PrefsDataManager::WriteData(PrefsDefine::WinSDKAccount, uid);
}
