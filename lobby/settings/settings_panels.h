#pragma once
#include "core/panels/panel.h"
#include "core/panels/parts/setting_view.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_slider.h"
#include "lobby/common/top_bar.h"

// The settings: a screen with tabs, whose pages contain options from setting_views.h. Battles have their own
// screen and pages, with more options.
namespace GameUI {
class BaseSettingPanelTab : public UIPanelBusinessBase {
protected:
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    virtual void InitNavigation();
    virtual void OnBack() { BackUI(); }
    Ref<UINavigation> navigation;

private:
    Ctl<UIRadio> gamepadPanel{this, "GamepadPanel", optional}, setView{this, "SetView"};
    bool initialFullHD_ = false;
};

// Common to the lobby's and the battle's settings: equipment and frame rate, graphics, aiming.
class BaseSetPanel : public SettingPage {
protected:
    BaseSetPanel();
};

class BaseSetViewPanel : public SettingPage {
protected:
    BaseSetViewPanel();
};

class BaseOperatePanel : public SettingPage {
protected:
    BaseOperatePanel();
};

class LobbySettingPanelTab final : public BaseSettingPanelTab {};
class LobbyOperatePanel final : public BaseOperatePanel {};

class LobbySetViewPanel final : public BaseSetViewPanel {
public:
    LobbySetViewPanel();

private:
    void OnInit(UIPanel& panel) override;
    Ctl<UIComponent> fullHdSliderLine{this, "FullHDSliderLine"};
};

class LobbyBaseSetPanel final : public BaseSetPanel {
public:
    LobbyBaseSetPanel();

private:
    void OnInit(UIPanel& panel) override;
    void OnQuitGame() { Core()->UI().Show("LobbyExitTaskPanel"); }
    void OnRoleId() { Core()->UI().Show("LobbySettingUserInfoCopy"); }
    void OnPush() { Core()->UI().Show("LobbyPushNotificationPanel"); }
    void OnCustomerService();
    void OnSwitchAccount();
    Ctl<UIButton> quitGameButton{this, "QuitGameButton", click<&LobbyBaseSetPanel::OnQuitGame>},
        roleIdButton{this, "RoleIdButton", click<&LobbyBaseSetPanel::OnRoleId>},
        pushButton{this, "PushBtn", click<&LobbyBaseSetPanel::OnPush>},
        customerServiceButton{this, "CustomerServiceCenterBtn", click<&LobbyBaseSetPanel::OnCustomerService>},
        switchAccountButton{this, "SwitchAccountButton", click<&LobbyBaseSetPanel::OnSwitchAccount>};
};

// Music and sound effects: on or off, and their volume. Headphones have a volume of their own.
class LobbySetSoundPanel final : public UIPanelBusinessBase {
    void OnStart() override;
    void OnShow() override;
    void OnMusicSwitch(UISlider&, float value);
    void OnEffectSwitch(UISlider&, float value);
    void OnMusicSlider(UISlider&, float value);
    void OnEffectSlider(UISlider&, float value);
    void OnMusicEnable(bool on);
    void OnSoundEnable(bool on);
    void OnMusicVolume(float volume);
    void OnEffectVolume(float volume);
    Ctl<UISlider> musicVolume{this, "MusicVolume", click<&LobbySetSoundPanel::OnMusicSlider>},
        effectVolume{this, "AudioVolume", click<&LobbySetSoundPanel::OnEffectSlider>},
        music{this, "MusicSlider", click<&LobbySetSoundPanel::OnMusicSwitch>},
        effects{this, "EffectSlider", click<&LobbySetSoundPanel::OnEffectSwitch>};
    bool opening_ = false;   // changes made while opening aren't saved
};
}   // namespace GameUI
