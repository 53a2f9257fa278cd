#pragma once
#include "base/singleton.h"
#include "lobby/home/red_points.h"
#include <map>

namespace GameUI {
class UIButton;
class UIComponent;
class UIPanelBusinessBase;
}   // namespace GameUI

// Which modules of the lobby are open: the lobby server sends a digit for each, 0 for one that is closed.
// Panels ask before they show the way to one, and again at every LOBBY_MODEL_CTR.
class GameCtrMgr : public TSingleton<GameCtrMgr> {
public:
    void SetCtrData(std::string_view digits);       // at the login
    void PushSetCtrData(std::string_view digits);   // while the player is in the lobby
    bool IsModelOpen(CtrModel model) const;
    const std::vector<CtrModel>& ShowModels() const { return showModels_; }
    const std::vector<CtrModel>& HideModel() const { return hideModels_; }

    // After a reset, the errors of a legion that is closed are shown from the third answer on.
    void ResetCounter() { legionCounter_ = 0; }
    void LegionCounterPluss();
    int LegionCounter() {
        LegionCounterPluss();
        return legionCounter_;
    }
    bool IsLegionOK() { return LegionCounter() > 2; }

private:
    std::vector<CtrModel> showModels_, hideModels_;
    int legionCounter_ = 0;
};

// Controls of a panel that follow a module.
class ICtrGroup : public Object {
public:
    virtual void GroupOpen() = 0;
    virtual void GroupClose() = 0;
    virtual void Clear() = 0;
};
// They are only shown while it is open.
class HideAndShowGroup : public ICtrGroup {
public:
    void RegisterUIComponent(const std::vector<GameUI::UIComponent*>& components);
    void GroupOpen() override { Switch(true); }
    void GroupClose() override { Switch(false); }
    void Clear() override { componentList_.clear(); }

private:
    void Switch(bool active);
    std::vector<Weak<GameUI::UIComponent>> componentList_;
};
// A button that does something else while it is closed.
class ButtonInteractionGroup : public ICtrGroup {
public:
    using Action = Callback<void(GameUI::UIButton&)>;
    void RegisterButtonClick(GameUI::UIButton& button, const Action& orgAction, const Action& newAction);
    void GroupOpen() override { Become(orgAction_); }
    void GroupClose() override { Become(newAction_); }
    void Clear() override;

private:
    void Become(const Action& action);
    Weak<GameUI::UIButton> button_;
    Action orgAction_, newAction_;
};

// The groups of all panels.
class ModelCtrMediator : public TSingleton<ModelCtrMediator> {
public:
    using Panel = GameUI::UIPanelBusinessBase;
    void RegisterPanelGroup(const Panel& panel, CtrModel model, const Ref<ICtrGroup>& group);
    void UnRegisterPanelGroup(const Panel& panel, CtrModel model);
    void UnRegisterPanelAllGroup(const Panel& panel);
    void RefreshCurrentPanelState(const Panel& panel);

private:
    std::map<const Panel*, std::map<CtrModel, std::vector<Ref<ICtrGroup>>>> collectDic_;
};
