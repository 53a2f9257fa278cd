#pragma once
#include "platform/sdk/sdk.h"
#include "platform/sdk/sdk_plugin_factory.h"

// The channel of desktops, which belong to no store.
class StandaloneChannelSDK : public IChannelSDK {
public:
    int GetChannelId() override { return 1000; }
    std::string GetChannelName() override { return "Standalone"; }
    std::string GetChannelCustomParams() override;   // {"phoneId": ..., "channel": ...}, both encoded
    bool ReqExitGame() override;                     // lets the game ask the player
    void ConfirmExitGame() override { GameApp::Quit(); }

    static std::string PdDataEncode(const std::string& source);
};

// An event for code that collects errors.
struct ReportExceptionArgs {
    enum class ReportExceptionType { Script, Socket } type = ReportExceptionType::Script;
    std::string message;
};

// Writes crash reports to the game's own log.
class StandaloneCrashLogSDK : public ICrashLogSDK {
public:
    StandaloneCrashLogSDK() = default;
    explicit StandaloneCrashLogSDK(const SDKConfig&) {}   // from the plug-in list
    void ReportException(const std::string& name, const std::string& message,
                         const std::string& stackTrace) override;
};

// There are no ads on desktops.
class StandaloneAdSDK : public IAdSDK {
public:
    bool HasAds() override { return false; }
    void ShowAd(AdType, const Map&) override;
};

// Desktops have no shop that accepts money, so this one tells the player that none is needed. Only a server
// on the same machine accepts its receipts.
class StandalonePaySDK : public IPaySDK {
public:
    std::string GetChannelAfterPayParams() override { return receipt_; }
    void Pay(const PayOrder& payOrder) override;
    bool PaysOrders() override { return true; }

private:
    std::string receipt_;   // for the last order; empty if it wasn't paid
};

class StandaloneShopSDK : public IShopSDK {   // the same for purchases in the channel's shop
public:
    void OpenShop(const TextMap& params) override;
    bool IsSupportShop() override { return false; }   // a shop with its own screens
    std::string GetChannelShopPayParams() override { return receipt_; }

private:
    std::string receipt_;   // contains what was bought, as "package_id"
};

// A desktop can't share: the picture is saved in the player's pictures folder, and shown.
class StandaloneShareSDK : public IShareSDK {
public:
    bool ShareContent(SharePlatformType platform, const ::ShareContent& content) override;

    bool IsSupportPlatform(SharePlatformType platform) override {
        return platform == SharePlatformType::SystemShare;
    }
};
