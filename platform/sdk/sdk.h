/*
 * Defines what the game can ask of a platform, one class per feature, and collects them in SDK. A
 * call goes through a slot to the feature, which by default forwards it to the Java plugin by
 * method name: Tell for commands, Ask for questions, whose second argument is the answer if there
 * is none from Java. Structured arguments travel as JSON text. A platform replaces a feature by
 * assigning a derived object to its slot, and callers notice nothing, as the methods are virtual.
 */
#pragma once
#include "base/game_logging.h"
#include "platform/device/android_helper.h"
#include "platform/sdk/sdk_records.h"

// The features of SDKs, a small class for each. These classes ask the phone's Java side; without one they do
// nothing and return neutral values. A platform with its own version of a feature derives from its class, and
// adds it in its builder: see sdk_builders.h. Game code calls all of them through AnySDK.
struct SDKFeature : AnySDKDefine {
    // A slot owns a platform's class through a pointer to its base, so destroying it needs a
    // virtual destructor.
    virtual ~SDKFeature() = default;

protected:
    // A reference to the one plugin object, shared by the features.
    static constexpr const JavaObject& java = AndroidHelper::SDKPlugin;
    // The neutral answer for texts. It also serves as an empty argument, see HttpPost and ShowAd.
    static inline const std::string none;
    using Text = std::string;
    using Map = TextMap;
    // For maps of texts only. Records with other types use WriteJson in sdk.cpp, and
    // OpenPhotoAlbum builds its own.
    static Text Json(const Map& map) { return LooseJson::Write(map); }
};

struct ISDK : SDKFeature {
    virtual void SetLogLevel(LogLevel minLevel) { java.Tell("setLogLevel", minLevel); }
};

// The distribution channel: the store or publisher that this client came from.
struct IChannelSDK : SDKFeature {
    // 1000 is what a client without a Java side reports as its channel.
    virtual int GetChannelId() { return java.Ask("getChannelID", 1000); }
    virtual Text GetChannelAppId() { return java.Ask("getChannelAppId", none); }
    virtual Text GetChannelName() { return java.Ask("getChannelName", none); }
    virtual Text GetChannelCustomParams() { return java.Ask("getChannelCustomParams", none); }
    // Only asks. Leaving takes a separate call of ConfirmExitGame.
    virtual bool ReqExitGame() { return java.Ask("reqExitGame", false); }
    virtual void ConfirmExitGame() { java.Tell("confirmExitGame"); }
};

// The account. Anybody who has the session id can log in: it must never appear in a log.
struct IUserSDK : SDKFeature {
    virtual void SetURL(const Text& url) { java.Tell("setURL", url); }
    virtual void Login() { java.Tell("login"); }
    virtual void SwitchLogin() { java.Tell("switchLogin"); }
    virtual void Logout() { java.Tell("logout"); }
    virtual bool IsLogin() { return java.Ask("isLogin", false); }
    // The fallback is a missing value and not an empty text, so callers can tell the two apart.
    virtual MaybeText GetSid() { return java.Ask("getSid", MaybeText()); }
    virtual void SaveSid(const Text& sid) { java.Tell("saveSid", sid); }
    virtual MaybeText GetUid() { return java.Ask("getUid", MaybeText()); }
    virtual void SaveUid(const Text& uid) { java.Tell("saveUid", uid); }
    // OfficialUserSDK doesn't override this one, so it still asks Java there.
    virtual Text GetChannelLoginParams() { return java.Ask("getChannelLoginParams", none); }
};

// Reports the player's actions, for marketing.
struct ILogSDK : SDKFeature {
    // The methods below differ only in the name of the Java method. They return false without a
    // Java side, so false needn't mean that something went wrong.
    virtual bool OnLogin(const LogRoleInfo& info) { return Log("onLogin", info); }
    virtual bool OnRoleCreate(const LogRoleInfo& info) { return Log("onRoleCreate", info); }
    virtual bool OnFinishTutorial(const LogRoleInfo& info) { return Log("onFinishTutorial", info); }
    virtual bool OnCashPurchase(const LogRoleInfo& info) { return Log("onCashPurchase", info); }
    virtual bool OnDiamondSpending(const LogRoleInfo& info) { return Log("onDiamondSpending", info); }
    virtual bool OnCrystalSpending(const LogRoleInfo& info) { return Log("onCrystalSpending", info); }
    virtual bool OnGoldSpending(const LogRoleInfo& info) { return Log("onGoldSpending", info); }

    virtual bool OnAchievementUnlocked(const LogRoleInfo& info) {
        // Java's method has this spelling, which differs from the name in C++. It must match the
        // Java side letter by letter.
        return Log("onArchievementUnlocked", info);
    }

    virtual bool OnReengage(const LogRoleInfo& info) { return Log("onReengage", info); }

    virtual bool OnOpenedFromPushNotification(const LogRoleInfo& info) {
        return Log("onOpenedFromPushNotification", info);
    }

private:
    // The single path for these reports: it writes the role as JSON and asks the given method.
    static bool Log(std::string_view method, const LogRoleInfo& info);
};

struct IAccelerationSDK : SDKFeature {   // a faster connection through the network
    virtual void InitAcceleration() { java.Tell("initAcceleration"); }
    virtual void EnableAcceleration() { java.Tell("enableAcceleration"); }
    virtual void DisableAcceleration() { java.Tell("disableAcceleration"); }
    virtual bool IsEnableAcceleration() { return java.Ask("isEnableAcceleration", false); }
    virtual bool IsProxyAcceleration() { return java.Ask("isProxyAcceleration", false); }
    virtual bool CanEnableAcceleration() { return java.Ask("canEnableAcceleration", false); }

    // LobbyAuxBusiness supplies both values from the preferences, and only while the acceleration
    // setting is on.
    virtual void SetAccelerationUserToken(const Text& userId, const Text& token) {
        java.Tell("setAccelerationUserToken", userId, token);
    }

    // -1 means that the delay is unknown, as 0 could be a measured value. GetAccelerationEffect
    // does the same.
    virtual int GetAccelerationNetDelay() { return java.Ask("getAccelerationNetDelay", -1); }
    virtual float GetAccelerationEffect() { return java.Ask("getAccelerationEffect", -1.0f); }
};

// Counts events by category and key, see AnalyticsLogDefine.
struct IAnalyticsLogSDK : SDKFeature {
    // Nothing is sent to Java here: unless a platform overrides these four methods, the counts are
    // dropped.
    virtual void SetValue(const Text& /*category*/, const Text& /*key*/) {}
    virtual void SetValue(const Text&, const Text&, const Text& /*value*/, std::int64_t /*count*/) {}
    virtual void AddValue(const Text& /*category*/, const Text& /*key*/) {}
    virtual void AddValue(const Text&, const Text&, const Text& /*value*/, std::int64_t /*count*/) {}
};

struct IGamepadSDK : SDKFeature {
    virtual void VibrateGamepad(int milliseconds, float strength) {
        java.Tell("vibrateGamepad", milliseconds, strength);
    }

    // Passes the whole list in one call instead of asking for each key.
    virtual bool IsKeyDown(const std::vector<int>& keys) { return java.Ask("isKeyDown", false, keys); }
};

struct IPaySDK : SDKFeature {
    virtual Text GetChannelPayParams() { return java.Ask("getChannelPayParams", none); }
    virtual Text GetChannelAfterPayParams() { return java.Ask("getChannelAfterPayParams", none); }
    // Sends the order as JSON and returns no result.
    virtual void Pay(const PayOrder& payOrder);
    virtual bool PaysOrders() { return false; }   // if true, call Pay() once the lobby has created the order
};

struct ICrashLogSDK : SDKFeature {   // on any thread
    // Both do nothing by default, so callers can report without checking whether the platform
    // collects crashes.
    virtual void ReportException(const Text& /*name*/, const Text& /*message*/, const Text& /*stackTrace*/) {}
    virtual void AddUserParam(const Text& /*key*/, const Text& /*value*/) {}
};

struct IShareSDK : SDKFeature {
    // The record needs its leading ::, because inside this class ShareContent is this method.
    virtual bool ShareContent(SharePlatformType platform, const ::ShareContent& content) {
        return java.Ask("share", false, platform, ConvertShareContent(content));
    }

    virtual bool IsSupportPlatform(SharePlatformType platform) {
        // False without a Java side, as for share itself.
        return java.Ask("shareIsSupportPlatform", false, platform);
    }

    // Uses no state of the object, so a platform's own version can call it to get the same format.
    static Text ConvertShareContent(const ::ShareContent& content);
};

// Text and voice messages. The token must never appear in a log.
struct ITalkSDK : SDKFeature {
    // Four texts in a row: the compiler won't notice if two are swapped. The JSON names them, so
    // their order there doesn't matter; the token is called b2Token.
    virtual bool InitTalkSDK(const Text& pSkey, const Text& pId, const Text& gUid, const Text& token) {
        return Talk("talkInitSDK",
                    Json({{"gUid", gUid}, {"pSkey", pSkey}, {"pId", pId}, {"b2Token", token}}));
    }

    // Defined in sdk.cpp, where the content becomes JSON. Like the other methods of this class, it
    // goes through Talk and so returns false instead of throwing a std::exception.
    virtual bool SendMessage(const TalkContent& content);
    virtual bool SyncUserMessage(const Text& userId) { return Talk("talkSyncUserMessage", userId); }
    virtual bool SyncGroupMessage(const Text& groupId) { return Talk("talkSyncGroupMessage", groupId); }
    // Sets a limit for synchronizing; the two methods below take their own limit with each call.
    virtual bool SetSyncLimit(int limit) { return Talk("talkSetSyncLimit", limit); }

    // Takes the sequence number of a message as text, and how many to fetch at most.
    virtual bool PullUserOldMessage(const Text& msgSeq, int limit) {
        return Talk("talkPullUserOldMessage", msgSeq, limit);
    }

    virtual bool PullGroupOldMessage(const Text& msgSeq, int limit) {
        return Talk("talkPullGroupOldMessage", msgSeq, limit);
    }

    virtual bool StartRecord() { return Talk("talkStartRecord"); }
    virtual bool StopRecord() { return Talk("talkStopRecord"); }
    virtual bool PlayVoice(const Text& url) { return Talk("talkPlayVoice", url); }
    virtual bool StopVoice() { return Talk("talkStopVoice"); }
    virtual bool SetSpeakerphone(bool on) { return Talk("talkSetSpeakerphoneOn", on); }

private:
    // The service may fail at any time; the game continues without it.
    template <class... Args> static bool Talk(const char* method, const Args&... args) try {
        // False is the answer both without a Java side and after an exception, so callers handle
        // one kind of failure.
        return java.Ask(method, false, args...);
    } catch (const std::exception& error) {
        // Names the method but not its arguments, since those of talkInitSDK contain the token.
        GameLogging::Error("{0} of the voice service failed: {1}", method, error.what());
        return false;
    }
};

struct IVoipSDK : SDKFeature {   // voice chat between the players of a room
    // Takes the same values as InitTalkSDK, but asks Java directly and not through Talk: an
    // exception from the call reaches the caller.
    virtual bool InitVoipSDK(const Text& pSkey, const Text& pId, const Text& gUid, const Text& token) {
        return java.Ask("voipInitSDK", false,
                        Json({{"gUid", gUid}, {"pSkey", pSkey}, {"b2Token", token}, {"pId", pId}}));
    }

    virtual bool EnterConference(const Text& conferenceId) {
        return java.Ask("voipEnterConference", false, conferenceId);
    }

    // Java calls this exit, not leave.
    virtual bool LeaveConference() { return java.Ask("voipExitConference", false); }
    virtual bool StartAudio() { return java.Ask("voipStartAudio", false); }
    virtual bool StopAudio() { return java.Ask("voipStopAudio", false); }
    virtual bool OpenMic() { return java.Ask("voipOpenMic", false); }
    virtual bool CloseMic() { return java.Ask("voipCloseMic", false); }
    // Muting and unmuting are one method in Java, told apart by the last argument.
    virtual bool MuteUser(const Text& gUid) { return java.Ask("voipMuteUser", false, gUid, true); }
    virtual bool UnmuteUser(const Text& gUid) { return java.Ask("voipMuteUser", false, gUid, false); }

    // Hands over both numbers unchanged; their meaning and range are up to the Java side.
    virtual bool EnableAudioVolumeIndication(int interval, int smooth) {
        return java.Ask("voipEnableAudioVolumeIndication", false, interval, smooth);
    }
};

struct IAsrSDK : SDKFeature {   // speech recognition; no platform has it so far
    virtual bool InitAsrSDK(const Text& /*pSkey*/, const Text& /*pId*/, const Text& /*gUid*/,
                            const Text& /*token*/) {
        // Reports success although nothing was started, so code that checks the result goes on,
        // and StartASR then does nothing.
        return true;
    }

    virtual void StartASR() {}
    virtual void StopASR() {}
    virtual void SetRealTimeOutPut(bool) {}
};

struct ILivePushSDK : SDKFeature {   // broadcasts the game live
    // These methods return nothing. Whether the platform succeeded is learned from events, such as
    // LOBBY_LIVEPUSH_OPEN_SUCCESS, which LivePushBusiness handles.
    virtual void openLivePush() { java.Tell("openLivePush"); }
    virtual void closeLivePush() { java.Tell("closeLivePush"); }
    virtual void destroyLivePush() { java.Tell("destroyLivePush"); }
    virtual void openLivePushMic() { java.Tell("openLivePushMic"); }
    virtual void closeLivePushMic() { java.Tell("closeLivePushMic"); }
    virtual void pauseLivePush() { java.Tell("pauseLivePush"); }
    virtual void resumeLivePush() { java.Tell("resumeLivePush"); }
};

struct IPushSDK : SDKFeature {   // notifications while the game isn't running
    // As in the rest of this class, false is also the answer when there is no Java side.
    virtual bool registerPush() { return java.Ask("pushRegister", false); }
    virtual bool unregisterPush() { return java.Ask("pushUnregister", false); }

    virtual bool setUserAccount(const Text& userAccount) {
        return java.Ask("pushSetUserAccount", false, userAccount);
    }

    virtual bool unsetUserAccount() { return java.Ask("pushUnsetUserAccount", false); }
    virtual bool addTag(const Text& tag) { return java.Ask("pushAddTag", false, tag); }
    virtual bool delTag(const Text& tag) { return java.Ask("pushDelTag", false, tag); }
    // Java's name for this is the plural pushDelTags, easily confused with pushDelTag above, which
    // takes the tag to delete.
    virtual bool delAllTag() { return java.Ask("pushDelTags", false); }
    virtual bool pausePush() { return java.Ask("pushPausePush", false); }
    virtual bool resumePush() { return java.Ask("pushResumePush", false); }

    // Two times of day, each as hour and minute: from 8:00 to 22:30 is 8, 0, 22, 30.
    virtual bool setReceiveTime(int beginHour, int beginMinute, int endHour, int endMinute) {
        return java.Ask("pushSetReceiveTime", false, beginHour, beginMinute, endHour, endMinute);
    }

    virtual bool unsetReceiveTime() { return java.Ask("pushUnsetReceiveTime", false); }
};

struct IWebBrowserSDK : SDKFeature {   // web pages inside the game
    virtual bool LoadUrl(WebViewStyle style, WebUrlType type, const Text& url) {
        // Only WebLink loads an address; any other type is treated as an HTML file. The style
        // selects the view that shows it.
        return java.Ask(type == WebUrlType::WebLink ? "webLoadUrl" : "webLoadHTMLFile", false, View(style),
                        url);
    }

    virtual bool HideView(WebViewStyle style) { return java.Ask("webHide", false, View(style)); }
    // The same Java method as HideView, with 0 for both views. That's why View starts counting at
    // 1.
    virtual bool HideAllViews() { return java.Ask("webHide", false, 0); }

    // Has no style argument: it concerns the inner view only.
    virtual bool SetInnerViewMargins(int left, int top, int right, int bottom) {
        return java.Ask("webSetInnerMargins", false, left, top, right, bottom);
    }

    // False tells the caller that this platform has no way of its own to open the site.
    virtual bool OpenOfficialWebsite(const Map&) { return false; }

private:
    // The numbers are agreed with the Java side: InnerWebView is 1, and another style is 2.
    static int View(WebViewStyle style) { return style == WebViewStyle::InnerWebView ? 1 : 2; }
};

struct IPhotographSDK : SDKFeature {
    virtual void OpenPhotoAlbum(int maxCount, const std::vector<Text>& selectedPath) {
        // Written by hand because Json takes only texts, while here maxCount is a number and
        // selects a list. With a maxCount of 9, the text starts with {"maxCount":9,"selects":
        java.Tell("photoOpenAlbum", "{\"maxCount\":" + LooseJson::Write(maxCount) +
                                        ",\"selects\":" + LooseJson::Write(selectedPath) + "}");
    }

    // The screen that opened the album has closed. Phones do nothing, as their album covers the game.
    virtual void ForgetPhotoAlbum() {}
    // Returns at once with no picture, like OpenPhotoAlbum; neither has a result to wait for.
    virtual void OpenTakePhoto() { java.Tell("photoOpenTake"); }
    // Empty without a Java side, so callers must expect an image without data.
    virtual Bytes GetImageDatas(const Text& path) { return java.Ask("photoGetImageDatas", Bytes(), path); }

    virtual Bytes GetThumbImageDatas(const Text& path, int width, int height) {
        return java.Ask("photoGetThumbImageDatas", Bytes(), path, width, height);
    }

    // The size comes as text in the format of the Java side, and is empty without one.
    virtual Text GetImageSize(const Text& path) { return java.Ask("photoGetImageSize", none, path); }
};

struct IFileExploreSDK : SDKFeature {
    virtual void OpenFileExplore(const Text& path, FileType type) {
        // Java receives a MIME type instead of the number of the enum, so the enum can change
        // without it.
        java.Tell("fileOpenExplore", path, GetMimeType(type));
    }

    static const char* GetMimeType(FileType type) {
        // Audio is limited to MPEG, while video, image and text accept any subtype. A type not
        // listed here allows every file.
        return type == FileType::Audio   ? "audio/mpeg"
               : type == FileType::Video ? "video/*"
               : type == FileType::Image ? "image/*"
               : type == FileType::Text  ? "text/*"
                                         : "*/*";
    }
};

struct IMediaRecordSDK : SDKFeature {   // records speech to a file
    // The four commands return nothing and take no path: the caller doesn't choose the file here.
    virtual void StartRecordAudio() { java.Tell("mediaStartRecordAudio"); }
    virtual void StopRecordAudio() { java.Tell("mediaStopRecordAudio"); }
    virtual void PauseRecordAudio() { java.Tell("mediaPauseRecordAudio"); }
    virtual void ResumeRecordAudio() { java.Tell("mediaResumeRecordAudio"); }
};

struct IMediaPlaySDK : SDKFeature {
    // The other three commands take no path, so they concern whatever is playing.
    virtual void PlayAudio(const Text& recordPath) { java.Tell("mediaPlayAudio", recordPath); }
    virtual void StopPlayAudio() { java.Tell("mediaStopPlayAudio"); }
    virtual void PausePlayAudio() { java.Tell("mediaPausePlayAudio"); }
    virtual void ResumePlayAudio() { java.Tell("mediaResumePlayAudio"); }

    virtual std::int64_t GetAudioLength(const Text& path) {
        // The cast gives the fallback the method's 64-bit type; a plain 0 would be an int.
        return java.Ask("mediaGetAudioLength", std::int64_t(0), path);
    }
};

struct ICloudMonitorSDK : SDKFeature {   // monitors the network during a battle
    // Start and stop are called battleStart and battleEnd in Java, so searching there for the C++
    // names finds nothing.
    virtual bool CloudMonitorStart() { return java.Ask("battleStart", false); }
    virtual bool CloudMonitorStop() { return java.Ask("battleEnd", false); }

    // The map's number is 64 bits wide and is passed on as such, not as text.
    virtual void CloudSetBattleInfo(const Text& targetIP, std::int64_t mapID) {
        java.Tell("setBattleInfo", targetIP, mapID);
    }

    virtual void CloudSetUserInfo(const Text& userID, const Text& userName, const Text& serverName) {
        java.Tell("setUserInfo", userID, userName, serverName);
    }
};

struct IPlayerServiceSDK : SDKFeature {   // customer service
    virtual void SetUserInfo(const Text& key, const Text& value) {
        java.Tell("playerServiceSetUserInfo", key, value);
    }

    // Sends several values in one call as a JSON object, where SetUserInfo sends a single pair.
    virtual void SetUserInfos(const Map& infos) { java.Tell("playerServiceSetUserInfoDict", Json(infos)); }
    virtual void SetServiceMode(PlayerServiceMode mode) { java.Tell("playerServiceSetServiceMode", mode); }

    // The parameters apply to this call; the user's details are set separately, by the methods
    // above.
    virtual void StartService(const Map& paramsDict) {
        java.Tell("playerServiceStartService", Json(paramsDict));
    }
};

struct ICommunitySDK : SDKFeature {
    virtual void SetUserToken(const Text& token) { java.Tell("communitySetUserToken", token); }
    virtual void SetUserAccount(const Text& account) { java.Tell("communitySetUserAccount", account); }

    // Passes one pair per call. OpenCommunity takes a map instead, and sends it as JSON.
    virtual void SetUserParam(const Text& key, const Text& value) {
        java.Tell("communitySetUserParam", key, value);
    }

    virtual void OpenCommunity(const Map& params) { java.Tell("communityOpenCommunity", Json(params)); }
};

struct IShopSDK : SDKFeature {   // the channel's own shop
    virtual void OpenShop(const Map& params) { java.Tell("shopOpen", Json(params)); }
    // Accepts parameters like OpenShop, but Java's method takes none, so they are ignored.
    virtual void CloseShop(const Map&) { java.Tell("shopClose"); }
    // False without a Java side, so a client without one doesn't offer a shop if it asks here
    // first.
    virtual bool IsSupportShop() { return java.Ask("shopIsSupport", false); }
    virtual Text GetChannelShopPayParams() { return java.Ask("getChannelShopPayParams", none); }
};

// Requests that the platform sends. The response arrives later, with the same id.
struct IHttpSDK : SDKFeature {
    // The id should come from HttpSDKManager::AddCallback, which later finds the callback by it.
    // The result here is no response, just the answer of the call that starts the request.
    virtual bool HttpGet(int id, const Text& url) { return java.Ask("httpGet", false, id, url); }
    virtual bool HttpPost(int id, const Text& url, const Text& body);   // "name=value&name=value"
};

struct IAdSDK : SDKFeature {
    // Doesn't ask Java: a platform without ads has to override this.
    virtual bool HasAds() { return true; }

    virtual void ShowAd(AdType type, const Map& params) {
        // Without parameters Java gets an empty text, not an empty JSON object.
        java.Tell("showAd", type, params.empty() ? none : Json(params));
    }
};

// The features of this platform. By default, each slot holds the feature's class from above.
class SDK {
    // Owns one feature and always has one to call: it starts with the default, and assigning null
    // keeps what is there. Callers therefore use -> without a check.
    template <class Feature> class Slot {
    public:
        // Gives access to a changeable feature even if the slot is const. The pointer is valid
        // only until another feature is assigned.
        Feature* operator->() const { return feature_.get(); }

        Slot& operator=(std::unique_ptr<Feature> feature) {
            // A builder can thus assign the result of a factory that returns null where a feature
            // isn't available. Otherwise the previous feature is destroyed here.
            if (feature) feature_ = std::move(feature);
            return *this;
        }

    private:
        // Creates the feature class itself, so these classes must have a default constructor and
        // no pure virtual methods. A new method needs a neutral default.
        std::unique_ptr<Feature> feature_ = std::make_unique<Feature>();
    };

public:
    // Each slot creates its default along with the SDK object, so the features work before a
    // platform has replaced any. A new feature needs a class above and a slot here.
    Slot<ISDK> SDKSDK;
    Slot<IChannelSDK> ChannelSDK;
    Slot<IUserSDK> UserSDK;
    Slot<ILogSDK> LogSDK;
    Slot<IAccelerationSDK> AccelerationSDK;
    Slot<IAnalyticsLogSDK> AnalyticsLogSDK;
    Slot<IPaySDK> PaySDK;
    Slot<IGamepadSDK> GamepadSDK;
    Slot<ICrashLogSDK> CrashLogSDK;
    Slot<IShareSDK> ShareSDK;
    Slot<ITalkSDK> TalkSDK;
    Slot<IVoipSDK> VoipSDK;
    Slot<IAsrSDK> AsrSDK;
    Slot<ILivePushSDK> LivePushSDK;
    Slot<IPushSDK> PushSDK;
    Slot<IWebBrowserSDK> WebBrowserSDK;
    Slot<IPhotographSDK> PhotographSDK;
    Slot<IFileExploreSDK> FileExploreSDK;
    Slot<IMediaRecordSDK> MediaRecordSDK;
    Slot<IMediaPlaySDK> MediaPlaySDK;
    Slot<ICloudMonitorSDK> CloudMonitorSDK;
    Slot<IPlayerServiceSDK> PlayerServiceSDK;
    Slot<ICommunitySDK> CommunitySDK;
    Slot<IShopSDK> ShopSDK;
    Slot<IHttpSDK> HttpSDK;
    Slot<IAdSDK> AdSDK;
};
