#pragma once
#include "core/ui/ui_panel.h"

namespace GameUI {
// One option of the settings: its controls, the value that they change, and where it is stored.
class SettingView : public Object, public ControlOwner {
public:
    virtual void OnInit(UIPanel& panel) { BindControls(panel); }
    virtual void OnStart() {}   // shows the current value
    virtual void OnShow() {}
    virtual void OnHide() { whileShown.Clear(); }

protected:
    Subscriptions whileShown;
};

// A page of the settings. It holds its options by name, and passes its own events on to them:
//
//     struct SoundPage : SettingPage {
//         SoundPage() { Add<ShakeView>("ShakeView"); }
//     };
class SettingPage : public UIPanelBusinessBase {
public:
    using UIPanelBusinessBase::DelayedBtn;

protected:
    // Returns false if there is already one with that name, which is logged.
    bool Add(const std::string& name, const Ref<SettingView>& view);

    template <class View, class... Args> bool Add(const std::string& name, Args&&... args) {
        return Add(name, make<View>(std::forward<Args>(args)...));
    }

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

private:
    std::vector<std::pair<std::string, Ref<SettingView>>> views_;
};
}   // namespace GameUI
