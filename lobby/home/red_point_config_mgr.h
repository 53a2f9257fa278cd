#pragma once
#include "base/singleton.h"
#include "lobby/home/red_point_setting_config.h"
#include <map>
#include <set>

namespace GameUI {
class UIPanelBusinessBase;
}

struct RedPointConfigHelper {
    // A point by its number; the first one for numbers that none has.
    static int GetIndex(int type) {
        return type >= 1 && type <= int(RedPointConfigDefine::Natepate) ? type : 0;
    }
};

// Lights red points on a panel: the shop has one of these, the tasks another.
class RedPointConfigBase : public Object {
public:
    std::map<RedPointConfigDefine, RedPointConfigData> dicRedPointConfig;   // isShow: it is lit

    virtual void SetRedPointInitData() {}   // fills them
    virtual void SetRedPointImg(GameUI::UIPanelBusinessBase&) {}
    virtual void ShowRedPointState() {}
    virtual void RestRedPointState() {}
    virtual void OpenPanelType(ShopRedPointPanelType) {}
};

// Which of them are lit, for the screens of the lobby. A panel with such points hands itself to it; a screen
// that the player opens says which point he has seen with that.
class RedPointConfigMgr : public TDataSingleton<RedPointConfigMgr> {
public:
    void InitRedPointConfig(RedPointConfigType type);   // by the lobby's main screen, when it starts
    void ShowRedPointConfig(RedPointConfigType type, GameUI::UIPanelBusinessBase& panel);
    void RestRedPointConfig(RedPointConfigType type, RedPointConfigDefine point);   // he has seen it
    void SetShopOpenRedPointPanelType(RedPointConfigType type, ShopRedPointPanelType panel);
    static bool GetCompletionStates(RedPointConfigType type);   // any of them is lit

    // Several points may share a button: this one is lit, or was when somebody asked since the last
    // ClearLsHaveTrueRedPoint().
    bool GetRedPointByTrue(RedPointConfigType type, RedPointConfigDefine point);
    void ClearLsHaveTrueRedPoint() { lsHaveTrueRedPoint_.clear(); }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    Ref<RedPointConfigBase> Handler(RedPointConfigType type) const;
    std::map<RedPointConfigType, Ref<RedPointConfigBase>> dicRedPointConfigData_;
    std::set<RedPointConfigDefine> lsHaveTrueRedPoint_;
};
