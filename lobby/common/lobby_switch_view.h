#pragma once
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_slider.h"

namespace GameUI {
// A settings switch whose state the lobby stores. The player can use it again before the response has
// arrived; after the last response, it shows the lobby's state.
class LobbySwitchView : public SettingView {
public:
    void OnShow() override;

protected:
    LobbySwitchView(const char* slider, int request)
        : slider_(this, slider, click<&LobbySwitchView::OnSlider>), request_(request) {}

private:
    virtual bool IsOn() const = 0;   // the lobby's state
    virtual void SendRequest(bool on) = 0;
    void OnSlider(UISlider&, float value);
    void OnAnswer(int request);
    void OnNoAnswer(int request);
    void Show();

    Ctl<UISlider> slider_;
    const int request_;   // the id of what SendRequest() sends
    bool requestedState_ = false;
    int pendingResponses_ = 0;
};
}   // namespace GameUI
