/*
 * Gives the client one object for all features of the platform, so that its callers needn't know
 * which SDKs are behind it. Init fills sdk_ with the SDKs of the platform, and many methods only
 * pass their arguments to the part of sdk_ that is responsible and return its answer. A few do
 * more, such as delaying the login, guarding acceleration or answering a request that can't be
 * sent. Call Init before using the rest. The return value of a longer operation tells at most that
 * it was taken on; how it ended comes later.
 */
#pragma once
#include "base/game_logging.h"
#include "base/singleton.h"
#include "base/vector.h"
#include "engine/routine.h"
#include "platform/sdk/http_sdk_manager.h"
#include "platform/sdk/sdk.h"
#include "protocol/messages/goods.h"

// The client's interface to the platform's SDKs: accounts, payment, sharing, voice, notifications, web pages,
// photos and so on. Each platform has different ones; for missing features, functions return false, 0 or
// nothing, see sdk.h. Longer operations are answered by an event, see AnySDKMono.
class AnySDK : public TSingleton<AnySDK>, public AnySDKDefine {
    using Text = std::string;
    using Map = TextMap;

public:
    // The reporter that Init sets holds a pointer to this object. Without this line, a log report
    // after the destruction would use it.
    ~AnySDK() override { GameLogging::SetReporter({}); }
    // Chooses the SDKs, then hooks this object into image loading and the log.
    void Init() override;
    // Removes the hooks of Init before the singleton itself is disposed of.
    void Dispose() override;
    // This is the set itself, not a copy, so a change to it affects the methods below.
    SDK& Features() { return sdk_; }

    // Init sets the level to Error, so call this afterwards to have another.
    void SetLogLevel(LogLevel minLevel) { sdk_.SDKSDK->SetLogLevel(minLevel); }

    // The account. The session id must never appear in a log.
    void SetURL(const Text& url);   // of the account server; set it before the login
    void Login();                   // starts after this frame
    void SwitchLogin() { sdk_.UserSDK->SwitchLogin(); }
    void Logout() { sdk_.UserSDK->Logout(); }
    // The login state is asked of the SDK each time; nothing about it is kept here.
    bool IsLogin() { return sdk_.UserSDK->IsLogin(); }
    // May be absent, so check it before use.
    MaybeText GetSid() { return sdk_.UserSDK->GetSid(); }
    void SaveSid(const Text& sid) { sdk_.UserSDK->SaveSid(sid); }
    // Asks the SDK, unlike GetTmpUid, which reads what SaveUid kept in this object.
    MaybeText GetUid() { return sdk_.UserSDK->GetUid(); }
    // Keeps the id here for GetTmpUid as well as handing it to the SDK.
    void SaveUid(const Text& uid);
    const MaybeText& GetTmpUid() const { return tmpUid_; }   // the last one saved in this run
    Text GetChannelLoginParams() { return sdk_.UserSDK->GetChannelLoginParams(); }

    // The channel that this client was distributed through.
    int GetChannelID() { return sdk_.ChannelSDK->GetChannelId(); }
    Text GetChannelAppId() { return sdk_.ChannelSDK->GetChannelAppId(); }
    Text GetChannelName() { return sdk_.ChannelSDK->GetChannelName(); }
    Text GetChannelCustomParams();                                  // JSON, including the device's id
    // The answer arrives as SDK_CHANNEL_REQ_EXIT_GAME_CALLBACK. On the code for "not supported",
    // AndroidBackBusiness shows the game's own question.
    bool ReqExitGame() { return sdk_.ChannelSDK->ReqExitGame(); }   // the channel may ask the player itself
    void ConfirmExitGame() { sdk_.ChannelSDK->ConfirmExitGame(); }

    // Reports the player's actions, for marketing.
    bool OnLogin(const LogRoleInfo& info) { return sdk_.LogSDK->OnLogin(info); }
    // These take the role's data from the caller, whereas the three further down can create it
    // themselves.
    bool OnRoleCreate(const LogRoleInfo& info) { return sdk_.LogSDK->OnRoleCreate(info); }
    bool OnFinishTutorial(const LogRoleInfo& info) { return sdk_.LogSDK->OnFinishTutorial(info); }
    bool OnCashPurchase(const LogRoleInfo& info) { return sdk_.LogSDK->OnCashPurchase(info); }
    bool OnGoldSpending(const LogRoleInfo& info) { return sdk_.LogSDK->OnGoldSpending(info); }
    bool OnDiamondSpending(const LogRoleInfo& info) { return sdk_.LogSDK->OnDiamondSpending(info); }
    bool OnCrystalSpending(const LogRoleInfo& info) { return sdk_.LogSDK->OnCrystalSpending(info); }

    // The default is evaluated at each call that leaves `info` out, so it is created at that
    // moment and not once for all.
    bool OnAchievementUnlocked(const LogRoleInfo& info = LogRoleInfo::AutoCreateInstance()) {
        return sdk_.LogSDK->OnAchievementUnlocked(info);
    }

    bool OnReengage(const LogRoleInfo& info = LogRoleInfo::AutoCreateInstance()) {
        return sdk_.LogSDK->OnReengage(info);
    }

    bool OnOpenedFromPushNotification(const LogRoleInfo& info = LogRoleInfo::AutoCreateInstance()) {
        return sdk_.LogSDK->OnOpenedFromPushNotification(info);
    }

    // Reports the purchase of a ShopItem, paid in the currency of a BuyServerType.
    template <class Item, class Currency> bool OnShopItemBuy(const Item& item, int itemCount, Currency type) {
        // Fills the report for one currency and sends it through the given member function, so
        // that the cases below differ only in price and event.
        const auto reportSpending = [&](int price, bool (AnySDK::*spend)(const LogRoleInfo&)) {
            LogRoleInfo info;
            info.ItemId = item.id;
            info.ItemPrice = price;
            info.ItemQuantity = itemCount;
            // Multiplied as unsigned, because an overflow of int would be undefined. 3 items at
            // 250 give 750; 100000 at 50000 wrap around to 705032704.
            info.ItemTotalPrice = int(unsigned(itemCount) * unsigned(price));
            return (this->*spend)(info);
        };
        // The cast lets callers pass the currency in a type of their own. Each currency has its
        // own price field in the item and its own event; others report nothing and give false.
        switch (BuyServerType(type)) {
        case BuyServerType::Coin: return reportSpending(item.nowMoney, &AnySDK::OnGoldSpending);
        case BuyServerType::Diamond: return reportSpending(item.nowEmoney, &AnySDK::OnDiamondSpending);
        case BuyServerType::Pebble: return reportSpending(item.nowCmoney, &AnySDK::OnCrystalSpending);
        default: return false;
        }
    }

    // Counts events, see AnalyticsLogDefine.
    void SetValue(const Text& category, const Text& key) { sdk_.AnalyticsLogSDK->SetValue(category, key); }

    // The longer form also passes on a value and a count for it.
    void SetValue(const Text& category, const Text& key, const Text& value, std::int64_t count) {
        sdk_.AnalyticsLogSDK->SetValue(category, key, value, count);
    }

    void AddValue(const Text& category, const Text& key) { sdk_.AnalyticsLogSDK->AddValue(category, key); }

    void AddValue(const Text& category, const Text& key, const Text& value, std::int64_t count) {
        sdk_.AnalyticsLogSDK->AddValue(category, key, value, count);
    }

    // A faster connection through the network, and its monitoring during battles.
    bool b_InitAcceleration = false;   // it is ready

    // The flag is only read here. Until somebody sets it, each call asks the SDK again.
    void InitAcceleration() {
        if (!b_InitAcceleration) sdk_.AccelerationSDK->InitAcceleration();
    }

    // Asks the SDK first whether it can. If not, the request is dropped without any message, so
    // check IsEnableAcceleration to learn the outcome.
    void EnableAcceleration() {
        if (CanEnableAcceleration()) sdk_.AccelerationSDK->EnableAcceleration();
    }

    // Does nothing unless acceleration is on, so a second call in a row doesn't reach the SDK once
    // it is off.
    void DisableAcceleration() {
        if (IsEnableAcceleration()) sdk_.AccelerationSDK->DisableAcceleration();
    }

    bool CanEnableAcceleration() { return sdk_.AccelerationSDK->CanEnableAcceleration(); }
    bool IsEnableAcceleration() { return sdk_.AccelerationSDK->IsEnableAcceleration(); }
    bool IsProxyAcceleration() { return sdk_.AccelerationSDK->IsProxyAcceleration(); }

    // Acceleration has its own user and token; SaveUid and SaveSid don't pass theirs on to it.
    void SetAccelerationUserToken(const Text& userId, const Text& token) {
        sdk_.AccelerationSDK->SetAccelerationUserToken(userId, token);
    }

    int GetAccelerationNetDelay() { return sdk_.AccelerationSDK->GetAccelerationNetDelay(); }
    float GetAccelerationEffect() { return sdk_.AccelerationSDK->GetAccelerationEffect(); }
    // Monitoring belongs to another SDK than acceleration and can be started without it.
    bool CloudMonitorStart() { return sdk_.CloudMonitorSDK->CloudMonitorStart(); }
    bool CloudMonitorStop() { return sdk_.CloudMonitorSDK->CloudMonitorStop(); }

    void CloudSetBattleInfo(const Text& targetIP, std::int64_t mapID) {
        sdk_.CloudMonitorSDK->CloudSetBattleInfo(targetIP, mapID);
    }

    void CloudSetUserInfo(const Text& userID, const Text& userName, const Text& serverName) {
        sdk_.CloudMonitorSDK->CloudSetUserInfo(userID, userName, serverName);
    }

    void VibrateGamepad(int milliseconds, float strength) {
        sdk_.GamepadSDK->VibrateGamepad(milliseconds, strength);
    }

    bool IsKeyDown(const std::vector<int>& keys) { return sdk_.GamepadSDK->IsKeyDown(keys); }

    // Payment, and the channel's own shop.
    Text GetChannelPayParams() { return sdk_.PaySDK->GetChannelPayParams(); }
    Text GetChannelAfterPayParams() { return sdk_.PaySDK->GetChannelAfterPayParams(); }
    // If the client doesn't support recharging, a failed payment is reported from within this
    // call, so the result may arrive before it returns. Be ready for it before calling.
    void Pay(const PayOrder& payOrder);
    bool PaysOrders() { return sdk_.PaySDK->PaysOrders(); }
    // The channel's shop is separate from Pay and has its own result codes, SDK_SHOPPAY_RESULT_.
    void OpenShop(const Map& params) { sdk_.ShopSDK->OpenShop(params); }
    void CloseShop(const Map& params) { sdk_.ShopSDK->CloseShop(params); }
    bool IsSupportShop() { return sdk_.ShopSDK->IsSupportShop(); }
    Text GetChannelShopPayParams() { return sdk_.ShopSDK->GetChannelShopPayParams(); }

    // Crash reports, from any thread. The log's fatal reports are sent here automatically.
    void ReportException(const std::exception& e, const Text& message);
    // The overload for exceptions leads here with the exception's class as the name. Its stack is
    // that of the reporting call, not of the place that threw.
    void ReportException(const Text& name, const Text& message, const Text& stackTrace);
    // ReportException sets a parameter of its own, "ParamState", before each report, so don't use
    // that key for anything else.
    void AddUserParam(const Text& key, const Text& value) { sdk_.CrashLogSDK->AddUserParam(key, value); }

    // The type needs its leading colons, because inside this class the plain name means this
    // method.
    bool ShareContent(SharePlatformType platform, const ::ShareContent& content) {
        return sdk_.ShareSDK->ShareContent(platform, content);
    }

    bool IsSupportPlatform(SharePlatformType platform) { return sdk_.ShareSDK->IsSupportPlatform(platform); }

    // Text and voice messages.
    bool TalkInitSDK(const Text& pSkey, const Text& pId, const Text& gUid, const Text& token) {
        return sdk_.TalkSDK->InitTalkSDK(pSkey, pId, gUid, token);
    }

    // Writes SendTime, in seconds since 1970, into the caller's own object and overwrites what was
    // there.
    bool TalkSendMessage(TalkContent& content);   // adds the current time
    bool TalkSyncUserMessage(const Text& userId) { return sdk_.TalkSDK->SyncUserMessage(userId); }
    bool TalkSyncGroupMessage(const Text& groupId) { return sdk_.TalkSDK->SyncGroupMessage(groupId); }
    bool TalkSetSyncLimit(int limit) { return sdk_.TalkSDK->SetSyncLimit(limit); }

    // Users and groups have separate calls for old messages, as they have for syncing.
    bool TalkPullUserOldMessage(const Text& msgSeq, int limit) {
        return sdk_.TalkSDK->PullUserOldMessage(msgSeq, limit);
    }

    bool TalkPullGroupOldMessage(const Text& msgSeq, int limit) {
        return sdk_.TalkSDK->PullGroupOldMessage(msgSeq, limit);
    }

    // The result only tells whether the SDK took the call. How a recording went is told by the
    // SDK_TALK_RECORD_RESULT_ codes.
    bool TalkStartRecord() { return sdk_.TalkSDK->StartRecord(); }
    bool TalkStopRecord() { return sdk_.TalkSDK->StopRecord(); }
    bool TalkPlayVoice(const Text& url) { return sdk_.TalkSDK->PlayVoice(url); }
    bool TalkStopVoice() { return sdk_.TalkSDK->StopVoice(); }
    bool TalkSetSpeakerphone(bool on) { return sdk_.TalkSDK->SetSpeakerphone(on); }

    // Voice chat between the players of a room.
    bool InitVoipSDK(const Text& pSkey, const Text& pId, const Text& gUid, const Text& token) {
        return sdk_.VoipSDK->InitVoipSDK(pSkey, pId, gUid, token);
    }

    // Entering a conference, running the audio and opening the microphone are three separate steps
    // with a pair of calls each. None of them triggers another here.
    bool EnterConference(const Text& conferenceId) { return sdk_.VoipSDK->EnterConference(conferenceId); }
    bool LeaveConference() { return sdk_.VoipSDK->LeaveConference(); }
    // The voice SDK calls these two StartAudio and StopAudio.
    bool OpenVoipEngine() { return sdk_.VoipSDK->StartAudio(); }
    bool CloseVoipEngine() { return sdk_.VoipSDK->StopAudio(); }
    bool OpenMic() { return sdk_.VoipSDK->OpenMic(); }
    bool CloseMic() { return sdk_.VoipSDK->CloseMic(); }
    // Takes the player's id as text, the same kind of id as in InitVoipSDK.
    bool MuteUser(const Text& gUid) { return sdk_.VoipSDK->MuteUser(gUid); }
    bool UnmuteUser(const Text& gUid) { return sdk_.VoipSDK->UnmuteUser(gUid); }

    bool EnableAudioVolumeIndication(int interval, int smooth) {
        return sdk_.VoipSDK->EnableAudioVolumeIndication(interval, smooth);
    }

    // Speech recognition is initialised on its own, although it takes the same arguments as
    // InitTalkSDK and InitVoipSDK. Neither of those reaches this SDK.
    bool InitAsrSDK(const Text& pSkey, const Text& pId, const Text& gUid, const Text& token) {
        return sdk_.AsrSDK->InitAsrSDK(pSkey, pId, gUid, token);
    }

    // These three return nothing, so a caller can't tell from the call whether recognition
    // started.
    void StartASR() { sdk_.AsrSDK->StartASR(); }
    void StopASR() { sdk_.AsrSDK->StopASR(); }
    void SetRealTimeOutPut(bool isOn) { sdk_.AsrSDK->SetRealTimeOutPut(isOn); }

    // Live streaming and its microphone are controlled separately. Closing, pausing and destroying
    // are different calls to the SDK, and none implies another here.
    void OpenLivePush() { sdk_.LivePushSDK->openLivePush(); }
    void CloseLivePush() { sdk_.LivePushSDK->closeLivePush(); }
    void DestroyLivePush() { sdk_.LivePushSDK->destroyLivePush(); }
    void OpenLivePushMic() { sdk_.LivePushSDK->openLivePushMic(); }
    void CloseLivePushMic() { sdk_.LivePushSDK->closeLivePushMic(); }
    void PauseLivePush() { sdk_.LivePushSDK->pauseLivePush(); }
    void ResumeLivePush() { sdk_.LivePushSDK->resumeLivePush(); }

    // Notifications while the game isn't running.
    bool PushRegister() { return sdk_.PushSDK->registerPush(); }
    // The push functions pass on the SDK's immediate answer. Registering, tags and accounts also
    // have result codes, SDK_PUSH_.
    bool PushUnregister() { return sdk_.PushSDK->unregisterPush(); }
    bool PushSetUserAccount(const Text& userAccount) { return sdk_.PushSDK->setUserAccount(userAccount); }
    bool PushUnsetUserAccount() { return sdk_.PushSDK->unsetUserAccount(); }
    bool PushAddTag(const Text& tag) { return sdk_.PushSDK->addTag(tag); }
    bool PushDelTag(const Text& tag) { return sdk_.PushSDK->delTag(tag); }
    bool PushDelAllTag() { return sdk_.PushSDK->delAllTag(); }
    bool PushPause() { return sdk_.PushSDK->pausePush(); }
    bool PushResume() { return sdk_.PushSDK->resumePush(); }

    // Two times of day, each as hour and minute: 8:30 to 22:00 is 8, 30, 22, 0.
    bool PushSetReceiveTime(int beginHour, int beginMinute, int endHour, int endMinute) {
        return sdk_.PushSDK->setReceiveTime(beginHour, beginMinute, endHour, endMinute);
    }

    bool PushUnsetReceiveTime() { return sdk_.PushSDK->unsetReceiveTime(); }

    // Web pages inside the game, if the client supports them; otherwise in the system's browser.
    bool WebLoadUrl(WebViewStyle style, WebUrlType type, Text url);
    // This and the next two give false without asking the SDK if the client doesn't support web
    // pages.
    bool WebHideView(WebViewStyle style);
    bool WebHideAllViews();
    bool WebSetInnerViewMargins(int left, int top, int right, int bottom);
    // Unlike its neighbours, this one asks the SDK even if the client doesn't support web pages.
    bool WebOpenOfficialWebsite(const Map& params) { return sdk_.WebBrowserSDK->OpenOfficialWebsite(params); }
    static void OpenURL(const Text& url);   // in the system's browser; only for web pages
    // What OpenURL hands an address to once it has checked the scheme. It can be replaced, but
    // mustn't be null, since OpenURL calls it without a test.
    static void (*Browser)(const Text& url);

    // Photos, files, recordings.
    void OpenPhotoAlbum(int count, const std::vector<Text>& selectedPath) {
        // A count of 0 opens no album, so no answer follows either.
        if (count != 0) sdk_.PhotographSDK->OpenPhotoAlbum(count, selectedPath);
    }

    void ForgetPhotoAlbum() { sdk_.PhotographSDK->ForgetPhotoAlbum(); }   // an open one gives no answer
    void OpenTakePhoto() { sdk_.PhotographSDK->OpenTakePhoto(); }
    Bytes GetImageDatas(const Text& path) { return sdk_.PhotographSDK->GetImageDatas(path); }

    // Image loading comes here too: Init gives NativeImageMgr this function and GetImageSize.
    Bytes GetThumbImageDatas(const Text& path, int width, int height) {
        return sdk_.PhotographSDK->GetThumbImageDatas(path, width, height);
    }

    Vector2 GetImageSize(const Text& path);   // 0, 0 if unknown

    void OpenFileExplore(const Text& path, FileType type) {
        sdk_.FileExploreSDK->OpenFileExplore(path, type);
    }

    // Recording and playing belong to different SDKs, so stopping or pausing one leaves the other
    // alone.
    void StartRecordAudio() { sdk_.MediaRecordSDK->StartRecordAudio(); }
    void StopRecordAudio() { sdk_.MediaRecordSDK->StopRecordAudio(); }
    void PauseRecordAudio() { sdk_.MediaRecordSDK->PauseRecordAudio(); }
    void ResumeRecordAudio() { sdk_.MediaRecordSDK->ResumeRecordAudio(); }
    void PlayRecordAudio(const Text& recordPath) { sdk_.MediaPlaySDK->PlayAudio(recordPath); }
    void StopPlayAudio() { sdk_.MediaPlaySDK->StopPlayAudio(); }
    void PausePlayAudio() { sdk_.MediaPlaySDK->PausePlayAudio(); }
    void ResumePlayAudio() { sdk_.MediaPlaySDK->ResumePlayAudio(); }
    std::int64_t GetAudioLength(const Text& path) { return sdk_.MediaPlaySDK->GetAudioLength(path); }

    // Customer service, and the player information that it receives.
    void PlayerServiceSetUserInfo(const Text& key, const Text& value) {
        sdk_.PlayerServiceSDK->SetUserInfo(key, value);
    }

    // Shortcuts with fixed keys, which the customer service receives as they are. They don't
    // always match the method's name, as with "birth", so changing one would file the value under
    // another name.
    void PlayerServiceSetUid(const Text& value) { PlayerServiceSetUserInfo("uid", value); }
    void PlayerServiceSetAccountId(const Text& value) { PlayerServiceSetUserInfo("accountId", value); }
    void PlayerServiceSetUserName(const Text& value) { PlayerServiceSetUserInfo("username", value); }
    void PlayerServiceSetRealName(const Text& value) { PlayerServiceSetUserInfo("realname", value); }
    void PlayerServiceSetTel(const Text& value) { PlayerServiceSetUserInfo("tel", value); }
    void PlayerServiceSetEmail(const Text& value) { PlayerServiceSetUserInfo("email", value); }
    void PlayerServiceSetBirthday(const Text& value) { PlayerServiceSetUserInfo("birth", value); }
    void PlayerServiceSetRemark(const Text& value) { PlayerServiceSetUserInfo("remark", value); }
    // Sends the English word for a known value, such as "Male" for 1, and the number itself for
    // any other.
    void PlayerServiceSetSex(Sex value);
    // Hands over all entries in one call instead of key by key.
    void PlayerServiceSetUserInfoDict(const Map& dict) { sdk_.PlayerServiceSDK->SetUserInfos(dict); }
    void PlayerServiceSetMode(PlayerServiceMode mode) { sdk_.PlayerServiceSDK->SetServiceMode(mode); }
    void PlayerServiceStartService(const Map& dict) { sdk_.PlayerServiceSDK->StartService(dict); }

    void CommunitySetUserToken(const Text& token) { sdk_.CommunitySDK->SetUserToken(token); }
    // The community's token and account are set apart from those of the login; nothing here copies
    // them over.
    void CommunitySetUserAccount(const Text& account) { sdk_.CommunitySDK->SetUserAccount(account); }

    void CommunitySetUserParam(const Text& key, const Text& value) {
        sdk_.CommunitySDK->SetUserParam(key, value);
    }

    void CommunityOpenCommunity(const Map& params) { sdk_.CommunitySDK->OpenCommunity(params); }

    // Requests that the platform sends. The callback is called exactly once, with code 2 if the platform
    // doesn't send requests.
    using OnResponseCallBack = HttpSDKManager::OnResponseCallBack;
    // The callback is stored under a new id before the request is sent, and the answer names that
    // id. If the SDK refuses, the failure takes the same way back, possibly before this returns.
    void HttpGet(const Text& url, const OnResponseCallBack& cb);
    // `body`: "name=value&name=value".
    void HttpPost(const Text& url, const OnResponseCallBack& cb, const Text& body);

    bool HasAds() { return sdk_.AdSDK->HasAds(); }
    // Doesn't check HasAds itself; the caller decides whether to ask first.
    void ShowAd(AdType type, const Map& params = {}) { sdk_.AdSDK->ShowAd(type, params); }

private:
    // Waits for the end of the frame, then asks the SDK to log in. It runs as a routine of the
    // GameApp and uses this object, which must still exist by then.
    Routine DelayLogin();

    // Replaced as a whole by Init, so don't keep a pointer to one of its parts from before.
    SDK sdk_;
    // Absent until the first SaveUid. Logout doesn't clear it, so it may name a player who has
    // since logged out.
    MaybeText tmpUid_;
};
