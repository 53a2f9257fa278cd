#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "lobby/common/red_points.h"

// Red points on new things in the shop. assets/configs/Item/ShopRedPoint/ShopRedPoint.json lists them in the
// order of RedPointConfigDefine. The device stores which ones each player has seen; a new `restShow` in that
// file brings all of them back.
struct RedPointConfigData {
    RedPointConfigDefine redConfigDefineType{};
    bool isShow = false;
    std::string des;   // for readers of the file
    HAS_FIELDS;
};

struct RedPointConfigObject {
    std::vector<RedPointConfigData> lsRedPointCofig;
    std::string restShow;
    HAS_FIELDS;
};

// ShopRedPoint.json, read whenever the player enters the lobby.
class RedPointDefaultConfigDataMgr : public TDataSingleton<RedPointDefaultConfigDataMgr> {
public:
    const std::vector<RedPointConfigData>& GetRedPointConfigData();
    const RedPointConfigData* GetRedPointConfigDataByType(int index);   // null if there is none

    // Whether its `restShow` is new to this player.
    bool GetIsRestRedPointConfig(RedPointConfigType type) const {
        return reset_ && type == RedPointConfigType::LobbyShop;
    }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::vector<RedPointConfigData> redPointConfigData_;
    bool reset_ = false;
};

// What the device stores for the player.
class RedPointSettingConfig : public TSingleton<RedPointSettingConfig> {
public:
    static bool IsContains(RedPointConfigDefine point);    // whether to show it
    void AddRedPointSetting(RedPointConfigDefine point);   // the player has seen it
    static void Forget(RedPointConfigDefine point);

    static std::string IsRestShow(RedPointConfigType type);   // the last `restShow` known to the player
    static void AddRedPointSettingConfig(const std::string& restShow);
    static void DeleteRedPointSettingConfig(RedPointConfigType type);

private:
    std::vector<RedPointConfigDefine> seen_;   // seen by the player since the client started
    std::string player_;
};
