#pragma once
#include "base/callback.h"
#include "base/singleton.h"
#include "native/loose_json.h"
#include "platform/sdk/sdk_records.h"

// Arguments of the SDKs' events. Listeners must copy what they keep.
struct SDKResultArgs {
    std::string Code, SdkCode, SdkMsg;   // the game's code, and the SDK's own code and text
};

struct LoginFinishArgs {
    Callback<void()> action;   // call it after the player has logged in on the desktop's account panel
};

struct MultiPathArgs {
    int code = 0;
    std::vector<std::string> paths;
};

struct SinglePathArgs {
    int code = 0;
    std::string path;
};

struct RecordPathArgs {
    int code = 0;
    std::string path;
    std::int64_t length = 0;
};

enum class MediaState { Unknown, Error, Running, Pause, Finish };

struct TalkSDKRecordArgs {
    std::string resultCode, localPath;
    std::int64_t length = 0;
};

struct VoipSDKSpeakerArgs {
    std::string GUid;
    std::int64_t Volume = 0;
    bool IsMute = false;
};

struct Speaker {   // who is currently speaking
    std::string Guid;
    int Volume = 0;
};

struct AdRewardInfo {
    AnySDKDefine::AdRewardType AdRewardType;
    std::string RewardItemId;
    int RewardItemCount = 0;
};

struct AdShowResultArgs {
    AnySDKDefine::AdResult ResultCode = AnySDKDefine::AdResult::NoAd;
    std::optional<::AdRewardInfo> AdRewardInfo;
};

// Receives the responses of the SDKs, by name and with a JSON text, and turns them into events. The tables in
// the source list all of them.
//
//     AnySDKMono::Instance().Call("onPayResult", R"({"code": 0})");
class AnySDKMono : public Object, public TSingleton<AnySDKMono> {
public:
    // If a response can't be read, its name and the error are logged, but not its text, which may contain
    // secrets.
    void Call(const std::string& method, const std::string& text);

    // Accounts on desktops.
    void onOfficalLogin();    // uses the stored account, or else opens the account panel
    void onOfficalLogout();   // forgets the password
    void OnLogin_Done();
};
