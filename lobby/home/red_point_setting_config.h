#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "lobby/home/red_points.h"

// Red points on what the shop has new. Which there are stands in
// assets/configs/Item/ShopRedPoint/ShopRedPoint.json, in the order of RedPointConfigDefine. The device keeps
// for each player which of them he has seen; with another `restShow` in that file they all come back.
struct RedPointConfigData {
    RedPointConfigDefine redConfigDefineType{};
    bool isShow = false;
    std::string des;   // for people
    HAS_FIELDS;
};
struct RedPointConfigObject {
    std::vector<RedPointConfigData> lsRedPointCofig;
    std::string restShow;
    HAS_FIELDS;
};

// That file, read whenever the lobby is entered.
class RedPointDefaultConfigDataMgr : public TDataSingleton<RedPointDefaultConfigDataMgr> {
public:
    const std::vector<RedPointConfigData>& GetRedPointConfigData();
    const RedPointConfigData* GetRedPointConfigDataByType(int index);   // null: there is none
    // It has another `restShow` than this player has known.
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

// What the device keeps for the player.
class RedPointSettingConfig : public TSingleton<RedPointSettingConfig> {
public:
    static bool IsContains(RedPointConfigDefine point);    // it is to be shown
    void AddRedPointSetting(RedPointConfigDefine point);   // he has seen it
    static void Forget(RedPointConfigDefine point);

    static std::string IsRestShow(RedPointConfigType type);   // the `restShow` that he has known
    static void AddRedPointSettingConfig(const std::string& restShow);
    static void DeleteRedPointSettingConfig(RedPointConfigType type);

private:
    std::vector<RedPointConfigDefine> lsShopRedPoint_;   // what he has seen since the start
    std::string player_;
};
