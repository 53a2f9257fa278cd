#pragma once
#include "core/ui/forms/ui_radio.h"
#include "lobby/profile/nameplate/nameplate_page.h"

namespace GameUI {
// The card in another player's profile.
class LobbyObserveOtherNamePlatePanel final : public NamePlatePage {
    void OnShow() override;
};

// Shows the player's number, to share it, and a code to bind the account elsewhere.
class LobbySettingUserInfoCopy final : public UIPanelBusinessBase {
    using This = LobbySettingUserInfoCopy;
    Ctl<UIText> ContentText{this, "ContentText"};
    Ctl<UIButton> CopyButton{this, "CopyButton", click<&This::OnCopy>},
        GetBindingCodeButton{this, "GetBindingCodeButton", click<&This::OnBindingCode>},
        CloseButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void OnCopy();
    void OnBindingCode();
};

class LobbyChangeSexPanel final : public UIPanelBusinessBase {
    using This = LobbyChangeSexPanel;
    Ctl<UIRadioGroup> Options{this, "Options", keys("Boy", "Gril")};
    Ctl<UIButton> OkButton{this, "OkButton", click<&This::OnOk>},
        CancelButton{this, "CancelButton", click<&This::CloseUI>},
        CloseButton{this, "CloseButton", click<&This::CloseUI>};
    void OnShow() override;
    void OnOk();
};

// Not used yet: players change their looks in LobbyCustomPanel.
class LobbyChangePlayerLookPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> close{this, "btnClose", click<&LobbyChangePlayerLookPanel::CloseUI>};
};

// Shows what the player's new level unlocks, including lower levels that haven't been announced yet.
class LobbyUserUpgradePanel final : public UIPanelBusinessBase {
    using This = LobbyUserUpgradePanel;

public:
    struct TalentRow final : UIListItemBusiness {
        explicit TalentRow(This& panel) : panel(panel) {}
        This& panel;
        Ctl<UIImage> SummonersSkillImage{this, "SummonersSkillImage"};
        Ctl<UIText> SummonersSkillName{this, "SummonersSkillName"}, DesText{this, "DesText"};
        void OnRefresh() override;
    };

private:
    Ctl<UIText> LevelText{this, "LevelText"}, LevelUpgradeText{this, "LevelUpgradeText"},
        RuneOpenNumberText{this, "RuneOpenNumberText"},
        RuneUpgradeOpenNumberText{this, "RuneUpgradeOpenNumberText"};
    Ctl<UIComponent> Runes{this, "Runes"};
    Ctl<UIList> RewardPanel{this, "RewardPanel", rows<TalentRow>};
    Ctl<UIButton> CloseUIBtn{this, "CloseUIBtn", click<&This::Leave>},
        BackBtn{this, "BackBtn", click<&This::Leave>},
        NoviceGiftBtn{this, "NoviceGiftBtn", click<&This::OnGift>};
    void OnShow() override;
    void Leave();
    void OnGift();

    std::vector<const SummonUpgradeData*> talents_;   // newly unlocked
};
}   // namespace GameUI
