#pragma once
#include "base/callback.h"
#include "base/singleton.h"
#include "native/loose_json.h"
#include "platform/sdk/sdk_records.h"

// What the events of the SDKs bring. Listeners copy what they keep.
struct SDKResultArgs {
    std::string Code, SdkCode, SdkMsg;   // its own code and text beside the game's code
};
struct LoginFinishArgs {
    Callback<void()> action;   // to be called when the player has logged in on the desktop's account panel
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
struct Speaker {   // who talks now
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

// Hears the answers of the SDKs, by the name of what is answered and with a JSON text, and turns them into
// events. The tables in the source have all of them.
//
//     AnySDKMono::Instance().Call("onPayResult", R"({"code": 0})");
class AnySDKMono : public Object, public TSingleton<AnySDKMono> {
public:
    // An answer that can't be read is told in the log, without its text: that may hold what nobody else
    // should see.
    void Call(const std::string& method, const std::string& text);

    // The desktop's accounts.
    void onOfficalLogin();    // with the stored account, or else on the account panel
    void onOfficalLogout();   // forgets the password
    void OnLogin_Done();
};
