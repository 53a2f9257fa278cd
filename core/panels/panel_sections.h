#pragma once
#include "core/app/scene_type.h"
#include "core/ui/ui_panel.h"

namespace GameUI {
// A part of a panel that is turned on and off as a whole, with its own logic and controls.
class UIPanelEnableBase : public Object, public ControlOwner {
public:
    bool Enable() const { return enable_; }
    void SetEnable(bool enable);

    UIPanel* Proxy() const { return proxy_.get(); }
    CoreUtil* Core() const { return Proxy() ? Proxy()->Core() : nullptr; }
    // A value that the panel was opened with; only available while it opens.
    template <class T> T GetIntentValue(PanelValue<T> value) const { return PendingIntent().Get(value); }
    void SelectRadio(std::string_view param);   // `param`: "group,radio"

    void Init(UIPanel& panel);   // called by the panel's logic, like the following functions
    virtual void OnDeinit() {}
    virtual void OnUpdate() {}
    virtual void OnFocus() {}
    virtual void OnBlur() {}
    virtual void OnBack();

protected:
    virtual void OnInit() {}
    virtual void OnEnable() {}
    virtual void OnShow();
    virtual void OnHide() {}
    virtual void OnDisable() {}

private:
    Intent PendingIntent() const;
    Weak<UIPanel> proxy_;
    bool enable_ = false;
};

// A panel of the battle with two layouts: B for players who have the shop on the right side, A for all
// others.
class BaseMultipleModel : public UIPanelBusinessBase {
public:
    virtual UIPanelEnableBase& modelA() = 0;
    virtual UIPanelEnableBase& modelB() = 0;
    static bool IsRightModel(::SceneType scene);

protected:
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnDeinit() override;

private:
    void Choose();
};
}   // namespace GameUI
