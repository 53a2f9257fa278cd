#pragma once
#include "core/ui/ui_panel.h"

namespace GameUI {
// One option of the settings: its controls, what they change, and where that is kept.
class SettingView : public Object, public ControlOwner {
public:
    virtual void OnInit(UIPanel& panel) { BindControls(panel); }
    virtual void OnStart() {}   // the controls show the present value
    virtual void OnShow() {}
    virtual void OnHide() { whileShown.Clear(); }

protected:
    Subscriptions whileShown;
};

// A page of the settings. It has its options by name, and takes them through its life:
//
//     struct SoundPage : SettingPage {
//         SoundPage() { Add<ShakeView>("ShakeView"); }
//     };
class SettingPage : public UIPanelBusinessBase {
public:
    using UIPanelBusinessBase::DelayedBtn;

protected:
    // False, with a line in the log, when there is one of that name already.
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
