#pragma once
#include "base/singleton.h"
#include "lobby/common/red_point_setting_config.h"
#include <map>
#include <set>

namespace GameUI {
class UIPanelBusinessBase;
}

// Shows red points on a panel. There is one of these for the shop, and one for the tasks.
class RedPointConfigBase : public Object {
public:
    std::map<RedPointConfigDefine, RedPointConfigData> dicRedPointConfig;   // isShow: whether it is lit

    virtual void SetRedPointInitData() {}   // fills dicRedPointConfig
    virtual void SetRedPointImg(GameUI::UIPanelBusinessBase&) {}
    virtual void ShowRedPointState() {}
    virtual void RestRedPointState() {}
    virtual void OpenPanelType(ShopRedPointPanelType) {}
};

// The red points of the shop and the tasks. Panels that show them register here, and screens report which
// points the player has seen by opening them.
class RedPointConfigMgr : public TDataSingleton<RedPointConfigMgr> {
public:
    void InitRedPointConfig(RedPointConfigType type);   // called by the lobby's main screen when it starts
    void ShowRedPointConfig(RedPointConfigType type, GameUI::UIPanelBusinessBase& panel);
    void RestRedPointConfig(RedPointConfigType type, RedPointConfigDefine point);   // the player has seen it
    void SetShopOpenRedPointPanelType(RedPointConfigType type, ShopRedPointPanelType panel);
    static bool GetCompletionStates(RedPointConfigType type);   // whether any point is lit

    // For buttons with several points: whether this one is lit, or was in any call since the last
    // ClearLsHaveTrueRedPoint().
    bool GetRedPointByTrue(RedPointConfigType type, RedPointConfigDefine point);
    void ClearLsHaveTrueRedPoint() { lit_.clear(); }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    Ref<RedPointConfigBase> Handler(RedPointConfigType type) const;
    std::map<RedPointConfigType, Ref<RedPointConfigBase>> configs_;
    std::set<RedPointConfigDefine> lit_;
};
