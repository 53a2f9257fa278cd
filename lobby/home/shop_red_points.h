#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "lobby/home/red_points.h"
#include <map>

namespace GameUI {
class UIPanelBusinessBase;
}

// Red points of the shop's new goods. Which there are stands in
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

class RedPointDefaultConfigDataMgr : public TDataSingleton<RedPointDefaultConfigDataMgr> {
public:
    const std::vector<RedPointConfigData>& GetRedPointConfigData();
    const RedPointConfigData* GetRedPointCofigDataByType(int index);   // null: there is none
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

// What the device keeps of them for the player.
struct RedPointSettingConfig {
    static bool IsContains(RedPointConfigDefine point);           // to be shown
    static void AddRedPointSetting(RedPointConfigDefine point);   // he has seen it
    static void Forget(RedPointConfigDefine point);
    static std::string IsRestShow(RedPointConfigType type);   // the `restShow` that he had last
    static void AddRedPointSettingConfig(const std::string& restShow);
    static void DeleteRedPointSettingConfig(RedPointConfigType type);
};

// Shows such points on a panel: the shop has one, the tasks another.
class RedPointConfigBase : public Object {
public:
    std::map<RedPointConfigDefine, RedPointConfigData> dicRedPointConfig;   // isShow: it is lit

    virtual void SetRedPointInitData() {}   // fills them
    virtual void SetRedPointImg(GameUI::UIPanelBusinessBase&) {}
    virtual void ShowRedPointState() {}
    virtual void RestRedPointState() {}
    virtual void OpenPanelType(ShopRedPointPanelType) {}
};

class RedPointConfigMgr : public TDataSingleton<RedPointConfigMgr> {
public:
    // TODO(lobby/shop): LobbyShopRedPoint. TODO(lobby/tasks): LobbyTaskRedPoint
    void SetHandler(RedPointConfigType type, const Ref<RedPointConfigBase>& handler) {
        dicRedPointConfigData_[type] = handler;
    }
    void InitRedPointConfig(RedPointConfigType type);   // by the lobby's main screen, when it starts
    void ShowRedPointConfig(RedPointConfigType type, GameUI::UIPanelBusinessBase& panel);
    void RestRedPointConfig(RedPointConfigType type, RedPointConfigDefine point);   // he has seen it
    void SetShopOpenRedPointPanelType(RedPointConfigType type, ShopRedPointPanelType panel);
    static bool GetCompletionStates(RedPointConfigType type);   // any of them is lit

    // Several points may share a button: this one is lit, or one that was asked for since the last
    // ClearLsHaveTrueRedPoint().
    bool GetRedPointByTrue(RedPointConfigType type, RedPointConfigDefine point);
    void ClearLsHaveTrueRedPoint() { lsHaveTrueRedPoint_.clear(); }

protected:
    void OnUnload() override;

private:
    RedPointConfigBase* Handler(RedPointConfigType type) const;
    std::map<RedPointConfigType, Ref<RedPointConfigBase>> dicRedPointConfigData_;
    std::vector<RedPointConfigDefine> lsHaveTrueRedPoint_;
};
