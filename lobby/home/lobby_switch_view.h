#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_slider.h"

namespace GameUI {
// A switch of the settings that the lobby keeps. The player may turn it again before the answer has come; the
// last one shows what the lobby has.
class LobbySwitchView : public SettingView {
public:
    void OnShow() override;

protected:
    LobbySwitchView(const char* slider, int request)
        : slider_(this, slider, click<&LobbySwitchView::OnSlider>), request_(request) {}

private:
    virtual bool IsOn() const = 0;   // as the lobby has it
    virtual void Ask(bool on) = 0;
    void OnSlider(UISlider&, float value);
    void OnAnswer(int request);
    void OnNoAnswer(int request);
    void Show();

    Ctl<UISlider> slider_;
    const int request_;   // the id of what Ask() sends
    bool asked_ = false;
    int waits_ = 0;   // answers that are to come
};
}   // namespace GameUI
