#pragma once
#include "core/app/universe_parts.h"
#include <map>

// The features that this edition of the client has. They are listed in "XML/DefineConfig.xml" in the
// packages; the remote startup configuration can replace the list before the first scene. Features that
// aren't listed are off.
//
//     if (DefineConfigMgr::SupportVIP) ShowVipLevel();
class DefineConfigMgr : public TDataSingleton<DefineConfigMgr>, public IReLoad {
public:
    ~DefineConfigMgr() override;    // turns everything off
    static inline bool SupportPM,   // developer mode
        SupportGamepad, SupportLivePush, SupportRecharge, SupportFirstRecharge, IsShowVideoBtn, SupportVIP,
        SupportVIPHead, SupportVIPHeadbox, SupportGrowthFund,
        SupportRecord,   // records battles; also on for players selected by the update check
        SupportDataCollect, SupportVoip, SupportStatistics, SupportCustomSingleWayOption,
        SupportCustom1V1Option, SupportOfficialAccount, SupportH5, SupportLogCollect, SupportWatchWriteToFile,
        PushSet,                      // the button for push notifications
        SupporSharePermission,        // share buttons
        SupportLoginHelpPermission,   // "SupporLogionHelpPermission" in the file
        SupporRechargeHelpPermission, CatchMates, SupporShareQrCode, SupportSwitchAccount,
        SupportSwitchAccountInSetting, SupportExitGameButton, SupportCallCenter,
        SupportPlayLocalBattleServerWatch, SupportReferee, SupportCompotition, IsOpenEasterEgg,
        DisableApproval,            // this build is never reviewed by a store
        DebugUser;                  // the update check has selected this player
    static inline bool Developer;   // started by a developer, who has the console and recording

    void InitData();                            // reads the file, unless that has been done
    bool LoadConfig(const std::string& path);   // loads a further file; names already known keep their values
    // Turns on only these, whatever the files say, even if they are loaded again.
    void SetDefineConfigs(const std::vector<std::string>& names);
    bool HasDefine(std::string_view name, bool otherwise) const;   // as set by the files
    static bool Supports(std::string_view name);   // the value of one of the above, by its name
    void StartConsole();                           // the developer console; only starts once

    static bool RecordsActions();   // whether the update check has selected this player
    bool NeedLoad() const override { return needLoad_; }

protected:
    void OnLoad() override { InitData(); }
    void OnUnload() override { defines_.reset(); }

private:
    void SetCommonDefineValue();

    std::optional<std::map<std::string, bool, std::less<>>> defines_;
    bool needLoad_ = true, isStartConsole_ = false;
};
