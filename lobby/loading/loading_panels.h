#pragma once
#include "core/panels/panel.h"
#include "engine/engine.h"

// What players see while they wait.

namespace GameUI {
// Covers the screen while the client waits for servers or the device. Features open it by its name, or as
// "GlobalLoadingPanel" if it has to outlast the scene.
class LoadingPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> strike{this, "strike"};   // hidden in battles, which go on behind it
    Ctl<UIImage> loadingImage{this, "loadingImg"};

    void OnInit(UIPanel&) override { loadingImage->SetActive(false); }
    void OnShow() override;
    void OnHide() override;
};

// Shown while the battle server is silent, and while a lost connection is being restored, with the number of
// attempts.
class LoadingTipsPanel final : public UIPanelBusinessBase {
    Ctl<UIText> tipText{this, "TipText"};

    void OnInit(UIPanel&) override;
    void OnHide() override;
    void OnDeinit() override { listening_.Clear(); }
    void OnLoadingTimes(int times);
    Subscriptions listening_;
};

// Shown while the previous scene is being unloaded.
class UnLoadingTipPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> clearTip{this, "ClearTip", optional};
    Ctl<UIComponent> radiuTip{this, "RadiuTip", optional};

    void OnShow() override;
};

// The installed versions, at the lower edge of the login scene.
class StartingBackgroundPanel final : public UIPanelBusinessBase {
    Ctl<UIText> appVersionText{this, "AppText"};
    Ctl<UIText> resVersionText{this, "ResText"};
    Ctl<UIText> bsVersionText{this, "BSText"};   // the local battle server's

    void OnShow() override;
    void RefreshVersion();
};

// Blocks input while a battle or the lobby opens: for some frames, but at most a second on slow devices.
class AutoHideableRaycastPanel final : public UIPanelBusinessBase {
    static constexpr int FRAME = 30;
    int passedFrame_ = 0;
    float passed_ = 0;   // seconds

    void OnShow() override {
        passed_ = 0;
        passedFrame_ = 0;
    }

    void OnUpdate() override {
        passed_ += Engine::Get().RealDeltaTime();
        if (++passedFrame_ > FRAME || passed_ > 1) CloseUI();
    }
};
}   // namespace GameUI
