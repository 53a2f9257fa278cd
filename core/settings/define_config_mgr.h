#pragma once
#include "core/app/universe_parts.h"
#include <map>

// Which features this edition of the client has. "XML/DefineConfig.xml" in the packages names them, and the
// remote start-up configuration can name others in its place before the first scene. What isn't named is off.
//
//     if (DefineConfigMgr::SupportVIP) ShowVipLevel();
class DefineConfigMgr : public TDataSingleton<DefineConfigMgr>, public IReLoad {
public:
    ~DefineConfigMgr() override;    // all off
    static inline bool SupportPM,   // developers' mode
        SupportGamepad, SupportLivePush, SupportRecharge, SupportFirstRecharge, IsShowVideoBtn, SupportVIP,
        SupportVIPHead, SupportVIPHeadbox, SupportGrowthFund,
        SupportRecord,   // battles are recorded; also on for a player whom the update check has chosen
        SupportDataCollect, SupportVoip, SupportStatistics, SupportCustomSingleWayOption,
        SupportCustom1V1Option, SupportOfficialAccount, SupportH5, SupportLogCollect, SupportWatchWriteToFile,
        PushSet,                      // the button for push notifications
        SupporSharePermission,        // share buttons
        SupportLoginHelpPermission,   // "SupporLogionHelpPermission" in the file
        SupporRechargeHelpPermission, CatchMates, SupporShareQrCode, SupportSwitchAccount,
        SupportSwitchAccountInSetting, SupportExitGameButton, SupportCallCenter,
        SupportPlayLocalBattleServerWatch, SupportReferee, SupportCompotition, IsOpenEasterEgg,
        DisableApproval,            // never reviewed by a store
        DebugUser;                  // this player was chosen by the update check
    static inline bool Developer;   // started by one, who has the console and records

    void InitData();                            // reads the file, once
    bool LoadConfig(const std::string& path);   // a further one; names that are known keep their values
    // Only these are on, whatever the file says, also when the files are loaded anew.
    void SetDefineConfigs(const std::vector<std::string>& names);
    bool HasDefine(std::string_view name, bool otherwise) const;   // as the file has it
    static bool Supports(std::string_view name);                   // one of the above by its name
    void StartConsole();                                           // the developers' one, once

    static bool RecordAction();   // whether the update check has chosen this player
    bool NeedLoad() const override { return needLoad_; }

protected:
    void OnLoad() override { InitData(); }
    void OnUnload() override { defines_.reset(); }

private:
    void SetCommonDefineValue();

    std::optional<std::map<std::string, bool, std::less<>>> defines_;
    bool needLoad_ = true, isStartConsole_ = false;
};
