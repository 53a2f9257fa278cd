#pragma once
#include "platform/sdk/sdk.h"
#include "platform/sdk/sdk_plugin_factory.h"

// The channel of a desktop, which belongs to no store.
class StandaloneChannelSDK : public IChannelSDK {
public:
    int GetChannelId() override { return 1000; }
    std::string GetChannelName() override { return "Standalone"; }
    std::string GetChannelCustomParams() override;   // {"phoneId": ..., "channel": ...}, both encoded
    bool ReqExitGame() override;                     // leaves the question to the game
    void ConfirmExitGame() override { GameApp::Quit(); }

    static std::string PdDataEncode(const std::string& source);
};

// An event for those who collect faults.
struct ReportExceptionArgs {
    enum class ReportExceptionType { Script, Socket } type = ReportExceptionType::Script;
    std::string message;
};

// Crash reports that go to the game's own log.
class StandaloneCrashLogSDK : public ICrashLogSDK {
public:
    StandaloneCrashLogSDK() = default;
    explicit StandaloneCrashLogSDK(const SDKConfig&) {}   // from the plug-in list
    void ReportException(const std::string& name, const std::string& message,
                         const std::string& stackTrace) override;
};

// Nobody shows films on a desktop.
class StandaloneAdSDK : public IAdSDK {
public:
    bool HasAds() override { return false; }
    void ShowAd(AdType, const Map&) override;
};

// A desktop has no shop that takes money, so this one says that none is wanted. Only a server on the same
// machine takes its receipts.
class StandalonePaySDK : public IPaySDK {
public:
    std::string GetChannelAfterPayParams() override { return receipt_; }
    void Pay(const PayOrder& payOrder) override;
    bool PaysOrders() override { return true; }

private:
    std::string receipt_;   // of the last order; empty: it isn't paid
};
class StandaloneShopSDK : public IShopSDK {   // the same for what is bought in its shop
public:
    void OpenShop(const TextMap& params) override;
    bool IsSupportShop() override { return false; }   // with screens of its own
    std::string GetChannelShopPayParams() override { return receipt_; }

private:
    std::string receipt_;   // with what was bought, as "package_id"
};

// A desktop has nobody to share with: the picture goes to the player's pictures, and is shown to him.
class StandaloneShareSDK : public IShareSDK {
public:
    bool ShareContent(SharePlatformType platform, const ::ShareContent& content) override;
    bool IsSupportPlatform(SharePlatformType platform) override {
        return platform == SharePlatformType::SystemShare;
    }
};
