#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/profile/observe_user_info.h"

namespace GameUI {
// A player's profile: a tab for each page, in front of a blurred picture of one of the player's skins.
class ProfileFrame : public UIPanelBusinessBase {
protected:
    explicit ProfileFrame(int faultCode) : faultCode_(faultCode) {}
    Ctl<UITab> tabs{this, "UITab"};
    Ctl<UIRawImage> bgHeroBlur{this, "bgHeroBlur"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    virtual int SkinId() const = 0;   // below 1: the default picture

private:
    void ShowBackground();
    void OnWantedTab(const std::string& name) { tabs->SelectRadio(name); }
    void OnHistory() { Core()->UI().Show("LobbyPersonalInfoHistoryRankPanel"); }
    void OnShowHistory();
    void OnShowCredit() { Core()->UI().Show("LobbyPersonalInfoCreditDesPanel"); }
    void OnShowKda() { Core()->UI().Show("LobbyPersonalInfoKDAStatePanel"); }
    const int faultCode_;   // for reporting skins without a picture
};

class LobbyPersonalInfoPanel final : public ProfileFrame {   // the player's own
    Ctl<UIImage> attributeRedImage{this, "AttributeRedImage"}, creditRedImage{this, "CreditRedImage"};

public:
    LobbyPersonalInfoPanel() : ProfileFrame(3086) {}

private:
    void OnShow() override;
    int SkinId() const override;
    void RefreshRed();
};

class LobbyObserveUserInfoPanel final : public ProfileFrame {   // the player in ObserveUserInfoMgr::curData
public:
    LobbyObserveUserInfoPanel() : ProfileFrame(3084) {}

private:
    void OnShow() override;
    int SkinId() const override;
    std::string recordRoleId_;   // the last player shown
};

// Explains the reputation shown in the profile.
class LobbyPersonalInfoCreditDesPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> closeButton{this, "CloseCreditButton", click<&LobbyPersonalInfoCreditDesPanel::CloseUI>};
};

// Explains how the profile weighs kills, deaths and assists.
class LobbyPersonalInfoKDAStatePanel final : public UIPanelBusinessBase {
    Ctl<UIButton> closeButton{this, "CloseKDAStateBtn", click<&LobbyPersonalInfoKDAStatePanel::CloseUI>};
};
}   // namespace GameUI
