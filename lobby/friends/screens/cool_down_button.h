#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"

namespace GameUI {
// A button that can't be pressed again for some seconds, which its caption counts down. The countdown
// continues while the panel is hidden.
class CoolDownButton final : public Object {
public:
    CoolDownButton(UIPanelBusinessBase& panel, const Ctl<UIButton>& button, const Ctl<UIText>& caption,
                   const char* key, int seconds)
        : panel_(panel), button_(button), caption_(caption), key_(key), seconds_(seconds) {}

    void Start();   // called when pressed
    void End();     // enables the button again

private:
    void Tick();
    UIPanelBusinessBase& panel_;
    const Ctl<UIButton>& button_;
    const Ctl<UIText>& caption_;
    const char* const key_;   // the caption while enabled
    const int seconds_;
    int left_ = 0;
    Ref<ITimer> timer_;
};
}   // namespace GameUI
