#pragma once
#include "core/panels/panel.h"
#include "engine/engine.h"

// What players see while they wait.

// Covers the screen while the client waits for servers or the device. Features show it by its name; those
// that outlast a scene as "GlobalLoadingPanel".
class LoadingPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> strike{this, "strike"};   // not in battles, which go on behind it
    GameUI::Ctl<GameUI::UIImage> loadingImg{this, "loadingImg"};

    void OnInit(GameUI::UIPanel&) override { loadingImg->SetActive(false); }
    void OnShow() override;
    void OnHide() override;
};

// Shown while a lost connection is made again: how often that was tried.
class LoadingTipsPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> TipText{this, "TipText"};

    void OnInit(GameUI::UIPanel&) override;
    void OnHide() override;
    void OnDeinit() override { listening_.Clear(); }
    void RefreshLoadingTimes(std::uint8_t times);
    Subscriptions listening_;
};

// Shown while a scene that was left is still being unloaded.
class UnLoadingTipPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> ClearTip{this, "ClearTip", GameUI::optional};
    GameUI::Ctl<GameUI::UIComponent> RadiuTip{this, "RadiuTip", GameUI::optional};

    void OnShow() override;
};

// Which versions are installed, at the lower edge of the login scene.
class StartingBackgroundPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> appVersion{this, "AppText"};
    GameUI::Ctl<GameUI::UIText> resVersion{this, "ResText"};
    GameUI::Ctl<GameUI::UIText> bsVersion{this, "BSText"};   // of the local battle server

    void OnShow() override;
    void RefreshVersion();
};

// Keeps fingers off the battle while it begins: for some frames, and no longer than a second on slow devices.
class AutoHideableRaycastPanel final : public GameUI::UIPanelBusinessBase {
    static constexpr int FRAME = 30;
    int passedFrame_ = 0;
    float passed_ = 0;   // seconds

    void OnShow() override { passed_ = 0, passedFrame_ = 0; }
    void OnUpdate() override {
        passed_ += Engine::Get().RealDeltaTime();
        if (++passedFrame_ > FRAME || passed_ > 1) CloseUI();
    }
};

// Beside an image: shows one of two sprites in it, as layouts and animations tell it.
class ImageSwitch final : public Component {
public:
    HAS_FIELDS;
    void Switch(bool switchOn);

private:
    Ref<Sprite> sprite_On, sprite_Off;
};

void RegisterLoading();
