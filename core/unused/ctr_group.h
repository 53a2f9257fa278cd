#pragma once
#include "base/callback.h"
#include <vector>

namespace GameUI {
class UIButton;
class UIComponent;
}   // namespace GameUI

// Not used yet: screens ask GameCtrMgr themselves (lobby/common/game_ctr_mgr.h).
// Controls that depend on whether one of the client's modules is open, see ModelCtrMediator.
class ICtrGroup : public Object {
public:
    virtual void GroupOpen() = 0;
    virtual void GroupClose() = 0;
    virtual void Clear() = 0;
};

// Controls that are only shown while the module is open.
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

// A button that does something else while the module is closed.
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
